/*
 * Checks the requests that carry the client's identity and what happens when the service refuses
 * them. A local server returns the text in reply, UserProfile sends the chosen region to it, and
 * the outcome shows as a toast or as a call of screens::showRelogin.
 */
#include "core/user/ClientIdentity.h"

#include <gmock/gmock.h>

#include "ClientTest.h"
#include "core/Global.h"
#include "core/entries/Account.h"
#include "java/JavaHost.h"
#include "net/http/HttpGet.h"
#include "net/http/HttpThread.h"
#include "support/JavaCalls.h"
#include "support/LocalServer.h"

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;

class ClientIdentityTest : public ClientTest {
 protected:
  // The server is a member and already runs when this body starts, so its address can be set here.
  // The Java method is replaced before Global::init(), so that the device id is available from
  // then on.
  ClientIdentityTest() {
    Global::setVersionInfo(1, "1.0", "official", "");
    JavaHost::getInstance().set("app/activity/Util", "GenerateDeviceID", "()Ljava/lang/String;",
                                [](const JavaHost::Call&) { return JavaHost::newString("hardware"); });
    toasts = catchToasts();
    HttpThread::getInstance();
    Global::init();
    UserProfile::setWebURL(server.url());
  }
  // The HTTP thread ends while the server still exists. The hook is cleared because it refers to
  // local variables of a test.
  ~ClientIdentityTest() override {
    HttpThread::Destroy();
    JavaHost::getInstance().clear();
    screens::showRelogin = nullptr;
  }

  std::string reply = R"({"ret":5,"msg":"not there"})";
  // Reads reply at the time of each request, so a test can change the answer midway. Declared
  // after reply, the server is also destroyed before it.
  LocalServer server{[this](const LocalServer::Request&) { return LocalServer::Reply{.body = reply}; }};
  Toasts toasts;
};

TEST_F(ClientIdentityTest, AChosenRegionIsReportedOnlyWhenAsked) {
  UserProfile::setDeviceId("device");
  UserProfile::setLoginToken("token");
  // Region 0 and the call with false must send nothing, so the single request on record is the one
  // for region 8.
  UserProfile::setSelectServer(0, true);
  UserProfile::setSelectServer(7, false);
  UserProfile::setSelectServer(8, true);
  EXPECT_TRUE(runUntil([&] { return !toasts->empty(); }));
  EXPECT_THAT(*toasts, ElementsAre("not there"));
  ASSERT_EQ(server.requests().size(), 1u);
  EXPECT_THAT(
      server.requests()[0].uri,
      AllOf(HasSubstr("/api.php?m=Anony&a=accept_select_area&"), HasSubstr("&deviceid=device"),
            HasSubstr("&logintoken=token"), HasSubstr("&region_ids=8"), HasSubstr("&hwdeviceid=hardware&language=zh")));
}

TEST_F(ClientIdentityTest, AnExpiredLoginLeadsBackToTheLoginUnlessItIsOnShow) {
  struct Welcome : NorvaVirtualScene, ScreenOfKind {
    Welcome() : ScreenOfKind(ScreenKind::welcome) {}
  };
  std::vector<std::string> messages;
  screens::showRelogin = [&](const std::string& message) { messages.push_back(message); };
  reply = R"({"ret":-1024,"msg":"expired"})";
  // Sends a report and then a second request as a marker, because a missing message can be judged
  // only after the answer has been handled. The argument is the total number of messages so far,
  // not those of this call.
  const auto request = [&](size_t answers) {
    const size_t before = server.requests().size();
    UserProfile::setSelectServer(8, true);
    EXPECT_TRUE(runUntil([&] { return server.requests().size() > before; }));
    bool isAnswered = false;  // the next one, and so the first, too
    HttpGet::create(
        server.url() + "/next?", [&](auto&&...) { isAnswered = true; }, 10'000)
        ->async();
    EXPECT_TRUE(runUntil([&] { return isAnswered && messages.size() >= answers; }));
    EXPECT_EQ(messages.size(), answers);
  };
  // No message is due with no screen running, nor with the welcome screen on show. Once another
  // screen covers it, the same refusal must lead back to the login, and without a toast.
  request(0);
  Director::getInstance().runWithScene(make<Welcome>());
  driver.run();
  request(0);
  Director::getInstance().pushScene(make<NorvaVirtualScene>());
  driver.run();
  request(1);
  EXPECT_THAT(messages, ElementsAre("expired"));
  EXPECT_THAT(*toasts, testing::IsEmpty());
}
