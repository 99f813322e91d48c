// The ways into the service, against a web API that says what the test needs.

#include <gmock/gmock.h>

#include <map>

#include "ClientRun.h"
#include "account/WeChatIdentity.h"
#include "account/WebViewScene.h"
#include "account/WelcomScene.h"
#include "core/Encoding.h"
#include "core/MyUser.h"
#include "core/NorvaLanguage.h"
#include "core/Updater.h"
#include "core/UserProfile.h"
#include "net/PageRequest.h"
#include "support/LocalServer.h"
#include "ui/DialogMessage.h"
#include "ui/TextInput.h"

using testing::AllOf;
using testing::HasSubstr;
using testing::Not;

namespace {

const std::string loggedIn =
    R"({"ret":0,"msg":"","user_info":{"id":7,"nickname":"Lin","device_info":{"device_uuid":"uuid","login_token":"fresh"}}})";

class WelcomeTest : public testing::Test {
 protected:
  enum Shown { nothing, question, guide, loginPage, home };

  /// On a version that has run before.
  void start(const std::string& device, const std::string& token = "", bool newVersion = false) {
    reply("get_device_info", device);
    client = std::make_unique<ClientRun>(false);
    Updater::getInstance()->reset();
    UserProfile::setWebURL(server.url());
    UserProfile::setLoginToken(token);
    CHECK(client->application->applicationDidFinishLaunching());
    UserProfile::setPreVersionName(newVersion ? "" : Global::getVersionName());
    screens::createHomeScreen = [] { return make<NorvaVirtualScene>(); };
  }
  void openLoginPage() {
    start(R"({"ret":-106,"msg":""})");
    ASSERT_TRUE(client->runUntil([&] { return shown() == loginPage; }, 30));
    client->picture("login_page.png");
  }

  Shown shown() const {
    if (runningScreenKind() != ScreenKind::welcome) return home;
    if (client->find<DialogMessage>()) return question;
    if (client->find<PageView>()) return guide;
    return client->find<TextInput>() ? loginPage : nothing;
  }
  TextInput* input(const std::string& hint) const {
    return dynamic_cast<TextInput*>(client->findIf([&](Node* node) {
      const auto* input = dynamic_cast<TextInput*>(node);
      return input && input->getPlaceHolder() == tr(hint);
    }));
  }
  void logIn(const std::string& account, const std::string& password) {
    input("login_account_hit")->setText(account);
    input("login_pwd_hint")->setText(password);
    client->tap(client->findByText(tr("welcom_login")));
  }

  void reply(const std::string& action, const std::string& body) {
    std::lock_guard lock(mutex);
    replies[action] = body;
  }
  /// The queries that asked for it.
  std::vector<std::string> requests(const std::string& action) const {
    std::vector<std::string> found;
    for (const auto& request : server.requests())
      if (request.uri.find("&a=" + action + "&") != std::string::npos) found.push_back(request.uri);
    return found;
  }

  std::mutex mutex;
  std::map<std::string, std::string> replies{{"login", loggedIn}};
  LocalServer server{[this](const LocalServer::Request& request) {
    const size_t begin = request.uri.find("&a=") + 3;
    std::lock_guard lock(mutex);
    const auto found = replies.find(request.uri.substr(begin, request.uri.find('&', begin) - begin));
    return LocalServer::Reply{.body = found == replies.end() ? R"({"ret":0,"msg":""})" : found->second};
  }};
  std::unique_ptr<ClientRun> client;
};

TEST_F(WelcomeTest, AStartLeadsWhereTheUserBelongs) {
  const std::string member = R"({"ret":0,"msg":"","user_info":{"id":7,"bind_phone":"13800000000"}})";
  const std::string visitor = R"({"ret":0,"msg":"","user_info":{"id":7}})";
  const struct {
    std::string device, token;
    bool newVersion;
    std::string login;
    Shown expected;
  } cases[] = {
      {member, "token", true, loggedIn, guide},
      {member, "token", false, loggedIn, home},
      {member, "", false, loggedIn, loginPage},
      {visitor, "", false, loggedIn, home},
      {visitor, "", false, R"({"ret":-3,"msg":"no visitors"})", loginPage},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.device + c.token + c.login);
    reply("login", c.login);
    start(c.device, c.token, c.newVersion);
    EXPECT_TRUE(client->runUntil([&] { return shown() != nothing; }, 30));
    EXPECT_EQ(shown(), c.expected);
    client.reset();
  }
}

TEST_F(WelcomeTest, AFailedStartCanBeTriedAgain) {
  start("nonsense");
  ASSERT_TRUE(client->runUntil([&] { return shown() == question; }));
  reply("get_device_info", R"({"ret":-106,"msg":""})");
  client->tap(client->findByText(tr("common_retry")));
  EXPECT_TRUE(client->runUntil([&] { return shown() == loginPage; }));
  EXPECT_EQ(requests("get_device_info").size(), 2u);
}

TEST_F(WelcomeTest, ALoginEntersTheService) {
  openLoginPage();
  weChatToBind = {"union&1", "website"};
  logIn("138 0000", "se cret");
  ASSERT_TRUE(client->runUntil([&] { return shown() == home; }));
  EXPECT_THAT(requests("login").back(), AllOf(HasSubstr("username=1380000&"), HasSubstr("password=" + MD5("secret")),
                                              HasSubstr("unionid=union%261&unionid_type=website")));
  EXPECT_EQ(UserProfile::getLoginToken(), "fresh");
  EXPECT_EQ(UserProfile::getDeviceID(), "uuid");
  EXPECT_EQ(MyUser::getNickname(), "Lin");
  EXPECT_EQ(weChatToBind.unionId, "") << "the next account would get it";
  EXPECT_TRUE(client->runUntil([&] { return !requests("region_list").empty(); })) << "the lobby is connected";
}

TEST_F(WelcomeTest, ARefusedLoginStoresNothing) {
  openLoginPage();
  std::string banned;
  screens::showBanned = [&](const std::string& reason, const std::string& account) { banned = reason + account; };
  reply("login", R"({"ret":-107,"msg":"wrong"})");
  logIn("lin", "secret");
  ASSERT_TRUE(client->runUntil([&] { return shown() == question; }));
  EXPECT_TRUE(client->findByText("wrong(-107)"));
  EXPECT_EQ(input("login_pwd_hint")->getText(), "");
  client->tap(client->findByText(tr("common_sure")));

  reply("login", R"({"ret":100000005,"msg":"cheating","account_id":"7"})");
  logIn("lin", "secret");
  ASSERT_TRUE(client->runUntil([&] { return !banned.empty(); }));
  EXPECT_EQ(banned, "cheating7");
  EXPECT_EQ(shown(), loginPage);
  EXPECT_EQ(UserProfile::getLoginToken(), "");
  screens::showBanned = nullptr;
}

TEST_F(WelcomeTest, WeChatIsHeardOnlyWhileItsCodeShows) {
  openLoginPage();
  reply("wechat_qrcode_login", loggedIn);
  const std::string callback = "/?code=0&unionid=u&openid=o&state=s";
  answerPage(callback);
  client->run(0.5);
  EXPECT_TRUE(requests("wechat_qrcode_login").empty());

  Node* button = client->findIf([](Node* node) {
    return dynamic_cast<Button*>(node) && node->getPosition() == Point{960, 170};
  });
  client->tap(button);
  ASSERT_TRUE(client->find<WebView>());
  answerPage(callback);
  EXPECT_TRUE(client->runUntil([&] { return shown() == home; }));
  EXPECT_FALSE(weChatLoginAwaited);
}

TEST_F(WelcomeTest, TheGuideIsReadWithKeys) {
  start(R"({"ret":0,"msg":"","user_info":{"id":7}})", "", true);
  ASSERT_TRUE(client->runUntil([&] { return shown() == guide; }, 30));
  const auto* pages = client->find<PageView>();
  client->key(KEY_ENTER);
  EXPECT_EQ(shown(), guide) << "the buttons are on the last page";
  client->key(KEY_RIGHT_ARROW);
  client->run(0.5);
  client->pad(BUTTON_DPAD_RIGHT);
  client->run(0.5);
  EXPECT_EQ(pages->getCurrentPageIndex(), 2);
  client->picture("guide.png");
  client->key(KEY_LEFT_ARROW);  // to the other button
  EXPECT_EQ(pages->getCurrentPageIndex(), 2);
  client->key(KEY_LEFT_ARROW);
  EXPECT_EQ(pages->getCurrentPageIndex(), 1);
  client->run(0.5);
  client->key(KEY_RIGHT_ARROW);
  client->run(0.5);
  client->tap(client->findByText(tr("visitor_login")));
  EXPECT_TRUE(client->runUntil([&] { return shown() == home; }));
}

TEST_F(WelcomeTest, AWebPageGoesWhenADialogOpens) {
  openLoginPage();
  WebViewUtils::getInstance()->OpenWebView("http://127.0.0.1/help");
  client->run(0.1);
  ASSERT_EQ(runningScreenKind(), ScreenKind::webPage);
  EXPECT_THAT(client->find<WebView>()->getURL(), HasSubstr("http://127.0.0.1/help?port="));
  tellUser(nullptr, "news");
  client->run(0.1);
  EXPECT_EQ(runningScreenKind(), ScreenKind::welcome);
}

}  // namespace
