#pragma once

#include "core/user/MyUser.h"

/// Takes over what a record of the service says of the user's memberships. Between BeginSet and EndSet.
template <class Record>
void takeMemberships(const Record& record) {
  if (record.has_vip_level()) MyUser::setVIPLevel(record.get_vip_level());
  if (record.has_vip_valid_time()) MyUser::setVIPValidTime(record.get_vip_valid_time());
  if (record.has_is_vip_expire()) MyUser::setVIPValid(record.get_is_vip_expire() == 0);
  if (record.has_svip_level()) MyUser::setSVIPLevel(record.get_svip_level());
  if (record.has_svip_valid_time()) MyUser::setSVIPValidTime(record.get_svip_valid_time());
  if (record.has_is_svip_expire()) MyUser::setSVIPValid(record.get_is_svip_expire() == 0);
}
