/*
 * Drives a user's wait for a server from the join over the queue's screen, its preview and a
 * change of region to the offer and the start of the game. Some tests use the demo lobby, whose
 * time moves through advance(); others put a scripted lobby in its place, whose answers are sent
 * by hand or by a reaction. Client time and lobby time are separate, so a test that lets an offer
 * run out on both sides must move both. Messages arrive asynchronously, so an action is tied to
 * the request it causes with asks(), and its effect is awaited before the next step.
 */
#include "LaunchTest.h"
#include "account/register/VisitorRegisterTipsDialog.h"
#include "app/ClientApplication.h"
#include "core/Global.h"
#include "core/NumberedActions.h"
#include "core/entries/Account.h"
#include "core/entries/Input.h"
#include "core/entries/Launch.h"
#include "core/entries/Settings.h"
#include "core/entries/Stream.h"
#include "core/events/Stream.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "desktop/StandIns.h"
#include "launch/queue/GameQueueScene.h"
#include "launch/queue/GameQueueServerDialog.h"
#include "launch/queue/QueueState.h"
#include "launch/rooms/Rooms.h"
#include "launch/start/DialogConnectGS.h"
#include "launch/steps/Steps.h"
#include "lobby/join/BuyTokenDialog.h"
#include "lobby/join/JoinRun.h"
#include "lobby/speed/RegionSpeed.h"
#include "lobby/speed/SpeedBestRegionSelectDialog.h"
#include "lobby/speed/SpeedSingleTestDialog.h"
#include "lobby/status/TooltipWidget.h"
#include "stream/GameSceneParam.h"
#include "stream/SessionTexts.h"
#include "support/EarlyPress.h"
#include "support/Worker.h"
#include "ui/dialog/LoadingDialog.h"

using DiriziDara::NlsRunningGames;
using testing::ElementsAre;

namespace {

class QueueTest : public LaunchTest {
 protected:
  /// The lobby's time passes only as fast as its answers come, or the server's would run out on the way.
  bool getServer() {
    // A negative gsId means that no server is held yet. The loop asks before it advances and stops
    // at the first server, so at most 40 seconds of lobby time pass and the offer still has its
    // time left.
    for (int i = 0; i < 40 && runningGames().runningGame.gsId < 0; ++i) client.lobby->advance(1);
    return waitFor<DialogConnectGS>() != nullptr;
  }
  // Looked up anew on each call, because a later offer may have replaced the dialog. It gives null
  // while no offer is shown, which tests also use as the condition to wait on.
  Node* startButton() {
    const auto* dialog = client.find<DialogConnectGS>();
    return dialog ? dialog->getButton(0) : nullptr;
  }
  /// Taps need it in view.
  bool chooseOnRight(Node* target) {
    // A drag from x 1500 to x 900 brings the right side into view; the half second after it lets
    // the movement end before the target's place is used. Keys and gamepad reach the target
    // without a drag.
    if (by == By::touch) client.drag({1500, 700}, {900, 700});
    client.run(0.5);
    return choose(target);
  }
  bool chooseOnRight(const std::string& text) { return chooseOnRight(client.findByText(text)); }
  bool waitForPreview(int state) {
    return waitFor([state] { return Global::getObserveState() == state; });
  }

  static NlsRunningGames nothingRuns() {
    // Code 0 makes this a valid answer that nothing runs, which ends a queue's screen or an offer.
    // A default record without the code counts as an error and changes neither.
    NlsRunningGames games;
    games.code = 0;
    return games;
  }
  static NlsRunningGames queuing(int game) {
    NlsRunningGames games;
    games.code = 0;
    // The region stands in two places, in the queue's own entry and in the game's list of regions.
    // Both name region 1, so the client reads the same region from either.
    games.queueInfo.queues.resize(1);
    games.queueInfo.queues[0].regionId = 1;
    games.queueInfo.gameInfo.regionIds = {1};
    games.queueInfo.gameInfo.gameId = game;
    games.queueInfo.gameInfo.shortGameName = "矿工";
    return games;
  }
  void refuseJoin(int code, const NlsRunningGames& games) {
    // The order matters: the join must have reached the lobby before it can be refused, and the
    // refusal makes the client ask what is running. The answer to that question, here `games`,
    // decides together with the code which explanation appears.
    ASSERT_TRUE(asks<lobby::JoinQueue>([] { NLS::getInstance()->JoinQueue(1, joinOfGame(1)); }));
    ASSERT_TRUE(asks<lobby::RunningGame>([&] { send<I_NlsNotify::kJoinQueueResult>({code, "不行"}); }));
    send<I_NlsNotify::kRunningGames>(games);
  }
  /// Up to the queue's screen; the scripted lobby goes on saying that the user waits, and has a game to watch.
  void waitInScriptedQueue() {
    ASSERT_TRUE(loggedIn());
    // Region 1 is measured while the demo lobby still answers, so the join below finds a known
    // speed after the lobby has been replaced.
    ASSERT_TRUE(waitFor([] { return speedOfRegion(1) > 0; }));
    scriptLobby();
    // The reaction shares the flag instead of copying its value, so a test can change the answer
    // long after this call. Leaving a queue gets no reaction here; tests send that result
    // themselves.
    script->lobby.setReaction([held = held](DiriziDara::LobbyLink& link, const DiriziDara::LobbyRequest& request) {
      DiriziDara::NlsRunningGames games = queuing(1);
      // The flag changes just the wait time in the answer, 600 seconds or 0; the queue for game 1
      // stays in it either way.
      games.runningGame.vipWaitSeconds = *held ? 600 : 0;
      DiriziDara::NlsObservableGameList list{0, "", {{}}};
      // The list, and the seat granted further down, name the same server 5, so a preview that
      // picks this game gets a seat that fits it.
      list.games[0].gsId = list.games[0].gameId = 5;
      list.games[0].playSeconds = 999;
      if (std::holds_alternative<lobby::RunningGame>(request)) link.send<I_NlsNotify::kRunningGames>(games);
      if (std::holds_alternative<lobby::ObservableGames>(request)) link.send<I_NlsNotify::kObservableGames>(list);
      if (std::holds_alternative<lobby::ObserveGame>(request))
        link.send<I_NlsNotify::kObserveGameResult>({0, "", {5, "gs", 1, 1}});
    });
    ASSERT_TRUE(waitInQueue());
  }
  /// What that lobby says of a server for the user.
  const std::shared_ptr<std::atomic<bool>> held = std::make_shared<std::atomic<bool>>(false);
};
using QueueWalk = ByEachInput<QueueTest>;
INSTANTIATE_FOR_EACH_INPUT(QueueWalk);

TEST_P(QueueWalk, TheUserWaitsWatchesChangesTheServerAndLeaves) {
  ASSERT_TRUE(waitInQueue());
  lookAt("queue");
  ASSERT_TRUE(choose(tr("game_queue_change_server")));
  lookAt("servers");
  ASSERT_TRUE(choose("华东"));
  ASSERT_TRUE(choose(tr("common_sure")));
  // Waits for the lobby's own record rather than the screen: the change has gone through once
  // region 2 is the one region in it.
  ASSERT_TRUE(waitFor([] { return gGameQueueRunningGames.queueInfo.gameInfo.regionIds == std::vector{2}; }));
  settle();
  // A change made in the queue also becomes the user's usual region, unlike the choice for a game
  // that has regions of its own.
  EXPECT_EQ(UserProfile::getSelectServer(), 2);

  ASSERT_TRUE(chooseOnRight(client.findByName("preview")));
  ASSERT_TRUE(waitForPreview(Global::GAME_PLAYING));
  // The condition is never true, so this merely lets the preview play on for a moment before it is
  // looked at.
  client.runUntil([] { return false; }, 0.7);
  lookAt("preview");
  ASSERT_TRUE(choose(tr("game_queue_game_leave_queue")));
  ASSERT_TRUE(choose(tr("common_exit")));
  ASSERT_TRUE(waitForScreen(ScreenKind::home));
  EXPECT_EQ(Global::getObserveState(), Global::GAME_NONE);
  // Asks the lobby, since a closed screen alone would not prove that the place was given up.
  EXPECT_TRUE(runningGames().queueInfo.queues.empty());
}

TEST_P(QueueWalk, TheTooltipLeadsBackAndTheServerIsTaken) {
  ASSERT_TRUE(waitInQueue());
  // Back closes the screen but keeps the place in the queue; the tooltip on the home screen is
  // then the way back to it.
  press(Press::back);
  ASSERT_TRUE(waitForScreen(ScreenKind::home));
  ASSERT_TRUE(waitFor<TooltipWidget>());
  lookAt("tooltip");
  by == By::touch  ? client.tap(client.find<TooltipWidget>())
  : by == By::keys ? client.key(KEY_S)
                   : client.pad(BUTTON_START);
  ASSERT_TRUE(waitForScreen(ScreenKind::queue));
  EXPECT_FALSE(client.find<TooltipWidget>());

  ASSERT_TRUE(getServer());
  lookAt("hand-off");
  ASSERT_TRUE(choose(startButton()));
  ASSERT_TRUE(waitFor([] { return Global::getGameState() == Global::GAME_PLAYING; }));
  EXPECT_EQ(screens::runningSession()->game().get_game_id(), 1);
  // The start has to clear away both signs of waiting, the queue's screen and the tooltip, or
  // leaving the game would lead back to a queue that has ended.
  EXPECT_FALSE(findScreen<GameQueueScene>());
  EXPECT_FALSE(client.find<TooltipWidget>());
}

TEST_P(QueueWalk, AServerRunsOutOrIsGivenUp) {
  ASSERT_TRUE(waitInQueue());
  ASSERT_TRUE(getServer());
  // Client time alone passes here, so the offer turns into the question about queuing again while
  // the lobby still holds the server. The 40 seconds of lobby time afterwards make the lobby take
  // it back, which closes the queue's screen.
  client.run(31);
  ASSERT_TRUE(shows(tr("nls_rejoin_queue_tips")));
  client.lobby->advance(40);
  ASSERT_TRUE(waitForScreen(ScreenKind::home)) << "the lobby has taken the server back";
  ASSERT_TRUE(choose(tr("nls_rejoin_queue")));
  ASSERT_TRUE(waitForScreen(ScreenKind::queue));

  ASSERT_TRUE(getServer());
  // Opens a screen above the queue's while the offer is shown. The offer must survive that, and
  // giving the server up must remove the queue's screen although it is no longer on top.
  ASSERT_TRUE(open(7));
  ASSERT_TRUE(client.find<DialogConnectGS>()) << "a new screen leaves it alone";
  ASSERT_TRUE(choose(tr("nls_giveup_game")));
  ASSERT_TRUE(choose(tr("common_sure")));
  ASSERT_TRUE(waitFor([] { return !findScreen<GameQueueScene>(); })) << "also below another screen";
  // -1 is the lobby's word for no server, so the server was really returned and not just hidden.
  EXPECT_EQ(runningGames().runningGame.gsId, -1);
  press(Press::back);
  EXPECT_FALSE(client.find<DialogConnectGS>());
}

TEST_F(QueueTest, ASecondTapOnGivingUpKeepsThePlace) {
  ASSERT_TRUE(waitInQueue());
  ASSERT_TRUE(getServer());
  // A press right after a dialog opens is taken as meant for what was there before, so the first
  // tap needs this pause to count.
  client.run(0.4);
  // The place is read once, before the first tap, because the second tap must hit the same spot
  // after the question has opened there. If that tap were accepted it would press "cancel" and the
  // question would be gone.
  const Point place = client.findByText(tr("nls_giveup_game"))->getWorldBoundingBox().center();
  client.tap(place);
  client.tap(place);
  EXPECT_TRUE(shows(tr("nls_giveup_game_tips"))) << "\"cancel\" lies in the same place";
  lookAt("give up");
}

TEST_F(QueueTest, ThePreviewGoesToTheGamesScreenWhereAServerIsStillOffered) {
  ASSERT_TRUE(waitInQueue());
  ASSERT_TRUE(chooseOnRight(client.findByName("preview")));
  ASSERT_TRUE(waitForPreview(Global::GAME_PLAYING));
  // The first choice started the small preview; choosing it while it plays opens the game's full
  // screen, still as a watcher.
  ASSERT_TRUE(choose(client.findByName("preview")));
  ASSERT_TRUE(waitForScreen(ScreenKind::game));
  ASSERT_TRUE(waitForPreview(Global::GAME_PLAYING));
  ASSERT_TRUE(getServer());
  ASSERT_TRUE(choose(startButton()));
  ASSERT_TRUE(waitFor([] { return Global::getGameState() == Global::GAME_PLAYING; }));
  // Taking the offered server must turn the watching session into one of the user's own.
  EXPECT_FALSE(screens::runningSession()->WhetherObserveGame());
}

TEST_F(QueueTest, APreviewThatCantBeginSaysSo) {
  waitInScriptedQueue();
  // The game service now answers with code 5, so the seat is granted but the connection fails. The
  // text must appear exactly once, not again for a repeated attempt.
  script->game.setAnswer(5);
  const auto toasts = catchToasts();
  ASSERT_TRUE(chooseOnRight(client.findByName("preview")));
  EXPECT_TRUE(waitFor([&] { return std::ranges::count(*toasts, startFailureText(5, "")) == 1; }));
}

TEST_F(QueueTest, ASeatForAPreviewThatWasLeftIsGivenBack) {
  waitInScriptedQueue();
  // With the reaction removed after the queue's screen is up, lists and seat arrive just when the
  // test sends them, which makes room for leaving in between.
  script->lobby.setReaction(nullptr);
  ASSERT_TRUE(asks<lobby::ObservableGames>([this] { ASSERT_TRUE(chooseOnRight(client.findByName("preview"))); }));
  DiriziDara::NlsObservableGameList list{0, "", {{}}};
  list.games[0].gsId = 5, list.games[0].playSeconds = 999;
  // Each list request counted so far gets an answer. With two requests two lists are sent, so the
  // preview has nothing left to wait for before it asks for a seat.
  const size_t regions = script->lobby.requests<lobby::ObservableGames>().size();
  ASSERT_TRUE(asks<lobby::ObserveGame>([&] {
    for (size_t i = 0; i < regions; ++i) send<I_NlsNotify::kObservableGames>(list);
  }));
  press(Press::back);
  ASSERT_TRUE(waitForScreen(ScreenKind::home));
  // The seat arrives after the user has left. Nobody will use it, so the client must answer with
  // AbandonGames instead of dropping the message.
  EXPECT_TRUE(asks<lobby::AbandonGames>([this] { send<I_NlsNotify::kObserveGameResult>({0, "", {5, "gs", 1, 1}}); }));
}

TEST_F(QueueTest, APreviewThatStillConnectsEndsWithTheScreenAndWithTheClient) {
  waitInScriptedQueue();
  // No answer at all keeps the preview in the connecting state, where it is neither playing nor
  // failed.
  script->game.setAnswer(std::nullopt);
  ASSERT_TRUE(chooseOnRight(client.findByName("preview")));
  ASSERT_TRUE(waitForPreview(Global::GAME_CONNECTING));
  press(Press::back);
  ASSERT_TRUE(waitForScreen(ScreenKind::home));

  // The second round ends the whole client instead of the screen, still without an answer from the
  // game service; the observing state must be reset there too.
  ASSERT_TRUE(waitInQueue());
  ASSERT_TRUE(chooseOnRight(client.findByName("preview")));
  ASSERT_TRUE(waitForPreview(Global::GAME_CONNECTING));
  client.end();
  EXPECT_EQ(Global::getObserveState(), Global::GAME_NONE);
}

TEST_F(QueueTest, APreviewIsNotHeardFromTheBackground) {
  waitInScriptedQueue();
  ASSERT_TRUE(chooseOnRight(client.findByName("preview")));
  ASSERT_TRUE(waitForPreview(Global::GAME_PLAYING));
  client.application->applicationDidEnterBackground();
  EXPECT_TRUE(script->game.waitFor<DiriziDara::game::Stop>()) << "no further frame comes";
  client.application->applicationWillEnterForeground();
  // Coming back does not resume the preview by itself: its state falls to none, and the user has
  // to choose it again.
  ASSERT_TRUE(waitForPreview(Global::GAME_NONE));
  ASSERT_TRUE(chooseOnRight(client.findByName("preview")));
  EXPECT_TRUE(waitForPreview(Global::GAME_PLAYING));
}

TEST_F(QueueTest, AFailedChangeOfServerIsForgottenAndASecondJoinKeepsTheScreen) {
  waitInScriptedQueue();
  // Kept to compare identity later. A second join for the same game is refused with a queue for
  // game 1 still running, and that must leave this very screen in place, not open another one like
  // it.
  const NorvaVirtualScene* screen = findScreen<GameQueueScene>();
  refuseJoin(1, queuing(1));
  settle();
  EXPECT_EQ(Director::getInstance().getRunningVirtualScene(), screen);

  ASSERT_TRUE(choose(tr("game_queue_change_server")) && choose("华东"));
  // A change of region first leaves the old queue and joins the new one after the lobby has
  // agreed, so LeaveQueue is the first request to expect.
  ASSERT_TRUE(asks<lobby::LeaveQueue>([this] { ASSERT_TRUE(choose(tr("common_sure"))); }));
  const auto toasts = catchToasts();
  // The refusal with code 9 cancels the wish to change. The success that follows therefore must
  // not trigger a join; the client just asks what runs, hears from the reaction that it still
  // queues, and stays.
  send<I_NlsNotify::kLeaveQueueResult>({9, "忙"});
  ASSERT_TRUE(asks<lobby::RunningGame>([this] { send<I_NlsNotify::kLeaveQueueResult>({0, ""}); }));
  settle();
  ASSERT_EQ(runningScreenKind(), ScreenKind::queue) << "the answer was to an earlier wish";
  // From here the test answers for itself, so the same success message is now followed by "nothing
  // runs" and the screen closes.
  script->lobby.setReaction(nullptr);
  ASSERT_TRUE(asks<lobby::RunningGame>([this] { send<I_NlsNotify::kLeaveQueueResult>({0, ""}); }));
  send<I_NlsNotify::kRunningGames>(nothingRuns());
  ASSERT_TRUE(waitForScreen(ScreenKind::home));
  EXPECT_THAT(*toasts, testing::Contains(testing::HasSubstr("9")).Times(1));
  // One join came from entering the queue and one from refuseJoin(); a third would mean that the
  // forgotten change was carried out after all.
  EXPECT_EQ(script->lobby.requests<lobby::JoinQueue>().size(), 2);
}

TEST_F(QueueTest, TheRegionToWhichAnotherDeviceHasChangedIsNotChangedToAgain) {
  waitInScriptedQueue();
  // A high speed for region 2 keeps the question about slow regions out of the way, which would
  // otherwise come up when that region is chosen.
  Server::getInstance()->SetRegionSpeedTest(2, 40'000, 5);
  // Plays the lobby's message after a change on another device and waits until the client's record
  // names the region; otherwise the next press could come before the news.
  const auto changeOnPhone = [this](int region) {
    DiriziDara::NlsUserQueueInfo queue = queuing(1).queueInfo;
    queue.queues[0].regionId = region;
    queue.gameInfo.regionIds = {region};
    send<I_NlsNotify::kQueueInfo>(queue);
    ASSERT_TRUE(waitFor([=] { return NLS::getInstance()->GetLastUserQueueInfo().gameInfo.regionIds[0] == region; }));
  };
  const auto toasts = catchToasts();
  // The rounds differ in what is open when the news arrives: nothing yet, the list of regions, or
  // the question that confirms the choice. In each the choice must be compared with the newest
  // record, not with the one the dialog opened on.
  for (const char* above : {"nothing", "the regions", "the question"}) {
    SCOPED_TRACE(above);
    toasts->clear();
    // The first round starts in region 2 already. The other two go back to region 1, so that
    // region 2 is a real change until the phone gets there first.
    changeOnPhone(above == std::string("nothing") ? 2 : 1);
    ASSERT_TRUE(choose(tr("game_queue_change_server")));
    if (above == std::string("the regions")) changeOnPhone(2);
    ASSERT_TRUE(choose("华东"));
    if (above == std::string("the question")) {
      changeOnPhone(2);
      ASSERT_TRUE(choose(tr("common_sure")));
    }
    EXPECT_THAT(*toasts, ElementsAre(tr("game_queue_aleady_in")));
    // The list may still be open after the choice was turned down; it has to be closed for the
    // next round to start from the queue's screen.
    if (client.find<GameQueueServerDialog>()) press(Press::back);
    ASSERT_TRUE(waitUntilGone<Dialog>());
  }
  // Leaving would have cost the place that the other device had just gained.
  EXPECT_TRUE(script->lobby.requests<lobby::LeaveQueue>().empty());
}

TEST_F(QueueTest, WhoLeavesWaitsUntilTheScreenClosesOrTheLobbyRefuses) {
  waitInScriptedQueue();
  const auto leave = [this] { ASSERT_TRUE(choose(tr("game_queue_game_leave_queue")) && choose(tr("common_exit"))); };
  // Scrolls the button into view and cancels the question once; after that `leave` can use the
  // plain choose().
  ASSERT_TRUE(chooseOnRight(tr("game_queue_game_leave_queue")) && choose(tr("common_cancel")));
  ASSERT_TRUE(asks<lobby::LeaveQueue>(leave));
  EXPECT_TRUE(client.find<LoadingDialog>());
  // The refusal must take the loading dialog away, or the user could do nothing more on a screen
  // that stays.
  send<I_NlsNotify::kLeaveQueueResult>({9, "忙"});
  EXPECT_TRUE(waitUntilGone<LoadingDialog>());

  script->lobby.setReaction(nullptr);
  ASSERT_TRUE(asks<lobby::LeaveQueue>(leave));
  // Agreement to leave is not the end yet. The loading dialog stays while the client asks what
  // runs, and the screen closes on the answer that nothing does.
  ASSERT_TRUE(asks<lobby::RunningGame>([this] { send<I_NlsNotify::kLeaveQueueResult>({0, ""}); }));
  EXPECT_TRUE(client.find<LoadingDialog>());
  send<I_NlsNotify::kRunningGames>(nothingRuns());
  EXPECT_TRUE(waitForScreen(ScreenKind::home));
}

TEST_F(QueueTest, WithoutALinkTheWishToLeaveIsAnsweredInWords) {
  waitInScriptedQueue();
  // The question is opened while the link still stands, so that the answer to it falls into the
  // time without one.
  ASSERT_TRUE(chooseOnRight(tr("game_queue_game_leave_queue")));
  // Set before the link is lost: a new start is refused with 42, so the link cannot return before
  // the user has answered the question.
  script->lobby.setAnswer(42);
  script->lobby.link()->lose("gone");
  ASSERT_TRUE(waitFor([] { return !NLS::getInstance()->WhetherRunning(); }));
  const auto toasts = catchToasts();
  ASSERT_TRUE(choose(tr("common_exit")));
  EXPECT_THAT(*toasts, testing::Contains(tr("nls_unconnect_tips")));
}

TEST_F(QueueTest, ARegionThatIsTooSlowForTheGameCostsNoPlace) {
  ASSERT_TRUE(waitInQueue());
  UserProfile::setDisplaySize(UserProfile::DISPLAY_900P);
  // At the 900P setting a speed of 4000 counts as too slow, while other tests pass with 40'000.
  // The question has to come before the old queue is left, hence the one queue that must still be
  // there.
  Server::getInstance()->SetRegionSpeedTest(2, 4000, 5);
  ASSERT_TRUE(choose(tr("game_queue_change_server")) && choose("华东") && choose(tr("common_sure")));
  ASSERT_TRUE(waitForText(tr("nls_low_speed_tips2")));
  EXPECT_EQ(runningGames().queueInfo.queues.size(), 1u);
}

TEST_F(QueueTest, AnErrorAnswerKeepsTheOfferAndAFailedStartIsToldOf) {
  scriptLobby();
  DiriziDara::NlsConnectGSInfo server;
  server.gsId = server.gameId = server.regionId = 1;
  server.vipWaitSeconds = 600;
  send<I_NlsNotify::kGameServer>(server);
  // Without code 0 this is an error answer. It says nothing about the server, so it must not be
  // read as "no server" and close the offer.
  send<I_NlsNotify::kRunningGames>({});
  send<I_NlsNotify::kChangeRoomPasswdResult>({0, ""});
  ASSERT_TRUE(waitForText(tr("nls_change_room_passwd_success"))) << "all have arrived";
  ASSERT_TRUE(client.find<DialogConnectGS>());

  // An unreadable answer fails the start with error -5. After closing that message the offer must
  // come back.
  client.web.spoilNext("GameList/game_info", demo::Fault::Nonsense);
  ASSERT_TRUE(choose(startButton()));
  ASSERT_TRUE(waitForText(sf(tr("common_http_error"), -5)));
  client.run(0.5);
  press(Press::back);
  EXPECT_TRUE(waitFor<DialogConnectGS>()) << "the server still waits";
  // A failed start must not be reported to the lobby as a result, because the server is still
  // wanted.
  EXPECT_TRUE(script->lobby.requests<lobby::TellResult>().empty());
}

TEST_F(QueueTest, WhoHasWaitedPlaysThoughTheGamesRecordIsRefusedAndTheSavesAreLost) {
  ASSERT_TRUE(waitInQueue() && getServer());
  // A refusal is a proper answer from a working service, so the next step still asks for the
  // saves. Their unreadable answer must not stop the start either.
  client.web.refuseNext("GameList/game_info", 5, "忙");
  client.web.spoilNext("GameSave/my_serial_list", demo::Fault::Nonsense);
  // The queue or earlier steps may have asked before, so the check further down counts from here.
  const int asked = client.web.count("GameSave/my_serial_list");
  ASSERT_TRUE(choose(startButton()));
  ASSERT_TRUE(waitFor([] { return Global::getGameState() == Global::GAME_PLAYING; }));
  EXPECT_EQ(client.web.count("GameSave/my_serial_list"), asked + 1) << "who refuses one thing may tell another";
  EXPECT_TRUE(waitFor([] { return !screens::runningSession()->getGameName().empty(); })) << "read anew";
}

TEST_F(QueueTest, WhoHasWaitedPlaysThoughTheWebServiceIsOut) {
  ASSERT_TRUE(waitInQueue() && getServer());
  // Kept because the address is put back once the game is running, to show that the name is read
  // later.
  const std::string service = UserProfile::getWebURL();
  UserProfile::setWebURL("http://127.0.0.1:1");  // nothing listens there
  // Choosing "retry" goes on although the record cannot be had: a server is held for a limited
  // time, and the game can run without its name.
  ASSERT_TRUE(choose(startButton()) && choose(tr("common_retry")));
  ASSERT_TRUE(waitFor([] { return Global::getGameState() == Global::GAME_PLAYING; }));
  UserProfile::setWebURL(service);
  EXPECT_TRUE(waitFor([] { return !screens::runningSession()->getGameName().empty(); })) << "read once it is back";
}

TEST_F(QueueTest, ASilentServiceIsAskedNothingMoreWhileAServerIsHeld) {
  ASSERT_TRUE(waitInQueue() && getServer());
  const auto asked = [this] {
    return client.web.count("GameSave/my_serial_list") + client.web.count("Game/can_use_hevc");
  };
  const int before = asked();
  // Spoiled twice so that the retry fails as well. After that the start must skip the saves and
  // the decoder question, unlike after a refusal, where the service has shown that it answers.
  for (int i = 0; i < 2; ++i) client.web.spoilNext("GameList/game_info", demo::Fault::Nonsense);
  ASSERT_TRUE(choose(startButton()) && choose(tr("common_retry")));
  ASSERT_TRUE(waitFor([] { return screens::runningSession() != nullptr; }));
  EXPECT_EQ(asked(), before) << "each may take ten seconds";
}

TEST_F(QueueTest, AServerThatIsHeldIsOfferedUntilItIsTakenOrRunsOut) {
  ASSERT_TRUE(loggedIn());
  ASSERT_TRUE(waitFor([] { return speedOfRegion(1) > 0; }));
  scriptLobby();
  DiriziDara::NlsConnectGSInfo server;
  server.gsId = server.gameId = server.regionId = 1;
  server.vipWaitSeconds = server.waitSeconds = 30;
  send<I_NlsNotify::kGameServer>(server);
  ASSERT_TRUE(waitFor<DialogConnectGS>());
  // The failed start leaves its "retry" question open, and as long as that is so the server counts
  // as being taken.
  client.web.spoilNext("GameList/game_info", demo::Fault::Nonsense);
  ASSERT_TRUE(choose(startButton()) && waitForText(tr("common_retry")));
  DiriziDara::NlsRunningGames games;
  games.code = 0;
  games.runningGame = server;
  // The lobby names the server as held while the start's question is still open; a second offer on
  // top would let the user start twice.
  send<I_NlsNotify::kRunningGames>(games);
  settle();
  EXPECT_FALSE(client.find<DialogConnectGS>()) << "the start isn't over";
  // Cancelling makes the client ask the lobby again. The offer returns on the answer and not by
  // itself, since the server might have gone meanwhile.
  ASSERT_TRUE(asks<lobby::RunningGame>([this] { ASSERT_TRUE(choose(tr("common_cancel"))); }));
  send<I_NlsNotify::kRunningGames>(games);
  ASSERT_TRUE(waitFor<DialogConnectGS>());

  // One second more than the 30 the server is held for.
  client.run(31);
  ASSERT_TRUE(shows(tr("nls_rejoin_queue_tips")));
  // A fresh offer must replace the dialog that has already run out, instead of being ignored
  // because a dialog is open.
  send<I_NlsNotify::kGameServer>(server);
  ASSERT_TRUE(waitFor([this] { return !shows(tr("nls_rejoin_queue_tips")); }));
  EXPECT_TRUE(client.find<DialogConnectGS>()) << "the new offer";
  ASSERT_TRUE(choose(tr("nls_giveup_game")) && choose(tr("common_sure")));
  // This answer still names the server that was just given up, as one sent before the giving up
  // would. It must not bring the offer back.
  send<I_NlsNotify::kRunningGames>(games);
  settle();
  EXPECT_FALSE(client.find<DialogConnectGS>()) << "an answer that was on its way";
}

TEST_F(QueueTest, TheServerThatIsTakenEndsWhateverElseWasUnderWay) {
  waitInScriptedQueue();
  DiriziDara::NlsConnectGSInfo server;
  server.gsId = server.gameId = server.regionId = 1;
  server.gsHost = "own";
  server.vipWaitSeconds = 600;
  DiriziDara::NlsObservableGameList::ObservableGame watched;
  // Differs from the user's own server in number and game, so the session at the end shows which
  // of the two won.
  watched.gsId = 9, watched.gameId = 2, watched.regionId = 1, watched.maxWatchers = 5;
  const auto isOpen = [this] { return client.find<Dialog>() != nullptr; };
  // Things that may be under way when the server comes: a seat asked for in another player's game,
  // an invitation to connect to a listed room, and a speed test of region 1. The start must close
  // or cancel whichever it meets.
  const std::function<void()> others[] = {
      [&] {
        screens::watchPlayersGame(watched, "x");
        ASSERT_TRUE(waitFor(isOpen));
        ASSERT_TRUE(asks<lobby::ObserveGame>([this] { ASSERT_TRUE(choose(tr("userprofile_observe"))); }));
      },
      [&] {
        LobbyRoom room;
        room.roomId = room.regionId = 1;
        room.game.gameId = 15, room.game.maxPlayer = 2;
        joinListedRoom(room);
        ASSERT_TRUE(choose(tr("room_connect_at_once")) && waitForText(tr("common_sure")));
      },
      [&] { SpeedSingleTestDialog::create(*Server::getInstance()->GetRegionByID(1))->show(); },
  };
  for (const auto& begin : others) {
    *held = false;
    begin();
    *held = true;
    // The flag is set just before the offer, so that what the reaction says of running games fits
    // a held server.
    send<I_NlsNotify::kGameServer>(server);
    ASSERT_TRUE(waitFor([this] { return startButton() != nullptr; }));
    client.run(0.5);  // a press at once would be meant for what was there before
    ASSERT_TRUE(choose(startButton()));
    ASSERT_TRUE(waitFor([] { return screens::runningSession() != nullptr; }));
    // Sent in each round, also in those that asked for no seat. It arrives after the own game has
    // begun and must not replace it, which the host "own" below confirms.
    send<I_NlsNotify::kObserveGameResult>({0, "", {9, "watched", 1, 1}});
    client.run(2);
    EXPECT_FALSE(client.find<Dialog>());
    ASSERT_TRUE(screens::runningSession());
    EXPECT_EQ(screens::runningSession()->description().host, "own");
    // Ends the session through the game's own exit event, so the next round begins without one.
    emit(events::GAMESCENE_STANDARD_EXITSCENE, {});
    ASSERT_TRUE(waitFor([] { return !screens::runningSession(); }));
    settle();
  }
}

TEST_F(QueueTest, AServerThatComesWhileTheQueueIsChangedEndsTheChange) {
  waitInScriptedQueue();
  Server::getInstance()->SetRegionSpeedTest(2, 40'000, 5);
  ASSERT_TRUE(choose(tr("game_queue_change_server")) && choose("华东"));
  // The change now hangs between the two queues: leaving has been asked for but not answered, and
  // the new join waits for that answer.
  ASSERT_TRUE(asks<lobby::LeaveQueue>([this] { ASSERT_TRUE(choose(tr("common_sure"))); }));
  // Counted before the server comes, so that a join sent by the abandoned change would show up as
  // one more.
  const size_t joins = script->lobby.requests<lobby::JoinQueue>().size();
  DiriziDara::NlsConnectGSInfo server;
  // No wait times are set, so the offer must use the text without a countdown and not show zero
  // seconds.
  server.gsId = server.gameId = server.regionId = 1;
  *held = true;
  send<I_NlsNotify::kGameServer>(server);
  ASSERT_TRUE(waitFor([this] { return client.find<DialogConnectGS>() != nullptr; }));
  EXPECT_TRUE(shows(tr("nls_start_game_tips_untimed"))) << "it came without a time";
  EXPECT_TRUE(shows("矿工")) << "the user may have chosen another game by now";
  // This success would normally release the join for region 2. As a server has come, the change
  // must end here without sending it.
  send<I_NlsNotify::kLeaveQueueResult>({0, ""});
  ASSERT_TRUE(waitUntilGone<JoinRun>());
  EXPECT_EQ(script->lobby.requests<lobby::JoinQueue>().size(), joins);
}

TEST_F(QueueTest, AJoinWhoseGamesRecordComesLateDoesntCoverTheGameThatWasTaken) {
  scriptLobby();
  const std::string action = "GameList/game_info_with_point";
  // The join for game 2 first reads that game's record; the stall holds it there, before anything
  // has been sent to the lobby.
  client.web.spoilNext(action, demo::Fault::Stall);
  const int before = client.web.count(action);
  NLS::getInstance()->JoinQueue(1, joinOfGame(2));
  ASSERT_TRUE(waitForRequest(action, before + 1));
  // The offered server belongs to game 1, so it has nothing to do with the join that is still
  // waiting.
  DiriziDara::NlsConnectGSInfo server;
  server.gsId = server.gameId = server.regionId = 1;
  send<I_NlsNotify::kGameServer>(server);
  ASSERT_TRUE(waitFor([this] { return startButton() != nullptr; }));
  client.run(0.5);
  client.tap(startButton());  // choose() would wait for the record
  ASSERT_TRUE(waitFor([] { return runningScreenKind() == ScreenKind::game; }));
  // Releases the stalled record while the game is on screen. The join behind it has to find itself
  // outdated: no request to the lobby and no screen above the game.
  client.web.endFaults();
  settle();
  EXPECT_TRUE(script->lobby.requests<lobby::JoinQueue>().empty());
  EXPECT_EQ(runningScreenKind(), ScreenKind::game);
}

TEST_F(QueueTest, AQueueThatIsJoinedSlowlyOpensNoScreenAboveALaterOne) {
  ASSERT_TRUE(loggedIn());
  ASSERT_TRUE(waitFor([] { return speedOfRegion(1) > 0; }));
  scriptLobby();
  ASSERT_TRUE(asks<lobby::JoinQueue>([] { NLS::getInstance()->JoinQueue(1, joinOfGame(1)); }));
  // Opened while the join is unanswered. When the join gives up waiting, its usual step of showing
  // the queue's screen must be skipped, because the user has gone elsewhere.
  screens::openAdvancedSettings();
  client.run(6);
  EXPECT_FALSE(client.find<JoinRun>() || findScreen<GameQueueScene>());
}

TEST_F(QueueTest, AJoinThatTheLobbyLeavesOpenEndsWithWords) {
  ASSERT_TRUE(loggedIn());
  ASSERT_TRUE(waitFor([] { return speedOfRegion(1) > 0; }));
  scriptLobby();
  // The second round also opens another screen above the unanswered join, so the words have to
  // appear whether the user stayed or moved on.
  for (const bool isBattle : {true, false}) {
    NLS::Join join = joinOfGame(1);
    if (isBattle) join.gameMode = DiriziDara::kModeBattle;
    // Caught anew in each round, so each count starts at zero and must end at exactly one.
    const auto toasts = catchToasts();
    ASSERT_TRUE(asks<lobby::JoinQueue>([&] { NLS::getInstance()->JoinQueue(1, join); }));
    if (!isBattle) screens::openAdvancedSettings();
    client.run(16);
    EXPECT_EQ(std::ranges::count(*toasts, tr("nls_request_server_timeout")), 1) << isBattle;
  }
}

TEST_F(QueueTest, ALobbyThatKeepsSilentAtTheLoginHoldsUpNobodyElse) {
  ASSERT_TRUE(loggedIn());
  DiriziDara::SetService(script);
  // With no answer the lobby's start stays open for good, as with a server that accepts a link and
  // says nothing.
  script->lobby.setAnswer(std::nullopt);
  screens::openLogin(false);
  ASSERT_TRUE(choose(tr("visitor_login")));
  ASSERT_TRUE(waitFor([this] { return !script->lobby.starts().empty(); }));
  // Measured in real time. If the login's start of the lobby occupied the shared worker,
  // waitForWorker() would have to wait for it and exceed the five seconds.
  const auto begin = std::chrono::steady_clock::now();
  waitForWorker();
  EXPECT_LT(std::chrono::steady_clock::now() - begin, std::chrono::seconds(5));
}

TEST_F(QueueTest, ATapOnStartThatComesTooLateGivesNothingUp) {
  scriptLobby();
  DiriziDara::NlsConnectGSInfo server;
  server.gsId = server.gameId = server.regionId = 1;
  // Three seconds for every membership, so that the offer runs out soon whoever the user is.
  server.svipWaitSeconds = server.vipWaitSeconds = server.waitSeconds = 3;
  send<I_NlsNotify::kGameServer>(server);
  ASSERT_TRUE(waitFor<DialogConnectGS>());
  // Read while the start button exists: after the time is up another button may lie there, and the
  // tap is aimed at the old place.
  const Point start = startButton()->getWorldBoundingBox().center();
  while (!shows(tr("nls_rejoin_queue_tips"))) client.run();
  // The first tap follows at once, the second after a pause that is long enough for a press to
  // count. Neither may close the dialog and lose the chance to queue again.
  for (const double pause : {0.0, 0.6}) {
    client.run(pause);
    client.tap(start);
    client.run(0.1);
    EXPECT_TRUE(client.find<DialogConnectGS>());
  }
}

TEST_F(QueueTest, WhoseServerIsTakenBackMayWaitAgain) {
  scriptLobby();
  DiriziDara::NlsConnectGSInfo server;
  server.gsId = server.gameId = server.regionId = 1;
  server.vipWaitSeconds = 30;
  NlsRunningGames games;
  games.code = 0;
  games.runningGame.gsId = 1;  // taken on another device
  for (const bool isTaken : {true, false}) {
    send<I_NlsNotify::kGameServer>(server);
    ASSERT_TRUE(waitFor<DialogConnectGS>());
    client.run(0.5);
    // A server that is named without any time left has been taken elsewhere, so the offer just
    // goes. No server at all means that the lobby has taken it back, and the offer turns into the
    // question about queuing again.
    send<I_NlsNotify::kRunningGames>(isTaken ? games : nothingRuns());
    EXPECT_TRUE(isTaken ? waitUntilGone<DialogConnectGS>() : waitForText(tr("nls_rejoin_queue_tips")));
    // Pressed right after the change. If the press reached the screen below, it would ask whether
    // to leave the client.
    client.key(KEY_BACK);
    client.run(0.1);
    EXPECT_FALSE(shows(tr("homepage_sure_exit"))) << "the press was meant for the offer";
  }
}

TEST_F(QueueTest, TheServerOfAnotherGameIsOfferedInPlaceOfOneThatIsHeldNoMore) {
  scriptLobby();
  NlsRunningGames games = nothingRuns();
  // A reference into `games`, so the new numbers set further down are part of the next answer
  // without another assignment.
  DiriziDara::NlsConnectGSInfo& server = games.runningGame;
  server.gsId = server.gameId = server.regionId = 1, server.vipWaitSeconds = 600;
  send<I_NlsNotify::kGameServer>(server);
  ASSERT_TRUE(waitFor<DialogConnectGS>());
  // Marks the first dialog, because the one that replaces it has the same type and could not be
  // told apart.
  client.find<DialogConnectGS>()->setName("old");
  server.gsId = server.gameId = 2;
  send<I_NlsNotify::kRunningGames>(games);
  ASSERT_TRUE(waitFor([this] { return !client.findByName("old"); }) && choose(startButton()));
  ASSERT_TRUE(waitFor([] { return screens::runningSession() != nullptr; }));
  // The start must use the data of the new server; keeping the old record behind the new dialog
  // would give 1.
  EXPECT_EQ(screens::runningSession()->getConnectGsInfo().gsId, 2);
}

TEST_F(QueueTest, AVisitorWhoHasBoughtInTheQueueIsNotInvitedAboveTheGame) {
  // Enough gold for the purchase, so that it succeeds and leaves its message open when the server
  // comes.
  client.web.withState([](demo::State& state) { state.gold = 20000; });
  ASSERT_TRUE(waitInQueue() && open(57) && choose(tr("buy_now_lab")) && waitForText(tr("common_sure")));
  ASSERT_TRUE(getServer() && choose(startButton()));  // which closes the message
  ASSERT_TRUE(waitFor([] { return screens::runningSession() != nullptr; }));
  settle();
  EXPECT_FALSE(client.find<VisitorRegisterTipsDialog>());
}

TEST_F(QueueTest, AStartThatFailsLeadsBackToTheOfferAndOnceItIsOverToTheQueue) {
  ASSERT_TRUE(waitInQueue());
  ASSERT_TRUE(getServer());
  // In the first round the server is still held when the start is cancelled, so the offer returns
  // with its start button. In the second the time runs out behind the "retry" question, and
  // cancelling leads to the question about queuing again.
  for (const bool isOver : {false, true}) {
    client.web.spoilNext("GameList/game_info", demo::Fault::Nonsense);
    ASSERT_TRUE(choose(startButton()) && waitForText(tr("common_retry")));
    if (isOver) {
      // Both clocks have to pass: the lobby must have taken the server back, and the client's own
      // countdown must be over.
      client.lobby->advance(40);
      client.run(35);
    }
    ASSERT_TRUE(choose(tr("common_cancel")) && waitFor<DialogConnectGS>());
    EXPECT_EQ(shows(tr("nls_rejoin_queue_tips")), isOver);
  }
  // The record fails to load again, this time during the join. The join has to go on without it.
  client.web.spoilNext("GameList/game_info_with_point", demo::Fault::Nonsense);
  ASSERT_TRUE(choose(tr("nls_rejoin_queue")));
  EXPECT_TRUE(waitForScreen(ScreenKind::queue)) << "the game's record isn't worth the place";

  ASSERT_TRUE(getServer());
  client.web.spoilNext("GameList/game_info", demo::Fault::Nonsense);
  ASSERT_TRUE(choose(startButton()) && waitForText(tr("common_retry")));
  client.lobby->advance(40);
  client.run(35);
  // The service answers again, so each step now succeeds. The end of the wait has to be checked
  // after the steps too, or the client would connect to a server it no longer has.
  ASSERT_TRUE(choose(tr("common_retry")));
  EXPECT_TRUE(waitForText(tr("nls_rejoin_queue_tips"))) << "the steps succeed, but the server has gone";
}

TEST_F(QueueTest, TheQueueIsJoinedAgainAsItWasAccepted) {
  ASSERT_TRUE(loggedIn());
  ASSERT_TRUE(waitFor([] { return speedOfRegion(1) > 0; }));
  scriptLobby();
  for (const bool accepted : {true, false}) {
    NLS::Join join = joinOfGame(1);
    // The first join, with regions 1 and 2, is accepted; the second, with region 1 alone, is
    // refused. What is remembered must stay the first.
    join.regionIds = accepted ? std::vector{1, 2} : std::vector{1};
    NLS::getInstance()->SendJoin(join);
    if (!accepted)
      ASSERT_TRUE(asks<lobby::RunningGame>([&] { send<I_NlsNotify::kJoinQueueResult>({5, ""}); }));
    else
      send<I_NlsNotify::kJoinQueueResult>({0, ""});
    ASSERT_TRUE(waitFor([] { return NLS::getInstance()->GetAcceptedJoin().gameId == 1; }));
  }
  DiriziDara::NlsConnectGSInfo server;
  server.gsId = server.gameId = server.regionId = 1;
  server.gameMode = DiriziDara::kModeSingle;
  server.svipWaitSeconds = server.vipWaitSeconds = server.waitSeconds = 1;
  send<I_NlsNotify::kGameServer>(server);
  ASSERT_TRUE(asks<lobby::JoinQueue>([this] { ASSERT_TRUE(choose(tr("nls_rejoin_queue"))); }));
  // Regions 1 and 2 show that the accepted join was repeated; the refused one, though later, would
  // have given 1 alone.
  EXPECT_THAT(script->lobby.requests<lobby::JoinQueue>().back().regionIds, ElementsAre(1, 2));

  // What was a trial then is paid for now, and its server is free at once.
  NLS::getInstance()->SendJoin({.regionIds = {2, 1}, .gameId = 1, .payment = DiriziDara::kPaymentPaid});
  // No answer to the latest join has come, but an offer with the same payment can only belong to
  // it. It therefore counts as accepted, and queuing again uses regions 2 and 1 in that order.
  server.payment = DiriziDara::kPaymentPaid;
  send<I_NlsNotify::kGameServer>(server);
  ASSERT_TRUE(asks<lobby::JoinQueue>([this] { ASSERT_TRUE(choose(tr("nls_rejoin_queue"))); }));
  EXPECT_THAT(script->lobby.requests<lobby::JoinQueue>().back().regionIds, ElementsAre(2, 1));
}

TEST_F(QueueTest, LongAfterAnOfferTheWayLeadsOverTheGamesPageWhichReadsTheNewestSave) {
  scriptLobby();
  DiriziDara::NlsConnectGSInfo server;
  server.gsId = server.gameId = server.regionId = server.saveId = 1;
  server.gameMode = DiriziDara::kModeSingleSaves;
  server.svipWaitSeconds = server.vipWaitSeconds = server.waitSeconds = 1;
  // The second round has the user watching someone else's game when the offer comes, so the way to
  // the game's page must also end that session.
  for (const bool isWatching : {false, true}) {
    if (isWatching) startGame(watchedGame({}, {9, "watched", 1, 1}), {GamePrecedeStartupGameItem()});
    ASSERT_TRUE(!isWatching || waitForScreen(ScreenKind::game));
    send<I_NlsNotify::kGameServer>(server);
    ASSERT_TRUE(waitForText(tr("nls_rejoin_queue_tips")));
    // An hour in milliseconds. The offer names save 1, which may no longer be the newest, so a
    // join straight from it could carry an old save.
    Clock::advance(3'600'000);  // another device may have played on
    ASSERT_TRUE(choose(tr("nls_rejoin_queue")));
    EXPECT_TRUE(waitForScreen(ScreenKind::gamePage));
    EXPECT_TRUE(script->lobby.requests<lobby::JoinQueue>().empty());
    EXPECT_FALSE(screens::runningSession()) << "\"start\" would lead back there";
  }
}

TEST_F(QueueTest, WhoBuysTimeWhileWaitingForATrialWaitsAnewInsteadOfPlayingIt) {
  ASSERT_TRUE(waitInQueue());
  NLS::Join join = joinOfGame(1);
  // The same game as in the running queue but with another payment, so it is a different wish and
  // not a repeated join. The user is asked before the old place is given up.
  join.payment = DiriziDara::kPaymentPaid;
  NLS::getInstance()->JoinQueue(1, join);
  ASSERT_TRUE(waitForText(tr("nls_requeue_same_game_tips")));
  lookAt("another wish for the same game");
  ASSERT_TRUE(choose(tr("common_sure")));
  // The lobby's record has to show the paid queue; the screen looks the same for both.
  EXPECT_TRUE(waitFor([] { return gGameQueueRunningGames.queueInfo.gameInfo.payment == DiriziDara::kPaymentPaid; }));
}

TEST_F(QueueTest, PlaceAndMembersAheadFollowTheQueue) {
  waitInScriptedQueue();
  DiriziDara::NlsUserQueueInfo info;
  info.queues.resize(1);
  auto& queue = info.queues.front();
  queue.queueLength = 9;
  queue.svipAhead = 0;
  // The text holds the rest of the queue and those ahead: with 9 waiting, 4 ahead gives 5 and 4,
  // and 2 ahead gives 7 and 2. The second round shows that a new record replaces the first one on
  // screen.
  for (const int ahead : {4, 2}) {
    queue.position = queue.vipAhead = ahead;
    send<I_NlsNotify::kQueueInfo>(info);
    EXPECT_TRUE(waitForText(sf(tr("game_queue_status_vip_3"), 9 - ahead, ahead)));
  }
}

TEST_F(QueueTest, TheScreenEndsWithTheQueueAndSaysWhy) {
  waitInScriptedQueue();
  // Without this the reaction would answer the client's next question with a queue and contradict
  // the message below.
  script->lobby.setReaction(nullptr);
  const auto toasts = catchToasts();
  send<I_NlsNotify::kRunningGames>(nothingRuns());
  ASSERT_TRUE(waitForScreen(ScreenKind::home));
  EXPECT_THAT(*toasts, testing::Contains(tr("game_queue_ended")));
}

TEST_F(QueueTest, TheScreenEndsWhenTheServerIsTakenOnAnotherDevice) {
  waitInScriptedQueue();
  script->lobby.setReaction(nullptr);
  NlsRunningGames games = nothingRuns();
  // A server is named but no queue and no time to take it, so it is in use elsewhere and there is
  // nothing left to wait for here.
  games.runningGame.gsId = games.runningGame.gameId = 1;
  send<I_NlsNotify::kRunningGames>(games);
  EXPECT_TRUE(waitForScreen(ScreenKind::home));
}

TEST_F(QueueTest, RegionsThatWereRefusedAtTheLoginKeepNobodyFromAQueue) {
  client.web.refuseNext("Client/region_list", 7, "");
  ASSERT_TRUE(loggedIn());
  ASSERT_TRUE(waitForRequest("Client/region_list"));
  // Without the list no region could be selected, and the negative number goes into the join as it
  // is. The join has to cope with it rather than fail.
  EXPECT_LT(UserProfile::getSelectServer(), 0);
  NLS::getInstance()->JoinQueue(UserProfile::getSelectServer(), joinOfGame(1));
  EXPECT_TRUE(waitForScreen(ScreenKind::queue));
}

TEST_F(QueueTest, APlaceThatIsLostDuringAnOutageIsToldOfOnAnyScreen) {
  ASSERT_TRUE(loggedIn());
  ASSERT_TRUE(waitFor([] { return speedOfRegion(1) > 0; }));
  scriptLobby();
  // After each loss the client asks again what runs, and this reaction says that nothing does, so
  // the place must be reported as lost.
  script->lobby.setReaction([](DiriziDara::LobbyLink& link, const DiriziDara::LobbyRequest& request) {
    if (std::holds_alternative<lobby::RunningGame>(request)) link.send<I_NlsNotify::kRunningGames>(nothingRuns());
  });
  const auto toasts = catchToasts();
  const auto isTold = [&](const char* text) {
    // Exactly one: the loss may be noticed both by the join and by the queue's record, but the
    // user should hear of it once.
    return waitFor([&] { return std::ranges::count(*toasts, tr(text)) == 1; });
  };
  // The request itself went with the link.
  ASSERT_TRUE(asks<lobby::JoinQueue>([] { NLS::getInstance()->JoinQueue(1, joinOfGame(1)); }));
  script->lobby.link()->lose("gone");
  EXPECT_TRUE(isTold("nls_join_queue_lost"));
  EXPECT_TRUE(waitForScreen(ScreenKind::home));

  // Makes the client believe that it queues, without a join and without the queue's screen. The
  // next loss therefore needs the other text, that a queue has ended.
  send<I_NlsNotify::kQueueInfo>(queuing(1).queueInfo);
  script->lobby.link()->lose("gone");
  // Gives the client time to make the link anew and to ask what runs.
  client.run(12);
  EXPECT_TRUE(isTold("game_queue_ended"));
}

TEST_F(QueueTest, WhoseClientWasEndedInTheBackgroundHearsThatTheirTurnHasPassed) {
  const auto toasts = catchToasts();
  // The first round restarts while the place is still kept, so no words may appear. The second
  // goes on from that same queue, which is why it does not join again.
  for (const bool hasPassed : {false, true}) {
    ASSERT_TRUE(hasPassed || waitInQueue());
    client.application->applicationDidEnterBackground();
    client.end();
    for (int i = 0; hasPassed && i < 2; ++i) client.lobby->advance(100);  // a server is held, and given away
    // The client is launched against the same demo lobby, which still knows the user's place from
    // before.
    DiriziDara::SetService(client.standIns->lobby);
    client.launch();
    ASSERT_TRUE(waitForScreen(ScreenKind::home));  // the login makes the link anew
    ASSERT_TRUE(waitFor([] { return NLS::getInstance()->WhetherRunning(); }));
    EXPECT_EQ(runningGames().queueInfo.queues.empty(), hasPassed);
    // Compares a count with a bool: no message when the place was kept, exactly one when the turn
    // has passed.
    EXPECT_EQ(std::ranges::count(*toasts, tr("game_queue_ended")), hasPassed);
  }
}

TEST_F(QueueTest, AQueueFromBeforeTheClientsStartIsJoinedAgain) {
  ASSERT_TRUE(loggedIn());
  ASSERT_TRUE(waitFor([] { return speedOfRegion(1) > 0; }));
  scriptLobby();
  DiriziDara::NlsConnectGSInfo server;
  // No join of this login is known, so queuing again has to be built from the offer alone. Save,
  // serial and text get distinct values to show that each is carried over.
  server.gsId = server.gameId = server.regionId = server.saveId = 1;
  server.trialSerialId = 5, server.c5 = R"({"use_token":1})";
  server.svipWaitSeconds = server.vipWaitSeconds = server.waitSeconds = 400;  // while it is held no other device plays
  send<I_NlsNotify::kGameServer>(server);
  ASSERT_TRUE(waitFor<DialogConnectGS>());
  // 400'000 milliseconds are the 400 seconds of the offer, so it has just run out. The join may
  // still go out directly, unlike an hour after an offer of one second.
  Clock::advance(400'000);
  // Stands for a screen that takes no presses at the moment. The press must send nothing, and the
  // question must stay so that it works once presses count again.
  screens::refusesPress = [] { return true; };
  ASSERT_TRUE(choose(tr("nls_rejoin_queue")));
  settle();
  EXPECT_TRUE(script->lobby.requests<lobby::JoinQueue>().empty()) << "a stranger's phone spends no token";
  screens::refusesPress = [] { return false; };
  ASSERT_TRUE(asks<lobby::JoinQueue>([this] { ASSERT_TRUE(choose(tr("nls_rejoin_queue"))); }));
  const auto join = script->lobby.requests<lobby::JoinQueue>().back();
  EXPECT_THAT(join.regionIds, ElementsAre(1));
  EXPECT_EQ(join.saveId, 1);
  // The offer's trialSerialId travels as the join's modId, and its c5 as text3, unchanged.
  EXPECT_EQ(join.modId, 5);
  EXPECT_EQ(join.text3, server.c5);
}

TEST_F(QueueTest, TheTooltipDoesNotOutliveTheLogin) {
  ASSERT_TRUE(waitInQueue());
  press(Press::back);
  ASSERT_TRUE(waitFor<TooltipWidget>());
  // The tooltip lies above the screens and is not removed along with one, so the end of the login
  // has to take it away.
  screens::openLogin(false);
  ASSERT_TRUE(waitForScreen(ScreenKind::welcome));
  EXPECT_FALSE(client.find<TooltipWidget>());
}

TEST_F(QueueTest, AnotherGamesQueueTakesThePlaceOfOneBelowAnotherScreen) {
  ASSERT_TRUE(waitInQueue(1));
  ASSERT_TRUE(open(7));
  // The old queue's screen lies below the one just opened. After the question is confirmed, that
  // screen has to go and the new one has to come on top.
  NLS::getInstance()->JoinQueue(1, joinOfGame(2));
  ASSERT_TRUE(waitForText(tr("nls_requeue_tips")) && choose(tr("common_sure")));
  ASSERT_TRUE(waitFor([] { return gGameQueueRunningGames.queueInfo.gameInfo.gameId == 2; }));
  ASSERT_TRUE(waitForScreen(ScreenKind::queue));
  ASSERT_TRUE(waitForText(tr("game_queue_change_server")));
  // The new screen must read the record of game 2 and not keep showing that of the first.
  EXPECT_TRUE(waitFor([this] { return lastRequest("GameList/game_info").number("gameid") == 2; }));
  // The first press leaves the new queue's screen for the one opened above the old queue, the
  // second leaves that one. A leftover screen of game 1 would be met before home.
  press(Press::back), settle();
  press(Press::back);
  EXPECT_TRUE(waitForScreen(ScreenKind::home)) << "and not at the first one";
}

TEST_F(QueueTest, ABattlesServerIsTakenWithItsPositionsAndInVR) {
  scriptLobby();
  // Switched off first, so that the value at the end proves that the start of a battle turned it
  // on.
  UserProfile::setVRMode(UserProfile::VR_OFF);
  DiriziDara::NlsConnectGSInfo server;
  server.gsId = server.gameId = server.regionId = 1;
  server.gameMode = DiriziDara::kModeBattle;
  server.vipWaitSeconds = 600;
  send<I_NlsNotify::kGameServer>(server);
  ASSERT_TRUE(waitFor<DialogConnectGS>());
  lookAt("battle in VR");
  ASSERT_TRUE(choose(startButton()));
  ASSERT_TRUE(waitFor([] { return screens::runningSession() != nullptr; }));
  // By the time the session exists, the positions for this game must have been asked for.
  EXPECT_EQ(lastRequest("Fight/fight_game_screen_pos").number("game_id"), 1);
  EXPECT_EQ(UserProfile::getVRMode(), UserProfile::VR_ON);
}

TEST_F(QueueTest, AJoinWhoseLinkIsLostEndsOnAScreenThatCanBeLeft) {
  ASSERT_TRUE(loggedIn());
  ASSERT_TRUE(waitFor([] { return speedOfRegion(1) > 0; }));
  scriptLobby();
  // Changes the gold behind the client's back. The client can show 7 only after it has read the
  // account again.
  client.web.withState([](demo::State& state) { state.gold = 7; });
  ASSERT_TRUE(asks<lobby::JoinQueue>([] { NLS::getInstance()->JoinQueue(1, joinOfGame(1)); }));
  // The link breaks after the request has gone out, so nobody knows whether the join was accepted.
  // The queue's screen opens all the same, and the answer once the link returns decides what it
  // shows.
  script->lobby.link()->lose("gone");
  ASSERT_TRUE(waitForScreen(ScreenKind::queue));
  script->lobby.setReaction([](DiriziDara::LobbyLink& link, const DiriziDara::LobbyRequest& request) {
    if (std::holds_alternative<lobby::RunningGame>(request)) link.send<I_NlsNotify::kRunningGames>(queuing(1));
  });
  client.run(12);
  EXPECT_TRUE(waitForText(tr("game_queue_change_server"))) << "once the link is back";
  EXPECT_TRUE(waitFor([] { return MyUser::getGold() == 7; })) << "spent on another device meanwhile";
  press(Press::back);
  EXPECT_TRUE(waitForScreen(ScreenKind::home));
}

TEST_F(QueueTest, ARefusedJoinIsExplained) {
  ASSERT_TRUE(loggedIn());
  ASSERT_TRUE(waitFor([] { return speedOfRegion(1) > 0; }));
  scriptLobby();
  const NlsRunningGames nothing = nothingRuns();
  // Per case the refusal's code, what the lobby says is running, the expected text and the button
  // that closes it. With code 1 the running queue for game 9 decides: the user is asked whether to
  // give that one up.
  const std::tuple<int, NlsRunningGames, std::string, const char*> cases[] = {
      {77, nothing, sf(tr("nls_join_queue_error"), 77, "不行"), "common_sure"},
      {101290002, nothing, tr("nls_speed_test_first"), "common_cancel"},
      {100000004, nothing, tr("welcome_game_ban_title"), "common_sure"},
      {1, queuing(9), tr("nls_requeue_tips"), "common_cancel"},
  };
  for (const auto& [code, games, text, answer] : cases) {
    refuseJoin(code, games);
    ASSERT_TRUE(waitForText(text)) << text;
    ASSERT_TRUE(choose(tr(answer)));
  }

  client.web.answerNext(
      "G16/special_ninja",
      R"({"ret":0,"info":{"chargepoint":{"one":{"id":1,"gold":10,"origin_gold":10},"ten":{"id":2,"gold":9000,"origin_gold":9900}}}})");
  // This code means that a token is needed, so instead of a message the client reads the prices
  // and offers to sell some.
  refuseJoin(100162003, nothing);
  ASSERT_TRUE(waitFor<BuyTokenDialog>());
  lookAt("tokens");
  client.web.refuseNext("money/purchase", -108, "余额不足");
  ASSERT_TRUE(choose(tr("spanspec_buy_ten_token_lab")));
  // Ten tokens cost 9000 here, and the text names what is lacking: with 100 gold it would be 8900.
  // The amount comes from the price and the account, as the refusal carries none.
  ASSERT_TRUE(waitForText(sf(tr("buyvip_blance_tips"), 9000 - MyUser::getGold())));

  // Now the join is stopped by the client itself: at 1100 the region is measured but too slow, so
  // the question comes without a refusal from the lobby.
  Server::getInstance()->SetRegionSpeedTest(1, 1100, 5);
  NLS::getInstance()->JoinQueue(1, joinOfGame(1));
  EXPECT_TRUE(waitForText(tr("nls_low_speed_tips2")));
}

TEST_F(QueueTest, AGameWithRegionsOfItsOwnIsTestedAndJoinedThere) {
  static constexpr int forMembers = 4;
  ASSERT_TRUE(loggedIn());
  scriptLobby();
  NLS::Join join = joinOfGame(forMembers);
  join.regionIds = {1};
  // This form takes the regions from the join itself, while the one with a number is given the
  // region separately.
  ASSERT_TRUE(asks<lobby::JoinQueue>([&] { NLS::getInstance()->JoinQueue(join); }));
  ASSERT_TRUE(asks<lobby::RunningGame>([&] { send<I_NlsNotify::kJoinQueueResult>({101290001, "测速"}); }));
  send<I_NlsNotify::kRunningGames>(nothingRuns());
  // Remembered to show that a region picked for this one game does not become the usual one.
  const int usual = UserProfile::getSelectServer();
  ASSERT_TRUE(choose(tr("nls_goto_speed_test")) && waitFor<SpeedBestRegionSelectDialog>());
  lookAt("its own regions");
  ASSERT_TRUE(asks<lobby::JoinQueue>([this] { ASSERT_TRUE(choose("华东")); }));
  // The join is sent again with the region picked from the test, 2, in place of the 1 it was
  // refused for.
  EXPECT_THAT(script->lobby.requests<lobby::JoinQueue>().back().regionIds, ElementsAre(2));
  EXPECT_EQ(UserProfile::getSelectServer(), usual);
}

TEST_F(QueueTest, ARefusalThatIsToldTwiceIsExplainedOnce) {
  scriptLobby();
  ASSERT_TRUE(asks<lobby::JoinQueue>([] { NLS::getInstance()->JoinQueue(1, joinOfGame(1)); }));
  const size_t asked = script->lobby.requests<lobby::RunningGame>().size();
  for (int i = 0; i < 2; ++i) send<I_NlsNotify::kJoinQueueResult>({77, "不行"});
  // Each refusal makes the client ask what runs, so two more requests show that both have been
  // handled before the single answer is sent.
  ASSERT_TRUE(waitFor([&] { return script->lobby.requests<lobby::RunningGame>().size() >= asked + 2; }));
  send<I_NlsNotify::kRunningGames>(nothingRuns());
  ASSERT_TRUE(waitForText(sf(tr("nls_join_queue_error"), 77, "不行")) && choose(tr("common_sure")));
  // A second explanation would have been lying below the first and would show once that was
  // closed.
  EXPECT_FALSE(client.find<Dialog>());
}

TEST_F(QueueTest, OnlyTokensThatAreSoldCanBeBought) {
  ASSERT_TRUE(loggedIn());
  const auto toasts = catchToasts();
  // A successful answer without any prices: there is nothing to sell, so the user gets a short
  // message and no dialog.
  client.web.answerNext("G16/special_ninja", R"({"ret":0})");
  NLS::getInstance()->getBuyTokenInfo();
  EXPECT_TRUE(waitFor([&] { return !toasts->empty(); }));
  // Just the single token is sold. The button for ten must be left out, and no placeholder price
  // such as -1 may appear for it.
  client.web.answerNext("G16/special_ninja",
                        R"({"ret":0,"info":{"chargepoint":{"one":{"chargepoint_id":1,"gold":10}}}})");
  NLS::getInstance()->getBuyTokenInfo();
  ASSERT_TRUE(outlastsEarlyTap(client, tr("spanspec_buy_one_token_lab")));
  EXPECT_FALSE(shows(tr("spanspec_buy_ten_token_lab")) || shows("-1"));
  client.key(KEY_ENTER), client.key(KEY_ENTER);
  EXPECT_TRUE(waitForRequest("money/purchase"));
}

TEST_F(QueueTest, AnotherQueueIsJoinedOnceTheOldOneIsLeft) {
  ASSERT_TRUE(loggedIn());
  ASSERT_TRUE(waitFor([] { return speedOfRegion(1) > 0; }));
  scriptLobby();
  refuseJoin(1, queuing(9));
  ASSERT_TRUE(outlastsEarlyTap(client, tr("common_sure")) && shows(tr("nls_requeue_tips")));
  client.web.spoilNext("GameList/game_info_with_point", demo::Fault::Nonsense);  // known from the first try
  ASSERT_TRUE(asks<lobby::LeaveQueue>([this] { ASSERT_TRUE(choose(tr("common_sure"))); }));
  // Still the refused join alone: the new one has to wait, since the lobby has not yet confirmed
  // that the old queue was left.
  EXPECT_EQ(script->lobby.requests<lobby::JoinQueue>().size(), 1u);
  // The confirmation is what releases the waiting join.
  EXPECT_TRUE(asks<lobby::JoinQueue>([this] { send<I_NlsNotify::kLeaveQueueResult>({0, ""}); }));
}

TEST_F(QueueTest, ThePlaceIsToldByMembership) {
  ASSERT_TRUE(loggedIn());
  // One record for all memberships, with each count different, so that a mixed-up count would
  // change the text. A svip is told place 8, one more than the 7; a vip 5 and 3; others 3 and 2.
  const DiriziDara::NlsUserQueueInfo::QueueInfo queue{1, "", 7, 9, 2, 3, 0, 0, 0, "", ""};
  EXPECT_EQ(queuePositionText(&queue, Membership::svip), sf(tr("game_queue_position_svip"), 8));
  EXPECT_EQ(queuePositionText(&queue, Membership::vip), sf(tr("game_queue_position_vip"), 5, 3));
  EXPECT_EQ(queuePositionText(&queue, Membership::none), sf(tr("game_queue_position"), 3, 2));
  // The 7 is now 0 although the other counts are still 2 and 3, which cannot be true together. The
  // place must then be told as 1, not as zero or a negative number.
  const DiriziDara::NlsUserQueueInfo::QueueInfo contradictory{1, "", 0, 9, 2, 3, 0, 0, 0, "", ""};
  EXPECT_EQ(queuePositionText(&contradictory, Membership::none), sf(tr("game_queue_position"), 1, 2));
  // The status tells the rest and those ahead: 7 less 3 gives 4 and 3 for a vip, 7 less 2 gives 5
  // and 2 without membership.
  EXPECT_EQ(queueStatusText(&queue, Membership::vip), sf(tr("game_queue_status_vip_3"), 4, 3));
  EXPECT_EQ(queueStatusText(&queue, Membership::none), sf(tr("game_queue_status_1"), 5, 2));
}

}  // namespace
