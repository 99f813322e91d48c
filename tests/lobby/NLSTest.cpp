/*
 * Tests the client's link to the lobby: when it is made, refused, lost and made again, and what
 * requests and messages do meanwhile. The scripted lobby decides how a start is answered, and
 * pass() moves the clock so that waiting times cost no real time. Links are made on other threads,
 * so tests wait for a start, for the posted work or for a condition on the stage before they
 * check. The last tests end the client while starts are pending or other threads use it.
 */
#include "lobby/NLS.h"

#include <future>
#include <random>
#include <thread>

#include "LobbyTest.h"
#include "core/GameServerOffer.h"
#include "support/Worker.h"

using namespace DiriziDara;
using namespace std::chrono_literals;
using testing::Contains;
using testing::ElementsAre;
using testing::Not;

namespace {

class NLSTest : public LobbyTest {
 protected:
  // Moves only the clock; no frames run, so what is meant for the screen still needs stage.run().
  void pass(double seconds) { Clock::advance(static_cast<int64_t>(seconds * 1000)); }
  /// Until all links that are due have been made.
  void waitForLinks() {
    // Lets the work thread finish first and then posts a marker to NLS, which is reached only
    // after the link work ahead of it. The wait also keeps the promise alive until it has been
    // set.
    waitForWorker();
    std::promise<void> done;
    NLS::post([&] { done.set_value(); });
    done.get_future().wait();
  }
};

TEST_F(NLSTest, ConnectsWithWhoTheUserIs) {
  Global::setNLSPort(4000);
  MyUser::setNickname("Nan");
  // Without a link a request fails at once with -1.
  EXPECT_EQ(nls.RequestRunningGame(), -1);
  waitForLinks();  // which may make the link anew
  ASSERT_EQ(nls.Start(), 0);
  const auto client = service->lobby.starts().at(0);
  EXPECT_EQ(client.address, "lobby.example");
  EXPECT_EQ(client.port, 4000);
  EXPECT_EQ(client.accountId, 7);
  EXPECT_EQ(client.nickname, "Nan");
  EXPECT_EQ(client.loginToken, "token");

  EXPECT_EQ(nls.LeaveQueue(3), 0);
  EXPECT_THAT(service->lobby.requests<lobby::LeaveQueue>().at(0).regionIds, ElementsAre(3));
  // From here on the lobby answers requests with 9, and the caller gets that number unchanged.
  service->lobby.setResult(9);
  EXPECT_EQ(nls.JoinRoom(5, 1, "AB"), 9);

  nls.Stop();
  EXPECT_EQ(nls.LeaveQueue(3), -1);
}

TEST_F(NLSTest, ARequestWithoutALinkHasItMadeAgain) {
  pass(4);
  // Room 0 is not worth a link: the request fails and no start follows, although room 5 causes one
  // below.
  EXPECT_EQ(nls.QueryRoomInfo(0), -1);
  waitForLinks();
  EXPECT_EQ(service->lobby.starts().size(), 0u);

  // The lobby refuses the start, which makes the client ask the web for the current address. The
  // reply names another host.
  service->lobby.setAnswer(42);
  replies["get_device_info"] = R"({"ret":0,"user_info":{"nls":{"host":"moved.example","port":4001}}})";
  EXPECT_EQ(nls.QueryRoomInfo(5), -1);
  ASSERT_TRUE(service->lobby.waitForStarts(1));
  NLS::RestartNLS();  // too soon
  waitForLinks();
  EXPECT_EQ(service->lobby.starts().size(), 1u);
  stage.run();
  EXPECT_THAT(stage.calls, ElementsAre("PopToast nls_restart_error"));
  // Each press is told that there is no link. That toast is taken off again, so the later checks
  // of the calls see only the news about restarts.
  for (int press = 0; press < 3; ++press) {
    EXPECT_EQ(nls.JoinQueue(1, {.gameId = 7}), -1);
    EXPECT_THAT(stage.calls, Contains("PopToast nls_unconnect_tips"));
    stage.calls.pop_back();
  }
  waitForLinks();

  EXPECT_TRUE(stage.runUntil([] { return Global::getNLSAddress() == "moved.example"; }));
  service->lobby.setAnswer(0);
  // After 6.9 seconds it is still too early for a new try, and after 10.1 in all it is due. The
  // two steps enclose the waiting time.
  pass(6.9);
  waitForLinks();
  EXPECT_EQ(service->lobby.starts().size(), 1u);
  pass(3.2);
  ASSERT_TRUE(service->lobby.waitForStarts(2));
  waitForLinks();
  stage.run();
  EXPECT_THAT(stage.calls, ElementsAre("PopToast nls_restart_error", "PopToast nls_restart_success"));
  EXPECT_TRUE(nls.WhetherRunning());
  EXPECT_EQ(service->lobby.starts().back().address, "moved.example");
  EXPECT_EQ(queries("get_device_info").size(), 1u) << "for all presses";
}

TEST_F(NLSTest, WithoutAPressEachClientAsksForAMovedLobbyAtAMomentOfItsOwn) {
  service->lobby.setAnswer(42);
  replies["get_device_info"] = R"({"ret":0,"user_info":{"nls":{"host":"moved.example","port":4001}}})";
  pass(4);
  EXPECT_FALSE(nls.WhetherRunning());
  waitForLinks();
  // Nobody has pressed anything, so the query comes after a delay. It must not have happened
  // within this short time, but must have after the long run below.
  EXPECT_FALSE(stage.runUntil([] { return Global::getNLSAddress() == "moved.example"; }, 0.3)) << "as all would";
  stage.run(40);
  EXPECT_TRUE(stage.runUntil([] { return Global::getNLSAddress() == "moved.example"; }));
  waitForLinks();
  service->lobby.setAnswer(0);
  EXPECT_EQ(nls.Start(), 0);  // or the next outage would count as told
}

TEST_F(NLSTest, AnUnknownUserIsTriedAgainSilently) {
  // Without a token no start is tried and no error is shown. Once the token is back, the client
  // connects by itself after a further 10 seconds.
  UserProfile::setLoginToken("");
  pass(4);
  EXPECT_FALSE(nls.WhetherRunning());
  waitForLinks();
  stage.run();
  EXPECT_TRUE(stage.calls.empty());
  UserProfile::setLoginToken("token");
  EXPECT_EQ(service->lobby.starts().size(), 0u);
  pass(10);
  EXPECT_TRUE(service->lobby.waitForStarts(1));
}

TEST_F(NLSTest, ALostLinkIsMadeAgainAfterAWhile) {
  ASSERT_EQ(nls.Start(), 0);
  service->lobby.link()->lose("gone");
  // The loss is reported by another thread, so it has to be awaited before the clock moves.
  ASSERT_TRUE(stage.runUntil([&] { return !nls.WhetherRunning(); }));
  pass(10.5);  // the news may still have been on its way
  ASSERT_TRUE(service->lobby.waitForStarts(2));
  EXPECT_TRUE(stage.runUntil([&] { return nls.WhetherRunning(); }));
}

TEST_F(NLSTest, WhoWaitsInTheBackgroundIsCalledAlsoAfterAnOutageButOnceForEachServer) {
  std::atomic<int> calls = 0, asked = 0;
  // Replaces the notification with a counter. It is atomic because the calls may come from a
  // thread other than the test's.
  JavaHost::getInstance().set(java::activity, "ShowNotification", "(Z)V", [&](const JavaHost::Call&) {
    ++calls;
    return JavaHost::none();
  });
  service->lobby.setReaction([&](LobbyLink& link, const LobbyRequest& request) {
    if (!std::holds_alternative<lobby::RunningGame>(request)) return;
    NlsRunningGames games = runningGames("");
    // The first two questions are answered with server 1 and the third with server 2, so three
    // outages must give two calls.
    games.runningGame.gsId = asked < 2 ? 1 : 2;
    games.runningGame.waitSeconds = 30;
    link.send<I_NlsNotify::kRunningGames>(games);
    // Counted after sending, so whoever sees the new number knows that the answer has gone out.
    ++asked;
  });
  ASSERT_EQ(nls.Start(), 0);
  // Waits up to 250 times 20 ms, which is 5 seconds, without running a frame, as for an app in the
  // background.
  const auto waitWithoutFrames = [](const auto& condition) {
    for (int i = 0; i < 250 && !condition(); ++i) std::this_thread::sleep_for(20ms);
  };
  for (int outage = 1; outage <= 3; ++outage) {
    service->lobby.link()->lose("gone");
    waitWithoutFrames([&] {
      // The clock moves only until the new link is made, so that the time for which the server is
      // held does not run down here.
      if (service->lobby.starts().size() <= static_cast<size_t>(outage)) pass(1);
      return asked == outage;
    });
  }
  waitWithoutFrames([&] { return calls == 2; });
  // Of the 30 seconds 12 have passed in full, which leaves the 18 expected below.
  pass(12.1);
  EXPECT_TRUE(stage.runUntil([this] { return nls.GetLastConnectGSInfo().gsId == 2; }));
  EXPECT_EQ(calls, 2);
  // Three outages passed without frames, and the user hears of the return only once.
  EXPECT_EQ(std::ranges::count(stage.calls, "PopToast nls_restart_success"), 1);
  EXPECT_EQ(nls.GetLastConnectGSInfo().waitSeconds, 18);
  EXPECT_TRUE(nls.WhetherRunning()) << "the news of the outage is old by now";
}

TEST_F(NLSTest, ALobbyThatKeepsSilentHoldsUpNobodyElse) {
  // With no value set, the lobby never answers a start, which then hangs.
  service->lobby.setAnswer(std::nullopt);
  pass(4);
  NLS::RestartNLS();
  ASSERT_TRUE(service->lobby.waitForStarts(1));
  const auto begin = std::chrono::steady_clock::now();
  // The work thread must get through its queue while the start still hangs, so the hanging start
  // cannot be running there.
  waitForWorker();
  EXPECT_LT(std::chrono::steady_clock::now() - begin, 5s);
}

TEST_F(NLSTest, AStopDuringTheStartHolds) {
  service->lobby.setAnswer(std::nullopt);
  // Start() blocks until it has an answer, so it needs a thread of its own here.
  auto start = std::async(std::launch::async, [&] { return nls.Start(); });
  ASSERT_TRUE(service->lobby.waitForStarts(1));
  // A request during the start fails at once and does not wait for the link.
  EXPECT_EQ(nls.RequestRunningGame(), -1);
  nls.Stop();
  ASSERT_EQ(start.wait_for(5s), std::future_status::ready);
  // A start that was stopped must not report success, or the caller would count on a link that is
  // gone.
  EXPECT_NE(start.get(), 0);
  EXPECT_FALSE(nls.WhetherRunning());
}

TEST_F(NLSTest, AGameServerCallsTheUserUnlessTheyAreBusy) {
  ASSERT_EQ(nls.Start(), 0);
  const struct {
    int gameState;
    bool isOffered;
    bool isCalled;
  } cases[] = {{Global::GAME_NONE, false, true},
               {Global::GAME_ENDED, false, true},
               {Global::GAME_NONE, true, false},
               {Global::GAME_PLAYING, false, false}};
  int id = 0;
  for (const auto& [gameState, isOffered, isCalled] : cases) {
    Global::setGameState(gameState);
    // The offer counts as open for as long as this object lives, which is one round of the loop.
    const auto offer = isOffered ? std::make_unique<GameServerOffer>() : nullptr;
    stage.calls.clear();
    NlsConnectGSInfo server;
    // Each case needs a new id, because the same server calls the user only once.
    server.gsId = ++id;
    receive<I_NlsNotify::kGameServer>(server);
    EXPECT_EQ(!stage.calls.empty(), isCalled) << id;
    // The server is remembered in every case, also when the user is not called.
    EXPECT_EQ(nls.GetLastConnectGSInfo().gsId, id);
  }
}

TEST_F(NLSTest, TheTimeForWhichAServerIsHeldPassesFromItsHandOut) {
  ASSERT_EQ(nls.Start(), 0);
  NlsConnectGSInfo server;
  server.waitSeconds = 30;
  server.vipWaitSeconds = 10;
  receive<I_NlsNotify::kGameServer>(server);
  pass(12.1);  // and the test takes its own time
  const NlsConnectGSInfo now = nls.GetLastConnectGSInfo();
  // 30 less 12 full seconds gives 18. The 10 seconds have run out and stop at 0 instead of going
  // negative, and the time that was never set stays at -1.
  EXPECT_THAT((std::array{now.waitSeconds, now.vipWaitSeconds, now.svipWaitSeconds}), ElementsAre(18, 0, -1));
}

TEST_F(NLSTest, AnAnswerIsForAllWhoWaitAndMayLeadToANewQuestion) {
  ASSERT_EQ(nls.Start(), 0);
  std::vector<std::string> answers;
  const auto note = [&](const NlsRunningGames& games) { answers.push_back(games.message); };
  nls.WhetherAtQueue([&](const NlsRunningGames&) { answers.push_back("first"); });
  nls.WhetherAtQueue([&](const NlsRunningGames& games) {
    note(games);
    // Asks again from within the answer. The new question must wait for the next record and not be
    // served by the one being handed out.
    nls.WhetherAtQueue(note);
  });
  for (const char* told : {"playing", "again", "and again"}) receive<I_NlsNotify::kRunningGames>(runningGames(told));
  // "playing" reaches both who waited, "again" only the new question, and "and again" nobody.
  EXPECT_THAT(answers, ElementsAre("first", "playing", "again"));
}

TEST_F(NLSTest, WhatWasOnItsWayAtTheSignOutReachesNobody) {
  ASSERT_EQ(nls.Start(), 0);
  // The sign-out comes before the push is sent, so the push is already out of date when it
  // arrives.
  UserProfile::setLoginToken("");
  service->lobby.link()->send<I_NlsNotify::kPush>({1, R"({"id":99})"});
  // Sent after the push, so once the loss is noticed the push has had its turn. Had it been
  // applied, the account would now be 99.
  service->lobby.link()->lose("gone");
  ASSERT_TRUE(stage.runUntil([this] { return !nls.WhetherRunning(); }));
  EXPECT_EQ(MyUser::getAccountID(), 7);
}

TEST_F(NLSTest, AnnexFunctionsHearAllUntilTheyAreRemoved) {
  ASSERT_EQ(nls.Start(), 0);
  std::vector<int> heard;
  const auto hear = [&](const NLSEventData* message) {
    heard.push_back(message->type);
    return true;
  };
  const int first = nls.AddAnnexFunc(hear);
  nls.RemoveAnnexFunc(first);
  const int second = nls.AddAnnexFunc(hear);
  // An id is not given out again, so removing an old one cannot hit a newer function.
  EXPECT_NE(first, second);
  receive<I_NlsNotify::kBattleStatus>({1});
  nls.RemoveAnnexFunc(second);
  receive<I_NlsNotify::kVSStatus>({1});
  EXPECT_THAT(heard, ElementsAre(I_NlsNotify::kBattleStatus));
}

TEST_F(NLSTest, TheEndWaitsForNoLobby) {
  service->lobby.setAnswer(std::nullopt);
  // All five starts sit in one task. Ending the client must free the first, which hangs, and keep
  // the other four from reaching the lobby, so one start is counted.
  NLS::post([this] {
    for (int i = 0; i < 5; ++i) nls.Start();
  });
  ASSERT_TRUE(service->lobby.waitForStarts(1));
  const auto begin = std::chrono::steady_clock::now();
  NLS::Destroy();
  WorkThread::Destroy();
  EXPECT_LT(std::chrono::steady_clock::now() - begin, 8s);
  EXPECT_EQ(service->lobby.starts().size(), 1u);
}

// Everything at once, for the thread sanitizer.
TEST_F(NLSTest, AnyOrderOfStartStopLossAndEnd) {
  // The default seed gives the same numbers on each run; only the timing of the threads differs.
  std::minstd_rand random;
  for (int round = 0; round < 40; ++round) {
    std::atomic<bool> end = false;
    NLS* client = NLS::getInstance();
    std::thread lobby([&] {
      while (!end) {
        if (const auto link = service->lobby.link()) {
          link->send<I_NlsNotify::kGameServer>({});
          link->send<I_NlsNotify::kRunningGames>({});
          if (std::chrono::steady_clock::now().time_since_epoch().count() % 8 == 0) link->lose("gone");
        }
        std::this_thread::yield();
      }
    });
    std::thread screen([&] {
      while (!end) {
        const int id = client->AddAnnexFunc([](const NLSEventData*) { return true; });
        client->RequestRunningGame();
        client->RemoveAnnexFunc(id);
        std::this_thread::yield();
      }
    });
    // About one start in four gets no answer, so some rounds end while a start still hangs.
    service->lobby.setAnswer(random() % 4 == 0 ? std::nullopt : std::optional(0));
    WorkThread::getInstance();
    NLS::post([client] { client->Start(); });
    // Runs 1 to 5 times, as i starts between 0 and 4 and 0 is included. At 4 seconds each, longer
    // rounds reach the time at which a lost link is made again.
    for (int i = random() % 5; i >= 0; --i) {
      pass(4);
      if (random() % 3 == 0) client->Stop();
      stage.run();
    }
    NLS::Destroy();
    WorkThread::Destroy();
    end = true;
    lobby.join();
    screen.join();
    // Runs what the threads have posted, so that it does not reach into the next round.
    stage.run();
  }
}

}  // namespace
