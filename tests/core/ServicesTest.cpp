#include <gtest/gtest.h>

#include <thread>

#include "core/DBUtil.h"
#include "core/Events.h"
#include "core/Global.h"
#include "core/Logging.h"
#include "core/MyUser.h"
#include "core/NorvaLanguage.h"
#include "core/RemoteConfig.h"
#include "core/Timing.h"
#include "core/UserProfile.h"
#include "core/WorkThread.h"
#include "net/http/HttpThread.h"
#include "protocol/Send.h"
#include "protocol/WebProtocol6.h"
#include "support/LocalServer.h"

namespace {

void start() {
  Logging::getInstance()->Init("NorvaClient");
  NorvaLanguage::getInstance()->setLanguage("zh-CN");
  UserProfile::getInstance()->Start();
  HttpThread::getInstance();
  WorkThread::getInstance();
  RemoteConfig::getInstance()->Start();
  Global::init();
  DBUtil::getInstance()->openDB();
}

void shutDown() {
  DBUtil::getInstance()->closeDB();
  WorkThread::Destroy();
  HttpThread::Destroy();
  UserProfile::Destroy();
  NorvaLanguage::Destroy();
  RemoteConfig::Destroy();
  Logging::Destroy();
}

}  // namespace

TEST(ServicesTest, ShutDownWithWorkInFlight) {
  LocalServer server([](const LocalServer::Request&) { return LocalServer::Reply{.never = true}; });
  for (int round = 0; round < 3; ++round) {
    start();
    UserProfile::setWebURL(server.url());
    std::atomic<bool> stopped = false;
    std::vector<std::thread> readers;
    for (int i = 0; i < 2; ++i)
      readers.emplace_back([&stopped, i] {
        while (!stopped) {
          const std::string seen = UserProfile::getWebURL() + MyUser::getNickname() + Global::getNLSAddress() + tr("a");
          DBUtil::getInstance()->InsertUserInfo(i + 1, "{}");
          DBUtil::getInstance()->GetUserInfoJson(i + 1);
          WorkThread::post([] { postEvent("core_test"); }, i);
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
    RemoteConfig::getInstance()->Update([] { ADD_FAILURE() << "called back after the end"; });
    DBUtil::getInstance()->closeDB();
    WorkThread::Destroy();
    stopped = true;
    for (std::thread& reader : readers) reader.join();
    shutDown();
    runPosted();
  }
  KeyValueStore::getInstance().clear();
}
