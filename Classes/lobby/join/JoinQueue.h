#pragma once

#include "lobby/NLS.h"

// The parts of NLS::JoinQueue that others need, too.

/// Goes on if the join's region is fast enough for its game. Else the user is told what can be done.
void checkSpeed(const NLS::Join& join, std::function<void()> goOn);

/// Lets the user measure the regions where the game runs, and joins in the one that comes of it.
void testSpeedAndJoin(const NLS::Join& join);

/// Tells the user why the lobby has refused the last join, and what can be done. That depends on what the account does
/// already.
void explainJoinFailure(const DiriziDara::NlsRunningGames& games, int code, const std::string& message);
