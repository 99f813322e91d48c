#pragma once

#include "streaming/LobbyRecords.h"
#include "streaming/LobbyRequests.h"

// How the lobby's answers are read.

/// What the lobby refuses queues and rooms with when the account may start no games.
constexpr int bannedFromGames = 100000004;

/// The lobby has taken the request to join a queue.
bool isQueued(const DiriziDara::ResultMessage& joinResult);

// What the account does. All are false for no record, and for an answer that is an error.

/// It plays a game that is no battle.
bool NLSRunningGames_Gaming(const DiriziDara::NlsRunningGames* games);
bool NLSRunningGames_BattleGaming(const DiriziDara::NlsRunningGames* games);
/// One of these two.
bool isPlaying(const DiriziDara::NlsRunningGames& games);
bool NLSRunningGames_Obversing(const DiriziDara::NlsRunningGames* games);
bool NLSRunningGames_GameQueuing(const DiriziDara::NlsRunningGames* games);
bool NLSRunningGames_BattleMatching(const DiriziDara::NlsRunningGames* games);
bool NLSRunningGames_Stoping(const DiriziDara::NlsRunningGames* games);
/// The server is only held for the user, until they answer.
bool isHeld(const DiriziDara::NlsConnectGSInfo& server);
/// How long, for who has this account's membership; below 0 for as long as the lobby likes.
int waitSecondsOf(const DiriziDara::NlsConnectGSInfo& server);
/// The account plays there by now, perhaps on another device.
bool isInUse(const DiriziDara::NlsConnectGSInfo& server);
/// The lobby offers to go on here with what the account plays or watches on another device.
bool NLSRunningGames_ActiveMoveGame(const DiriziDara::NlsRunningGames* games);

/// The queue to tell the user of; null when there is none.
const DiriziDara::NlsUserQueueInfo::QueueInfo* firstQueue(const DiriziDara::NlsUserQueueInfo& info);

/// For a window of the device's own, which none has: see Android/GameHooks.h.
void showQueueTip(const DiriziDara::NlsUserQueueInfo::QueueInfo& queue);

/// Of queues of either kind.
template <class Queue>
std::vector<int> regionsOf(const std::vector<Queue>& queues) {
  std::vector<int> regions;
  for (const Queue& queue : queues) regions.push_back(queue.regionId);
  return regions;
}
/// Of all that the account waits for.
std::vector<int> awaitedRegions(const DiriziDara::NlsUserQueueInfo& info);

/// The request that has led into these queues.
DiriziDara::lobby::JoinQueue joinOf(const DiriziDara::NlsUserQueueInfo::QueueGameInfo& game);
/// One that leads to such a server again.
DiriziDara::lobby::JoinQueue joinOf(const DiriziDara::NlsConnectGSInfo& server);

// Whether the request leads to the same as another one, in whatever region: the game, its save, and a trial or not.
bool wantsSame(const DiriziDara::lobby::JoinQueue& join, const DiriziDara::NlsUserQueueInfo::QueueGameInfo& queued);
bool wantsSame(const DiriziDara::lobby::JoinQueue& join, const DiriziDara::NlsConnectGSInfo& server);
