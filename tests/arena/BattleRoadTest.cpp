/*
 * Takes whole battles from the queue to the result, against the demo's lobby and game server. The
 * lobby's clock is moved by advance(), while the game server answers in real time: enterBattle()
 * steps the lobby until an offer comes and accepts it, and fight() then takes the lobby through
 * the referee's stages. A test has to be in the queue before it calls either, and to set the
 * result that it wants before fight(). The tests then check scores, rematch, reward and saved
 * videos.
 */
#include "arena/ArenaTest.h"
#include "arena/battle/BattleIntroDialogs.h"
#include "arena/battle/GameBattleLayer.h"
#include "arena/battle/SaveVideoDialog.h"
#include "arena/hall/GameArenaScene.h"
#include "arena/hall/GameCardArenaScene.h"
#include "arena/join/ArenaWaitDialog.h"
#include "core/Global.h"
#include "core/events/Stream.h"
#include "core/user/UserProfile.h"
#include "demo/world/Ninjas.h"
#include "ingame/overlays/GameControlImage.h"
#include "launch/start/DialogConnectGS.h"
#include "lobby/NLS.h"
#include "video/own/MyArenaVideoScene.h"

using DiriziDara::demo::Referee;

namespace {

bool isPlaying() {
  return Global::getGameState() == Global::GAME_PLAYING;
}

struct BattleRoadTest : ArenaTest {
  /// From the queue into the battle, against the demo's lobby and game server.
  void enterBattle() {
    // In real time, or the lobby would give the seat away again before its offer has arrived.
    for (int i = 0; i < 200 && !client.runUntil([this] { return client.find<DialogConnectGS>() != nullptr; }, 0.2); ++i)
      client.lobby->advance(2);
    lookAt("offer");
    auto* offer = client.find<DialogConnectGS>();
    // Button 0 accepts the offer. The null check comes first because the loop above also ends when
    // 200 rounds have brought none.
    ASSERT_TRUE(offer && choose(offer->getButton(0)));
    // The game server answers by the real clock.
    ASSERT_TRUE(client.runUntil([this] { return client.find<GameBattleLayer>() && isPlaying(); }, 60));
    // A picture of the controls may lie over the battle; a tap or enter takes it away. The cast
    // gives both branches the type void.
    if (auto* controls = client.find<GameControlImage>())
      by == By::touch ? void(choose(controls)) : press(Press::enter);
    ASSERT_TRUE(waitForText("云端旅人"));
  }
  /// And on to the result.
  void fight() {
    // A failed ASSERT inside enterBattle() ends just that function; without this wrapper the rest
    // would run on with no battle.
    ASSERT_NO_FATAL_FAILURE(enterBattle());
    client.lobby->advance(4);
    ASSERT_TRUE(waitFor<GlyphLabel>());
    lookAt("count-down");
    // The 4 already advanced are taken off, so that the lobby's clock arrives exactly at
    // kRolesChosenAt. Change both together.
    client.lobby->advance(Referee::kRolesChosenAt - 4);
    ASSERT_TRUE(waitFor<GameBattleRoleChooseFinishDialog>());
    lookAt("roles");
    client.lobby->advance(Referee::kFightAt - Referee::kRolesChosenAt);
    ASSERT_TRUE(waitUntilGone<GameBattleRoleChooseFinishDialog>());
    lookAt("fight");
    // By touch, back brings up the way out of the battle; with the other inputs nothing is pressed
    // and it must not show.
    if (by == By::touch) press(Press::back);
    EXPECT_EQ(shows(tr("game_battle_exit_self")), by == By::touch);
    client.lobby->advance(Referee::kResultAt - Referee::kFightAt);
    ASSERT_TRUE(waitFor<GameBattleResultDialog>());
    EXPECT_FALSE(shows(tr("game_battle_exit_self"))) << "nobody can lose it any more";
    lookAt("result");
  }
};

using BattleRoadWalk = ByEachInput<BattleRoadTest>;
INSTANTIATE_FOR_EACH_INPUT(BattleRoadWalk);

TEST_P(BattleRoadWalk, FromTheQueueToTheResultTheRematchAndTheSavedVideo) {
  ASSERT_TRUE(open(44, arena));
  UserProfile::setSelectArenaServer("1");
  ASSERT_TRUE(choose(tr("arena_start_btn_title")) && waitFor<ArenaWaitDialog>());
  client.lobby->setBattleResult(Referee::kWon);
  ASSERT_NO_FATAL_FAILURE(fight());
  // The score before was 1454, and the win adds 18.
  EXPECT_TRUE(shows(sf(tr("game_battle_now_score"), 1472)));

  // A rematch leads back to the arena and straight into a new queue, so fight() can follow without
  // the start button.
  ASSERT_TRUE(choose(tr("game_battle_rematch")) && waitFor<GameArenaScene>() && waitFor<ArenaWaitDialog>());
  EXPECT_TRUE(waitForText("1472")) << "the arena still shows the score from before the battle";
  client.lobby->setBattleResult(Referee::kLost);
  ASSERT_NO_FATAL_FAILURE(fight());
  EXPECT_TRUE(shows(tr("game_battle_result_lose")));

  ASSERT_TRUE(choose(tr("game_battle_save_video_lab")) && choose(tr("save_fight_video_save")));
  ASSERT_TRUE(waitFor<GameArenaScene>());
  lookAt("after");
  // Looks the video up among the user's own by the name that the client sent, so it must be the
  // one just saved.
  Director::getInstance().pushScene(make<MyArenaVideoScene>(MyArenaVideoScene::ownAccount, false));
  EXPECT_TRUE(waitForText(lastRequest("Fight/save_battle_video").text("video_name")));
}

TEST_F(BattleRoadTest, ABattleThatIsLeftIsLost) {
  ASSERT_TRUE(open(44, arena) && waitForText("1454"));
  UserProfile::setSelectArenaServer("1");
  ASSERT_TRUE(choose(tr("arena_start_btn_title")) && waitFor<ArenaWaitDialog>());
  ASSERT_NO_FATAL_FAILURE(enterBattle());
  // Leaves in the middle of the battle, which costs as much as a defeat: 1454 - 18 = 1436.
  emit(events::GAMESCENE_STANDARD_EXITSCENE, {});
  ASSERT_TRUE(waitFor<GameArenaScene>());
  EXPECT_TRUE(waitForText("1436"));
}

TEST_F(BattleRoadTest, ACardBattleBringsItsRewardAndAVideoOnceThereIsGoldForIt) {
  ASSERT_TRUE(open(44, cardArena));
  UserProfile::setSelectArenaServer("1");
  // Joins directly with a ready team in text3, so that no team has to be picked on the screen
  // first.
  NLS::getInstance()->JoinQueue({.regionIds = {1},
                                 .gameId = 19,
                                 .gameMode = DiriziDara::kModeBattle,
                                 .fightGameId = 119,
                                 .text3 = R"({"lead":{"RoleIndex":1,"Skin":0},"teammate":[{"RoleIndex":2,"Skin":0}]})",
                                 .roomType = 1});
  ASSERT_TRUE(waitFor<ArenaWaitDialog>());
  client.lobby->setBattleResult(Referee::kWon);
  ASSERT_NO_FATAL_FAILURE(fight());
  ASSERT_TRUE(choose(tr("game_battle_next")));
  lookAt("reward");
  // Empties the purse and hands back the old amount in one step, for the refill below.
  const int gold = client.web.withState([](demo::State& state) { return std::exchange(state.gold, 0); });
  ASSERT_TRUE(choose(tr("game_battle_save_video_lab")) && choose(tr("save_fight_video_save")));
  // Without gold the save leads to an offer to top up. After cancel the save must still be
  // possible, as the next step repeats it.
  ASSERT_TRUE(waitForText(tr("game_menu_chongzhi_tips_third_channel")) && choose(tr("common_cancel")));
  client.web.withState([gold](demo::State& state) { state.gold = gold; });
  ASSERT_TRUE(choose(tr("save_fight_video_save")) && waitFor<GameCardArenaScene>() && waitForText("1436"));
  EXPECT_EQ(client.web.withState([](demo::State& state) { return state.part<demo::NinjaHoldings>().souls[1]; }), 51);
  settle();
  lookAt("after-cards");
  ASSERT_TRUE(open(44, arena));
  EXPECT_TRUE(waitForText("1454")) << "the other arena counts it, too";
}

}  // namespace
