/*
 * Plays messages of the lobby to a started client and checks what the user gets to see: toasts,
 * dialogs, offers, and changes to stored user and friend data. Each test sends records through
 * receive() or push(), which return after the message has been heard, and then reads stage.calls,
 * the dialogs on the stage or global state. Screens that belong elsewhere are replaced by
 * functions in the screens namespace that note their calls. Which screen lies on top matters in
 * many cases, so show() puts one of a given kind there.
 */
#include "LobbyTest.h"
#include "core/ChatLists.h"
#include "core/entries/Account.h"
#include "core/entries/Launch.h"
#include "core/entries/Lobby.h"
#include "core/events/Account.h"
#include "core/events/Catalog.h"
#include "core/events/Core.h"
#include "core/events/Social.h"
#include "core/screen/NorvaScene.h"
#include "core/screen/Pending.h"
#include "core/user/SignOut.h"
#include "lobby/speed/RegionSpeed.h"
#include "support/Heard.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/FocusManager.h"

using namespace DiriziDara;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

/// A screen that others ask about.
class KnownScreen : public NorvaVirtualScene, public ScreenOfKind {
 public:
  explicit KnownScreen(ScreenKind kind) : ScreenOfKind(kind) {}
};

// A full scene, where KnownScreen is a virtual one. It stands for a game that replaces the scene
// below it.
class GameScreen : public NorvaScene, public ScreenOfKind {
 public:
  GameScreen() : ScreenOfKind(ScreenKind::game) {}
};

class DefaultNotifyProcessTest : public LobbyTest {
 protected:
  // The link has to be up before a test sends anything. EXPECT_EQ is used because the fatal ASSERT
  // macros return and so do not compile in a constructor.
  DefaultNotifyProcessTest() {
    EXPECT_EQ(nls.Start(), 0);
    stage.run();
  }
  // These hooks are global and mostly capture locals of a test by reference, so none may stay set
  // once its test is over.
  ~DefaultNotifyProcessTest() override {
    screens::showConnectGS = nullptr;
    screens::joinQueueFailed = nullptr;
    screens::moveGameHere = nullptr;
    screens::GoAnyWhere = nullptr;
    screens::showRelogin = nullptr;
    screens::readOwnRecord = nullptr;
  }
  void show(ScreenKind kind) {
    Director::getInstance().pushScene(make<KnownScreen>(kind));
    stage.run();
  }
  // Clears the calls first, so that stage.calls afterwards holds only what this push has led to.
  void push(int subType, const std::string& json) {
    stage.calls.clear();
    receive<I_NlsNotify::kPush>({subType, json});
  }
};

TEST_F(DefaultNotifyProcessTest, TellsOfResults) {
  NlsRunningGames moved = runningGames("");
  moved.moveAllowed = true;
  NlsRunningGames notMoved = moved;
  // A moveResult other than 0 turns the same record into a failed move.
  notMoved.moveResult = 1;
  using Type = I_NlsNotify;
  const std::pair<std::function<void()>, std::string> cases[] = {
      {[&] {
         receive<Type::kLeaveQueueResult>({0, ""});
       },
       "nls_leave_queue_success"},
      {[&] {
         receive<Type::kLeaveQueueResult>({4, "No"});
       },
       "nls_leave_queue_error"},
      {[&] {
         receive<Type::kChangeRoomPasswdResult>({0, ""});
       },
       "nls_change_room_passwd_success"},
      {[&] {
         receive<Type::kChangeRoomPasswdResult>({4, "No"});
       },
       "nls_change_room_passwd_error"},
      {[&] {
         receive<Type::kAbandonGameResult>({1, 1});
       },
       "nls_move_game_abandon_game_success"},
      {[&] {
         // With a first value of 0 the second one decides: 1 is told as a success with words of
         // its own, 0 as the failure in the next case.
         receive<Type::kAbandonGameResult>({0, 1});
       },
       "nls_move_game_abandon_obverse_success"},
      {[&] {
         receive<Type::kAbandonGameResult>({0, 0});
       },
       "nls_move_game_abandon_game_failure"},
      {[&] { receive<Type::kQueueKicked>(); }, "game_queue_removed"},
      {[&] { receive<Type::kRunningGames>(moved); }, ""},
      {[&] {
         // The record that was silent one case earlier is now told as a success, because a game is
         // being played. The state stays set for the case after it, and the fixture puts it back
         // at the end.
         Global::setGameState(Global::GAME_PLAYING);
         receive<Type::kRunningGames>(moved);
       },
       "nls_move_game_success"},
      {[&] { receive<Type::kRunningGames>(notMoved); }, "nls_move_game_failure"},
  };
  for (const auto& [happen, toast] : cases) {
    stage.calls.clear();
    happen();
    // Compares the whole list, so a case with an empty toast demands that nothing at all was
    // called.
    EXPECT_EQ(stage.calls, toast.empty() ? std::vector<std::string>() : std::vector{"PopToast " + toast});
  }
}

TEST_F(DefaultNotifyProcessTest, AFailedJoinIsExplainedByWhatTheAccountDoes) {
  std::vector<std::string> told;
  screens::joinQueueFailed = [&](const NlsRunningGames& games, int code, const std::string& message) {
    told.push_back(games.message + std::to_string(code) + message);
  };
  // Of these four results only 5 is explained; 0, -888 and -777 pass without a word. The
  // explanation waits for the running games, since it needs their message as well.
  for (const int code : {0, -888, -777, 5}) receive<I_NlsNotify::kJoinQueueResult>({code, "No"});
  receive<I_NlsNotify::kRunningGames>(runningGames("queuing"));
  // One question to the lobby for four results: those that need no explanation ask nothing.
  EXPECT_EQ(service->lobby.requests<lobby::RunningGame>().size(), 1u);
  // Made of the message of the running games, the code and the message of the failed join, in that
  // order.
  EXPECT_THAT(told, ElementsAre("queuing5No"));

  // The link is lost before an answer to this question is sent, so the second explanation has to
  // come without one.
  receive<I_NlsNotify::kJoinQueueResult>({6, "No"});
  service->lobby.link()->lose("gone");
  EXPECT_TRUE(stage.runUntil([&] { return told.size() == 2; })) << "with what is known";
}

TEST_F(DefaultNotifyProcessTest, ALobbyThatHoldsThePlayedServerIsToldAgainThatItIsTaken) {
  NlsRunningGames held = runningGames("");
  // The same server as in TellResult below, still held for 9 seconds.
  held.runningGame.gsId = 5;
  held.runningGame.waitSeconds = 9;
  const auto told = [&] { return service->lobby.requests<lobby::TellResult>().size(); };
  nls.TellResult(1, 5, kConnected, 0);
  // Taken after the first report, so that only repeated ones are counted. The two records that
  // follow, one in each state, may add just one.
  const size_t before = told();
  for (const int state : {Global::GAME_CONNECTING, Global::GAME_PLAYING}) {
    Global::setGameState(state);
    receive<I_NlsNotify::kRunningGames>(held);
  }
  EXPECT_EQ(told(), before + 1);
}

TEST_F(DefaultNotifyProcessTest, WhatAnOutageHasSwallowedIsReadAfterAWhileAndNotOverAGame) {
  int readings = 0;
  screens::readOwnRecord = [&](const auto&) { ++readings; };
  service->lobby.link()->lose("gone");
  ASSERT_TRUE(stage.runUntil([this] { return !nls.WhetherRunning(); }));
  // The clock counts milliseconds, so this is 10.5 seconds, enough for a lost link to be made
  // again.
  Clock::advance(10'500);
  ASSERT_TRUE(stage.runUntil([this] { return std::ranges::count(stage.calls, "PopToast nls_restart_success") > 0; }));
  stage.run(4);
  EXPECT_EQ(readings, 0) << "all clients are back at the same moment";
  // A game that is open when the reading falls due puts it off but does not cancel it: the count
  // stays 0 here and becomes 1 after the game has gone.
  show(ScreenKind::game);
  stage.run(90);
  EXPECT_EQ(readings, 0) << "an answer that the login has expired would end it";
  Director::getInstance().popScene();
  stage.run(90);
  EXPECT_EQ(readings, 1);
}

TEST_F(DefaultNotifyProcessTest, AWebPageGoesForTheOfferOfAGameServer) {
  std::vector<int> offered;
  screens::showConnectGS = [&](const NlsConnectGSInfo& server) { offered.push_back(server.gsId); };
  NlsConnectGSInfo server;
  server.gsId = 1;
  receive<I_NlsNotify::kGameServer>(server);
  EXPECT_THAT(offered, ElementsAre(1));

  show(ScreenKind::webPage);  // it would lie above the dialog
  server.gsId = 2;
  receive<I_NlsNotify::kGameServer>(server);
  // The web page has been closed to make room, and the screen of the fixture is on top again.
  EXPECT_EQ(Director::getInstance().getRunningVirtualScene(), screen.get());
  // The offer is not shown at once: it is held and the call is left in Pending, so offered still
  // has only the first server.
  EXPECT_TRUE(GameServerOffer::held && Pending::_ShowConnectGS);
  EXPECT_THAT(offered, ElementsAre(1));
  emit(events::LOGIN_ENDED);
  EXPECT_FALSE(GameServerOffer::held || Pending::_ShowConnectGS) << "the next user would be asked";
}

TEST_F(DefaultNotifyProcessTest, RemembersTheArenaGameThatTheAccountWaitsFor) {
  NlsUserQueueInfo queue;
  queue.arenaQueues.resize(1);
  queue.gameInfo.gameId = 12;
  queue.gameInfo.gameMode = kModeBattle;
  // On the arena screen itself nothing is remembered, and the id stays at -1. The same record on
  // the home screen stores 12.
  show(ScreenKind::arena);
  receive<I_NlsNotify::kQueueInfo>(queue);
  EXPECT_EQ(Pending::_arenaGameEntity.get_game_id(), -1);
  show(ScreenKind::home);
  receive<I_NlsNotify::kQueueInfo>(queue);
  EXPECT_EQ(Pending::_arenaGameEntity.get_game_id(), 12);
  EXPECT_EQ(nls.GetLastUserQueueInfo().arenaQueues.size(), 1u);

  // A server for a battle ends the waiting. The mode is all that this record sets, and the
  // remembered id goes back to -1.
  NlsConnectGSInfo server;
  server.gameMode = kModeBattle;
  receive<I_NlsNotify::kGameServer>(server);
  EXPECT_EQ(Pending::_arenaGameEntity.get_game_id(), -1);
}

TEST_F(DefaultNotifyProcessTest, MovesAGameOnlyWhenTheLobbyOffersIt) {
  int moved = 0;
  screens::moveGameHere = [&](const NlsRunningGames&) { ++moved; };
  NlsRunningGames games = runningGames("");
  games.moveAllowed = games.moveOffered = true;
  games.runningGame.gameId = 3;
  // One class of user still has 30 seconds to take the server, which is enough to hold the move
  // back. It comes once all three times are 0.
  games.runningGame.svipWaitSeconds = games.runningGame.waitSeconds = 0;
  games.runningGame.vipWaitSeconds = 30;
  // The count is a running total, so the same number twice means that the second record moved
  // nothing.
  const auto expect = [&](int count) {
    receive<I_NlsNotify::kRunningGames>(games);
    EXPECT_EQ(moved, count);
  };
  expect(0);
  games.runningGame.vipWaitSeconds = 0;
  expect(1);
  games.code = 1;
  expect(1);
  games.code = 0;
  games.moveOffered = false;
  expect(1);
  games.moveOffered = true;
  // No game is played now, only watched. That is enough for a move, as long as nothing is being
  // watched here already.
  games.runningGame.gameId = -1;
  games.watchedGame.gameId = 4;
  expect(2);
  Global::setObserveState(Global::GAME_PLAYING);
  expect(2);
  // The destructor of LobbyTest resets the game state but not this one.
  Global::setObserveState(Global::GAME_NONE);
}

TEST_F(DefaultNotifyProcessTest, KeepsWhatFriendsDo) {
  // Set before any status arrives, to show that a status update keeps the relation.
  ChatLists::setRelation(1, 4);
  Heard changes(events::update_friend_online_status);
  NLSAccountStatus status;
  // A record with a code other than 0 is dropped whole, without an event. With code 0 the same
  // three accounts bring a single event.
  status.code = 1;
  status.accounts.resize(3);
  for (int i = 0; i < 3; ++i) status.accounts[i].accountId = i + 1;
  status.accounts[0].online = true;
  status.accounts[0].playing.gameId = 5;
  status.accounts[0].playing.gameMode = kModeRoom;
  status.accounts[1].watching.gameId = 5;
  receive<I_NlsNotify::kAccountStatus>(status);
  EXPECT_THAT(changes.values, IsEmpty());

  status.code = 0;
  receive<I_NlsNotify::kAccountStatus>(status);
  EXPECT_EQ(changes.values.size(), 1u);
  const auto& known = ChatLists::UserOnlineStatusMap;
  EXPECT_EQ(known.at(1).gamestatus, "friend_mulitgame_lab");
  EXPECT_EQ(known.at(1).state, 1);
  EXPECT_EQ(known.at(1).relation, 4);
  EXPECT_EQ(known.at(2).gamestatus, "friend_observering_lab");
  EXPECT_EQ(known.at(3).gamestatus, "");

  push(11, R"({"friend_account_id":2,"new_relation":3})");
  // The later change for friend 1 replaces this one, so two entries are kept from three pushes:
  // (2, 3) and (1, 2).
  push(11, R"({"friend_account_id":1,"new_relation":1})");
  push(11, R"({"friend_account_id":1,"new_relation":2})");
  EXPECT_EQ(known.at(1).relation, 2);
  EXPECT_EQ(known.at(1).state, 1);
  // Neither broken JSON nor a record without a friend id is kept or announced. That leaves 4
  // events: one for the status and three for the valid changes.
  push(11, "{");
  push(11, R"({"new_relation":3})");
  std::vector<std::pair<int, int>> kept;  // for the friends page
  for (const auto& change : ChatLists::_NlsType11)
    kept.emplace_back(change.get_friend_account_id(), change.get_new_relation());
  EXPECT_THAT(kept, ElementsAre(std::pair(2, 3), std::pair(1, 2)));
  EXPECT_EQ(changes.values.size(), 4u);
}

TEST_F(DefaultNotifyProcessTest, PushesChangeTheUser) {
  MyUser::setNickname("Nan");
  MyUser::setLevel(3);
  MyUser::setGold(10);
  ptc::Region region;
  region.set_id(5);
  Server::getInstance()->ModifyRegion(region);
  // A measured speed that must survive a change of gold but not the change of levels further down.
  Server::getInstance()->SetRegionSpeedTest(5, 4000, 20);
  Heard changes(events::UPDATE_USERINFO_ACTION), levels(events::HOMEPAGESCENE_UPDATE_INDEX_CONTENT);

  // A push changes only the fields it brings: gold goes from 10 to 25 while the nickname stays.
  push(1, R"({"gold":25,"is_vip_expire":0})");
  EXPECT_EQ(MyUser::getGold(), 25);
  EXPECT_TRUE(MyUser::getVIPValid());
  EXPECT_EQ(MyUser::getNickname(), "Nan");
  push(1, "not a record");
  EXPECT_EQ(MyUser::getGold(), 25);
  EXPECT_EQ(changes.values.size(), 1u);
  EXPECT_EQ(speedOfRegion(5), 4000);
  EXPECT_FALSE(homeTabsOutdated);

  UserProfile::setSelectServer(5, false);
  // New levels are announced by the other event, so changes stays at 1. They also make the home
  // tabs outdated and discard the measured speed and the chosen server.
  push(1, R"({"level":4,"fluxer_level":1})");
  EXPECT_EQ(changes.values.size(), 1u);
  EXPECT_EQ(levels.values.size(), 1u);
  // Reads the global flag and clears it in one step, so that it does not leak into the next test.
  EXPECT_TRUE(std::exchange(homeTabsOutdated, false));
  EXPECT_EQ(speedOfRegion(5), -1);
  EXPECT_EQ(UserProfile::getSelectServer(), -1) << "the next start tests first";
}

TEST_F(DefaultNotifyProcessTest, ABannedAccountIsLoggedOut) {
  std::vector<std::string> told;
  ClientInfo::get().relogin = [&](const std::string& message) { told.push_back(message); };
  // A value of 0 must leave the login alone; only the 1 below clears the token and asks for a new
  // login.
  push(1, R"({"forbidden_login":0})");
  EXPECT_EQ(UserProfile::getLoginToken(), "token");
  push(1, R"({"forbidden_login":1})");
  EXPECT_EQ(UserProfile::getLoginToken(), "");
  EXPECT_THAT(told, ElementsAre("disenable_login_tips"));
}

TEST_F(DefaultNotifyProcessTest, MessagesLeaveAPlayerAlone) {
  enum Shown { nothing, toast, dialog };
  const struct {
    std::string display;
    Shown shown, inGame;
  } cases[] = {
      {"", toast, toast},
      {R"(,"display_type":0)", toast, toast},
      {R"(,"display_type":1)", dialog, dialog},
      {R"(,"display_type":2)", dialog, toast},
      {R"(,"display_type":3)", dialog, nothing},
      {R"(,"display_type":4)", nothing, nothing},
  };
  // The round without a game has to come first, because the game screen stays on top once it is
  // shown.
  for (const bool isPlaying : {false, true}) {
    if (isPlaying) show(ScreenKind::game);
    for (const auto& [display, shown, inGame] : cases) {
      // The display part is set in after the toast, as in {"toast":"Hello","display_type":2}. The
      // first case leaves it out and must act like type 0.
      push(3, R"({"toast":"Hello")" + display + "}");
      auto* message = stage.find<DialogMessage>();
      // A dialog counts first, then any call as a toast, then nothing. For type 2 this gives a
      // dialog outside a game and a toast within one.
      EXPECT_EQ(message ? dialog : stage.calls.empty() ? nothing : toast, isPlaying ? inGame : shown) << display;
      // An open dialog would make the next one wait and spoil the next case.
      if (message) message->dismiss();
    }
  }
  push(3, R"({"display_type":1})");
  EXPECT_FALSE(stage.find<DialogMessage>()) << "without words";
}

TEST_F(DefaultNotifyProcessTest, MessagesMakeWayForAGameThatWasLoading) {
  // The first notice is shown and the others wait behind it, so the game meets both a visible
  // dialog and waiting ones.
  for (const char* notice : {R"({"toast":"two","display_type":2})", R"({"toast":"three","display_type":3})",
                             R"({"toast":"one","display_type":1})"})
    push(3, notice);
  ASSERT_TRUE(stage.findByText("two"));
  Director::getInstance().pushScene(make<GameScreen>());
  stage.run(0.2);
  // The same rules apply as for messages that come during a game: type 2 shrinks to a toast, type
  // 3 vanishes and type 1 remains a dialog.
  EXPECT_FALSE(stage.findByText("two") || stage.findByText("three"));
  EXPECT_THAT(stage.calls, SizeIs(1)) << "the toast";
  EXPECT_TRUE(stage.findByText("one"));
}

TEST_F(DefaultNotifyProcessTest, DialogsTakeTurnsAndEqualOnesComeOnce) {
  // Five pushes give three dialogs. The second "one" equals the dialog that is showing and the
  // second "two" one that waits, so both are dropped.
  for (const char* text : {"one", "two", "one", "two", "three"})
    push(3, R"({"display_type":1,"toast":")" + std::string(text) + "\"}");
  for (const char* text : {"one", "two", "three"}) {
    ASSERT_TRUE(stage.findByText(text));
    stage.find<DialogMessage>()->dismiss();
    // The next dialog is looked for only after some frames, not right after dismiss().
    stage.run(0.1);
  }
  EXPECT_EQ(stage.find<DialogMessage>(), nullptr);
}

TEST_F(DefaultNotifyProcessTest, DialogsThatWaitEndWithTheLogin) {
  for (const char* text : {"one", "two"}) push(3, R"({"display_type":1,"toast":")" + std::string(text) + "\"}");
  // Takes away both the dialog on show and the one that waits.
  endLogin();
  stage.run(0.1);
  EXPECT_EQ(stage.find<DialogMessage>(), nullptr);
  // The waiting "two" must no longer count as known, or this one would be dropped as its equal.
  push(3, R"({"display_type":1,"toast":"two"})");
  EXPECT_TRUE(stage.findByText("two")) << "it is news for whoever comes next";
}

TEST_F(DefaultNotifyProcessTest, AMessageMayLeadSomewhere) {
  std::vector<std::string> opened;
  screens::GoAnyWhere = [&](int action, const std::string& parameters) {
    opened.push_back(std::to_string(action) + parameters);
  };
  FocusManager::getInstance()->StartWorking();
  stage.key(KEY_UP_ARROW);  // the first key only shows the focus
  // The flag tells whether the answer follows the button "Look". Enter alone does not, since the
  // focus first has to move right to reach it.
  const std::pair<std::function<void()>, bool> ways[] = {
      {[this] { stage.key(KEY_ENTER); }, false},
      {[this] { stage.pad(BUTTON_B); }, false},
      {[this] { stage.key(KEY_RIGHT_ARROW), stage.key(KEY_ENTER); }, true},
      {[this] { stage.pad(BUTTON_DPAD_RIGHT), stage.pad(BUTTON_A); }, true},
      {[this] { stage.tap(stage.findByText("Look")); }, true},
  };
  for (const auto& [answer, leads] : ways) {
    opened.clear();
    push(3, R"({"toast":"New","display_type":1,"button_name":"Look","button_function":6,"button_action":"{}"})");
    // Given right after the dialog appears, this answer must be ignored. The same answer counts
    // after the pause of 0.3.
    answer();
    ASSERT_TRUE(stage.find<DialogMessage>()) << "that was meant for what showed before";
    stage.run(0.3);
    answer();
    stage.run();
    // The function number 6 followed by its parameters "{}", and only once although the answer was
    // given twice.
    EXPECT_EQ(opened, leads ? std::vector<std::string>{"6{}"} : std::vector<std::string>());
    EXPECT_EQ(stage.find<DialogMessage>(), nullptr);
  }
  // The manager was set working for this test only, so it is removed again.
  FocusManager::Destroy();
}

TEST_F(DefaultNotifyProcessTest, AsksForSystemMessages) {
  // This kind of push needs no content: its arrival alone starts the query.
  push(12, "");
  EXPECT_TRUE(waitForQueries(Global::WEB_A_QUERY_SECY_MESSAGE));
}

}  // namespace
