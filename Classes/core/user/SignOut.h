#pragma once

#include "base/Lifetime.h"

/// Forgets all that the client holds of the user who was logged in: the token, the record, the contacts, the chats.
void signOut();

/// Owns the requests whose replies change what the client holds of the user. They outlive their screen, but not the
/// login.
engine::Lifetime& loginRequests();
