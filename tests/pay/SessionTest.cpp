/*
 * Checks three decisions around a game session: whether HEVC may be used, which regions a rematch
 * searches, and when a rematch goes ahead. Web answers are prepared before the call that uses
 * them. Global, Server, UserProfile and NLS carry state between the steps, so the order within a
 * test matters.
 */
#include "pay/Session.h"

#include <thread>

#include "core/events/Stream.h"
#include "core/screen/Pending.h"
#include "core/user/UserProfile.h"
#include "lobby/NLS.h"
#include "lobby/Server.h"
#include "pay/PayTest.h"
#include "stream/GameSceneParam.h"

using namespace testing;

namespace {

using SessionTest = PayTest;

TEST_F(SessionTest, TheQuestionForHevcIsAlwaysAnswered) {
  const std::string action = "Game/can_use_hevc";
  const auto ask = [&] {
    bool done = false;
    // The question is put from another thread, yet done becomes true only if the callback runs on
    // the main thread.
    std::thread([&] { GetCanUseHevcFun(GameSceneParam(), [&] { done = isMainThread(); }); }).join();
    EXPECT_TRUE(waitFor([&] { return done; }));
    return Global::IsUseHevc();
  };
  client.web.refuseNext(action, 9, "");
  EXPECT_TRUE(ask());
  client.web.spoilNext(action, demo::Fault::Nonsense);
  EXPECT_FALSE(ask());
  // Set to true first, so that the false below must come from the new question and not from the
  // previous one.
  Global::SetUseHevc(true);
  EXPECT_FALSE(ask());
  EXPECT_FALSE(lastRequest(action).fields.contains("gs_id"));
}

TEST_F(SessionTest, ARematchTakesTheRegionsThatAreFastEnough) {
  Server::Regions regions(3);
  // For game 10, 3072 kbps is enough and 3071 is not. Region 3 is fast but does not list the game.
  regions[0].from_json(R"({"id":1,"fight_game_list":[10],"last_speed_test":{"kbps":3072}})");
  regions[1].from_json(R"({"id":2,"fight_game_list":[10],"last_speed_test":{"kbps":3071}})");
  regions[2].from_json(R"({"id":3,"fight_game_list":[19],"last_speed_test":{"kbps":9000}})");
  Server::getInstance()->SetRegionArray(regions);
  EXPECT_THAT(rematchRegions(10), ElementsAre(1));
  // The user's selection sets the order and replaces the game list: 3 comes first although it does
  // not list game 10. 2 still drops out for its speed, and 8 has no entry among the regions.
  UserProfile::setSelectArenaServer("3,8,2,1");
  EXPECT_THAT(rematchRegions(10), ElementsAre(3, 1));
}

TEST_F(SessionTest, ARematchNeedsPlayTimeOutsideABattleRoom) {
  Server::Regions regions(1);
  regions[0].from_json(R"({"id":1,"fight_game_list":[10],"last_speed_test":{"kbps":9000}})");
  Server::getInstance()->SetRegionArray(regions);
  Lifetime gameScreen;
  events::AfterGame afterGame;
  on(gameScreen, events::GAMESCENE_STANDARD_EXITSCENE, [&](const events::AfterGame& after) { afterGame = after; });
  int done = 0;
  const auto rematch = [&](int roomType) {
    DiriziDara::NlsConnectGSInfo server;
    server.gsId = 4;
    server.gameId = 10;
    server.fightGameId = 3;
    server.battleRoomType = roomType;
    server.c5 = "team";
    GameSceneParam session;
    session.setConnectGSInfo(server);
    session.getDescription();
    // Both calls get the same expired record, so only the room type can make the difference.
    client.web.answerNext("Fight/fight_game_record",
                          R"({"ret":0,"fight_game_record":{"myrecord":{"game_info":{"expired":1}}}})");
    RematchBattle(session, [&] { ++done; });
  };
  rematch(0);
  ASSERT_TRUE(choose(tr("common_cancel")));
  EXPECT_FALSE(afterGame || done);

  rematch(1);
  // Held by reference, so the join made later shows up in it.
  const NLS::Join& join = NLS::getInstance()->GetLastJoin();
  ASSERT_TRUE(waitFor([&] { return afterGame && done == 1; }));
  settle();
  EXPECT_NE(join.gameId, 10) << "the game's screen still covers the arena";
  // The join has to wait for this call, which the event handler above only stored.
  afterGame();
  // The exchange clears the flag while reading it, so it does not stay set after the test.
  ASSERT_TRUE(waitFor([] { return std::exchange(Pending::_NeedShowArenaWaitDialog, false); }));
  EXPECT_THAT(join.regionIds, ElementsAre(1));
  EXPECT_EQ(std::tuple(join.gameId, join.gameMode, join.fightGameId, join.roomType, join.text3),
            std::tuple(10, DiriziDara::kModeBattle, 3, 1, std::string("team")));
}

}  // namespace
