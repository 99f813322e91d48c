#pragma once

#include "launch/steps/PrecedeList.h"

// --- What the session needs of the web API. The user may ask again for what is lost.

/// A refusal is a failure, unless a server is held for the user. Then a second lost answer is none either.
PrecedeListItem GamePrecedeGameInfoItem();
// A game starts without these when they are refused, and on a server that is held for the user also when they are lost.
PrecedeListItem GamePrecedeGameSaveItem();
PrecedeListItem GamePrecedeBattlePlayerPositionItem();
// These bring a picture into the cache, and succeed without it too.
PrecedeListItem GamePrecedeGameControlImageItem();
PrecedeListItem GamePrecedeRoomControlImageItem();

enum class HevcCheck { none, askService };
/// The last one: opens the game's screen. Fails when the server that was held for the user has been taken back.
PrecedeListItem GamePrecedeStartupGameItem(HevcCheck check = HevcCheck::none);

// --- What it needs of the lobby

PrecedeListItem GamePrecedeRequestObseverItem();
/// `typePassword` is offered after a refusal, unless it is empty.
PrecedeListItem GamePrecedeJoinRoomGameItem(std::function<void()> typePassword = nullptr);
/// All that the account waits for.
PrecedeListItem GamePrecedeLeaveQueuesItem();

enum RunningGamesFlag : int {
  WATCHING_COUNTS = 1,
  MOVE_ALLOWED = 2,
  MUST_RUN = 4,  ///< fails when nothing runs, too
};
/// An account has one session. When that runs already, the step fails and asks the user what to do about it.
PrecedeListItem GamePrecedeRunningGamesItem(int flags = 0);

// --- Questions and checks. Those about the game come after its information.

PrecedeListItem GamePrecedeJoinGameTipsItem();
PrecedeListItem GamePrecedeObserveGameTipsItem(const std::string& nickname);
PrecedeListItem GamePrecedeJoinGamePasswdItem();
/// Has the user test a region that was never measured.
PrecedeListItem GamePrecedeServerSpeedItem(int region);
/// Without play time it fails, and offers some.
PrecedeListItem GamePrecedeBuyGameItem();
/// Tells who works with keys and has no gamepad how to get one, with a picture of what this account has played.
PrecedeListItem GamePrecedeCheckGameController(int account);
/// This platform has nothing to check.
PrecedeListItem GamePrecedeWin32CheckGameController();
