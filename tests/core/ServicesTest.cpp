/*
 * Runs the client's services together: once to see which log lines pass, and three times to end
 * them while threads and requests are still busy. The services live from the creation of a
 * Services object to its end.
 */
#include <gmock/gmock.h>

#include <optional>
#include <thread>

#include "ClientTest.h"
#include "core/Events.h"
#include "core/threads/Timing.h"
#include "core/user/MyUser.h"
#include "streaming/Library.h"
#include "support/LocalServer.h"
#include "support/Services.h"

using testing::ElementsAre;
using testing::HasSubstr;

using ServicesTest = ClientTest;

TEST_F(ServicesTest, DebugLogSwitchesInformationOff) {
  std::vector<std::string> lines;
  Services services;
  DiriziDara::Logging::Instance().SetOutput([&](const std::string& line) { lines.push_back(line); });
  LOG(INFO) << "quiet";
  LOG(WARNING) << "warning";
  UserProfile::setDebugLogPrint(true);
  LOG(INFO) << "talkative";
  UserProfile::setDebugLogPrint(false);
  LOG(INFO) << "quiet";
  // The output refers to the local lines, so it is taken away before they go.
  DiriziDara::Logging::Instance().SetOutput(nullptr);
  EXPECT_THAT(lines, ElementsAre(HasSubstr("warning"), HasSubstr("talkative")));
}

TEST_F(ServicesTest, EndWithWorkInFlight) {
  Clock::resume();
  // The server never answers, so the requests below are still open when the services end.
  LocalServer server([](const LocalServer::Request&) { return LocalServer::Reply{.never = true}; });
  for (int round = 0; round < 3; ++round) {
    std::optional<Services> services(std::in_place);
    UserProfile::setWebURL(server.url());
    std::atomic<bool> stopped = false;
    std::vector<std::thread> readers;
    for (int i = 0; i < 2; ++i)
      readers.emplace_back([&stopped, i] {
        while (!stopped) {
          // These reads meet the main thread's writes to the same values, so each getter must cope
          // with a change from another thread.
          const std::string seen = UserProfile::getWebURL() + MyUser::getNickname() + Global::getNLSAddress() + tr("a");
          DBUtil::getInstance()->InsertUserInfo(i + 1, "{}");
          DBUtil::getInstance()->GetUserInfoJson(i + 1);
          WorkThread::post([] { emit(EventOf<>("core_test")); }, i);
          Global::setGameState(i);
          norva::sleep(1);
        }
      });
    for (int i = 0; i < 30; ++i) {
      UserProfile::setLoginToken("token" + std::to_string(i));
      MyUser::setNickname("name" + std::to_string(i));
      Global::setNLSAddress("10.0.0." + std::to_string(i));
      UserProfile::setSelectServer(i, true);
      runPosted();
      norva::sleep(1);
    }
    // The generic parameters let one function serve as the callback of all three requests.
    const auto tooLate = [](auto...) { ADD_FAILURE() << "called back after the end"; };
    RemoteConfig::getInstance()->Update(tooLate);
    NetHttpCache::getInstance()->Get(server.url() + "/a?", 1, tooLate);
    NetImageCache::getInstance()->DownloadFile(server.url() + "/a.png", 1, tooLate, nullptr, true);
    // The database and the worker end while the readers still call them; those calls must do no
    // harm.
    DBUtil::getInstance()->closeDB();
    WorkThread::Destroy();
    stopped = true;
    // The readers must be gone before the services are, since they use them in each turn.
    for (std::thread& reader : readers) reader.join();
    services.reset();
    // Runs what is still queued, where a callback that came too late would show.
    runPosted();
  }
}
