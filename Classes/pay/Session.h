#pragma once

// What is asked of the service before a stream starts, and after a battle.

#include "core/Base.h"

class GameSceneParam;

/// Keeps the answer in Global::IsUseHevc. From any thread; `done` always runs, on the main one.
void GetCanUseHevcFun(const GameSceneParam& session, std::function<void()> done);
/// Leaves the game scene, runs `done` (may be empty) and queues for another battle; or offers more play time.
void RematchBattle(const GameSceneParam& session, std::function<void()> done);

/// Those of the user's choice, or else those that host the game, as far as they are fast enough.
std::vector<int> rematchRegions(int game);
