/*
 * Drives the demo world directly, without service or connections: one user queues for a quiet or a
 * crowded game, and the tests move the time by hand to see when offers end and queues shrink.
 */
#include "streaming/demo/World.h"

#include <gmock/gmock.h>

using namespace DiriziDara;

namespace {

class WorldTest : public testing::Test {
 protected:
  static constexpr int user = 11, quiet = 1, crowded = 2;

  WorldTest() {
    world.enter(user, "Ada");
    request.regionIds = {1, 2};
    request.gameId = quiet;
  }
  NlsConnectGSInfo getServer() {
    // Does not move the time if the user has a server already, so it can be called again for the
    // current offer.
    for (int i = 0; i < 300 && world.server(user).gsId < 0; ++i) world.advance(1);
    return world.server(user);
  }

  lobby::JoinQueue request;
  demo::World world{{.games = {{.id = quiet}, {.id = crowded, .crowd = 20}}, .regions = {"North", "South"}}};
};

TEST_F(WorldTest, WhoseOfferHasRunOutMayQueueAtOnceAndNobodyElseWhoHasAServer) {
  ASSERT_EQ(world.joinQueue(user, request), 0);
  world.advance(getServer().waitSeconds - 2);
  EXPECT_EQ(world.joinQueue(user, request), demo::kAlreadyPlaying) << "it is still on offer";
  // The two steps add up to exactly `waitSeconds`: with 30, the user is refused at 28 and may
  // queue at 30.
  world.advance(2);
  EXPECT_EQ(world.joinQueue(user, request), 0);
  EXPECT_EQ(world.server(user).gsId, -1);
  world.startResult(user, getServer().gsId, true);
  world.advance(60);
  EXPECT_EQ(world.joinQueue(user, request), demo::kAlreadyPlaying);
}

TEST_F(WorldTest, TheCrowdGoesWithWhomItStoodBefore) {
  const auto longest = [&] {
    const NlsAllRegionStatus status = world.regions();
    return std::ranges::max(status.regions, {}, &NlsRegionStatus::queueLength).queueLength;
  };
  request.gameId = crowded;
  ASSERT_EQ(world.joinQueue(user, request), 0);
  // The crowd of 20 and the user make more than 20; it must not stay behind when the user leaves.
  EXPECT_GT(longest(), 20);
  world.leaveQueue(user, request.regionIds);
  EXPECT_LT(longest(), 10);
}

TEST_F(WorldTest, AHandOutNamesTheTeamAndAWatchedGameItsRegion) {
  request.text3 = "team";
  ASSERT_EQ(world.joinQueue(user, request), 0);
  EXPECT_EQ(getServer().c5, "team");
  EXPECT_EQ(world.observableGames(2, -1).games.at(0).c4, "South");
}

}  // namespace
