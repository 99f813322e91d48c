// How sessions begin, break and end.

#include <future>

#include "SessionTest.h"
#include "app/ClientApplication.h"
#include "core/entries/Arena.h"
#include "core/entries/Stream.h"
#include "core/events/Stream.h"
#include "core/screen/NorvaScene.h"
#include "core/threads/WorkThread.h"
#include "core/user/UserProfile.h"
#include "input/gamepad/KeyCodeMap.h"
#include "launch/start/DialogConnectGS.h"
#include "launch/start/DialogMoveGame.h"
#include "lobby/Server.h"
#include "lobby/status/TooltipWidget.h"
#include "stream/SessionTexts.h"
#include "ui/dialog/DialogMessage.h"

using namespace DiriziDara;

namespace {

// Plays sessions against a game server and a lobby that the test controls. setAnswer() decides how
// the server treats the starts that follow: with a code, or with no answer, which leaves them
// hanging. An ending is then judged by what the user sees and by what server and lobby were told.
class EndingTest : public SessionTest {
 protected:
  bool startedAgain(size_t starts) {
    // The number includes the first start, so 2 means one restart. It must match exactly: one
    // start too many fails the wait as well.
    return waitFor([&] { return server.starts().size() == starts; });
  }
  /// In a game whose link is lost, and whose server answers the next start with this code, or not at all.
  bool reconnects(std::optional<int> answer) {
    // A round before may have left another answer, and the game has to begin well. The new answer
    // is set once the game runs and before the link breaks, so it meets the reconnect. True means
    // that the server has seen the next start, not that the game is back.
    server.setAnswer(kStarted);
    if (!play()) return false;
    server.setAnswer(answer);
    const size_t starts = server.starts().size();
    kick(KickedReason::kLocalDisconnected);
    return server.waitForStarts(starts + 1);
  }
  auto failuresTold() const {
    // Counts over the whole test, so loops compare it with a running total.
    return std::ranges::count(lobby.requests<lobby::TellResult>(), kFailed, &lobby::TellResult::result);
  }
};

TEST_F(EndingTest, AStartIsReportedAndLeavingRunsTheCallersFunctionAfterTheStreamHasStopped) {
  ASSERT_TRUE(play());
  EXPECT_EQ(server.starts()[0].host, "handed out");
  EXPECT_EQ(lobby.requests<lobby::TellResult>().at(0).result, kConnected);
  EXPECT_TRUE(last<game::SwitchAVC>().control);

  // Stays empty if the function is never run. GAME_NONE proves that it ran after the session was
  // over, not while it was still closing.
  std::optional<int> stateThen;
  emit(events::GAMESCENE_TO_RECHARGE, [&] { stateThen = Global::getGameState(); });
  ASSERT_TRUE(hasLeft());
  EXPECT_EQ(stateThen, Global::GAME_NONE);
  EXPECT_FALSE(last<game::Stop>().flag);
  EXPECT_TRUE(play()) << "the next game";
}

TEST_F(EndingTest, TheLobbysNextWordFindsTheGameUnderWay) {
  const GameSceneParam game = record(single);
  screens::openGame(game);
  int state = Global::GAME_NONE;
  // The job is posted right after openGame(), so it sees what the next message from the lobby
  // would see. The state must have changed by then.
  postToMainThread([&] { state = Global::getGameState(); });
  client.run();
  EXPECT_EQ(state, Global::GAME_CONNECTING) << "or its server is offered once more";
}

TEST_F(EndingTest, AFailedStartTellsUserAndLobby) {
  server.setAnswer(7);
  ASSERT_TRUE(start(record(single)));
  // The text has to carry both the number 7 and the reason that belongs to it.
  ASSERT_TRUE(waitForText(sf(tr("game_start_error_desc"), 7, tr("game_start_error_7"))));
  EXPECT_EQ(lobby.requests<lobby::TellResult>().at(0).result, kFailed);
  lookAt("start failed");
  ASSERT_TRUE(choose(tr("game_menu_ax_exit")));
  EXPECT_TRUE(hasLeft());
}

TEST_F(EndingTest, AWatcherWhoseStartFailsOrIsCalledOffGivesTheSeatBack) {
  const auto seatsGivenBack = [this] { return lobby.requests<lobby::AbandonGames>().size(); };
  // First the server refuses with 7 and the user confirms the message; then it gives no answer,
  // and the watcher leaves while the start hangs. Each time one seat goes back, so the total is 1
  // and then 2. The start that succeeds further down leaves it at 2.
  for (const std::optional<int> answer : {std::optional<int>(7), {}}) {
    server.setAnswer(answer);
    ASSERT_TRUE(start(record(watchedRoom)));
    if (answer) ASSERT_TRUE(choose(tr("game_menu_ax_exit")));
    emit(events::GAMESCENE_STANDARD_EXITSCENE, {});
    ASSERT_TRUE(hasLeft());
    EXPECT_EQ(seatsGivenBack(), answer ? 1u : 2u) << "or the next start leads back there";
  }
  server.setAnswer(kStarted);
  ASSERT_TRUE(play(watchedRoom));
  emit(events::GAMESCENE_STANDARD_EXITSCENE, {});
  ASSERT_TRUE(hasLeft());
  EXPECT_EQ(seatsGivenBack(), 2u) << "its server does";
}

TEST_F(EndingTest, TheUserCanLeaveWhileTheStartHangs) {
  // Without an answer the start does not come to an end, so the menu has to work before there is a
  // stream.
  server.setAnswer(std::nullopt);
  ASSERT_TRUE(start(record(single)));
  by = By::keys;
  ASSERT_TRUE(menu({"game_menu_exit", "common_exit"}));
  EXPECT_TRUE(hasLeft());
  EXPECT_FALSE(client.find<DialogMessage>());
}

TEST_F(EndingTest, AKickStaysUntilTheUserLeavesOnPurpose) {
  ASSERT_TRUE(play());
  kick(KickedReason::kNoInput);
  ASSERT_TRUE(shows(tr("game_kicked_long_time_no_input")));
  // Back, a tap beside the dialog, and A or B alone must not close it, and the second that runs
  // afterwards lets a wrong reaction show. X held together with A does leave.
  client.key(KEY_BACK);
  client.tap(Point{10, 10});
  for (const int key : {BUTTON_A, BUTTON_B}) client.pad(key);
  client.run(1);
  ASSERT_TRUE(shows(tr("game_kicked_long_time_no_input")));
  client.padDown(BUTTON_X);
  client.pad(BUTTON_A);
  EXPECT_TRUE(hasLeft());
}

using EndingWalk = ByEachInput<EndingTest>;
INSTANTIATE_FOR_EACH_INPUT(EndingWalk);

TEST_P(EndingWalk, AKickIsReadAboveTheChat) {
  ASSERT_TRUE(play());
  emit(events::GAMESCENE_STARNARD_OPEN_CHATMESSAGE_DIALOG);
  settle();
  kick(KickedReason::kNoInput);
  ASSERT_TRUE(shows(tr("game_kicked_long_time_no_input")));
  lookAt("kick");
  // With a gamepad, X has to be held before A counts, and the button's text names those keys
  // behind its title. The text to choose is put together to match.
  if (by == By::gamepad) client.padDown(BUTTON_X);
  ASSERT_TRUE(choose(tr("game_menu_ax_exit") + (by == By::gamepad ? tr("game_menu_ax_keys") : "")));
  EXPECT_TRUE(hasLeft());
}

TEST_F(EndingTest, ABattleLeavesItsOwnEndToTheArenaAndOffersAnotherAfterOthers) {
  ASSERT_TRUE(play(battle));
  // While the battle's result is open, the kick stays silent. The flag is global, so it is taken
  // back before the second battle, where the same kick must offer a rematch.
  gGameBattleResultOpend = true;
  kick(KickedReason::kGameClosed);
  EXPECT_FALSE(shows(tr("game_kicked_game_proc_close")));
  gGameBattleResultOpend = false;

  ASSERT_TRUE(play(battle)) << "in place of the first";
  kick(KickedReason::kGameClosed);
  EXPECT_TRUE(shows(tr("game_battle_rematch")));
  ASSERT_TRUE(choose(tr("game_battle_exit")));
  EXPECT_TRUE(hasLeft());
}

TEST_F(EndingTest, WhoWatchesABattleIsToldOfItsEndAndCanOnlyLeave) {
  GameSceneParam watched = record(watchedRoom);
  // The game is changed in a copy and has to be set again, which turns the recorded room into a
  // battle that is being watched.
  GameSceneParam::ObservableGame game = watched.getObserveGame();
  game.gameMode = kModeBattle;
  watched.setObserveGame(game);
  for (const int code : {KickedReason::kRequired, KickedReason::kGameClosed}) {
    ASSERT_TRUE(play(watched));
    kick(code);
    ASSERT_TRUE(shows(KickedReasonToString(code)));
    EXPECT_FALSE(shows(tr("game_battle_rematch")));
    ASSERT_TRUE(choose(tr("game_menu_ax_exit")) && hasLeft());
  }
}

TEST_F(EndingTest, AReconnectThatFailsBehindABattlesResultAsksNothing) {
  ASSERT_TRUE(play(battle));
  server.setAnswer(std::nullopt);
  kick(KickedReason::kLocalDisconnected);
  ASSERT_TRUE(server.waitForStarts(2));
  // The result arrives from the lobby while the reconnect still hangs. After 21 more seconds the
  // limit of 20 has passed, and no dialog may have opened above the result.
  lobby.link()->send<Nls::kPush>({10, R"({"result":1,"fight_id":9})"});
  ASSERT_TRUE(waitForText(tr("game_battle_result_win")));
  client.run(21);
  EXPECT_FALSE(client.find<DialogMessage>());
  ASSERT_TRUE(choose(tr("game_battle_exit")));
  EXPECT_TRUE(hasLeft());
}

TEST_F(EndingTest, ALostLinkComesBackWithANewDecoder) {
  ASSERT_TRUE(play());
  kick(KickedReason::kLocalDisconnected);
  ASSERT_TRUE(startedAgain(2));
  EXPECT_TRUE(shows(tr("game_reconnect_text")));
  // A start that the server accepts is not yet a success: the toast may come after goOnline(), not
  // before.
  EXPECT_THAT(*toasts, testing::Not(testing::Contains(tr("game_reconnect_success"))));
  ASSERT_TRUE(goOnline());
  EXPECT_TRUE(toasted(tr("game_reconnect_success")));
  // 30 seconds go past the 20 in which a reconnect has to succeed, so a limit that was not called
  // off would end the game here. The key must then reach the server over the new link, and the
  // single child shows that the old renderer has gone.
  client.run(30);
  client.key(KEY_W);
  EXPECT_EQ(last<game::Key>().key, 'W');
  EXPECT_EQ(client.findByName("VideoRender")->getParent()->getChildren().size(), 1u);
}

TEST_F(EndingTest, WhoeverChatsOverTheGameIsToldThatItReconnects) {
  ASSERT_TRUE(play());
  const auto told = testing::Contains(tr("game_reconnect_text"));
  kick(KickedReason::kLocalDisconnected);
  ASSERT_TRUE(startedAgain(2) && goOnline());
  // On this first loss the game itself shows the text, so no toast is due. Once a dialog lies
  // above the game, the toast has to tell it.
  EXPECT_THAT(*toasts, testing::Not(told));
  tellUser(aboveAll(), "chat");
  kick(KickedReason::kLocalDisconnected);
  ASSERT_TRUE(startedAgain(3));
  EXPECT_THAT(*toasts, told);
}

TEST_F(EndingTest, ARestartDuringAStartMakesAnotherWithTheChosenSizeAndFrameRate) {
  ASSERT_TRUE(play());
  emit(events::GAME_STANDARD_MODIFY_FPS, 45);
  emit(events::GAME_STANDARD_CHANGE_SIZE, UserProfile::DISPLAY_480P);  // which the server leaves unanswered
  // The second start is left hanging so that the next restart falls into the middle of it. The
  // frame rate of 60 set meanwhile counts for the third start, and so does the earlier choice of
  // 480p, which is 848 wide.
  server.setAnswer(std::nullopt);
  emit(events::GAME_STANDARD_RESTART);
  ASSERT_TRUE(startedAgain(2));
  EXPECT_EQ(server.starts()[1].fps, 45);
  emit(events::GAME_STANDARD_MODIFY_FPS, 60);
  server.setAnswer(kStarted);
  emit(events::GAME_STANDARD_RESTART);
  ASSERT_TRUE(startedAgain(3));
  EXPECT_EQ(server.starts()[2].fps, 60);
  EXPECT_EQ(server.starts()[2].width, 848);
  EXPECT_TRUE(goOnline());
}

TEST_F(EndingTest, AServerThatIsAddressedDirectlyGetsTheTestValuesAtEachStart) {
  GameSceneParam direct = record(single);
  NlsConnectGSInfo hidden;
  // With a host in its connection data the game starts there, and not on the one "handed out" in
  // the first test. The frame rate of 45 has to hold for the first start and for the reconnect
  // alike.
  hidden.gsHost = "direct", hidden.gameId = gameId;
  direct.setConnectGSInfo(hidden);
  UserProfile::setHackTestFPS(45);
  ASSERT_TRUE(play(direct));
  kick(KickedReason::kLocalDisconnected);
  ASSERT_TRUE(startedAgain(2));
  for (const auto& start : server.starts()) EXPECT_EQ(std::tuple(start.host, start.fps), std::tuple("direct", 45));
}

TEST_F(EndingTest, AReconnectFailsAfterTwentySecondsWhateverBecomesOfItsStart) {
  int failures = 0;
  // Even kStarted fails in the end, because goOnline() is not called in that round. Each round
  // adds one failure told to the lobby.
  for (const std::optional<int> answer : {std::optional<int>(), {kUnreachable}, {kStopped}, {kStarted}}) {
    SCOPED_TRACE(answer.value_or(-1));
    ASSERT_TRUE(reconnects(answer));
    // An hour passes on the clock without a frame and must not use up the 20 seconds. They are
    // counted in time that the client runs: no dialog at 19, the message at 21.
    Clock::advance(3'600'000);  // the machine sleeps
    client.run(19);
    EXPECT_FALSE(client.find<DialogMessage>());
    client.run(2);
    ASSERT_TRUE(shows(tr("game_reconnect_failure")));
    ASSERT_TRUE(choose(tr("game_menu_ax_exit")));
    ASSERT_TRUE(hasLeft());
    EXPECT_EQ(failuresTold(), ++failures);
  }
}

TEST_F(EndingTest, AGameOutlastsAnOutageOfSomeSeconds) {
  // Start 1 is the game, 2 the first reconnect and 3 another try after the unreachable answer.
  ASSERT_TRUE(reconnects(kUnreachable) && startedAgain(3));
  server.setAnswer(kStarted);
  ASSERT_TRUE(waitFor([&] { return !server.link()->over(); }));
  ASSERT_TRUE(goOnline());
  EXPECT_TRUE(toasted(tr("game_reconnect_success")));
  const size_t starts = server.starts().size();
  // Half a minute is longer than the limit for reconnecting. A try or a limit left over would show
  // as one more start, or as a failure told to the lobby.
  client.run(30);
  settle();
  EXPECT_EQ(server.starts().size(), starts);
  EXPECT_EQ(failuresTold(), 0) << "or the lobby gives the server away";
}

TEST_F(EndingTest, AReconnectThatTheServerRefusesEndsAtOnce) {
  // This answer is final, unlike kUnreachable, which is tried again. So the message must come
  // within 10 seconds and not wait for the 20.
  ASSERT_TRUE(reconnects(13));
  const double before = Clock::seconds();
  ASSERT_TRUE(waitForText(tr("game_reconnect_failure")));
  EXPECT_LT(Clock::seconds(), before + 10);
  ASSERT_TRUE(choose(tr("game_menu_ax_exit")) && hasLeft());
  EXPECT_EQ(failuresTold(), 1);
}

TEST_F(EndingTest, WhoeverCallsAReconnectOffKeepsTheServer) {
  for (const std::optional<int> answer : {std::optional<int>(), {kUnreachable}}) {
    ASSERT_TRUE(reconnects(answer));
    // Going to the background calls the reconnect off. That is no failure of the server, so none
    // may be told, whether the start was hanging or was being tried again.
    client.application->applicationDidEnterBackground();
    client.application->applicationWillEnterForeground();
    ASSERT_TRUE(hasLeft());
    EXPECT_EQ(failuresTold(), 0);
  }
}

TEST_F(EndingTest, ALookAtAnotherAppDuringAStartKeepsTheServerForWhoeverComesBack) {
  server.setAnswer(std::nullopt);
  ASSERT_TRUE(start(record(single)));
  client.application->applicationDidEnterBackground();
  client.application->applicationWillEnterForeground();
  // Counted after the return to the foreground but before the scene has gone, so a higher number
  // later comes from leaving it.
  const size_t asked = lobby.requests<lobby::RunningGame>().size();
  ASSERT_TRUE(hasLeft());
  EXPECT_EQ(failuresTold(), 0) << "or the lobby gives it to somebody else";
  EXPECT_GT(lobby.requests<lobby::RunningGame>().size(), asked) << "which has it offered at once";
}

TEST_F(EndingTest, AGameOfAnotherDeviceOutlivesTheAttemptToContinueItHere) {
  GameSceneParam taken = record(single);
  NlsConnectGSInfo used = taken.getConnectGsInfo();
  // Zero waiting times describe a game that is already running, as opposed to a fresh offer, which
  // a later test gives 60 seconds.
  used.svipWaitSeconds = used.vipWaitSeconds = used.waitSeconds = 0;
  taken.setConnectGSInfo(used);

  server.setAnswer(kUnreachable);
  ASSERT_TRUE(start(taken) && choose(tr("game_menu_ax_exit")) && hasLeft());

  server.setAnswer(std::nullopt);
  ASSERT_TRUE(start(taken));
  emit(events::GAMESCENE_STANDARD_EXITSCENE, {});
  ASSERT_TRUE(hasLeft());
  // The flag tells whose game it is: false while it still belongs to the other device, true once a
  // start here has succeeded. After that it stays true, even if the user leaves while a restart
  // hangs. The failures checked next cover both attempts so far.
  EXPECT_FALSE(last<game::Stop>().flag);
  EXPECT_EQ(failuresTold(), 0);

  server.setAnswer(kStarted);
  ASSERT_TRUE(play(taken));
  emit(events::GAMESCENE_STANDARD_EXITSCENE, {});
  ASSERT_TRUE(hasLeft());
  EXPECT_TRUE(last<game::Stop>().flag) << "it is this device's by now";

  ASSERT_TRUE(play(taken));
  server.setAnswer(std::nullopt);
  const size_t starts = server.starts().size();
  emit(events::GAME_STANDARD_RESTART);
  ASSERT_TRUE(server.waitForStarts(starts + 1));
  emit(events::GAMESCENE_STANDARD_EXITSCENE, {});
  ASSERT_TRUE(hasLeft());
  EXPECT_TRUE(last<game::Stop>().flag) << "nor does a restart change that";
}

TEST_F(EndingTest, AServerIsOfferedAboveTheEndOfTheLastGame) {
  ASSERT_TRUE(play());
  NlsConnectGSInfo next = session().getConnectGsInfo();
  next.svipWaitSeconds = next.vipWaitSeconds = next.waitSeconds = 60;
  kick(KickedReason::kTimeUp);
  // The offer is sent once the ended game has set the state to none, as the lobby may do while the
  // user still reads why it ended.
  ASSERT_TRUE(waitFor([] { return Global::getGameState() == Global::GAME_NONE; }));
  lobby.link()->send<Nls::kGameServer>(next);
  ASSERT_TRUE(waitFor<DialogConnectGS>());
  client.run(1);
  ASSERT_TRUE(choose(client.find<DialogConnectGS>()->getButton(0)));
  EXPECT_TRUE(startedAgain(2) && goOnline());
  client.run(1);
  EXPECT_EQ(runningScreenKind(), ScreenKind::game);
  EXPECT_FALSE(client.find<DialogMessage>());
}

TEST_P(EndingWalk, WhatAnotherDeviceHasTakenOverCanBeSentBack) {
  for (const Kind kind : {single, battle}) {
    SCOPED_TRACE(kind);
    ASSERT_TRUE(play(kind));
    const size_t starts = server.starts().size();
    NlsRunningGames games;
    games.code = 0;
    games.runningGame = session().getConnectGsInfo();
    games.runningGame.svipWaitSeconds = games.runningGame.vipWaitSeconds = games.runningGame.waitSeconds = 0;
    games.moveAllowed = games.moveOffered = true;
    kick(KickedReason::kSameAccountOnline);
    ASSERT_TRUE(waitForText(tr("game_kicked_same_account_online")));
    ASSERT_TRUE(waitFor([] { return Global::getGameState() == Global::GAME_NONE; }));

    // The lambda keeps its own copy, because the lobby goes on using it after this round's
    // variable has gone. The client may also ask by itself, and then has to get the same reply as
    // the one sent unasked below.
    lobby.setReaction([games](LobbyLink& link, const LobbyRequest& request) {
      if (std::holds_alternative<lobby::RunningGame>(request)) link.send<Nls::kRunningGames>(games);
    });
    lobby.link()->send<Nls::kRunningGames>(games);
    ASSERT_TRUE(waitForText(tr("nls_move_game_receive")));
    lookAt(kind == single ? "game sent back" : "battle sent back");
    ASSERT_TRUE(choose(tr("nls_move_game_receive")));
    ASSERT_TRUE(startedAgain(starts + 1) && goOnline());
    EXPECT_FALSE(shows(tr("game_kicked_same_account_online")));
  }
}

TEST_P(EndingWalk, WhoGoesBackToTheirOwnGameByItsNoticeKeepsIt) {
  for (const Kind kind : {single, battle, watchedRoom}) {
    SCOPED_TRACE(kind);
    ASSERT_TRUE(play(kind));
    // Going back to a game that still runs must cause neither a start nor a stop, so both counts
    // are taken before the detour.
    const size_t starts = server.starts().size(), stops = count<game::Stop>();
    NlsRunningGames games;
    games.code = games.starting = 0;
    if (kind == watchedRoom) {
      // A watcher has no running game of their own, so the watched one is filled in instead.
      // Together with the queue it calls for a different notice, chosen below.
      games.watchedGame = session().getObserveGame();
      games.queueInfo.queues.emplace_back().regionId = 1;
    } else {
      games.runningGame = session().getConnectGsInfo();
      games.runningGame.svipWaitSeconds = games.runningGame.vipWaitSeconds = games.runningGame.waitSeconds = 0;
    }
    lobby.setReaction([games](LobbyLink& link, const LobbyRequest& request) {
      if (std::holds_alternative<lobby::RunningGame>(request)) link.send<Nls::kRunningGames>(games);
    });
    Server::getInstance()->SetRegionSpeedTest(1, -1, -1);  // nor does it need a test
    // Another scene covers the game, which runs on below. The notice appears there, and following
    // it has to uncover the same game.
    Director::getInstance().pushScene(make<NorvaScene>());
    lobby.link()->send<Nls::kRunningGames>(games);
    const TooltipKind& notice = kind == watchedRoom ? ObverseGameAndQueueTooltip : GameTooltip;
    ASSERT_TRUE(waitFor([&] { return client.findByName(notice.NAME); }));
    client.tap(client.find<TooltipWidget>());
    auto* question = waitFor<DialogMoveGame>();
    ASSERT_TRUE(question);
    // This button has no text, so it is found as the untitled one to the right of 960. A change of
    // the dialog's layout can break the search.
    Node* watched = client.findIf([](Node* node) {
      const auto* button = dynamic_cast<Button*>(node);
      return button && button->getWorldBoundingBox().x > 960 && button->getTitleText().empty();
    });
    ASSERT_TRUE(kind == watchedRoom ? choose(watched) : choose(tr("nls_move_game_receive")));
    EXPECT_TRUE(waitFor([] { return runningScreenKind() == ScreenKind::game; }));
    client.run(1);
    EXPECT_FALSE(client.find<Dialog>());
    EXPECT_EQ(server.starts().size(), starts);
    EXPECT_EQ(count<game::Stop>(), stops);
    // The reaction holds this round's games and must not answer requests of the next round.
    lobby.setReaction(nullptr);
    emit(events::GAMESCENE_STANDARD_EXITSCENE, {});
    ASSERT_TRUE(hasLeft());
    Director::getInstance().popScene();
  }
}

TEST_F(EndingTest, AReconnectIsGivenUpBelowAnotherScreenToo) {
  ASSERT_TRUE(play());
  server.setAnswer(std::nullopt);
  // For the next 21 seconds the frames belong to the scene on top, not to the game. The limit has
  // to pass nonetheless, so that the failure shows as soon as the game is uncovered.
  Director::getInstance().pushScene(make<NorvaVirtualScene>());
  client.run(0.1);
  kick(KickedReason::kLocalDisconnected);
  ASSERT_TRUE(server.waitForStarts(2));
  client.run(21);
  Director::getInstance().popScene();
  client.run(0.1);
  ASSERT_TRUE(shows(tr("game_reconnect_failure")));
  press(Press::enter);
  EXPECT_TRUE(hasLeft());
}

TEST_F(EndingTest, AQuitBehindAReconnectHolds) {
  ASSERT_TRUE(play());
  for (int round = 0; round < 5; ++round) {
    std::promise<void> go;
    // The job blocks the background worker until go is set, so whatever the restart hands to it is
    // still waiting when the user quits. Once released, it must not bring the game back. Repeating
    // this gives a race more chances to show.
    WorkThread::post([wait = go.get_future().share()] { wait.wait(); });
    emit(events::GAME_STANDARD_RESTART);
    emit(events::GAMESCENE_STANDARD_EXITSCENE, {});
    go.set_value();
    ASSERT_TRUE(hasLeft());
    ASSERT_TRUE(play());
  }
}

TEST_F(EndingTest, JobsOfTheBackgroundWorkerMayOutliveTheScene) {
  ASSERT_TRUE(play());
  std::promise<void> go, done;
  WorkThread::post([wait = go.get_future().share()] { wait.wait(); });
  emit(events::GAME_STANDARD_RESTART);
  emit(events::GAME_STANDARD_EXIT_GAME, false);
  client.key(KEY_BACK);  // the menu goes with its scene
  Director::getInstance().popScene();
  client.run(0.1);
  go.set_value();
  // This job is queued behind what the restart and the exit left for the worker. Waiting for it
  // makes sure that they have had their turn after the scene was popped, and that the promises,
  // which are locals, last that long.
  WorkThread::post([&] { done.set_value(); });
  done.get_future().wait();
  EXPECT_TRUE(hasLeft());
  // The one start is the first: the restart must not have reached the server.
  EXPECT_EQ(server.starts().size(), 1u);
  EXPECT_EQ(s_joystickMapDpadFlagRef, 1);
}

TEST_F(EndingTest, TheBackgroundEndsTheSession) {
  ASSERT_TRUE(play());
  client.application->applicationDidEnterBackground();
  // The wait is on the server and runs no frame of the client, so the stop has to go out within
  // the call above. An app in the background may not get another frame.
  ASSERT_TRUE(server.waitFor<game::Stop>()) << "without another frame";
  EXPECT_FALSE(last<game::Stop>().flag);
  client.application->applicationWillEnterForeground();
  client.application->applicationDidEnterBackground();  // at once again
  client.application->applicationWillEnterForeground();
  EXPECT_TRUE(hasLeft());
  EXPECT_EQ(std::ranges::count(*toasts, tr("game_left_in_background")), 1)
      << "or whoever took a phone call wonders where the game is";
}

TEST_F(EndingTest, TheClientsEndLetsGoOfKeysAndServer) {
  ASSERT_TRUE(play(room));
  // The key is still down and 200 messages are on their way when the client ends. The release and
  // the stop must reach the server all the same.
  client.keyDown(KEY_W);
  for (int i = 0; i < 200; ++i) server.link()->send<Gs::kDelay>(20);
  client.end();
  EXPECT_EQ(last<game::Key>().action, InputDev::kRelease);
  EXPECT_TRUE(last<game::Stop>().flag);
  EXPECT_EQ(Global::getGameState(), Global::GAME_NONE);
}

TEST_F(EndingTest, ADamagedStreamStartsAgainAsH264) {
  const GameSceneParam hevc = record(single);
  UserProfile::setHackTestEncodeType(kStreamHevc);
  ASSERT_TRUE(start(hevc));
  send<Gs::kVideoFormat>(kStreamHevc);
  // 500 bytes of 0x55 are no HEVC picture. The call is repeated until sendVideo() reports success,
  // and a single damaged picture has to be enough for the new start.
  ASSERT_TRUE(waitFor([&] { return server.link()->sendVideo(std::vector<uint8_t>(500, 0x55), true); }));
  ASSERT_TRUE(startedAgain(2));
  EXPECT_EQ(server.starts()[0].encodeFormat, kStreamHevc);
  EXPECT_EQ(server.starts()[1].encodeFormat, kStreamH264);
  EXPECT_EQ(count<game::DecodeStatus>(), 1u);
  EXPECT_EQ(UserProfile::GetHevcVideoErrorCount(), 1);
  EXPECT_TRUE(goOnline());
}

TEST_F(EndingTest, ADamagedPictureInAGameIsALostLinkButNotForEver) {
  ASSERT_TRUE(play());
  const auto damage = [this] {
    return waitFor([this] { return server.link()->sendVideo(std::vector<uint8_t>(500, 0x55), true); });
  };
  server.setAnswer(kUnreachable);
  ASSERT_TRUE(damage() && startedAgain(3)) << "tried once more";
  EXPECT_TRUE(shows(tr("game_reconnect_text")));
  server.setAnswer(kStarted);
  ASSERT_TRUE(waitFor([&] { return !server.link()->over(); }) && goOnline());
  EXPECT_EQ(failuresTold(), 0) << "or the lobby gives the server away";

  const auto ends = [this] { return shows(tr("game_kicked_video_stream_channel_fail")); };
  // Each round damages one picture and waits for the final message or another start, whichever
  // comes first. How many reconnects are granted is left open here, as long as the message comes
  // within 20 rounds.
  for (int i = 0; i < 20 && !ends(); ++i) {
    const size_t starts = server.starts().size();
    ASSERT_TRUE(damage() && client.runUntil([&] { return ends() || server.starts().size() > starts; }, 60));
    if (!ends()) ASSERT_TRUE(waitFor([&] { return !server.link()->over(); }) && goOnline());
  }
  EXPECT_TRUE(ends() && choose(tr("game_menu_ax_exit")) && hasLeft());
  EXPECT_FALSE(last<game::Stop>().flag) << "the game itself goes on";
}

TEST_F(EndingTest, EachCodeOfTheServerHasItsText) {
  ASSERT_TRUE(loggedIn());
  std::set<std::string> texts;
  // A text that contains "game_" would be a key without a translation. The set is shared by the
  // groups below, so no two codes may read alike, even across groups.
  const auto expectOwnText = [&](const std::string& text) {
    EXPECT_EQ(text.find("game_"), std::string::npos) << text;
    EXPECT_TRUE(texts.insert(text).second) << text;
  };
  for (int code = -3; code <= 13; ++code) expectOwnText(KickedReasonToString(code));
  // 11 is left out because its reply brings a text of its own, and 100086 because it gives an
  // empty one. Both are checked at the end.
  for (const int code : {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 12, 13, 14, 100087, 100088, 100089})
    expectOwnText(StartFailureToString(code));
  for (int code = 400402120; code <= 400402134; ++code) expectOwnText(businessResultText({1, code, 0, ""}, "", false));
  for (int result = 0; result <= 9; ++result) expectOwnText(savedVideoText({result, "", 0, "", 0}));
  for (int result = 0; result <= 4; ++result) expectOwnText(ownerKickText(result, ""));

  // 14 lies just past the codes with their own text and gets the general one with its number. For
  // start code 11, the server's words stand on a second line below the number.
  const std::pair<std::string, std::string> cases[] = {
      {KickedReasonToString(-3), "服务器断开了连接"},
      {KickedReasonToString(8), "试玩时间已结束"},
      {KickedReasonToString(13), "你的账号已在另一台设备上进入游戏"},
      {KickedReasonToString(14), "未知错误（14）"},
      {StartFailureToString(100086), ""},
      {startFailureText(11, "its own"), "游戏启动失败（11）\nits own"},
  };
  for (const auto& [text, expected] : cases) EXPECT_EQ(text, expected);
}

}  // namespace
