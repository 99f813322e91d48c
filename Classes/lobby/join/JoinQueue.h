#pragma once

#include "lobby/NLS.h"

// The parts of NLS::JoinQueue that a refused join needs again.

/// Lets the user measure the regions, and joins in the one that comes of it.
void testSpeedAndJoin(const NLS::Join& join);

/// Tells the user why the lobby has refused the last join, and what can be done. That depends on what the account does
/// already.
void explainJoinFailure(const DiriziDara::NlsRunningGames& games, int code, const std::string& message);
