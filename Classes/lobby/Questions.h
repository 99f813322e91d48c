#pragma once

#include "core/Base.h"
#include "streaming/LobbyRecords.h"

// Questions to the lobby, while the user waits. When no answer comes the user is told, and the function doesn't run. It
// ends with its owner, without one with the login.

/// What the account waits for.
void askForQueues(Node* owner, std::function<void(const DiriziDara::NlsUserQueueInfo&)> onAnswer);
/// The answer may be a refusal.
void askAboutRoom(Node* owner, int room, std::function<void(const DiriziDara::NlsRoomInfo&)> onAnswer);
