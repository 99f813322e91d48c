/*
 * Checks what GoAnyWhere makes of an action number and its JSON parameters: a message, a dialog, a
 * share, a web query or a call to Java. The fixture registers the actions for each test and
 * empties the global tables and hooks afterwards. In between, a test installs the hook it wants to
 * watch, calls GoAnyWhere and reads the outcome from recorded calls, queries, events or the
 * running scene.
 */
#include "core/screen/GoAnyWhere.h"

#include <gmock/gmock.h>

#include "Android/JavaCall.h"
#include "core/Global.h"
#include "core/SocialShare.h"
#include "core/entries/Pay.h"
#include "core/events/Pay.h"
#include "core/screen/NorvaScene.h"
#include "core/screen/Pending.h"
#include "core/text/NorvaLanguage.h"
#include "java/JavaHost.h"
#include "ui/WebTest.h"

namespace {

class GoAnyWhereTest : public WebTest {
 protected:
  GoAnyWhereTest() {
    NorvaLanguage::getInstance()->setLanguage("zh-CN");
    registerActions();
  }
  // The tables and hooks are global, and a hook set by a test may hold references to its local
  // variables, so none may outlive the test.
  ~GoAnyWhereTest() override {
    clientActions() = {};
    pageActions() = {};
    screens::GoAnyWhere = nullptr;
    screens::showBuyVip = nullptr;
    NorvaLanguage::Destroy();
  }
};

struct WebPage : NorvaVirtualScene, ScreenOfKind {
  WebPage() : ScreenOfKind(ScreenKind::webPage) {}
};

TEST_F(GoAnyWhereTest, SaysWhatItCantOpen) {
  const std::string message = tr("homepage_not_implement");
  // These numbers get the same 0.5 as the one below that does bring the message, so its absence
  // here means something.
  for (const int number : {4, 24}) {
    GoAnyWhere(number, "");
    stage.run(0.5);
    EXPECT_FALSE(stage.findByText(message)) << number;
  }
  GoAnyWhere(10, "");
  stage.run(0.5);
  EXPECT_TRUE(stage.findByText(message));
}

TEST_F(GoAnyWhereTest, LeavesADialogToTheScreenBelowAWebPage) {
  std::vector<bool> offers;
  screens::showBuyVip = [&](bool svipFirst) { offers.push_back(svipFirst); };
  GoAnyWhere(57, R"({"Vtype":1})");
  // With no web page on top the hook is called at once; Vtype 1 arrives as false.
  EXPECT_THAT(offers, testing::ElementsAre(false));
  Director::getInstance().pushScene(make<WebPage>());
  stage.run();
  GoAnyWhere(57, R"({"Vtype":2})");
  stage.run();
  // With the page on top the hook isn't called a second time. The page closes and the wish waits
  // in the Pending flags for the screen below.
  EXPECT_EQ(Director::getInstance().getRunningVirtualScene(), screen.get());
  // The exchange reads each flag and resets it in one step, so that later tests don't find it set.
  EXPECT_TRUE(std::exchange(Pending::_ShowBuyVipDialog, false));
  EXPECT_TRUE(std::exchange(Pending::_ShowBuyVipDialogFoceseSvip, false));
  EXPECT_EQ(offers.size(), 1u);
}

TEST_F(GoAnyWhereTest, APageThatAsksTwiceClosesOnlyItself) {
  screens::showBuyVip = [](bool) {};
  Director::getInstance().pushScene(make<WebPage>());
  stage.run();
  GoAnyWhere(57, "");
  // The stage hasn't run since the first call, so the page is still there. If both calls closed a
  // scene, the second would take the screen below and leave the Director with none.
  GoAnyWhere(57, "");
  Pending::_ShowBuyVipDialog = Pending::_ShowBuyVipDialogFoceseSvip = false;
  EXPECT_FALSE(Director::getInstance().isEnding());
  stage.run();
  EXPECT_EQ(Director::getInstance().getRunningVirtualScene(), screen.get());
}

TEST_F(GoAnyWhereTest, SharesDirectly) {
  Share::Request shared;
  Share::getInstance().setHost([&](const Share::Request& request) { shared = request; });
  GoAnyWhere(41,
             R"({"share_type":3,"share_url":"http://a.example/?b=1","share_title":"t","type":"video","id":"7&a=b"})");
  // The host refers to the local variable and has to go before that ends.
  Share::getInstance().setHost(nullptr);
  EXPECT_EQ(shared.platform, 1);
  // The address already has a query, b=1, so the addition is joined with & and not with a question
  // mark.
  EXPECT_EQ(shared.link, "http://a.example/?b=1&type=wechat");
  Share::getInstance().complete(1, 200, "");
  ASSERT_TRUE(waitForQueries(Global::WEB_A_SHARE_SUCCESS_CALLBACK));
  // The id 7&a=b has to arrive as one value; unescaped, a=b would become a field of its own.
  EXPECT_THAT(queries(Global::WEB_A_SHARE_SUCCESS_CALLBACK)[0], testing::HasSubstr("id=7%26a%3Db"));
}

TEST_F(GoAnyWhereTest, KeepsTextsFromOutsideInTheirPlaceOfTheQuery) {
  GoAnyWhere(51, R"({"code":"1&money=2"})");
  ASSERT_TRUE(waitForQueries("use_card"));
  EXPECT_NE(queries("use_card")[0].find("card=1%26money%3D2"), std::string::npos) << queries("use_card")[0];
}

TEST_F(GoAnyWhereTest, AfterARedeemedCodePricesAreReadAnew) {
  // The call is handed over as a function, not made beforehand, since an event sent before anyone
  // listens would be missed.
  EXPECT_TRUE(waitForEvent(events::UPDATE_BUYGAMESCENE_INFO, [] { GoAnyWhere(51, R"({"code":"1"})"); }));
}

TEST_F(GoAnyWhereTest, HandsNoLocalAddressToJava) {
  std::vector<std::string> handed;
  JavaHost& java = JavaHost::getInstance();
  for (const auto& [owner, method] : {std::pair{java::util, "OpenURL"}, {java::activity, "NativeDownFunction"}})
    java.set(owner, method, "(Ljava/lang/String;)V", [&](const JavaHost::Call& call) {
      handed.push_back(call.method + " " + call.text(0));
      return JavaHost::none();
    });
  // Eight addresses with two numbers make sixteen calls, of which four may reach Java. The first
  // five addresses are refused in spite of capitals, a leading blank or a colon further on. In the
  // last one JSON turns the two backslashes into one.
  for (const std::string url :
       {"file:///etc/passwd", "FILE:/etc/passwd", " file:///etc/passwd", "/etc/passwd:1", "content://sms",
        "shop://item/7", "HTTPS://a.example", R"(https://b.example\\@a.example)"})
    for (const int number : {34, 62}) GoAnyWhere(number, R"({"url":")" + url + R"("})");
  // The handlers refer to the local list, so they are removed before it ends.
  java.clear();
  EXPECT_THAT(handed,
              testing::ElementsAre("OpenURL shop://item/7", "OpenURL HTTPS://a.example",
                                   "NativeDownFunction HTTPS://a.example", R"(OpenURL https://b.example\@a.example)"));
}

}  // namespace
