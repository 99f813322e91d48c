/*
 * Drives the starts of games, rooms and watching in a running client, from the press or call that
 * begins them to the session, queue or message that ends them. Some tests use the demo lobby,
 * which answers by itself. Others put a scripted one in its place, where `asks` checks that an
 * action sends a request and `send` then delivers an answer; the order matters, as an answer that
 * comes before its question is passed over. Refusals and faults of the web service are queued
 * before the step that should meet them. Waits of 10.5 seconds step over the lobby's time limit,
 * which one test below pins between 9 and 10.5.
 */
#include "LaunchTest.h"
#include "core/Global.h"
#include "core/NodeTools.h"
#include "core/entries/Input.h"
#include "core/entries/Launch.h"
#include "core/entries/Settings.h"
#include "core/entries/Stream.h"
#include "core/events/Stream.h"
#include "core/screen/NorvaScene.h"
#include "core/user/UserProfile.h"
#include "demo/world/GamePage.h"
#include "launch/queue/GameQueueList.h"
#include "launch/rooms/MultGameDialog.h"
#include "launch/rooms/RoomItem.h"
#include "launch/rooms/RoomPasswdInputDialog.h"
#include "launch/start/ArcadeGameDialog.h"
#include "launch/start/DialogMoveGame.h"
#include "launch/steps/Steps.h"
#include "launch/watch/GameFindObserveGame.h"
#include "launch/watch/ObverseCells.h"
#include "launch/watch/Watching.h"
#include "lobby/Questions.h"
#include "lobby/speed/RegionSpeed.h"
#include "lobby/status/TooltipWidget.h"
#include "support/EarlyPress.h"
#include "support/FriendsDevice.h"
#include "ui/dialog/LoadingDialog.h"
#include "ui/picture/AnyImageView.h"

using DiriziDara::NlsRunningGames;
using testing::ElementsAre;

namespace {

// Each test begins logged in and with a known speed for region 1, so that the regions have been
// loaded before anything is started.
class StartsTest : public LaunchTest {
 protected:
  void SetUp() override {
    ASSERT_TRUE(loggedIn());
    ASSERT_TRUE(waitFor([] { return speedOfRegion(1) > 0; }));
  }
  bool plays() {
    return waitFor([] { return Global::getGameState() == Global::GAME_PLAYING; });
  }
  // The screen comes up before the picture does, so both are waited for: first the game screen,
  // then the state of watching.
  bool watches() {
    return waitForScreen(ScreenKind::game) && waitFor([] { return Global::getObserveState() == Global::GAME_PLAYING; });
  }
  // Enters a password with the input of the current run. The three lists share one order, so the
  // place of a symbol in "ABXY" picks its key or button as well. Other symbols have no place there
  // and must not be passed.
  void type(const std::string& password) {
    for (const char symbol : password) {
      const size_t index = std::string_view("ABXY").find(symbol);
      if (by == By::touch) client.tap(client.findByName({symbol}));
      if (by == By::keys) client.key(std::array{KEY_A, KEY_B, KEY_X, KEY_Y}[index]);
      if (by == By::gamepad) client.pad(std::array{BUTTON_A, BUTTON_B, BUTTON_X, BUTTON_Y}[index]);
    }
  }
  /// Somebody who waits in a queue, which can be left once, has agreed to do so for this room.
  void waitForRoomFromQueue(bool hasPassword) {
    scriptLobby();
    // Shared, because the reaction goes on using it after this function has returned.
    const auto waits = std::make_shared<std::atomic<bool>>(true);
    // Plays a lobby with one queue. While the user waits, an answer holds a queue for game 1 in
    // region 1. The exchange lets the first request to leave succeed with 0, and later ones get 5.
    script->lobby.setReaction([waits](DiriziDara::LobbyLink& link, const DiriziDara::LobbyRequest& request) {
      NlsRunningGames games;
      games.code = 0;
      if (*waits) games.queueInfo.queues.emplace_back().regionId = games.queueInfo.gameInfo.gameId = 1;
      games.queueInfo.gameInfo.regionIds = {1};
      if (std::holds_alternative<lobby::RunningGame>(request)) link.send<I_NlsNotify::kRunningGames>(games);
      if (std::holds_alternative<lobby::LeaveQueue>(request))
        link.send<I_NlsNotify::kLeaveQueueResult>({waits->exchange(false) ? 0 : 5, "没有排队"});
    });
    LobbyRoom room;
    room.roomId = room.regionId = 1;
    room.game.gameId = 15, room.game.maxPlayer = 2;
    room.hasPassword = hasPassword;
    joinListedRoom(room);
    // Stops one step short of leaving the queue: the caller goes on with the confirmation or, for
    // a room with a password, with the input of it.
    ASSERT_TRUE(choose(tr("room_connect_at_once")));
  }
  /// As with a TV remote, which has no letters.
  bool chooseSymbols(const std::string& password) {
    // Ends with false at the first symbol that can't be chosen, so a failure isn't hidden by the
    // symbols after it.
    return std::ranges::all_of(password, [this](char symbol) { return choose(client.findByName({symbol})); });
  }
};
using StartsWalk = ByEachInput<StartsTest>;
INSTANTIATE_FOR_EACH_INPUT(StartsWalk);

TEST_P(StartsWalk, ARoomIsJoinedWithItsPassword) {
  ASSERT_TRUE(open(6, R"({"game_id":15})"));
  // The first round enters a wrong password with the run's own input and must come back to the
  // list. The second enters the right one through the symbols on the screen.
  for (const std::string password : {"BBA", "ABXY"}) {
    ASSERT_TRUE(choose("密码是 ABXY"));
    ASSERT_TRUE(waitFor<RoomPasswdInputDialog>());
    if (password == "BBA")
      type(password);
    else
      ASSERT_TRUE(chooseSymbols(password));
    lookAt("password");
    ASSERT_TRUE(choose(tr("room_passwd_enter_room")));
    if (password == "BBA") ASSERT_TRUE(waitForText("房间密码不对") && choose(tr("common_sure")));
  }
  ASSERT_TRUE(plays());
  EXPECT_TRUE(screens::runningSession()->WhetherRoomGame());
}

TEST_F(StartsTest, WhoJoinsARoomWhileAFriendTakesTheFirstFreeSeatGetsAnother) {
  // A copy of the room as it was before the friend came, so the client joins with an outdated view
  // of its seats.
  const LobbyRoom listed = client.lobby->roomOf(200002).room;
  // The entry is a time, here one hour from now, so that a lack of play time can't stop the join.
  client.web.withState([&](demo::State& state) { state.owned[listed.game.gameId] = std::time(nullptr) + 3600; });
  joinListedRoom(listed);
  ASSERT_TRUE(waitForText(tr("common_sure")));
  // The friend takes the seat while the user's question is still open, which is after the choice
  // and before the join.
  FriendsDevice(200001)->JoinRoom(listed.roomId, -1, "");
  ASSERT_TRUE(choose(tr("common_sure")) && plays());
}

TEST_P(StartsWalk, ARoomIsMade) {
  MyUser::setSVIPValid(true);
  screens::startArcadeGame(15);
  lookAt("arcade");
  ASSERT_TRUE(choose(client.find<ArcadeGameDialog>()->getMulitBtn()));
  lookAt("new room");
  ASSERT_TRUE(choose(client.findByName("set password")));
  type("XYXYX");
  ASSERT_TRUE(choose(tr("finish_lab")));
  lookAt("new room with password");
  // The title alone could also match a label, so the search asks for a Button that carries it.
  ASSERT_TRUE(choose(client.findIf([](Node* node) {
    const auto* button = dynamic_cast<Button*>(node);
    return button && button->getTitleText() == tr("create_room_title");
  })));
  ASSERT_TRUE(waitForScreen(ScreenKind::queue));
  // The room travels in the queue's game info: its name, made from the nickname, is text1 and its
  // password text2.
  const auto game = runningGames().queueInfo.gameInfo;
  EXPECT_EQ(game.gameMode, DiriziDara::kModeRoom);
  EXPECT_EQ(game.text1, sf(tr("room_create_name_lab"), MyUser::getNickname()));
  EXPECT_EQ(game.text2, "XYXYX");
}

TEST_P(StartsWalk, AGameIsFoundByItsTitleAndWatched) {
  ASSERT_TRUE(open(11));
  ASSERT_TRUE(waitFor<ObverseGameItem>());
  lookAt("games");
  ASSERT_TRUE(choose(tr("obverselist_exact_search")));
  ASSERT_TRUE(waitFor<ObverseGameCateItem>());
  lookAt("titles");
  // Climbs from any cell to its list, which is three levels up, and goes down again to the first
  // cell of the first row, as the search may hand out another one.
  const auto first = [](Node* cell) {
    return static_cast<ListView*>(cell->getParent()->getParent()->getParent())->getItem(0)->getChildren()[0].get();
  };
  ASSERT_TRUE(choose(first(client.find<ObverseGameCateItem>())));
  ASSERT_TRUE(waitFor<ObverseGameItem>());
  ASSERT_TRUE(choose(first(client.find<ObverseGameItem>())));
  EXPECT_TRUE(watches());
}

TEST_P(StartsWalk, AGameIsMovedHereFromAnotherDevice) {
  // With true as the last argument the other device hands the game over and the question comes by
  // itself. With false, as in later tests, only the tooltip tells of the game.
  client.lobby->playElsewhere(MyUser::getAccountID(), 1, true);
  ASSERT_TRUE(waitFor<DialogMoveGame>());
  lookAt("move");
  ASSERT_TRUE(choose(tr("nls_move_game_receive")));
  ASSERT_TRUE(plays());
}

TEST_F(StartsTest, AGameThatIsSentHereAgainWhileItComesIsAskedAboutOnce) {
  const std::string record = "GameList/game_info";
  client.lobby->playElsewhere(MyUser::getAccountID(), 1, true);
  ASSERT_TRUE(waitForText(tr("nls_move_game_receive")));
  client.run(1.2);  // long enough to read it
  // The lookup is made to hang, which holds the start in the middle while the second offer
  // arrives.
  client.web.spoilNext(record, demo::Fault::Stall);
  // Earlier steps may have asked for the record already, so the wait below is for one more request
  // than now.
  const int before = client.web.count(record);
  client.tap(client.findByText(tr("nls_move_game_receive")));
  ASSERT_TRUE(waitForRequest(record, before + 1));
  client.lobby->playElsewhere(MyUser::getAccountID(), 1, true);
  client.run(1);
  client.web.endFaults();
  ASSERT_TRUE(plays());
  // Leaves a late question time to appear before its absence is checked.
  client.run(1);
  EXPECT_FALSE(client.find<DialogMoveGame>()) << "it would cover the game, and offer to end it";
}

TEST_F(StartsTest, AGameGoesOnHereWithWhatWasBoughtSinceItWasLastLookedUp) {
  // Static, so that the lambda below can use it without a capture.
  static constexpr int onTrial = 2;
  client.lobby->playElsewhere(MyUser::getAccountID(), onTrial, false);
  ASSERT_TRUE(waitFor<TooltipWidget>());
  // The purchase happens after the client has learned of the running game. What it knew until then
  // is out of date, so moving the game has to look up both the play time and the level again.
  client.web.withState([](demo::State& state) {
    state.owned[onTrial] = std::time(nullptr) + 3600;
    state.part<demo::GamePages>().changeRecord = [](auto& game) { game.set_in_fluxer_level(2); };
  });
  settle();
  client.tap(client.find<TooltipWidget>());
  ASSERT_TRUE(choose(tr("nls_move_game_receive")) && plays());
  EXPECT_FALSE(screens::runningSession()->WhetherGameExpired());
  EXPECT_EQ(UserProfile::GetFluxerLevel(onTrial), 2);
}

TEST_F(StartsTest, AGameGoesOnHereWithTheTrialOfItsExtensionAndABattleWithItsPlayers) {
  scriptLobby();
  Server::getInstance()->SetRegionSpeedTest(1, 40'000, 5);
  script->game.setAnswer(std::nullopt);
  // One answer of the lobby serves both rounds. The waiting times are zero, so no wait shown to
  // the user comes between, and the trial's id 5 is the one that the saves below name.
  NlsRunningGames games;
  games.code = games.starting = 0;
  games.moveOffered = true;
  DiriziDara::NlsConnectGSInfo& server = games.runningGame;
  server.gsId = server.gameId = server.regionId = 1;
  server.svipWaitSeconds = server.vipWaitSeconds = server.waitSeconds = 0;
  server.payment = DiriziDara::kPaymentTrial, server.trialSerialId = 5;
  // The rounds differ in the mode alone: a single game takes over the 600 seconds left of the
  // trial and has no players, a battle has players and 0 seconds.
  for (const int mode : {DiriziDara::kModeSingle, DiriziDara::kModeBattle}) {
    server.gameMode = mode;
    client.web.answerNext("GameSave/my_serial_list",
                          R"({"ret":0,"serialssave":[{"chargepoint_id":5,"left_trial_time":600}]})");
    ASSERT_TRUE(asks<lobby::RunningGame>([&] { screens::showRunningGame(games); }));
    send<I_NlsNotify::kRunningGames>(games);
    ASSERT_TRUE(choose(tr("nls_move_game_receive")) && waitFor([] { return screens::runningSession() != nullptr; }));
    const GameSceneParam& session = *screens::runningSession();
    EXPECT_EQ(session.getExtendTrailLeftTime(), mode == DiriziDara::kModeSingle ? 600 : 0);
    EXPECT_EQ(session.getGameBattleHeadPosition().get_pos().get_players().empty(), mode == DiriziDara::kModeSingle);
    // The session has to be gone before the next round, or the wait for a session would be met by
    // the old one.
    emit(events::GAMESCENE_STANDARD_EXITSCENE, {});
    ASSERT_TRUE(waitFor([] { return !screens::runningSession(); }));
  }
}

TEST_F(StartsTest, AStartWaitsForAGameThatIsEnding) {
  scriptLobby();
  NlsRunningGames games;
  games.code = games.starting = 0;
  // The running game is marked as stopping, so the start is given up with a toast. Neither the
  // callback nor the question about moving may come.
  games.runningGame.gsId = games.runningGame.gameId = games.stopping = 1;
  const auto toasts = catchToasts();
  ASSERT_TRUE(
      asks<lobby::RunningGame>([] { screens::getGameLastSave(1, -1, nullptr, [](const auto&) { ADD_FAILURE(); }); }));
  send<I_NlsNotify::kRunningGames>(games);
  ASSERT_TRUE(waitUntilGone<PrecedeList>());
  EXPECT_THAT(*toasts, testing::Contains(tr("nls_game_stoping")));
  EXPECT_FALSE(client.find<DialogMoveGame>());
}

TEST_F(StartsTest, TheQuestionAboutAGameGoesWhenAnotherDeviceEndsItOrBeginsAnother) {
  scriptLobby();
  NlsRunningGames games;
  games.code = games.starting = 0;
  games.runningGame.gsId = games.runningGame.gameId = games.runningGame.regionId = 1;
  NlsRunningGames ending = games, another = games;
  ending.stopping = 1;
  another.runningGame.gsId = 2;
  // News about the same game, now stopping, and news about another one, with gsId 2, must both
  // take the question away. Agreeing to it would otherwise act on a game that has changed.
  for (const NlsRunningGames& news : {ending, another}) {
    ASSERT_TRUE(asks<lobby::RunningGame>([&] { screens::showRunningGame(games); }));
    send<I_NlsNotify::kRunningGames>(games);
    ASSERT_TRUE(choose(tr("nls_move_game_stop_game")) && shows(tr("exit_game_tips")));
    // The same game is reported a second time here. That is no news, so the question has to stay
    // open.
    ASSERT_TRUE(asks<lobby::RunningGame>([&] { screens::showRunningGame(games); }));  // of a second press on "start"
    send<I_NlsNotify::kRunningGames>(games);
    ASSERT_TRUE(waitUntilGone<PrecedeList>());
    ASSERT_TRUE(shows(tr("exit_game_tips"))) << "a yes would go on with the game";
    send<I_NlsNotify::kRunningGames>(news);
    EXPECT_TRUE(waitUntilGone<Dialog>()) << "a yes would end what it doesn't name";
  }
}

TEST_F(StartsTest, AGameInARegionThatTheServiceDoesntKnowAsksForNoSpeedTest) {
  scriptLobby();
  NlsRunningGames games;
  games.code = 0;
  games.runningGame.gsId = games.runningGame.gameId = 1;
  // No region in the list has this id. Taking the game over can't be led to a speed test then, so
  // a toast tells why and the question stays.
  games.runningGame.regionId = 77;
  ASSERT_TRUE(asks<lobby::RunningGame>([&] { screens::showRunningGame(games); }));
  send<I_NlsNotify::kRunningGames>(games);
  const auto toasts = catchToasts();
  ASSERT_TRUE(choose(tr("nls_move_game_receive")));
  EXPECT_TRUE(waitFor([&] { return !toasts->empty(); }));
  EXPECT_TRUE(client.find<DialogMoveGame>());
  // An answer without a running game means that it has ended elsewhere, which closes the question.
  games.runningGame = {};
  send<I_NlsNotify::kRunningGames>(games);
  EXPECT_TRUE(waitUntilGone<DialogMoveGame>()) << "it has ended there";
  // The key comes while the question is just going away. It must not reach the screen below and
  // open another dialog there.
  client.key(KEY_BACK);
  client.run(0.1);
  EXPECT_FALSE(client.find<Dialog>()) << "the press was meant for the question";
}

TEST_F(StartsTest, AGameThatRunsElsewhereStandsInTheWayUntilItIsStopped) {
  client.lobby->playElsewhere(MyUser::getAccountID(), 1, false);
  ASSERT_TRUE(waitFor<TooltipWidget>());
  int saves = 0;
  // Asks for the last save as a start would, and counts how often it gets through.
  const auto ask = [&] { screens::getGameLastSave(1, -1, nullptr, [&](const auto&) { ++saves; }); };
  ask();
  ASSERT_TRUE(choose(tr("nls_move_game_stop_game")) && choose(tr("common_sure")));
  ASSERT_TRUE(waitUntilGone<TooltipWidget>());
  // Stopping the other game doesn't carry on with the start that ran into it: the user has to ask
  // again, and that second time gets through.
  EXPECT_EQ(saves, 0);
  ask();
  EXPECT_TRUE(waitFor([&] { return saves == 1; }));
}

TEST_F(StartsTest, AGameThatTheServiceSaysNothingOfCanStillBeStopped) {
  // Several refusals are queued, because the record may be asked for more than once on the way to
  // the dialog.
  for (int i = 0; i < 5; ++i) client.web.refuseNext("GameList/game_info", 5, "已下架");
  client.lobby->playElsewhere(MyUser::getAccountID(), 1, false);
  ASSERT_TRUE(waitFor<TooltipWidget>());
  settle();
  client.tap(client.find<TooltipWidget>());
  ASSERT_TRUE(waitFor<DialogMoveGame>());
  lookAt("move unnamed");
  ASSERT_TRUE(choose(tr("nls_move_game_stop_game")) && choose(tr("common_sure")));
  EXPECT_TRUE(waitUntilGone<TooltipWidget>());
}

TEST_F(StartsTest, AWatcherWhoWaitsChoosesWhereToGo) {
  ASSERT_TRUE(waitInQueue());
  // Leaving the screen keeps the place in the queue, so the user is waiting and watching at the
  // same time once the request below is granted.
  press(Press::back);
  NLS::getInstance()->RequestObserveGame(1001, 1);
  ASSERT_TRUE(waitFor([this] { return client.findByName(ObverseGameAndQueueTooltip.NAME); }));
  settle();
  client.tap(client.find<TooltipWidget>());
  ASSERT_TRUE(waitFor<DialogMoveGame>());
  lookAt("watch or queue");
  // A press right after the dialog has appeared might not count, so the test waits as long as a
  // reader would.
  client.run(1.2);
  client.key(KEY_ENTER);
  EXPECT_TRUE(waitForScreen(ScreenKind::queue));
}

TEST_F(StartsTest, ARoomNeedsASeatAndPlayTimeBeforeTheQueueIsLeft) {
  ASSERT_TRUE(waitInQueue());
  ASSERT_TRUE(choose(tr("game_queue_room_list")));
  ASSERT_TRUE(waitFor<RoomItem>());
  lookAt("rooms");
  // The full room and then the one without play time must both be turned down before the place in
  // the queue is given up, which the last check confirms.
  ASSERT_TRUE(open(6, R"({"game_id":40})") && choose("满员乐队"));
  ASSERT_TRUE(shows(tr("room_full_tips")) && choose(tr("common_sure")));
  ASSERT_TRUE(open(6, R"({"game_id":13})") && choose("阿树" + tr("room_room_name")));
  ASSERT_TRUE(choose(tr("room_connect_at_once")));
  ASSERT_TRUE(waitForText(tr("room_no_time")));
  EXPECT_FALSE(runningGames().queueInfo.queues.empty()) << "the place would be lost for nothing";
}

TEST_F(StartsTest, APhoneThatCouldListenThereOpensNoRoom) {
  scriptLobby();
  // Answers that nothing is running, so that no question about another game comes between.
  // Requests to join get no answer: it is enough that they were sent.
  script->lobby.setReaction([](DiriziDara::LobbyLink& link, const DiriziDara::LobbyRequest& request) {
    NlsRunningGames nothing;
    nothing.code = 0;
    if (std::holds_alternative<lobby::RunningGame>(request)) link.send<I_NlsNotify::kRunningGames>(nothing);
  });
  // Joins a room up to the last press. With a password the input comes in place of the simple
  // confirmation.
  const auto join = [this](bool hasPassword) {
    LobbyRoom room;
    room.roomId = room.regionId = 1;
    room.game.gameId = 15, room.game.maxPlayer = 2, room.hasPassword = hasPassword;
    joinListedRoom(room);
    if (!hasPassword) return choose(tr("common_sure"));
    return waitFor<RoomPasswdInputDialog>() && chooseSymbols("AB") && choose(tr("room_passwd_enter_room"));
  };
  int made = 0;
  const auto make = [&] {
    MultGameDialog::create(nullptr, [&](const auto&...) { ++made; })->show();
    return choose(client.findIf([](Node* node) {
      const auto* button = dynamic_cast<Button*>(node);
      return button && button->getTitleText() == tr("create_room_title");
    }));
  };
  const std::function<bool()> ways[] = {[&] { return join(false); }, [&] { return join(true); }, make};
  // Counts the rooms entered either way, by requests to join and by calls of the callback for a
  // new room. Both go on adding up, so each way compares with the number before it.
  const auto rooms = [&] { return script->lobby.requests<lobby::JoinRoom>().size() + made; };
  for (const bool opensMicrophone : {true, false}) {
    // With this in place the press for the microphone is refused. A room may then be entered only
    // if the microphone isn't opened by default.
    screens::refusesPress = [] { return true; };
    UserProfile::setDefaultOpenMic(opensMicrophone);
    for (const auto& enter : ways) {
      const size_t before = rooms();
      ASSERT_TRUE(enter());
      // The wait ends as soon as a room was entered or the chain of steps is gone, and the second
      // half tells which of the two it was. What is still open is then removed before the next way
      // begins.
      EXPECT_EQ(waitFor([&] { return rooms() > before || !client.find<PrecedeList>(); }) && rooms() > before,
                !opensMicrophone);
      while (Node* open = client.find<PrecedeList>()) open->removeFromParent();
      while (Dialog* dialog = client.find<Dialog>()) dialog->dismiss();
    }
  }
}

TEST_F(StartsTest, WhoLeavesAQueueForAFriendsRoomIsAskedOnce) {
  const LobbyRoom room = client.lobby->roomOf(200002).room;
  client.web.withState([&](demo::State& state) { state.owned[room.game.gameId] = std::time(nullptr) + 3600; });
  ASSERT_TRUE(waitInQueue());
  screens::joinInvitedRoom(room, "", nullptr);
  // There are two questions, about the queue and about the room. After them the game has to start
  // without another press.
  ASSERT_TRUE(choose(tr("room_connect_at_once")) && choose(tr("common_sure")));
  EXPECT_TRUE(plays());
}

TEST_F(StartsTest, ARoomTakesThePlaceOfAQueueInAGamesOwnRegion) {
  scriptLobby();
  NlsRunningGames games;
  games.code = 0;
  // The queue stands in otherQueues and not in the usual list. It still has to be noticed, and the
  // request to leave must name its region 31.
  games.queueInfo.otherQueues.emplace_back().regionId = 31;
  script->lobby.setReaction([games](DiriziDara::LobbyLink& link, const DiriziDara::LobbyRequest& request) {
    if (std::holds_alternative<lobby::RunningGame>(request)) link.send<I_NlsNotify::kRunningGames>(games);
  });
  LobbyRoom room;
  room.roomId = room.regionId = 1;
  room.game.gameId = 15, room.game.maxPlayer = 2;
  joinListedRoom(room);
  ASSERT_TRUE(waitForText(tr("room_connect_queue_tips_queue")));
  ASSERT_TRUE(choose(tr("room_connect_at_once")));
  ASSERT_TRUE(asks<lobby::LeaveQueue>([this] { ASSERT_TRUE(choose(tr("common_sure"))); }));
  EXPECT_THAT(script->lobby.requests<lobby::LeaveQueue>().back().regionIds, ElementsAre(31));
}

TEST_F(StartsTest, AProfileAsksForAGamepadAndAnInvitationBringsItsPassword) {
  LobbyRoom room;
  // Declared after the room, so the listener is removed before the room it writes to is destroyed.
  Lifetime listening;
  on(listening, Messages<I_NlsNotify::MSG_DATA_TYPE>::event, [&](const NLSEventData& message) {
    // The result of the search is used without a check, so the demo's list has to hold at least
    // one room with a password.
    when<I_NlsNotify::kRoomList>(
        message, [&](const auto& list) { room = *std::ranges::find(list.rooms, true, &LobbyRoom::hasPassword); });
  });
  NLS::getInstance()->RequestRoomList(0, 15, false);
  ASSERT_TRUE(waitFor([&] { return room.roomId > 0; }));

  client.key(KEY_DOWN_ARROW);
  screens::joinPlayersRoom(room, 200002);
  ASSERT_TRUE(waitFor([this] { return client.find<Dialog>() && !client.find<LoadingDialog>(); }));
  // The room has a password, but the question about the gamepad comes first. Choosing the guide
  // ends the start, with nothing left above it.
  EXPECT_FALSE(client.find<RoomPasswdInputDialog>());
  ASSERT_TRUE(choose(tr("gamdedetail_nogamepad_item_title2")) && waitUntilGone<PrecedeList>());
  EXPECT_FALSE(client.find<Dialog>()) << "it would cover the guide";
  press(Press::back);

  bool started = false;
  // The invitation carries the password, so no input for it may stand between the confirmation and
  // the game.
  screens::joinInvitedRoom(room, "ABXY", [&] { started = true; });
  ASSERT_TRUE(choose(tr("common_sure")));
  ASSERT_TRUE(plays());
  EXPECT_TRUE(started);
}

TEST_F(StartsTest, APlayersGameIsWatchedAfterAQuestion) {
  ObservableGame game;
  game.gsId = 1001;
  game.gameId = game.regionId = game.maxWatchers = 1;
  // The first round cancels and must end the chain, so that the second can start anew and go on to
  // the game.
  for (const char* answer : {"common_cancel", "userprofile_observe"}) {
    screens::watchPlayersGame(game, "阿\n树");
    // The line break in the name is shown as a space, which keeps the question's text in one
    // piece.
    ASSERT_TRUE(waitForText(sf(tr("userprofile_observe_tip"), "阿 树")));
    ASSERT_TRUE(choose(tr(answer)));
    // One side is made a std::string, as comparing two char pointers would compare addresses
    // instead of words.
    if (answer == std::string("common_cancel")) ASSERT_TRUE(waitUntilGone<PrecedeList>());
  }
  EXPECT_TRUE(watches());
}

TEST_F(StartsTest, ARandomGameIsWatched) {
  ASSERT_TRUE(open(29));
  EXPECT_TRUE(watches());
}

TEST_F(StartsTest, ARandomGameThatCantBeStartedKeepsNoSeat) {
  client.web.refuseNext("GameList/game_info", 5, "不行");
  ASSERT_TRUE(open(29));
  ASSERT_TRUE(waitForText("不行(5)") && choose(tr("common_cancel")));
  ASSERT_TRUE(waitUntilGone<PrecedeList>());
  // The seat is taken before the game's record is refused, so giving up has to hand it back; -1
  // means that no game is watched.
  EXPECT_EQ(runningGames().watchedGame.gsId, -1);
}

TEST_F(StartsTest, GoingHomeLeavesHomeAloneButForAGame) {
  // A reference to the stack itself, so each size below is the current one.
  const auto& screens = Director::getInstance().getSceneStack();
  // Going through the screens twice shows that coming home doesn't add a scene on every visit.
  for (int round = 0; round < 2; ++round) ASSERT_TRUE(open(21) && open(16) && open(20));
  EXPECT_EQ(screens.size(), 1u);
  ASSERT_TRUE(open(29) && watches());
  ASSERT_TRUE(open(21) && open(20));
  EXPECT_EQ(runningScreenKind(), ScreenKind::home);
  // Beside a running game home may lie above it, which makes two scenes, and the second visit adds
  // no third.
  EXPECT_EQ(screens.size(), 2u);
}

TEST_F(StartsTest, TheQueuesScreenCanBeLeftAboveAWatchedGameAndLeavesItAlone) {
  ASSERT_TRUE(open(29) && watches());
  ASSERT_TRUE(waitFor([] { return Global::getObserveState() == Global::GAME_PLAYING; }));
  const int game = runningGames().watchedGame.gsId;
  NLS::getInstance()->SendJoin({.regionIds = {1}, .gameId = 1});
  // Three ways out of the queue screen: back, the preview of the game and the button for watching.
  // Each has to end at the same game with its seat unchanged.
  const std::function<bool()> ways[] = {
      [&] { return press(Press::back), true; },
      [&] { return choose(client.findByName("preview")); },
      [&] { return choose(tr("game_queue_game_observe_change_one")); },
  };
  for (const auto& leave : ways) {
    // The address tells the first way from the others. Those get one more scene below the queue,
    // so they must find the game itself instead of just going one scene back.
    if (&leave != ways) Director::getInstance().pushScene(make<NorvaScene>());  // "back" leads there
    screens::openQueue();
    ASSERT_TRUE(waitForScreen(ScreenKind::queue) && waitForText(tr("game_queue_change_server")));
    client.drag({1500, 700}, {900, 700}), client.run(0.5);
    ASSERT_TRUE(leave());
    EXPECT_TRUE(waitForScreen(ScreenKind::game));
    EXPECT_EQ(runningGames().watchedGame.gsId, game);
  }
}

TEST_F(StartsTest, TheHiddenServerIsStartedOnWithoutTheLobby) {
  UserProfile::setDirectGSIP("127.0.0.1");
  UserProfile::setDirectGSTCPPort(7000);
  UserProfile::setDirectGSUDPPort(7000);
  UserProfile::setDirectGSGameID(5);
  UserProfile::setDirectGSOPToken("op");
  screens::showDirectServerSettings();
  ASSERT_TRUE(choose(tr("hidemenu_direct_connect_gs_enable")));
  lookAt("direct");
  ASSERT_TRUE(choose(tr("common_sure")));
  // The join asks for game 1, but the session gets game 5 from the settings, which shows that
  // these took the place of the lobby's answer.
  NLS::getInstance()->JoinQueue(-1, joinOfGame(1));
  ASSERT_TRUE(waitFor([] { return screens::runningSession() != nullptr; }));
  EXPECT_EQ(screens::runningSession()->game().get_game_id(), 5);
}

TEST_F(StartsTest, NoLobbyStepLeavesTheUserWaiting) {
  scriptLobby();
  // Three ways in which a lobby can fail a step: it loses the link, stays silent beyond the time
  // limit, or answers with an error.
  const auto lose = [this] { script->lobby.link()->lose("gone"); };
  const auto keepSilent = [this] { client.run(10.5); };
  const auto refuse = [this] {
    send<I_NlsNotify::kObserveGameResult>({3, "不行", {}});
    DiriziDara::NlsJoinRoomResult room;
    room.code = 3;
    send<I_NlsNotify::kJoinRoomResult>(room);
    send<I_NlsNotify::kRunningGames>({});
  };
  for (const PrecedeListItem& step :
       {GamePrecedeRequestObseverItem(), GamePrecedeJoinRoomGameItem(), GamePrecedeRunningGamesItem(MUST_RUN)}) {
    // The order counts. Losing the link comes third, so the last round, which does nothing, meets
    // a lobby that is already gone and must end by itself.
    for (const std::function<void()>& lobbyActs : std::vector<std::function<void()>>{keepSilent, refuse, lose, [] {}}) {
      startGame({}, {step}, [&](const auto&) { ADD_FAILURE() << step.NAME << " has succeeded"; });
      lobbyActs();
      ASSERT_TRUE(waitUntilGone<PrecedeList>()) << step.NAME;
    }
    // The link was lost above, so the next step needs a new scripted lobby.
    scriptLobby();
  }
  // Here a chain is still waiting for its answer when the client ends, which has to go without
  // trouble.
  startGame({}, {GamePrecedeRunningGamesItem()});
  client.end();
}

TEST_F(StartsTest, ASeatThatComesTooLateIsGivenBack) {
  scriptLobby();
  ObservableGame game;
  game.gsId = 9, game.gameId = 2;
  // In the first round the answer is in time and the start goes on. In the second it comes after
  // 10.5 seconds, when the step has given up, and the seat is handed back by a request to abandon
  // it.
  for (const bool isLate : {false, true}) {
    bool taken = false;
    ASSERT_TRUE(asks<lobby::ObserveGame>(
        [&] { startGame(watchedGame(game), {GamePrecedeRequestObseverItem()}, [&](const auto&) { taken = true; }); }));
    if (isLate) client.run(10.5);
    send<I_NlsNotify::kObserveGameResult>({0, "", {9, "gs", 1, 1}});
    // Ends with either outcome, so a wrong one shows in the check below instead of as a wait that
    // runs out.
    ASSERT_TRUE(waitFor([&] { return taken || !script->lobby.requests<lobby::AbandonGames>().empty(); }));
    EXPECT_EQ(taken, !isLate);
  }
}

TEST_F(StartsTest, NoWatchedGameComesUpAboveAScreenThatWasOpenedMeanwhile) {
  constexpr char record[] = "GameList/game_info";
  ObservableGame game;
  game.gsId = 1001;
  game.gameId = game.regionId = game.maxWatchers = 1;
  for (const bool isRandom : {false, true}) {
    const int asked = client.web.count(record);
    // The late record leaves time to open another screen while the start is still on its way.
    client.web.spoilNext(record, demo::Fault::Late);
    isRandom ? watchRandomGame({}) : watchListedGame(game);
    ASSERT_TRUE(waitForRequest(record, asked + 1));
    screens::openAdvancedSettings();
    EXPECT_TRUE(waitUntilGone<PrecedeList>()) << "nor does the screen wait";
    client.web.endFaults();
    // The delayed answer has had time to arrive by now. It must bring up no game and leave no seat
    // taken.
    client.run(0.5);
    EXPECT_EQ(runningGames().watchedGame.gsId, -1);
    EXPECT_NE(runningScreenKind(), ScreenKind::game);
    ASSERT_TRUE(goHome());
  }
}

TEST_F(StartsTest, ARoomThatLetsTheUserInBelowAnotherScreenAsksFirst) {
  scriptLobby();
  LobbyRoom room;
  room.roomId = 5, room.game.gameId = 15, room.game.gameName = "矿工", room.roomName = "一起";
  DiriziDara::NlsJoinRoomResult accepted;
  accepted.code = 0, accepted.roomId = 5;
  for (const bool agrees : {false, true}) {
    bool started = false;
    ASSERT_TRUE(asks<lobby::JoinRoom>([&] {
      // The chain is told to end with its screen, yet the lobby's acceptance comes while another
      // screen covers it. The user is then asked instead of being thrown into the game.
      startGame(roomGame(room), {GamePrecedeJoinRoomGameItem()}, [&](const auto&) { started = true; })->endWithScreen();
    }));
    screens::openAdvancedSettings();
    client.run(0.1);
    send<I_NlsNotify::kJoinRoomResult>(accepted);
    ASSERT_TRUE(choose(tr(agrees ? "common_sure" : "common_cancel")));
    ASSERT_TRUE(waitUntilGone<PrecedeList>());
    EXPECT_EQ(started, agrees);
    // The requests add up over both rounds: the first, which declines, sends one, and the second,
    // which agrees, adds none.
    EXPECT_EQ(script->lobby.requests<lobby::AbandonGames>().size(), 1u) << "the place is given back";
    ASSERT_TRUE(goHome());
  }
}

TEST_F(StartsTest, AQuestionThatTheLobbyLeavesOpenEndsWithWords) {
  scriptLobby();
  const auto toasts = catchToasts();
  ASSERT_TRUE(asks<lobby::RoomInfo>([] { askAboutRoom(nullptr, 5, [](const auto&) { ADD_FAILURE(); }); }));
  // An answer about room 6 isn't the one for room 5, so it neither calls the callback nor stops
  // the wait.
  DiriziDara::NlsRoomInfo otherRoom;
  otherRoom.code = 0, otherRoom.roomId = 6;
  send<I_NlsNotify::kRoomInfo>(otherRoom);
  // At 9 seconds the user is still waiting, and at 10.5 the wait has ended with a toast. This
  // places the time limit between the two.
  client.run(9);
  EXPECT_TRUE(client.find<LoadingDialog>());
  client.run(1.5);
  EXPECT_FALSE(client.find<LoadingDialog>());
  EXPECT_THAT(*toasts, testing::Contains(tr("nls_request_server_timeout")));
}

TEST_F(StartsTest, OnlyAWishToStopAGameThatStaysUnansweredEndsWithWords) {
  scriptLobby();
  NlsRunningGames games;
  games.code = 0;
  games.runningGame.gsId = games.runningGame.gameId = games.runningGame.regionId = 1;
  const auto toasts = catchToasts();
  for (const bool isAnswered : {true, false}) {
    ASSERT_TRUE(asks<lobby::RunningGame>([&] { screens::showRunningGame(games); }));
    send<I_NlsNotify::kRunningGames>(games);
    ASSERT_TRUE(choose(tr("nls_move_game_stop_game")));
    ASSERT_TRUE(asks<lobby::AbandonGames>([this] { ASSERT_TRUE(choose(tr("common_sure"))); }));
    // Another screen is put above before the answer comes, so the question can't rely on being the
    // visible one.
    Director::getInstance().pushScene(make<NorvaScene>());
    client.run();  // answers are heard below another screen, too
    if (isAnswered) send<I_NlsNotify::kAbandonGameResult>({1, -1});
    // The answered round waits for its toast. The other has nothing to wait for but the time
    // limit.
    ASSERT_TRUE(!isAnswered || waitFor([&] { return !toasts->empty(); }));
    Director::getInstance().popScene();
    client.run(10.5);
    // The toasts are kept over both rounds: after the first there must be no word of a timeout,
    // after the second exactly one.
    EXPECT_EQ(std::ranges::count(*toasts, tr("nls_request_server_timeout")), !isAnswered);
  }
}

TEST_F(StartsTest, WhoLeftAQueueForARoomThatRefusesThemMayWaitAnew) {
  ASSERT_TRUE(waitInQueue());
  ASSERT_TRUE(open(6, R"({"game_id":15})") && choose("密码是 ABXY"));
  ASSERT_TRUE(choose(tr("room_connect_at_once")) && waitFor<RoomPasswdInputDialog>());
  type("BBA");
  ASSERT_TRUE(choose(tr("room_passwd_enter_room")) && waitForText("房间密码不对"));
  EXPECT_TRUE(outlastsEarlyTap(client, tr("common_sure"))) << "the way back into the queue is lost";
  // The queue was given up for the room, so nothing is left of it when the password is refused.
  // Joining again has to bring back game 1, which the client must have remembered.
  EXPECT_TRUE(runningGames().queueInfo.queues.empty());
  ASSERT_TRUE(choose(tr("nls_rejoin_queue")) && waitForScreen(ScreenKind::queue));
  EXPECT_EQ(runningGames().queueInfo.gameInfo.gameId, 1);
}

TEST_F(StartsTest, WhoLeftAQueueForARoomMayWaitAnewWhenTheLinkIsLost) {
  waitForRoomFromQueue(false);
  ASSERT_TRUE(asks<lobby::JoinRoom>([this] { ASSERT_TRUE(choose(tr("common_sure"))); }));
  // From now on the lobby turns down the client that comes back. Choosing the queue at once
  // therefore fails, and the same message has to return, so that the offer isn't lost.
  script->lobby.setAnswer(42);
  script->lobby.link()->lose("gone");
  ASSERT_TRUE(waitForText(tr("room_join_lost")) && choose(tr("nls_rejoin_queue")));
  ASSERT_TRUE(waitForText(tr("room_join_lost"))) << "it was too early";
  // The lobby accepts again, and the 12 seconds give the client time for another attempt at the
  // link.
  script->lobby.setAnswer(0);
  client.run(12);
  ASSERT_TRUE(waitFor([] { return NLS::getInstance()->WhetherRunning(); }));
  EXPECT_TRUE(asks<lobby::JoinQueue>([this] { ASSERT_TRUE(choose(tr("nls_rejoin_queue"))); }));
}

TEST_F(StartsTest, ARoomIsJoinedThoughTheQueueWasLeftWhileItsPasswordWasTyped) {
  waitForRoomFromQueue(true);
  ASSERT_TRUE(waitFor<RoomPasswdInputDialog>());
  DiriziDara::NlsConnectGSInfo server;
  server.gsId = server.gameId = server.regionId = 1;
  server.vipWaitSeconds = 600;
  // A place in the game is offered while the password is being asked for. Giving it up ends the
  // waiting before the room's own start gets that far.
  send<I_NlsNotify::kGameServer>(server);
  ASSERT_TRUE(choose(tr("nls_giveup_game")) && choose(tr("common_sure")));
  type("ABXY");
  // Should the start ask to leave the queue once more, it gets a 5 from the reaction, and this
  // must not keep the room from being joined.
  EXPECT_TRUE(asks<lobby::JoinRoom>([this] { ASSERT_TRUE(choose(tr("room_passwd_enter_room"))); }));
}

TEST_F(StartsTest, AStartGoesOnWithoutAPictureThatDoesNotCome) {
  ptc::get_gameinfo::response info;
  ASSERT_TRUE(info.from_json(sf(R"({"ret":0,"game":{"control_pic":"%s/shots/sea-1.png"}})", client.web.url())));
  PrecedeParam game;
  game.session.setGameInfo(info);
  // The picture's request never gets its answer, so only a time limit inside the step can let the
  // start go on.
  client.web.spoilNext("/shots/sea-1.png", demo::Fault::Stall);
  bool started = false;
  startGame(game, {GamePrecedeGameControlImageItem()}, [&](const auto&) { started = true; });
  ASSERT_TRUE(waitForRequest("/shots/sea-1.png"));
  client.run(10.5);
  EXPECT_TRUE(started);
}

TEST_F(StartsTest, AChainEndsAtTheStepThatFailsOrNeverReports) {
  // Takes its step and drops it without reporting success or failure. The chain must notice this
  // and not leave the user waiting.
  const PrecedeListItem forgetful{"forgetful", [](const PrecedeStep&) {}};
  const auto toasts = catchToasts();
  for (const PrecedeListItem& step : {forgetful, GamePrecedeGameInfoItem(), GamePrecedeServerSpeedItem(99)}) {
    // The controller's check lets the chain pass, the middle step ends it, and the last one fails
    // the test if it is ever reached.
    startGame({}, {GamePrecedeWin32CheckGameController(), step, {"after", [](const PrecedeStep&) { ADD_FAILURE(); }}});
    ASSERT_TRUE(waitUntilGone<PrecedeList>()) << step.NAME;
  }
  // Two toasts for three steps: the forgetful one ends without words, the missing game id gives a
  // failed request, and region 99 isn't in the list.
  EXPECT_THAT(*toasts, ElementsAre(tr("nls_request_failure"), tr("speed_not_found_region"))) << "a game without an id";
  startGame({}, {GamePrecedeServerSpeedItem(5)}, [](const auto&) { ADD_FAILURE(); });
  ASSERT_TRUE(waitForText(tr("speed_test_failure")));
  EXPECT_TRUE(waitUntilGone<PrecedeList>());
}

TEST_F(StartsTest, AListGivesUpOnALobbyThatDoesNotAnswer) {
  scriptLobby();
  ASSERT_TRUE(asks<lobby::RoomList>([] { screens::openRooms(); }));
  ASSERT_TRUE(client.find<LoadingDialog>());
  client.run(10.5);
  EXPECT_FALSE(client.find<LoadingDialog>());
  EXPECT_TRUE(shows(tr("nls_request_server_timeout")));
  // The button loads the list anew. This request ends by the loss of the link and not by the time
  // limit, and the text says so.
  ASSERT_TRUE(asks<lobby::RoomList>([this] { client.pad(BUTTON_Y); }));
  ASSERT_TRUE(client.find<LoadingDialog>());
  script->lobby.link()->lose("gone");
  EXPECT_TRUE(waitUntilGone<LoadingDialog>());
  EXPECT_TRUE(shows(tr("nls_unconnect_tips")));

  scriptLobby();
  ASSERT_TRUE(asks<lobby::ObservableGames>([] { screens::openWatchList({1, 2}, 1); }));
  client.run(10.5);
  ASSERT_TRUE(asks<lobby::ObservableGames>([this] { ASSERT_TRUE(choose(tr("common_retry"))); }));
  // The two regions are asked together, but a single answer is sent. After the time limit the
  // games of the region that answered have to stay.
  DiriziDara::NlsObservableGameList games{0, "", std::vector<ObservableGame>(1)};
  games.games[0].gameId = 1, games.games[0].playSeconds = 300;
  send<I_NlsNotify::kObservableGames>(games);
  client.run(10.5);
  EXPECT_TRUE(client.find<ObverseGameItem>()) << "one of the two regions has answered";
}

TEST_F(StartsTest, AListTakesNoAnswersToWhatItAskedBeforeItWasCovered) {
  scriptLobby();
  const auto roomsNamed = [this](const std::string& name) {
    DiriziDara::NlsRoomList rooms{0, "", std::vector<LobbyRoom>(1)};
    rooms.rooms[0].roomName = name;
    send<I_NlsNotify::kRoomList>(rooms);
  };
  const auto gamesNamed = [this](const std::string& name) {
    DiriziDara::NlsObservableGameList games{0, "", std::vector<ObservableGame>(1)};
    games.games[0].gameId = 1, games.games[0].playSeconds = 300, games.games[0].nickname = name;
    send<I_NlsNotify::kObservableGames>(games);
  };
  // The first parameter is there just for its type, which names the request to look for. The list
  // is opened through a plain function pointer, so the lambdas passed for it can't capture
  // anything.
  const auto tryList = [this]<class Request>(Request, void (*open)(), const auto& answer) {
    for (const bool linkIsLost : {false, true}) {  // no old answer comes then
      ASSERT_TRUE(asks<Request>(open));
      Director::getInstance().pushScene(make<NorvaScene>());
      client.run(0.1);
      // Only the news of the loss is given, while the scripted link itself stays and can still
      // carry the new answer.
      if (linkIsLost) emit(NLS::EventCuscomName, NLSEventData(I_NlsNotify::kLinkLost, nullptr));
      ASSERT_TRUE(asks<Request>([] { Director::getInstance().popScene(); }));
      // Two requests are open after the return, and answers come in the order of the questions.
      // The first belongs to the covered list and must be dropped, the second is shown.
      if (!linkIsLost) answer("old");
      answer("new");
      ASSERT_TRUE(waitForText("new"));
      EXPECT_FALSE(shows("old"));
      ASSERT_TRUE(goHome());
    }
  };
  tryList(
      lobby::RoomList(), [] { screens::openRooms(); }, roomsNamed);
  tryList(
      lobby::ObservableGames(), [] { screens::openWatchList({1}, 1); }, gamesNamed);
}

TEST_F(StartsTest, AStepThatAsksAgainKeepsTheUserWaiting) {
  constexpr char info[] = "GameList/game_info";
  // The faults are used up in this order: the first answer can't be read and leads to the retry,
  // the second request hangs, and that is when the user must see the waiting sign again.
  client.web.spoilNext(info, demo::Fault::Nonsense);
  client.web.spoilNext(info, demo::Fault::Stall);
  PrecedeParam game;
  game.gameId = 1;
  startGame(game, {GamePrecedeGameInfoItem()});
  ASSERT_TRUE(choose(tr("common_retry")) && waitForRequest(info, 2));
  const auto* waiting = client.find<LoadingDialog>();
  EXPECT_TRUE(waiting && waiting->isVisibleInTree());
}

TEST_F(StartsTest, AStartOrListThatIsRefusedForABanSaysSo) {
  // The web service and the lobby use the same code for a ban. In both cases the text that came
  // with it is shown.
  constexpr int accountBanned = 100000005;
  client.web.refuseNext("GameList/game_info", accountBanned, "封禁");
  PrecedeParam game;
  game.gameId = 1;
  startGame(game, {GamePrecedeGameInfoItem()});
  EXPECT_TRUE(waitForText("封禁") && choose(tr("common_cancel")));
  scriptLobby();
  ASSERT_TRUE(asks<lobby::RoomList>([] { screens::openRooms(); }));
  send<I_NlsNotify::kRoomList>({accountBanned, "也封禁", {}});
  EXPECT_TRUE(waitForText("也封禁"));
}

TEST_F(StartsTest, WhoHasNoGamepadMayStartWithoutThePicture) {
  press(Press::right);
  // The lookup for the question's picture is refused, but its button has to start the game all the
  // same.
  client.web.refuseNext("User/get_users_info", 7, "忙");
  bool started = false;
  startGame({}, {GamePrecedeCheckGameController(2)}, [&](const auto&) { started = true; });
  ASSERT_TRUE(choose(tr("nls_start_game")));
  EXPECT_TRUE(waitFor([&] { return started; }));
}

TEST_F(StartsTest, AListShowsWhatTheLobbyCouldAnswer) {
  scriptLobby();
  // The answer has an error code and also one room. The code wins: no room is shown, nor the words
  // for an empty list, which would be wrong here.
  DiriziDara::NlsRoomList rooms{5, "忙", std::vector<LobbyRoom>(1)};
  ASSERT_TRUE(asks<lobby::RoomList>([] { screens::openRooms(); }));
  send<I_NlsNotify::kRoomList>(rooms);
  ASSERT_TRUE(waitForText("忙(5)"));
  EXPECT_FALSE(shows(tr("room_no_games")));
  EXPECT_FALSE(client.find<RoomItem>() || client.find<LoadingDialog>());

  ASSERT_TRUE(asks<lobby::ObservableGames>([] { screens::openWatchList({1}, 1); }));
  send<I_NlsNotify::kObservableGames>({5, "也忙", {}});
  ASSERT_TRUE(waitForText("也忙(5)"));
  press(Press::back);

  DiriziDara::NlsObservableGameList games{0, "", std::vector<ObservableGame>(1)};
  games.games[0].gameId = 1, games.games[0].playSeconds = 300, games.games[0].nickname = "阿岚";
  ASSERT_TRUE(asks<lobby::ObservableGames>([] { screens::openWatchList({1, 2}, 1); }));
  // Region 1 or 2 fails while the other delivers, so the games that did come are shown.
  send<I_NlsNotify::kObservableGames>({5, "忙", {}});
  send<I_NlsNotify::kObservableGames>(games);
  ASSERT_TRUE(waitFor<ObverseGameItem>());
  // Loading again without success, first by silence and then by a lost link, must keep the games
  // that are already on the screen.
  for (const bool lost : {false, true}) {
    ASSERT_TRUE(asks<lobby::ObservableGames>([this] { client.pad(BUTTON_Y); }));
    lost ? script->lobby.link()->lose("gone") : client.run(10.5);
    ASSERT_TRUE(waitUntilGone<LoadingDialog>());
    EXPECT_TRUE(client.find<ObverseGameItem>());
  }
  EXPECT_TRUE(asks<lobby::ObservableGames>([this] { scriptLobby(), client.run(16); })) << "once the link is back";
}

TEST_F(StartsTest, ARoomThatHasLeftTheViewKeepsTheFocusAndOnlySeenOnesHavePictures) {
  by = By::keys;
  scriptLobby();
  ASSERT_TRUE(asks<lobby::RoomList>([] { screens::openRooms(); }));
  DiriziDara::NlsRoomList rooms{0, "", std::vector<LobbyRoom>(100)};
  const auto live = [](int room) { return sf("/live/%d.png", room); };
  for (int i = 0; i < 100; ++i) {
    LobbyRoom& room = rooms.rooms[i];
    // The game ids fall by two from room to room, 1000, 998, 996 and so on, which fixes the order
    // and leaves a gap between neighbours for the move below.
    room.roomId = i, room.game.gameId = 1000 - 2 * i, room.playSeconds = 600;  // in this order
    room.roomName = sf("room %d", i);
    room.game.livePic = client.web.withState([&](demo::State& state) { return state.serve(live(i), "image/png", ""); });
  }
  // Asks the focused widget which room it shows, since a row can pass to another room while the
  // list scrolls.
  const auto hasFocus = [](int room) {
    const auto* item = dynamic_cast<const RoomItem*>(FocusManager::GetFocusWidget());
    return item && item->shows({.roomId = room});
  };
  send<I_NlsNotify::kRoomList>(rooms);
  ASSERT_TRUE(waitForText("room 4"));
  settle();
  // Two of the three presses move the focus. They lead from room 0 over room 2 to room 4, as there
  // are two rooms in a row.
  press(Press::down, 3);  // the first shows the focus
  ASSERT_TRUE(hasFocus(4) && waitForRequest(live(4)));
  EXPECT_EQ(client.web.count(live(50)), 0) << "nobody sees it";
  // Scrolls in small turns with a frame after each, until the end of the list shows and the
  // focused room is far outside the view.
  for (int turn = 0; turn < 60; ++turn) client.wheel({900, 500}, 1), client.run();
  ASSERT_TRUE(shows("room 99") && !shows("room 4"));

  // This makes 899, between the 900 of room 50 and the 898 of room 51. Room 4 moves there while it
  // has the focus and is out of view.
  rooms.rooms[4].game.gameId = 1000 - 2 * 50 - 1;  // now behind the fiftieth
  rooms.rooms[99].roomName = "renamed";
  ASSERT_TRUE(asks<lobby::RoomList>([this] { client.pad(BUTTON_Y); }));
  send<I_NlsNotify::kRoomList>(rooms);
  ASSERT_TRUE(waitForText("renamed"));
  settle();
  EXPECT_TRUE(hasFocus(4) && shows("renamed"));
  // Its picture was loaded once when it was visible, and the reload must not fetch it again.
  EXPECT_EQ(client.web.count(live(4)), 1) << "nobody sees it";
  press(Press::down);
  // Room 4 now has index 50, after rooms 0 to 3 and 5 to 50. One row below is index 52, which is
  // room 52, and the press brings that part into view.
  EXPECT_TRUE(hasFocus(52) && shows("room 52") && !shows("renamed"));
  EXPECT_TRUE(waitForRequest(live(52)));
}

TEST_F(StartsTest, AFingerOnARoomJoinsNoOtherThatTakesItsPlace) {
  scriptLobby();
  ASSERT_TRUE(asks<lobby::RoomList>([] { screens::openRooms(); }));
  DiriziDara::NlsRoomList rooms{0, "", std::vector<LobbyRoom>(1)};
  rooms.rooms[0].roomId = 1, rooms.rooms[0].game.maxPlayer = 4;
  send<I_NlsNotify::kRoomList>(rooms);
  auto* room = waitFor<RoomItem>();
  ASSERT_TRUE(room);
  client.run(0.5);
  client.touchDown(room->getWorldBoundingBox().center());
  // The room under the finger is exchanged between touch and release. The same row now shows room
  // 2, so letting go must join neither.
  rooms.rooms[0].roomId = 2;
  send<I_NlsNotify::kRoomList>(rooms);
  ASSERT_TRUE(waitFor([&] { return room->shows(rooms.rooms[0]); }));
  client.touchUp();
  client.run(0.2);
  EXPECT_FALSE(client.find<Dialog>());
}

TEST_F(StartsTest, WhoTapsOnAPlayerInTheQueueSeesThatOne) {
  // A row on its own is enough here, as the test is about which user a tap belongs to.
  auto* row = add(Director::getInstance().getRunningVirtualScene(), make<GameQueueListItem>(0), {0, 0, {}, {}, 9});
  DiriziDara::NlsOneRegionDetail::QueuedUser user;
  user.accountId = 200002;
  row->ResetContent(user);
  client.run();
  client.touchDown(row->getWorldBoundingBox().center());
  // The row passes to another user before the finger is lifted. The lookup has to name the one who
  // was there at the touch, 200002.
  user.accountId = 200003;
  row->ResetContent(user);
  client.touchUp();
  EXPECT_TRUE(waitFor([this] { return lastRequest("User/get_users_info").text("account_ids") == "200002"; }));
}

TEST_F(StartsTest, ACellThatPassesToAnotherEntryDropsItsPicture) {
  // Fills one cell three times: without a picture, with one, and without again. The member
  // function to fill it is passed in, as its name differs between the cells.
  const auto tryCell = [this](auto* cell, auto reset, const auto& entry, const auto& withoutPicture) {
    add(Director::getInstance().getRunningVirtualScene(), cell, {});
    // Lists the textures that the cell shows now, leaving out views without a frame, so that two
    // states can be compared.
    const auto pictures = [cell] {
      std::vector<const Texture*> textures;
      const auto note = [&](Node* node) {
        const auto* view = dynamic_cast<AnyImageView*>(node);
        if (view && view->getSpriteFrame()) textures.push_back(view->getSpriteFrame()->getTexture());
      };
      FindAllNodeWithNode(cell, note, true);
      return textures;
    };
    (cell->*reset)(withoutPicture);
    // What the cell shows for an entry without a picture is the measure for the last step. There
    // it must be back at once, without waiting, or the old picture would stand beside a new name.
    const auto standIns = pictures();
    (cell->*reset)(entry);
    ASSERT_TRUE(waitFor([&] { return pictures() != standIns; }));
    (cell->*reset)(withoutPicture);
    EXPECT_EQ(pictures(), standIns) << typeid(*cell).name();
  };
  const std::string url = client.web.url() + "/shots/sea-1.png";
  LobbyRoom room;
  room.roomId = 1;
  room.game.titlePic = url;
  tryCell(make<RoomItem>(), &RoomItem::Reset, room, LobbyRoom());
  ObservableGame game;
  game.gsId = 1;
  game.livePic = url;
  tryCell(make<ObverseGameItem>(), &ObverseGameItem::Reset, game, ObservableGame());
  tryCell(make<ObverseGameCateItem>(), &ObverseGameCateItem::Reset, GameCate{.picture = url}, GameCate());
  DiriziDara::NlsOneRegionDetail::QueuedUser user;
  user.gamePic = url;
  tryCell(make<GameQueueListItem>(0), &GameQueueListItem::ResetContent, user, decltype(user)());
}

TEST_F(StartsTest, TheWatchListTellsWhatItKnowsWithoutAnAnswer) {
  ASSERT_TRUE(open(11));
  ASSERT_TRUE(waitFor<ObverseGameItem>());
  // The lobby is silent from here on, so the titles have to come from what the list already knows.
  scriptLobby();  // which says nothing
  ASSERT_TRUE(choose(tr("obverselist_exact_search")));
  EXPECT_TRUE(waitFor([this] {
    const auto* title = client.find<ObverseGameCateItem>();
    return title && title->isVisibleInTree();
  }));
  client.run(10.5);
  ASSERT_TRUE(goHome());

  // Gives every region the same low speed, so that none is left to watch in and the list has to
  // say so.
  for (const ptc::Region& region : Server::getInstance()->GetRegionArray())
    Server::getInstance()->SetRegionSpeedTest(region.get_id(), 2000, 5);
  ASSERT_TRUE(open(11));
  EXPECT_TRUE(waitForText(tr("game_obverser_but_no_server")));
  lookAt("slow line");
}

TEST_F(StartsTest, TheFinderTriesEachGameOnceAndHearsOnlyItsOwnSeats) {
  scriptLobby();
  GameFindObserveGame finder;
  std::vector<int> results;
  const auto note = [&](int result, const auto&...) { results.push_back(result); };
  DiriziDara::NlsObservableGameList list{0, "", std::vector<ObservableGame>(3)};
  // The games have run for 300, 301 and 302 seconds. The first isn't tried, so 300 alone is not
  // enough.
  for (int i = 0; i < 3; ++i) list.games[i].gsId = i + 1, list.games[i].playSeconds = 300 + i;

  finder.FindObserveGame({1}, -1, note);
  // A second search while the first is under way is turned down with QUERYING and leaves the first
  // one alone.
  finder.FindObserveGame({1}, -1, note);
  // No seat has been asked for yet, so this success belongs to somebody else and must not end the
  // search.
  send<I_NlsNotify::kObserveGameResult>({0, "", {}});
  ASSERT_TRUE(asks<lobby::ObserveGame>([&] { send<I_NlsNotify::kObservableGames>(list); }));
  // The refusal of game 2 leads on to game 3. When that is refused too, no game is left and the
  // search fails.
  ASSERT_TRUE(asks<lobby::ObserveGame>([&] { send<I_NlsNotify::kObserveGameResult>({5, "满", {}}); }));
  send<I_NlsNotify::kObserveGameResult>({5, "满", {}});
  ASSERT_TRUE(waitFor([&] { return results.size() == 2; }));
  EXPECT_THAT(results, ElementsAre(GameFindObserveGame::QUERYING, GameFindObserveGame::REQUEST_FAILED));
  EXPECT_EQ(script->lobby.requests<lobby::ObserveGame>().front().gsId, 2);

  finder.FindObserveGame({1}, -1, note);
  client.run(10.5);
  ASSERT_TRUE(waitFor([&] { return results.size() == 3; })) << "the lobby is silent";
  // This time the list arrives but the request for a seat stays unanswered, which has to end the
  // search as well.
  ASSERT_TRUE(asks<lobby::ObserveGame>([&] {
    finder.FindObserveGame({1}, -1, note);
    send<I_NlsNotify::kObservableGames>(list);
  }));
  client.run(10.5);
  ASSERT_TRUE(waitFor([&] { return results.size() == 4; }));
  ASSERT_TRUE(asks<lobby::ObserveGame>([&] {
    finder.FindObserveGame({1}, -1, note);
    send<I_NlsNotify::kObservableGames>(list);
  }));
  // A seat for gsId 77, which this search never asked for, is ignored. The search goes on waiting
  // and fails at its time limit.
  send<I_NlsNotify::kObserveGameResult>({0, "", {77, "of the search before", 1, 1}});
  client.run(10.5);
  ASSERT_TRUE(waitFor([&] { return results.size() == 5; }));
  EXPECT_EQ(results.back(), GameFindObserveGame::REQUEST_FAILED);
  // The seat that was asked for comes after the search has failed. Nobody will use it, so it has
  // to be given back.
  EXPECT_TRUE(asks<lobby::AbandonGames>([&] {
    send<I_NlsNotify::kObserveGameResult>(
        {0, "", {script->lobby.requests<lobby::ObserveGame>().back().gsId, "gs", 1, 1}});
  }));
}

TEST_F(StartsTest, ARegionThatKeepsSilentKeepsNobodyFromWatching) {
  scriptLobby();
  GameFindObserveGame finder;
  std::optional<int> result;
  finder.FindObserveGame({1, 2}, -1, [&](int found, const auto&...) { result = found; });
  DiriziDara::NlsObservableGameList list{0, "", std::vector<ObservableGame>(1)};
  list.games[0].gsId = 5, list.games[0].playSeconds = 301;
  send<I_NlsNotify::kObservableGames>(list);
  // One of two regions has answered. The finder waits for the other until the time limit and then
  // goes on with the games it has, here the one that has run for 301 seconds.
  ASSERT_TRUE(asks<lobby::ObserveGame>([this] { client.run(10.5); }));
  send<I_NlsNotify::kObserveGameResult>({0, "", {5, "gs", 1, 1}});
  ASSERT_TRUE(waitFor([&] { return result.has_value(); }));
  EXPECT_EQ(*result, GameFindObserveGame::FOUND);
}

TEST_F(StartsTest, ListsHaveTheirOrder) {
  std::vector<LobbyRoom> rooms(4);
  // The rooms are alike but for one trait each: room 0 is full with one of one seats taken, room 1
  // is in region 4, room 2 has category 2. Room 3 has none of these and comes first.
  for (int id = 0; LobbyRoom & room : rooms) room.roomId = id++, room.regionId = 1, room.game.maxPlayer = 1;
  rooms[0].users.resize(1);
  rooms[1].regionId = 4;
  rooms[2].game.category = 2;
  sortRooms(rooms);
  EXPECT_THAT((std::array{rooms[0].roomId, rooms[1].roomId, rooms[2].roomId, rooms[3].roomId}),
              ElementsAre(3, 2, 1, 0));

  std::vector<ObservableGame> games(3);
  // The games have run for 600, 1200 and 1800 seconds. The longer one goes first, so 2 stands
  // before 1, but game 3 in region 4 comes last in spite of its 1800.
  for (int id = 0; ObservableGame & game : games) game.gameId = ++id, game.regionId = 1, game.playSeconds = 600 * id;
  games[2].regionId = 4;
  // The places count games and not rows: adverts go before the first and the third game, which
  // makes rows 0 and 3. The place 7 lies beyond the three games and is left out. Adverts show up
  // as -1, the id of an empty game.
  AdEntity adverts{{0, 2, 7}, std::vector<ObservableGame>(3)};
  std::vector<int> order;
  for (const ObservableGame& game : withAdverts(sortedForList(games), adverts)) order.push_back(game.gameId);
  EXPECT_THAT(order, ElementsAre(-1, 2, 1, -1, 3));
}

}  // namespace
