#pragma once

#include <functional>
#include <utility>

/// Asks the service for the user's balances, in case that the client's are old, and keeps them in MyUser. `done` hears
/// whether they are known now; it never runs once the login has ended.
void readBalance(std::function<void(bool known)> done);

/// Gold and coins. If they have changed while an answer was on its way, the answer may be the older one.
std::pair<int, int> knownBalance();
