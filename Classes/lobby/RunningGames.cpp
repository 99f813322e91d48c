/*
 * Reads the lobby's records for the rest of the client: what the account plays, watches or waits
 * for, and whether a server is held or in use. The tests on a whole answer go through isGood(), so
 * a null record or an error code gives false. The joinOf() functions turn a queue or a server back
 * into a request, and wantsSame() compares such requests to tell whether two lead to the same
 * game.
 */
#include "lobby/RunningGames.h"

#include <set>

#include "Android/GameHooks.h"
#include "core/user/Membership.h"

using namespace DiriziDara;

bool isQueued(const ResultMessage& joinResult) {
  // Two negative codes count as taken as well, so a bare test for 0 would treat a queued request
  // as refused.
  return joinResult.code == 0 || joinResult.code == -888 || joinResult.code == -777;
}

static bool isGood(const NlsRunningGames* games) {
  return games && games->code == 0;
}

bool isPlaying(const NlsRunningGames& games) {
  // Only the id is tested, so a server that is merely held for the user passes too; isHeld() tells
  // the two apart.
  return isGood(&games) && games.runningGame.gsId > 0;
}

bool NLSRunningGames_Gaming(const NlsRunningGames* games) {
  return games && isPlaying(*games) && games->runningGame.gameMode != kModeBattle;
}

bool NLSRunningGames_BattleGaming(const NlsRunningGames* games) {
  return games && isPlaying(*games) && games->runningGame.gameMode == kModeBattle;
}

bool NLSRunningGames_Obversing(const NlsRunningGames* games) {
  return isGood(games) && games->watchedGame.gsId > 0;
}

bool NLSRunningGames_GameQueuing(const NlsRunningGames* games) {
  // Battle queues don't count here: an account that waits in arenaQueues alone gives false, and
  // NLSRunningGames_BattleMatching() true.
  return isGood(games) && firstQueue(games->queueInfo);
}

bool NLSRunningGames_BattleMatching(const NlsRunningGames* games) {
  return isGood(games) && !games->queueInfo.arenaQueues.empty();
}

bool NLSRunningGames_Stoping(const NlsRunningGames* games) {
  // A start outweighs a stop: with one game starting and one stopping this is false.
  return isGood(games) && games->starting == 0 && games->stopping > 0;
}

bool isHeld(const NlsConnectGSInfo& server) {
  return server.svipWaitSeconds > 0 || server.vipWaitSeconds > 0 || server.waitSeconds > 0;
}

// A held server may still give 0 here: with 60 seconds for svip, 30 for vip and 0 for others, a
// user with neither membership gets 0 although isHeld() is true.
int waitSecondsOf(const NlsConnectGSInfo& server) {
  const Membership membership = ownMembership();
  return membership == Membership::svip  ? server.svipWaitSeconds
         : membership == Membership::vip ? server.vipWaitSeconds
                                         : server.waitSeconds;
}

// Not the opposite of isHeld(): when all three values are -1, both are false.
bool isInUse(const NlsConnectGSInfo& server) {
  return server.svipWaitSeconds == 0 && server.vipWaitSeconds == 0 && server.waitSeconds == 0;
}

bool NLSRunningGames_ActiveMoveGame(const NlsRunningGames* games) {
  if (!isGood(games) || !games->moveAllowed || !games->moveOffered) return false;
  // An own game counts only once it is in use, not while its server is held. A watched game needs
  // no such test.
  return (games->runningGame.gameId > 0 && isInUse(games->runningGame)) || games->watchedGame.gameId > 0;
}

const NlsUserQueueInfo::QueueInfo* firstQueue(const NlsUserQueueInfo& info) {
  // The other queues count only when the first list is empty. The result points into the record,
  // so it must not outlive it or a change to its lists.
  const auto& queues = info.queues.empty() ? info.otherQueues : info.queues;
  return queues.empty() ? nullptr : &queues.front();
}

std::vector<int> awaitedRegions(const NlsUserQueueInfo& info) {
  // The set drops duplicates and sorts: queues in regions 3 and 1 and a battle queue in 3 give 1,
  // 3.
  std::set<int> regions;
  for (const auto& waits : {regionsOf(info.queues), regionsOf(info.otherQueues), regionsOf(info.arenaQueues)})
    regions.insert(waits.begin(), waits.end());
  return {regions.begin(), regions.end()};
}

lobby::JoinQueue joinOf(const NlsUserQueueInfo::QueueGameInfo& game) {
  // Designated initializers must keep the order in which JoinQueue declares its members. A field
  // added to the request has to be added here too, or it is lost when the user joins again.
  return {.regionIds = game.regionIds,
          .gameId = game.gameId,
          .packId = game.packId,
          .gameMode = static_cast<Game_Mode>(game.gameMode),
          .payment = static_cast<Game_Payment>(game.payment),
          .inputDevice = static_cast<Input_Device>(game.inputDevice),
          .saveId = game.saveId,
          .serialId = game.serialId,
          .flag = game.flag,
          .text1 = game.text1,
          .text2 = game.text2,
          .fightGameId = game.fightGameId,
          .text3 = game.text3,
          .roomType = game.roomType,
          .modId = game.modId,
          .premiumLevel = game.premiumLevel};
}

lobby::JoinQueue joinOf(const NlsConnectGSInfo& server) {
  lobby::JoinQueue join;
  join.regionIds = {server.regionId};
  join.gameId = server.gameId;
  join.packId = 0;
  join.gameMode = static_cast<Game_Mode>(server.gameMode);
  join.payment = static_cast<Game_Payment>(server.payment);
  join.inputDevice = static_cast<Input_Device>(server.inputDevice);
  join.saveId = server.saveId;
  join.serialId = server.serialId;
  join.flag = server.flag;
  join.text1 = server.roomName;
  join.text2 = server.roomPassword;
  join.fightGameId = server.fightGameId;
  join.text3 = server.c5;
  join.roomType = server.battleRoomType;
  // A trial's id goes first: trialSerialId 12 gives modId 12, while 0 or less falls back to c4.
  join.modId = server.trialSerialId > 0 ? server.trialSerialId : server.c4;
  return join;
}

/// The other is the lobby's, which needn't name the save. A request without one begins from nothing.
static bool wantSame(const lobby::JoinQueue& one, const lobby::JoinQueue& other) {
  // An id of 0 or less is unknown and matches any other: 0 and 8 may be the same, 7 and 8 are not.
  const auto mayBeSame = [](int id, int otherId) { return id <= 0 || otherId <= 0 || id == otherId; };
  // The order of the arguments matters for the save: if the lobby names save 5, a request without
  // one differs, but if the lobby names none, a request for save 5 still matches. Payments are
  // compared only as trial or not.
  return one.gameId == other.gameId && one.gameMode == other.gameMode &&
         (one.payment == kPaymentTrial) == (other.payment == kPaymentTrial) &&
         mayBeSame(one.serialId, other.serialId) && (other.saveId <= 0 || one.saveId == other.saveId);
}

bool wantsSame(const lobby::JoinQueue& join, const NlsUserQueueInfo::QueueGameInfo& queued) {
  // Negative values stand for no mod, as 0 does: -1 and 0 agree, 3 and 0 don't.
  return wantSame(join, joinOf(queued)) && std::max(join.modId, 0) == std::max(queued.modId, 0);
}

bool wantsSame(const lobby::JoinQueue& join, const NlsConnectGSInfo& server) {
  return wantSame(join, joinOf(server));  // which needn't name the mod
}

void showQueueTip(const DiriziDara::NlsUserQueueInfo::QueueInfo& queue) {
  StartQueueTipService();
  RefreshQueueTipService(isMember(Membership::vip), queue.regionName, queue.position, queue.svipAhead, queue.vipAhead);
}
