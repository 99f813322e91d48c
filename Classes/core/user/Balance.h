#pragma once

#include <functional>

/// Asks the service for the user's balances, in case that the client's are old, and keeps them in MyUser. `done` hears
/// whether they are known now; it never runs once the login has ended.
void readBalance(std::function<void(bool known)> done);
