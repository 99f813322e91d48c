#pragma once

#include "core/user/MyUser.h"

/// The account has neither a phone nor an address by which its user could get it back.
inline bool isVisitor() {
  return MyUser::getBindPhone().empty() && MyUser::getBindEmail().empty();
}
