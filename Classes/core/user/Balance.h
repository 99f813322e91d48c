#pragma once

#include <functional>
#include <utility>

#include "core/user/MyUser.h"

/// Asks the service for the user's balances, in case that the client's are old, and keeps them in MyUser. `done` hears
/// whether they are known now; it never runs once the login has ended.
void readBalance(std::function<void(bool known)> done);

/// Gold and coins. If they have changed while an answer was on its way, the answer may be the older one.
std::pair<int, int> knownBalance();

/// Takes over what a record of the service says of them.
template <class Record>
void keepBalance(const Record& record) {
  MyUser::BeginSet();
  if (record.has_gold()) MyUser::setGold(record.get_gold());
  if (record.has_coin()) MyUser::setCoin(record.get_coin());
  MyUser::EndSet();
}
