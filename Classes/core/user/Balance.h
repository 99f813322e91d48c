#pragma once

#include <functional>
#include <utility>

#include "core/user/MyUser.h"

/// Asks the service for the user's balances and memberships, in case that the client's are old, and keeps them in
/// MyUser. `done` hears whether they are known now; it never runs once the login has ended.
void readBalance(std::function<void(bool known)> done);

/// After something that may have brought anything: gold, a membership, games.
void readBelongings();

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

/// The same for an answer to a request before which this was known. Where the balance has changed since, the answer may
/// be the older news: it is read anew.
template <class Record>
void keepBalance(const Record& record, const std::pair<int, int>& before) {
  knownBalance() == before ? keepBalance(record) : readBalance([](bool) {});
}
