/*
 * Feeds the battle overlay by hand with what lobby and game server would send, and checks what it
 * shows. begin() fills a session with server, layout and players and puts GameBattleLayer on a
 * bare scene; hear() then delivers count-down, role choice, battle state, kick or result. Messages
 * may come twice, late, broken, below another screen or, after an outage, not at all; in that last
 * case the overlay looks into the list of past battles. As hear() runs the client for 0.05 s, its
 * calls count in timed tests.
 */
#include "arena/ArenaTest.h"
#include "arena/battle/BattleIntroDialogs.h"
#include "arena/battle/GameBattleLayer.h"
#include "arena/battle/SaveVideoDialog.h"
#include "core/events/Stream.h"
#include "core/screen/NorvaScene.h"
#include "core/user/MyUser.h"
#include "stream/GameSceneParam.h"
#include "stream/SessionTexts.h"
#include "support/Heard.h"
#include "ui/controls/TextInput.h"
#include "ui/dialog/DialogMessage.h"

using namespace DiriziDara;

namespace {

// The lobby's push for a win. Its fight_id 9 identifies the battle when a save has to be looked
// up, and it names a price for the video; a result without these, from the list of battles, shows
// no save button.
constexpr char won[] = R"({"result":1,"changed_score":18,"score":1472,"fight_id":9,"save_video_chargepoint":{"gold":20},
    "card_reward":{"desc":"奖励","item":[{"type":1,"star":3,"name":"影"},{"type":1,"star":0,"chip":5,"name":"魂"},{"type":2,"name":"夜行衣"}]}})";

/// The overlay without a game below it.
struct Stage : NorvaScene {
  GameSceneParam session;
};

struct BattleTest : ArenaTest {
  // Seats the given number of players before the layer is created; others can follow with sit().
  // The session is filled first because the layer gets a pointer to it.
  void begin(int roomType, int players = 2, int stars = 3) {
    ASSERT_TRUE(loggedIn());
    stage = make<Stage>();
    NlsConnectGSInfo server;
    server.gsId = 1;
    server.gameId = 10;
    server.gameMode = kModeBattle;
    server.battleRoomType = roomType;
    stage->session.setConnectGSInfo(server);
    stage->session.getDescription();
    ptc::GameBattleHeadPosition::response layout;
    // The portraits mirror each other about x = 960. The second score has an x but no y, so the
    // layer has to cope with an incomplete point.
    layout.from_json(
        R"({"pos":{"countdown":[960,820],"players":[{"portrait":[820,990],"name":[765,1010],"score":[765,965]},
        {"portrait":[1100,990],"name":[1155,1010],"score":[1155]}]}})");
    stage->session.setGameBattleHeadPosition(layout);
    for (int seat = 0; seat < players; ++seat) sit(seat, stars);
    stage->addChild(GameBattleLayer::create(&stage->session));
    Director::getInstance().pushScene(stage);
    client.run(1.1);
  }
  // Seat 0 is the user, seat 1 the opponent. Later figures build on these values: the user's score
  // is 1400, and the opponent's fight count is 4 until the service's answer replaces it.
  void sit(int seat, int stars = 3) {
    GameUser user;
    user.seat = seat;
    user.accountId = seat == 0 ? 100086 : 200001;
    user.nickname = seat == 0 ? "我方" : "对方";
    user.vipLevel = user.usesToken = 1 - seat;
    user.avatar = client.web.url() + "/avatars/2.png";
    user.battleScore = 1400 + seat;
    user.fightCount = 3 + seat;
    user.leadStarLevel = stars;
    user.teammates[0].attackType = seat;
    user.leadSkin = user.teammates[0].skin = client.web.url() + (seat == 0 ? "/ninja/30.png" : "/ninja/60.png");
    stage->session.AppendGameUser(user);
  }
  void kick(int detail) { hear<I_GsNotify::kKicked>({KickedReason::kRequired, detail, "对手已离开"}); }
  bool asksToLeave() const { return client.find<DialogMessage>(); }
  /// The lobby's link is back, but what it told meanwhile never came.
  void endOutage() {
    hear<I_NlsNotify::kLinkLost>();
    // A valid answer with no queue in it: the link works again, but nothing is said of how the
    // battle stands.
    NlsRunningGames games;
    games.code = 0;
    hear<I_NlsNotify::kRunningGames>(games);
  }
  /// What the count-down says.
  std::string counted() const {
    // An empty text means that no count-down is on the screen, which is not the same as "00".
    const auto* label = client.find<GlyphLabel>();
    return label ? label->getString() : "";
  }

  Stage* stage = nullptr;
  // Counts from the start of the test, so several exits add up.
  Heard<events::AfterGame> exits{events::GAMESCENE_STANDARD_EXITSCENE};
};

TEST_F(BattleTest, CountsDownAndShowsTheOpponentOnceBothHaveChosen) {
  begin(0, 1);
  lookAt("waiting");
  // The second player sits down when the layer already stands. The opponent must stay hidden until
  // both have chosen, while the user's own name shows.
  sit(1);
  client.run(1.1);
  EXPECT_TRUE(shows("我方"));
  EXPECT_FALSE(shows("对方"));

  hear<I_NlsNotify::kStartArenaCountDown>({-1, 5});
  // A second start must not lengthen the running count-down of 5. Comparing as strings works
  // because the time has two digits: "30" would be greater than "05".
  hear<I_NlsNotify::kStartArenaCountDown>({-1, 30});
  EXPECT_LE(counted(), "05");
  // Past its end the count-down stays at "00"; the lobby's message is what takes it away.
  client.run(8);
  EXPECT_EQ(counted(), "00");
  lookAt("count-down");
  hear<I_NlsNotify::kEndArenaCountDown>();
  EXPECT_EQ(counted(), "");

  hear<I_NlsNotify::kArenaRoleChooseFinish>();
  hear<I_NlsNotify::kArenaRoleChooseFinish>();
  ASSERT_TRUE(waitFor<GameBattleRoleChooseFinishDialog>());
  settle();
  EXPECT_EQ(count<GameBattleRoleChooseFinishDialog>(), 1);
  lookAt("roles");
  press(Press::back);
  ASSERT_TRUE(client.find<GameBattleRoleChooseFinishDialog>());
  // No message says that the dialog is over: within 11.5 s the layer passes on to the fight by
  // itself and shows the opponent.
  client.run(11.5);
  EXPECT_EQ(client.find<GameBattleHeadInfo>()->getDisplayMode(), GameBattleHeadInfo::Fighting);
  EXPECT_TRUE(shows("对方"));
  lookAt("fighting");
}

TEST_F(BattleTest, LongNamesOfThePlayersStayOnTheScreen) {
  begin(0, 0);
  for (const int seat : {0, 1}) {
    sit(seat);
    // The seated user is copied, removed and put back with the long name, so that the seat isn't
    // taken twice.
    GameUser user = stage->session.getUserByIndex(seat);
    stage->session.RemoveGameUser(user);
    user.nickname = std::string(80, seat == 0 ? 'W' : 'M');
    stage->session.AppendGameUser(user);
  }
  // State 2 is the running battle, in which the opponent's name shows as well. The bounds below
  // lie 860 to either side of the middle at 960.
  hear<I_NlsNotify::kBattleStatus>({2});
  ASSERT_TRUE(waitForText(std::string(80, 'M')));
  EXPECT_GT(client.findByText(std::string(80, 'W'))->getWorldBoundingBox().x, 100);
  EXPECT_LT(client.findByText(std::string(80, 'M'))->getWorldBoundingBox().right(), 1820);
}

TEST_F(BattleTest, ACardBattleShowsTeamsAndRewardsAndItsVideoIsPaidForOnce) {
  begin(1);
  hear<I_NlsNotify::kVSStatus>({1});
  ASSERT_TRUE(client.find<GameBattleGroupDialog>());
  lookAt("teams");
  hear<I_NlsNotify::kVSStatus>({2});
  hear<I_NlsNotify::kPush>({10, won});
  ASSERT_TRUE(waitFor<GameBattleResultDialog>());
  lookAt("result");
  ASSERT_TRUE(choose(tr("game_battle_next")));
  lookAt("rewards");
  ASSERT_TRUE(choose(tr("game_battle_save_video_lab")));
  lookAt("save");
  ASSERT_TRUE(choose(tr("common_cancel")) && choose(tr("common_return")));
  client.pad(BUTTON_B);  // is the same
  ASSERT_TRUE(choose(tr("common_return")) && shows(tr("save_fight_video_save")));

  // The refusal puts another dialog on top. Back closes that one and must not leave the battle, so
  // the save can be tried again.
  client.web.refuseNext("Fight/save_battle_video", -108, "余额不足");
  ASSERT_TRUE(choose(tr("save_fight_video_save")));
  ASSERT_TRUE(waitFor([this] { return count<Dialog>() > 1; }));
  settle();
  press(Press::back);
  EXPECT_EQ(exits.count, 0);

  // Read once, as the first tap may change the screen. The two taps make one request between them;
  // the count of 2 includes the refused one.
  const Point save = client.findByText(tr("save_fight_video_save"))->getWorldBoundingBox().center();
  client.tap(save);
  client.tap(save);
  ASSERT_TRUE(waitFor([this] { return exits.count == 1; }));
  EXPECT_EQ(client.web.count("Fight/save_battle_video"), 2);
  EXPECT_TRUE(waitUntilGone<Dialog>());
}

TEST_F(BattleTest, ManyRewardsStayOnThePanel) {
  begin(1);
  std::string rewards;
  // Six cards with 50 stars each. The string is empty just before the first, which therefore gets
  // no comma.
  for (const char* name : {"first", "b", "c", "d", "e", "last"})
    rewards += sf(R"(%s{"type":1,"star":50,"name":"%s"})", rewards.empty() ? "" : ",", name);
  hear<I_NlsNotify::kPush>({10, R"({"result":1,"card_reward":{"item":[)" + rewards + "]}}"});
  ASSERT_TRUE(choose(tr("game_battle_next")));
  lookAt("many-rewards");
  // Climbs from the name to the panel by a fixed number of parents, so a change to how the rewards
  // are nested needs these steps changed as well.
  const Rect panel =
      client.findByText("first")->getParent()->getParent()->getParent()->getParent()->getWorldBoundingBox();
  for (const char* name : {"first", "last"}) {
    const Rect card = client.findByText(name)->getParent()->getWorldBoundingBox();
    EXPECT_GT(card.x, panel.x) << name;
    EXPECT_LT(card.right(), panel.right()) << name;
  }
  // Their stars too, on their own cards.
  const Node* card = client.findByText("first")->getParent()->getParent();
  // The extra 1 leaves room for rounding.
  for (const auto& part : card->getChildren())
    EXPECT_LE(part->getWorldBoundingBox().right(), card->getWorldBoundingBox().right() + 1);
}

TEST_F(BattleTest, AVideoThatWasSavedWithoutAWordIsNotPaidForAgain) {
  begin(0);
  hear<I_NlsNotify::kPush>({10, won});
  ASSERT_TRUE(choose(tr("game_battle_save_video_lab")));
  // The service takes the request but its answer gets lost. The client then looks for fight_id 9
  // in the user's list, finds it and leaves as after a normal save, without a second request.
  client.web.spoilNext("Fight/save_battle_video", ::demo::Fault::LoseAnswer);
  client.web.answerNext("video/my_arena_video_list", R"({"ret":0,"result":[{"fight_id":9}]})");
  ASSERT_TRUE(choose(tr("save_fight_video_save")));
  ASSERT_TRUE(waitFor([this] { return exits.count == 1; }));
  EXPECT_FALSE(client.find<SaveVideoDialog>());
  EXPECT_EQ(client.web.count("Fight/save_battle_video"), 1);
}

// The service refuses a name of more than 18 UTF-16 units, and a refusal ends the chance to save.
TEST_F(BattleTest, NoVideoIsLostForTheLengthOfItsName) {
  begin(0);
  ptc::get_gameinfo::response info;
  info.from_json(R"({"game":{"game_id":10,"short_game_name":"赤砂拳场"}})");
  stage->session.setGameInfo(info);
  // Twelve characters. With 的, the game's four and 对 that makes 18, so the proposed name ends
  // there.
  MyUser::setNickname("今晚也要通关的云端旅人们");
  hear<I_NlsNotify::kPush>({10, won});
  ASSERT_TRUE(choose(tr("game_battle_save_video_lab")));
  auto* name = client.find<TextInput>();
  const std::string offered = name->getText();
  EXPECT_EQ(offered, "今晚也要通关的云端旅人们的赤砂拳场对");

  // Each of these takes two UTF-16 units, so ten of them make 20 although they are just ten
  // characters. The client has to refuse the name itself, before a request goes out.
  name->setText("😀😀😀😀😀😀😀😀😀😀");
  ASSERT_TRUE(choose(tr("save_fight_video_save")));
  EXPECT_TRUE(waitForText(tr("gamevideo_name_long_tips")));
  EXPECT_EQ(client.web.count("Fight/save_battle_video"), 0);
  name->setText(offered);
  ASSERT_TRUE(choose(tr("save_fight_video_save")));
  ASSERT_TRUE(waitFor([this] { return exits.count == 1; }));
  EXPECT_EQ(lastRequest("Fight/save_battle_video").text("video_name"), offered);
}

TEST_F(BattleTest, AKickAsksAtOnceOrWaitsForTheResult) {
  begin(0);
  // When the server sends no text, the reason itself is put into words.
  hear<I_GsNotify::kKicked>({KickedReason::kRequired, 0, ""});
  EXPECT_TRUE(shows(KickedReasonToString(KickedReason::kRequired)));
  ASSERT_TRUE(choose(tr("game_battle_exit")));
  // Both borders of the range: details from 301011000 to 301012999 wait for a result, those just
  // outside ask at once. After 8.1 s without a result the waiting ones ask, too, so the exit can
  // be chosen in all four rounds.
  for (const auto& [detail, atOnce] :
       {std::pair{301010999, true}, {301011000, false}, {301012999, false}, {301013000, true}}) {
    kick(detail);
    EXPECT_EQ(asksToLeave(), atOnce) << detail;
    client.run(8.1);
    ASSERT_TRUE(choose(tr("game_battle_exit"))) << detail;
  }
  // One exit from before the loop and four from inside it.
  EXPECT_EQ(exits.count, 5);

  // A result that comes during the wait takes the place of the question, and a later kick doesn't
  // bring it back.
  kick(301011000);
  hear<I_NlsNotify::kPush>({10, won});
  client.run(9);
  kick(0);
  EXPECT_FALSE(asksToLeave());
  EXPECT_TRUE(shows(tr("game_battle_rematch")));
}

TEST_F(BattleTest, AVideoThatIsNotSavedYetLeadsBackToTheResult) {
  begin(0);
  hear<I_NlsNotify::kPush>({10, won});
  ASSERT_TRUE(choose(tr("game_battle_save_video_lab")) && choose(tr("common_cancel")) && choose(tr("common_return")));
  EXPECT_TRUE(client.find<GameBattleResultDialog>());
  EXPECT_EQ(count<Dialog>(), 1);
}

TEST_F(BattleTest, TheIntroductionIsDroppedWhenItComesAfterTheBeginning) {
  begin(0);
  // Holds the answer back until endFaults(), so that it arrives when state 2 has already begun the
  // fight.
  client.web.spoilNext("Fight/get_users_fight_info", ::demo::Fault::Stall);
  hear<I_NlsNotify::kArenaRoleChooseFinish>();
  ASSERT_TRUE(waitForRequest("Fight/get_users_fight_info"));
  hear<I_NlsNotify::kBattleStatus>({2});
  client.web.endFaults();
  // Waiting for 31 in place of 4 makes sure that the answer has been handled; before that, a
  // missing dialog would prove nothing.
  ASSERT_TRUE(waitFor([this] { return stage->session.getUserByIndex(1).fightCount == 31; }));
  EXPECT_EQ(count<Dialog>(), 0);
}

TEST_F(BattleTest, AnAbsurdTeamShows) {
  // Work done star by star would hardly end with this many, and adding to the number would
  // overflow.
  begin(1, 2, std::numeric_limits<int>::max());
  hear<I_NlsNotify::kVSStatus>({1});
  EXPECT_TRUE(client.find<GameBattleGroupDialog>());
}

TEST_F(BattleTest, ABattleThatBeginsBelowAnotherScreenIsUnderWayOnReturn) {
  begin(0);
  hear<I_NlsNotify::kStartArenaCountDown>({-1, 5});
  ASSERT_NE(counted(), "");
  Director::getInstance().pushScene(make<NorvaScene>());
  // Lets the change of scenes happen first, so that both messages reach the layer while it is
  // covered.
  client.run();
  hear<I_NlsNotify::kEndArenaCountDown>();
  hear<I_NlsNotify::kBattleStatus>({2});
  Director::getInstance().popScene();
  client.run();
  EXPECT_EQ(counted(), "");
  EXPECT_TRUE(shows("对方"));
}

TEST_F(BattleTest, TheCountDownGoesOnBelowAnotherScreen) {
  begin(0);
  hear<I_NlsNotify::kStartArenaCountDown>({-1, 30});
  Director::getInstance().pushScene(make<NorvaScene>());
  client.run(10);
  Director::getInstance().popScene();
  client.run();
  // 30 less the 10 s spent below the other screen.
  EXPECT_EQ(counted(), "20");
}

TEST_F(BattleTest, AfterAnOutageTheOpponentShowsWhenTheTimeToChooseIsOver) {
  begin(0);
  hear<I_NlsNotify::kStartArenaCountDown>({-1, 10});
  endOutage();
  client.run(4);
  endOutage();
  client.run(5);
  // With the runs inside hear() about 9.25 of the 10 seconds have passed, so the opponent is still
  // hidden. Five more take it past the end, with no message from the lobby.
  EXPECT_FALSE(shows("对方"));
  client.run(5);
  EXPECT_TRUE(shows("对方"));
  EXPECT_EQ(counted(), "");
}

TEST_F(BattleTest, AnOutageBeforeTheChoiceDoesNotGiveTheOpponentAway) {
  begin(0);
  endOutage();
  // With no count-down to go by, the layer waits much longer: the opponent is still hidden after
  // 20 s and shows by 70 s.
  client.run(20);
  EXPECT_FALSE(shows("对方"));
  client.run(50);
  EXPECT_TRUE(shows("对方"));
}

TEST_F(BattleTest, AResultIsFoundAlsoWhenThePastBattlesCouldntBeReadAtTheStart) {
  constexpr char battles[] = "Fight/fight_game_detail";
  // Without the list from the start, old battles can't be told from new ones by comparing, so the
  // score decides. The entry with 1382 + 18 = 1400 led to the user's present score and is an
  // earlier battle; the one whose my_score is 1400 began from it and is this battle.
  client.web.refuseNext(battles, 1, "维护中");
  begin(0);
  ASSERT_TRUE(waitForRequest(battles));
  const std::string before = R"({"result":1,"my_score":1382,"changed_score":18,"timestamp":5})";
  client.web.answerNext(battles, R"({"ret":0,"fight_game_detail":[)" + before + "]}");
  kick(0);
  ASSERT_TRUE(waitForRequest(battles, 2));
  settle();
  EXPECT_TRUE(asksToLeave()) << "that was the last one";
  client.web.answerNext(battles, R"({"ret":0,"fight_game_detail":[)" + before +
                                     R"(,{"result":2,"my_score":1400,"changed_score":-18,"timestamp":9}]})");
  endOutage();
  EXPECT_TRUE(waitForText(sf(tr("game_battle_now_score"), 1400 - 18)));
}

TEST_F(BattleTest, AResultThatTheLobbyCouldntTellIsFoundAmongThePastBattles) {
  begin(0);
  kick(0);
  ASSERT_TRUE(asksToLeave() && waitForRequest("Fight/fight_game_detail", 2));
  // The newer entry names a change but no score, so the 1400 of the user's seat is taken: 1400 -
  // 18 = 1382. Its timestamp doesn't fit into a signed 32-bit integer.
  client.web.answerNext("Fight/fight_game_detail", R"({"ret":0,"fight_game_detail":[
      {"result":1,"timestamp":5}, {"result":2,"changed_score":-18,"timestamp":4000000000}]})");
  endOutage();
  ASSERT_TRUE(waitForText(sf(tr("game_battle_now_score"), 1400 - 18)));
  EXPECT_TRUE(shows(tr("game_battle_result_lose")));
  EXPECT_FALSE(asksToLeave() || shows(tr("game_battle_save_video_lab")));
  lookAt("result from the list");
  hear<I_NlsNotify::kPush>({10, won});  // it comes after all, and names the video
  ASSERT_TRUE(waitForText(tr("game_battle_save_video_lab")));
  // The late push must not stack a second result on the one from the list.
  EXPECT_EQ(count<GameBattleResultDialog>(), 1);
  ASSERT_TRUE(choose(tr("game_battle_exit")));
  EXPECT_EQ(exits.count, 1);
}

TEST_F(BattleTest, ABattleThatEndsBelowAnotherScreenSaysSoOnReturn) {
  begin(0);
  // Two ways to end while covered: on return a kick asks to leave, and a result shows itself.
  // Meanwhile no dialog may open over the other screen.
  for (const bool withResult : {false, true}) {
    Director::getInstance().pushScene(make<NorvaScene>());
    client.run();
    withResult ? hear<I_NlsNotify::kPush>({10, won}) : kick(0);
    client.run(2);
    EXPECT_EQ(count<Dialog>(), 0);
    if (withResult) {  // the list of battles has it, too, without its video
      // Earlier steps have read the list, too, so the new request is counted from here.
      const int asked = client.web.count("Fight/fight_game_detail");
      client.web.answerNext("Fight/fight_game_detail",
                            R"({"ret":0,"fight_game_detail":[{"result":1,"timestamp":4000000000}]})");
      endOutage();
      ASSERT_TRUE(waitForRequest("Fight/fight_game_detail", asked + 1));
      // The condition is never true, so this just gives the answer 0.3 s to arrive. Its entry has
      // no video and must not displace the pushed result, which has one.
      client.runUntil([] { return false; }, 0.3);
    }
    Director::getInstance().popScene();
    client.run(2);
    EXPECT_EQ(asksToLeave(), !withResult);
    EXPECT_EQ(shows(tr("game_battle_save_video_lab")), withResult);
    ASSERT_TRUE(choose(tr("game_battle_exit")));
  }
}

TEST_F(BattleTest, MessagesThatComeTwiceBrokenOrAfterTheSceneDoNoHarm) {
  begin(0);
  // Broken JSON has to be dropped without opening a dialog.
  hear<I_NlsNotify::kPush>({10, "{"});
  client.run(2);
  EXPECT_EQ(count<Dialog>(), 0);
  // A single exit must leave no dialog behind, so the second push can't have opened one of its
  // own.
  for (int twice = 0; twice < 2; ++twice) hear<I_NlsNotify::kPush>({10, won});
  client.run(2);
  ASSERT_TRUE(choose(tr("game_battle_exit")));
  EXPECT_EQ(count<Dialog>(), 0);

  hear<I_NlsNotify::kPush>({10, won});
  Director::getInstance().popScene();  // within the result's second
  client.run(0.2);
  // Sent when the scene is gone: a listener that outlived its layer would act on it here.
  hear<I_NlsNotify::kArenaRoleChooseFinish>();
  client.run(2);
  EXPECT_EQ(count<Dialog>(), 0);
}

}  // namespace
