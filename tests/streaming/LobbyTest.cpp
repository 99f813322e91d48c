/*
 * Runs an NlsConnect against a ScriptedService that the fixture installs with SetService, so each
 * test decides how a start is answered and what the link sends or loses. Messages come back
 * through a LobbyRecorder, and the tests take them from it or look at what is left. The cases go
 * from plain requests to calls made inside a message and to several threads at once. The last test
 * needs no connection and checks VisitRecord alone.
 */
#include <gmock/gmock.h>

#include <atomic>
#include <future>
#include <memory>
#include <random>
#include <thread>

#include "Recorder.h"
#include "streaming/scripted/ScriptedService.h"

using namespace DiriziDara;
using namespace std::chrono_literals;
using testing::ElementsAre;

class LobbyTest : public testing::Test {
 protected:
  LobbyTest() { SetService(service); }
  ~LobbyTest() override { SetService(nullptr); }

  std::shared_ptr<ScriptedService> service = std::make_shared<ScriptedService>();
  LobbyRecorder heard;
  // Declared last and so destroyed first: the recorder it reports to is still there while it shuts
  // down.
  NlsConnect connection;
};

TEST_F(LobbyTest, RequestsNeedALink) {
  EXPECT_NE(connection.LeaveQueue({1}), 0);
  NlsConnect::Description description;
  description.accountId = 7;
  ASSERT_EQ(connection.Start(description, &heard, 1000), 0);
  EXPECT_EQ(service->lobby.starts().at(0).accountId, 7);

  EXPECT_EQ(connection.JoinRoom(3, 1, "AB"), 0);
  EXPECT_EQ(service->lobby.requests<lobby::JoinRoom>().at(0).password, "AB");
  service->lobby.setResult(5);
  EXPECT_EQ(connection.RequestRunningGame(), 5);

  connection.Stop();
  EXPECT_NE(connection.RequestRunningGame(), 0);
  // The refused request after Stop() never reached the service, so the count stays at the one that
  // returned 5.
  EXPECT_EQ(service->lobby.requests<lobby::RunningGame>().size(), 1u);
}

TEST_F(LobbyTest, StartTellsWhyItFailed) {
  service->lobby.setAnswer(42);
  EXPECT_EQ(connection.Start({}, &heard, 1000), 42);
  service->lobby.setAnswer(std::nullopt);
  EXPECT_EQ(connection.Start({}, &heard, 20), kTimedOut);
  SetService(nullptr);
  EXPECT_EQ(connection.Start({}, &heard, 1000), kUnreachable);
}

TEST_F(LobbyTest, MessagesKeepTheirOrderUpToTheLostLink) {
  connection.Start({}, &heard, 1000);
  const auto link = service->lobby.link();
  for (int i = 0; i < 100; ++i) link->send<I_NlsNotify::kJoinQueueResult>({i, "queued"});
  link->lose("gone");
  link->send<I_NlsNotify::kJoinQueueResult>({100, "too late"});

  // Waiting for the loss is enough to have the rest: it was sent after the 100 results, and order
  // is kept. take() removes it, which leaves exactly 100 entries, codes 0 to 99, and none with
  // code 100.
  EXPECT_EQ(heard.take<I_NlsNotify::kLinkLost>(), "gone");
  EXPECT_EQ(heard.types().size(), 100u);
  for (int i = 0; i < 100; ++i) EXPECT_EQ(heard.take<I_NlsNotify::kJoinQueueResult>().code, i);
  EXPECT_NE(connection.RequestRunningGame(), 0);

  ASSERT_EQ(connection.Start({}, &heard, 1000), 0);
  service->lobby.link()->send<I_NlsNotify::kBattleStatus>({2});
  EXPECT_EQ(heard.take<I_NlsNotify::kBattleStatus>().status, 2);
  EXPECT_THAT(heard.types(), ElementsAre());
}

TEST_F(LobbyTest, StopEndsABlockedStartAndIsNotALostLink) {
  service->lobby.setAnswer(std::nullopt);
  auto start = std::async(std::launch::async, [&] { return connection.Start({}, &heard, 60000); });
  // Without this wait Stop() could come before Start(), which would then block for its whole
  // limit.
  ASSERT_TRUE(service->lobby.waitForStarts(1));
  connection.Stop();
  ASSERT_EQ(start.wait_for(100ms), std::future_status::ready);
  EXPECT_EQ(start.get(), kStopped);

  // This link belongs to the start that was given up. Neither its late answer nor its loss may
  // reach the recorder.
  service->lobby.link()->answer(kStarted);
  service->lobby.link()->lose("too late");
  service->lobby.setAnswer(kStarted);
  ASSERT_EQ(connection.Start({}, &heard, 1000), 0);
  connection.Stop();
  service->lobby.link()->lose("too late as well");
  // A message that must not come cannot be waited for, so this leaves a moment in which a wrong
  // one would show up.
  std::this_thread::sleep_for(20ms);
  EXPECT_THAT(heard.types(), ElementsAre());
}

TEST_F(LobbyTest, AMessageMayCallStopRestartAndDestroy) {
  auto own = std::make_unique<NlsConnect>();
  std::promise<void> done;
  // Runs inside the delivery of a message. The first one stops and restarts the connection and
  // sends the next over the new link; that one destroys the connection while its own call is still
  // under way.
  heard.onMessage = [&](I_NlsNotify::MSG_DATA_TYPE type) {
    switch (type) {
      case I_NlsNotify::kBattleStatus:
        EXPECT_EQ(own->RequestRunningGame(), 0);
        own->Stop();
        EXPECT_EQ(own->Start({}, &heard, 1000), 0);
        service->lobby.link()->send<I_NlsNotify::kVSStatus>({1});
        break;
      case I_NlsNotify::kVSStatus:
        own.reset();
        done.set_value();
        break;
      default:
        ADD_FAILURE() << type;
    }
  };
  ASSERT_EQ(own->Start({}, &heard, 1000), 0);
  // Fetched before anything is sent: once the handler has restarted the connection, link() returns
  // the new link, and kRunningGames would arrive there instead of being dropped.
  const auto link = service->lobby.link();
  link->send<I_NlsNotify::kBattleStatus>({1});
  link->send<I_NlsNotify::kRunningGames>({});  // dropped by the Stop() before it
  EXPECT_EQ(done.get_future().wait_for(5s), std::future_status::ready);
}

// Everything at once, for the thread sanitizer; and nobody is called once the destructor has returned.
TEST_F(LobbyTest, AnyOrderOfStartStopLossAndDestruction) {
  std::atomic<bool> end = false;
  std::thread sender([&] {
    while (!end) {
      if (const auto link = service->lobby.link()) {
        link->send<I_NlsNotify::kQueueInfo>({});
        if (std::chrono::steady_clock::now().time_since_epoch().count() % 16 == 0) link->lose("gone");
      }
      std::this_thread::yield();
    }
  });
  std::minstd_rand random;
  for (int round = 0; round < 150; ++round) {
    service->lobby.setAnswer(random() % 4 == 0 ? std::nullopt : std::optional(0));
    auto own = std::make_unique<NlsConnect>();
    auto notify = std::make_unique<LobbyRecorder>();
    // Captures the object and not the unique_ptr, which the main thread resets while a message may
    // still be running.
    notify->onMessage = [&own = *own, stop = random() % 3 == 0](auto) {
      if (stop) own.Stop();
      own.RequestRunningGame();
    };
    std::thread starter([&] {
      for (int i = 0; i < 3; ++i) own->Start({}, notify.get(), 5);
    });
    // The pause is drawn here, on the main thread, because the generator is shared without a lock.
    // At up to 2999 microseconds it lets Stop() fall before, into or after the starts.
    std::thread stopper([&, pause = random() % 3000] {
      std::this_thread::sleep_for(std::chrono::microseconds(pause));
      own->Stop();
    });
    stopper.join();
    starter.join();
    // The connection goes before its recorder. A call after this line would reach a deleted
    // recorder, which the next line makes visible.
    own.reset();
    notify.reset();
  }
  end = true;
  sender.join();
}

TEST(VisitRecord, KnowsTheRecordOfEachNumber) {
  NlsRoomList rooms;
  rooms.code = 3;
  int code = 0;
  EXPECT_TRUE(VisitRecord<NlsRecords>(I_NlsNotify::kRoomList, &rooms, [&](auto& record) {
    // The lambda is compiled for every record type, so the test for `rooms` has to be made at
    // compile time. The code becomes 3 only if the pointer was visited as a record that has rooms.
    if constexpr (requires { record.rooms; }) code = record.code;
  }));
  EXPECT_EQ(code, 3);
  for (int type : {-1, 18, 19, 20, 33}) EXPECT_FALSE(VisitRecord<NlsRecords>(type, &rooms, [](auto&) {})) << type;
}
