/*
 * Checks the settings that the service can change: defaults, what is read from the kept file, and
 * what an update takes over and writes there. A local server plays the service. start() replaces
 * the singleton, so that the new one has to read the file as after a restart of the client.
 */
#include "core/RemoteConfig.h"

#include "ClientTest.h"
#include "core/user/ClientIdentity.h"
#include "net/http/HttpThread.h"
#include "support/LocalServer.h"

class RemoteConfigTest : public ClientTest {
 protected:
  void SetUp() override {
    HttpThread::getInstance();
    introduceClient();
  }
  void TearDown() override {
    RemoteConfig::Destroy();
    HttpThread::Destroy();
    files::remove(path);
  }
  static RemoteConfig* start() {
    RemoteConfig::Destroy();
    RemoteConfig::getInstance()->Start();
    return RemoteConfig::getInstance();
  }

  const std::string path = files::writablePath() + "RemoteConfig.json";
};

// A string counts by its leading number, so "512 kbit" gives 512. Other types, a cut-off text and
// 5000 nested brackets give the default of 1024.
TEST_F(RemoteConfigTest, ReadsWhatWasKept) {
  const std::pair<std::string, int> cases[] = {
      {R"({"min_speed_select_server":2048})", 2048},
      {R"({"min_speed_select_server":"512 kbit"})", 512},
      {R"({"min_speed_select_server":true})", 1024},
      {R"({"min_speed_select_server":null})", 1024},
      {R"([1])", 1024},
      {R"({"min_speed)", 1024},
      {std::string(5000, '['), 1024},
  };
  EXPECT_EQ(start()->GetMinSpeedSelectServer(), 1024) << "no file";
  for (const auto& [json, speed] : cases) {
    files::write(path, json);
    EXPECT_EQ(start()->GetMinSpeedSelectServer(), speed) << json;
  }
}

TEST_F(RemoteConfigTest, TakesAndKeepsWhatTheServiceSends) {
  std::string reply;
  LocalServer server([&](const LocalServer::Request&) { return LocalServer::Reply{.body = reply}; });
  UserProfile::setWebURL(server.url());
  const auto update = [&](const std::string& json) {
    reply = json;
    bool done = false;
    RemoteConfig::getInstance()->Update([&] { done = true; });
    // The callback writes to a local variable, so update() must not return before it has run.
    EXPECT_TRUE(runUntil([&] { return done; }));
  };
  start();
  update(R"({"ret":0,"data":"{\"min_speed_battle\":99}"})");
  EXPECT_EQ(RemoteConfig::getInstance()->GetMinSpeedStartBattle(), 99);
  EXPECT_NE(server.requests()[0].uri.find("/api.php?m=setting&a=get_client_setting&"), std::string::npos);

  // A broken inner text, an error code and a reply that isn't JSON still end in the callback, but
  // change neither the value in use nor the one in the file.
  for (const char* useless : {R"({"ret":0,"data":"{"})", R"({"ret":3,"data":"{}"})", "no reply"}) {
    update(useless);
    EXPECT_EQ(RemoteConfig::getInstance()->GetMinSpeedStartBattle(), 99) << useless;
    EXPECT_EQ(start()->GetMinSpeedStartBattle(), 99) << useless;
  }
}
