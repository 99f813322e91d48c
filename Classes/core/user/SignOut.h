#pragma once

#include "core/Base.h"

/// What the user's login has started hangs on this, and ends with it: requests whose replies change what the client
/// holds of the user, and searches, chains of steps and questions above all screens.
engine::Lifetime& loginRequests();
/// Puts the node above all screens, until it is removed or the login ends.
void addUntilSignOut(engine::Node* node);
/// Calls `attempt` now, and while it reports a failure again: after 5 s, then after twice as long each time, at most
/// 300 s. Ends with the login, and when another begins by the same name.
void tryUntilDone(const std::string& name, std::function<void(std::function<void(bool succeeded)> report)> attempt);

/// Ends all of that, and what hangs on the root. The record and the screens stay, for when the service has the login
/// expired: the user reads of it before they log in again.
void endLogin();
/// Also forgets all that the client holds of the user who was logged in: the token, the record, the contacts, the
/// chats.
void signOut();
