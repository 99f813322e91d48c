#pragma once

#include "streaming/LobbyRecords.h"

// How the lobby's answers are read.

/// The lobby has taken the request to join a queue.
bool isQueued(const DiriziDara::ResultMessage& joinResult);

/// The lobby offers to go on here with what the account plays or watches on another device.
bool NLSRunningGames_ActiveMoveGame(const DiriziDara::NlsRunningGames* games);
