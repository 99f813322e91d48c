/*
 * Starts with a queue entry and a server entry that match one join request, then changes one field
 * of the request at a time. For each change wantsSame has to say whether the request still leads
 * to that queue and to that server, and the two answers may differ.
 */
#include "lobby/RunningGames.h"

#include <gtest/gtest.h>

#include <functional>

using namespace DiriziDara;

namespace {

TEST(RunningGamesTest, AJoinLeadsToTheSameOnlyWithTheSameGameSaveAndPayment) {
  const lobby::JoinQueue first{
      .regionIds = {1}, .gameId = 1, .gameMode = kModeSingleSaves, .payment = kPaymentPaid, .saveId = 5, .serialId = 6};
  NlsUserQueueInfo::QueueGameInfo queue;
  NlsConnectGSInfo server;
  queue.gameId = server.gameId = first.gameId;
  queue.gameMode = server.gameMode = first.gameMode;
  queue.payment = server.payment = first.payment;
  queue.saveId = server.saveId = first.saveId;
  queue.serialId = server.serialId = first.serialId;
  // isQueues is the answer expected against queue, isServers the one against server. Both payments
  // that aren't a trial count as the same. A modId of 7 rules out the queue but not the server,
  // and 0 is as good as leaving it out.
  const struct {
    const char* what;
    std::function<void(lobby::JoinQueue&)> change;
    bool isQueues, isServers;
  } cases[] = {
      {"region", [](auto& join) { join.regionIds = {2}; }, true, true},
      {"game", [](auto& join) { join.gameId = 2; }, false, false},
      {"mode", [](auto& join) { join.gameMode = kModeRoomSaves; }, false, false},
      {"trial", [](auto& join) { join.payment = kPaymentTrial; }, false, false},
      {"way to pay", [](auto& join) { join.payment = kPaymentRoom; }, true, true},
      {"save", [](auto& join) { join.saveId = 7; }, false, false},
      {"no save", [](auto& join) { join.saveId = -1; }, false, false},
      {"serial", [](auto& join) { join.serialId = 7; }, false, false},
      {"mod", [](auto& join) { join.modId = 7; }, false, true},
      {"no mod", [](auto& join) { join.modId = 0; }, true, true},
  };
  for (const auto& [what, change, isQueues, isServers] : cases) {
    lobby::JoinQueue join = first;
    change(join);
    EXPECT_EQ(wantsSame(join, queue), isQueues) << what;
    EXPECT_EQ(wantsSame(join, server), isServers) << what;
  }
  // The rule isn't symmetrical: -1 on the lobby's side matches the wanted save 5, while the "no
  // save" row, with -1 in the request, matches neither.
  queue.saveId = server.saveId = -1;
  EXPECT_TRUE(wantsSame(first, queue) && wantsSame(first, server)) << "the lobby needn't name it";
}

}  // namespace
