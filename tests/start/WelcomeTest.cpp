// The ways into the service, against a web API that says what the test needs.

#include <gmock/gmock.h>

#include <map>

#include "account/welcome/WeChatIdentity.h"
#include "account/welcome/WelcomScene.h"
#include "app/ClientApplication.h"
#include "core/Global.h"
#include "core/Screens.h"
#include "core/Utils.h"
#include "core/entries/Account.h"
#include "core/entries/Catalog.h"
#include "core/events/Account.h"
#include "core/screen/GoAnyWhere.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "core/update/NorvaUpdateTipsDialog.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "net/PageRequest.h"
#include "support/ClientRun.h"
#include "support/JavaCalls.h"
#include "support/LocalServer.h"
#include "ui/controls/TextInput.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/dialog/LoadingDialog.h"
#include "ui/picture/AnyImageView.h"

using testing::AllOf;
using testing::HasSubstr;
using testing::Not;

namespace {

// The first two are replies about the device, one with a bound phone and one with an id alone; the
// third is a login that hands out the token "fresh". Without a stored token, the phone decides the
// way: member goes to the login page, visitor straight home.
const std::string member = R"({"ret":0,"msg":"","user_info":{"id":7,"bind_phone":"13800000000"}})";
const std::string visitor = R"({"ret":0,"msg":"","user_info":{"id":7}})";
const std::string loggedIn =
    R"({"ret":0,"msg":"","user_info":{"id":7,"nickname":"Lin","device_info":{"device_uuid":"uuid","login_token":"fresh"}}})";

// Runs the client against a local web server whose replies are looked up by the action in the
// query. A test sets the replies, starts a client, lets time pass and asks shown() where the user
// has got to. One test may start several clients in turn; replies and recorded requests carry over
// from one to the next.
class WelcomeTest : public testing::Test {
 protected:
  enum Shown { nothing, question, guide, loginPage, home };

  // These globals would reach into the next test, and the hooks may refer to locals of a test body
  // that has ended. The body of a destructor runs before the members go, so they are cleared while
  // the client still exists.
  ~WelcomeTest() override {
    singleGameStart = {};
    screens::createGameScreen = nullptr;
    screens::showBanned = nullptr;
  }

  /// On a version that has run before.
  void start(const std::string& device, const std::string& token = "", bool newVersion = false) {
    // The reply is in place before the launch, which may already lead to the query. The assignment
    // below makes the new client before it destroys an old one, so a test that starts another
    // calls client.reset() first.
    reply("get_device_info", device);
    client = std::make_unique<ClientRun>(false);
    UserProfile::setWebURL(server.url());
    UserProfile::setLoginToken(token);
    CHECK(client->application->applicationDidFinishLaunching());
    // An empty name counts as a new version and leads to the guide; the present version's name
    // skips it.
    UserProfile::setPreVersionName(newVersion ? "" : Global::getVersionName());
    // An empty scene stands in for the home page. Its kind is not welcome, which is all that
    // shown() needs to report home.
    screens::openHome = [] { Director::getInstance().replaceScene(make<NorvaVirtualScene>()); };
  }
  void openLoginPage() {
    start(R"({"ret":-106,"msg":""})");
    // A fatal assertion in a helper leaves just the helper. The test that called it runs on, so
    // its next steps may fail as well.
    ASSERT_EQ(afterAnimation(), loginPage);
  }
  Shown afterAnimation() {
    // After 2.1 seconds the animation and the wait behind it are about over. What still depends on
    // replies gets up to 30 more; if nothing appears by then, the caller's comparison fails.
    client->run(2.1);
    client->runUntil([&] { return shown() != nothing; }, 30);
    return shown();
  }
  /// Replies come, but the animation stays where it is.
  static bool waitFor(const std::function<bool()>& condition) {
    return runUntil([&] {
      // Each turn moves the scene by a millionth of a second, so even 100,000 turns add up to a
      // tenth of a second.
      Director::getInstance().step(1e-6);
      return condition();
    });
  }

  Shown shown() const {
    // The order matters: a dialog lies above a page whose nodes are still there, so it is looked
    // for before them. Once it is closed, the same call names the page below again.
    if (runningScreenKind() != ScreenKind::welcome) return home;
    if (client->find<DialogMessage>()) return question;
    if (client->find<PageView>()) return guide;
    return client->find<TextInput>() ? loginPage : nothing;
  }
  TextInput* input(const std::string& hint) const {
    // The place holder is compared with the translated hint, so the search does not depend on the
    // language. It yields null where there is no such field, so logIn() needs the login page on
    // the screen.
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
    // The server's handler looks into the same map, so both take the lock. A body stays in force
    // until it is replaced, also for a client started later in the test.
    std::lock_guard lock(mutex);
    replies[action] = body;
  }
  /// The queries that asked for it.
  std::vector<std::string> requests(const std::string& action) const {
    std::vector<std::string> found;
    // The text on both sides makes whole names match: login does not find wechat_app_login.
    // Requests of earlier clients are listed too, so tests compare counts or look at back(), which
    // needs at least one entry.
    for (const auto& request : server.requests())
      if (request.uri.find("&a=" + action + "&") != std::string::npos) found.push_back(request.uri);
    return found;
  }

  // The mutex and the replies are declared before the server, and the client after it. Members are
  // destroyed in reverse, so the client goes first and the map outlives the handler that reads it.
  std::mutex mutex;
  std::map<std::string, std::string> replies{{"login", loggedIn}};
  LocalServer server{[this](const LocalServer::Request& request) {
    // In "/?v=1&a=login&t=2" the search gives 5, begin is 8, the next ampersand is at 13, and the
    // five characters between are "login". Where "&a=" is missing, npos + 3 wraps round to 2, so
    // "/logo.png" is looked up as "ogo.png" and gets the default reply.
    const size_t begin = request.uri.find("&a=") + 3;
    std::lock_guard lock(mutex);
    const auto found = replies.find(request.uri.substr(begin, request.uri.find('&', begin) - begin));
    return LocalServer::Reply{.body = found == replies.end() ? R"({"ret":0,"msg":""})" : found->second};
  }};
  std::unique_ptr<ClientRun> client;
};

TEST_F(WelcomeTest, AStartLeadsWhereTheUserBelongs) {
  // The login reply matters just in rows that get as far as a login. With a token, -1024 or
  // 100000005 from either query leads to the login page, while nonsense from the login or -9 about
  // the device leads to the question. Without one, the member has to log in by hand although the
  // login would succeed.
  const struct {
    std::string device, token;
    bool newVersion;
    std::string login;
    Shown expected;
  } cases[] = {
      {member, "token", true, loggedIn, guide},
      {member, "token", false, loggedIn, home},
      {member, "token", false, R"({"ret":-1024,"msg":"expired"})", loginPage},
      {member, "token", false, R"({"ret":100000005,"msg":"cheating"})", loginPage},
      {member, "token", false, "nonsense", question},
      {member, "token", false, R"({"ret":0,"msg":""})", loginPage},
      {member, "token", false, R"({"ret":0,"msg":"","user_info":{"device_info":{"login_token":"fresh"}}})", loginPage},
      {R"({"ret":0,"msg":"","user_info":{}})", "token", false, loggedIn, loginPage},
      {R"({"ret":-1024,"msg":"expired"})", "token", false, loggedIn, loginPage},
      {R"({"ret":100000005,"msg":"cheating"})", "token", false, loggedIn, loginPage},
      {R"({"ret":-9,"msg":"closed"})", "token", false, loggedIn, question},
      {member, "", false, loggedIn, loginPage},
      {visitor, "", false, loggedIn, home},
      {visitor, "", false, R"({"ret":-3,"msg":"no visitors"})", loginPage},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.device + c.token + c.login);
    reply("login", c.login);
    start(c.device, c.token, c.newVersion);
    const Toasts toasts = catchToasts();
    EXPECT_EQ(afterAnimation(), c.expected);
    const bool hasExpired = (c.device + c.login).find("expired") != std::string::npos;
    // The count is compared with a bool: one toast where a reply says expired, none elsewhere.
    EXPECT_EQ(std::ranges::count(*toasts, "expired"), hasExpired) << "no dialog tells of it here";
    client.reset();
  }
}

/// It may go on refusing what this client has stored, in a way that it learnt later.
TEST_F(WelcomeTest, WhoIsRefusedForGoodCanLogInAnew) {
  // One reply is a refusal with a code, the other is no JSON at all. It stays in force for the
  // whole round, so the login has to succeed without a good answer about the device.
  for (const char* device : {R"({"ret":-9,"msg":"closed"})", "nonsense"}) {
    start(device, "token");
    ASSERT_EQ(afterAnimation(), question);
    client->tap(client->findByText(tr("welcom_login")));
    ASSERT_EQ(afterAnimation(), loginPage) << device;
    logIn("13800000001", "123456");
    EXPECT_TRUE(waitFor([&] { return shown() == home; })) << device;
    client.reset();
  }
}

TEST_F(WelcomeTest, TheHomePageWaitsForTheAnimationAndASecondMore) {
  start(member, "token");
  // The login is over before the animation has moved to speak of, so what follows measures the
  // animation alone. The request still carried the old token; "fresh" came with its reply.
  ASSERT_TRUE(waitFor([] { return UserProfile::getLoginToken() == "fresh"; }));
  EXPECT_THAT(requests("login").back(), HasSubstr("logintoken=token"));
  client->run(0.6);
  client->picture("welcome_animation.png");
  // 0.6 and 1.3 make 1.9 seconds, at which nothing may show yet. Another 0.3 make 2.2, by which
  // the home page must be there.
  client->run(1.3);
  EXPECT_EQ(shown(), nothing);
  client->run(0.3);
  EXPECT_EQ(shown(), home);
}

TEST_F(WelcomeTest, AForcedUpdateStopsTheStart) {
  reply("client_ver", R"({"ret":0,"ver":{"store":1,"latest":{"ver":99999999,"force_update":2,"desc":"news"}}})");
  start(visitor);
  ASSERT_TRUE(client->runUntil([&] { return client->find<NorvaUpdateTipsDialog>(); }));
  // Here the timeout is the success: while the dialog is open, the client must not go on to ask
  // about the device.
  EXPECT_FALSE(client->runUntil([&] { return !requests("get_device_info").empty(); }, 0.3));
}

TEST_F(WelcomeTest, AStartForOneGameOpensItAtOnce) {
  singleGameStart = {12, "partner&1", "Lin"};
  int opened = 0;
  // The version is new and a token is stored, yet neither the guide nor a login with that token
  // may come. The waiting below hardly moves the animation, so the game has to open without it.
  start(member, "token", true);
  screens::createGameScreen = [&](int game) {
    opened = game;
    return make<NorvaVirtualScene>();
  };
  ASSERT_TRUE(waitFor([] { return runningScreenKind() == ScreenKind::other && MyUser::getNickname() == "Lin"; }));
  EXPECT_EQ(opened, 12);
  // The ampersand in the partner's account has to arrive as %26, or the rest would be read as
  // another parameter.
  EXPECT_THAT(requests("get_device_info").back(), HasSubstr("paccount=partner%261"));
  EXPECT_THAT(requests("login").back(), Not(HasSubstr("logintoken"))) << "as a visitor";
}

TEST_F(WelcomeTest, TheChannelsLogoStaysForItsTime) {
  reply("pid_logo",
        R"({"ret":0,"msg":"","pid_logo":{"display_time":5000,"logo_url":")" + server.url() + R"(/logo.png"}})");
  start("nonsense");  // during the animation the logo would get the standard time
  ASSERT_EQ(afterAnimation(), question);
  // The good reply must be in place before Enter, which makes the dialog try the start again.
  reply("get_device_info", visitor);
  client->key(KEY_ENTER);
  const auto logoShows = [&] { return client->find<AnyImageView>() != nullptr; };
  ASSERT_TRUE(waitFor(logoShows));
  int tenths = 0;
  // Each turn runs a tenth of a second and counts it. The display time of 5000 is in milliseconds
  // and makes 50 tenths; the logo may stay longer, but not go earlier.
  ASSERT_TRUE(waitFor([&] {
    client->run(0.1);
    ++tenths;
    return !logoShows();
  }));
  EXPECT_GE(tenths, 50);
  EXPECT_TRUE(client->runUntil([&] { return shown() == home; }));
}

TEST_F(WelcomeTest, ALogoThatNeverComesKeepsNobodyOut) {
  const LocalServer silent([](const LocalServer::Request&) { return LocalServer::Reply{.never = true}; });
  reply("pid_logo", R"({"ret":0,"msg":"","pid_logo":{"logo_url":")" + silent.url() + R"(/logo.png"}})");
  start(visitor);
  // The client must have asked for the logo before the 10 seconds begin, or they would say nothing
  // about waiting for it.
  ASSERT_TRUE(client->runUntil([&] { return !silent.requests().empty(); }));
  client->run(10);
  EXPECT_TRUE(client->runUntil([&] { return shown() == home; }));
}

TEST_F(WelcomeTest, AFailedStartCanBeTriedAgain) {
  start("nonsense");
  ASSERT_EQ(afterAnimation(), question);
  client->picture("welcome_error.png");
  // Back, the B button and a tap beside the dialog must leave it open, and Back must not bring up
  // the question about leaving either.
  client->key(KEY_BACK);
  client->pad(BUTTON_B);
  client->tap(Point{10, 10});
  ASSERT_TRUE(client->findByText(tr("common_retry"))) << "there is no way around it";
  EXPECT_FALSE(client->findByText(tr("homepage_sure_exit")));
  reply("get_device_info", R"({"ret":-106,"msg":""})");
  client->tap(client->findByText(tr("common_retry")));
  EXPECT_TRUE(client->runUntil([&] { return shown() == loginPage; }));
  // One query for each attempt, so none of the keys above has set off another.
  EXPECT_EQ(requests("get_device_info").size(), 2u);
}

TEST_F(WelcomeTest, ALoginEntersTheService) {
  openLoginPage();
  weChatToBind = {"union&1", "website"};
  Global::setNLSAddress("");  // the device was unknown at the start
  // The start has already asked about the device, so later queries are counted from here.
  const size_t before = requests("get_device_info").size();
  // The first query after the login fails with ret 5. The home page must open all the same, and
  // the client must ask again by itself; the seconds that run in the loop below bring that about.
  reply("get_device_info", R"({"ret":5,"msg":"busy"})");
  logIn("138 0000", "se cret");
  ASSERT_TRUE(client->runUntil([&] { return shown() == home && requests("get_device_info").size() > before; }));
  client->run(0.5);
  reply("get_device_info", R"({"ret":0,"user_info":{"chat":1,"nls":{"host":"lobby","port":9}}})");
  ASSERT_TRUE(client->runUntil([&] {
    client->run(1);
    return requests("get_device_info").size() > before + 1;
  }));
  // Blanks are dropped from both fields: "138 0000" is sent as 1380000, and "se cret" as the MD5
  // of "secret".
  EXPECT_THAT(requests("login").back(), AllOf(HasSubstr("username=1380000&"), HasSubstr("password=" + MD5("secret")),
                                              HasSubstr("unionid=union%261&unionid_type=website")));
  EXPECT_EQ(UserProfile::getLoginToken(), "fresh");
  EXPECT_EQ(UserProfile::getDeviceID(), "uuid");
  EXPECT_EQ(MyUser::getNickname(), "Lin");
  EXPECT_EQ(weChatToBind.unionId, "") << "the next account would get it";
  EXPECT_TRUE(client->runUntil([&] { return !requests("region_list").empty(); })) << "the lobby is connected";
  EXPECT_EQ(Global::getNLSAddress(), "lobby");
  EXPECT_FALSE(NotSuportChat());
}

TEST_F(WelcomeTest, ARefusedLoginStoresNothing) {
  openLoginPage();
  std::string banned;
  screens::showBanned = [&](const std::string& reason, const std::string& account) { banned = reason + account; };
  reply("login", R"({"ret":-107,"msg":"wrong"})");
  logIn("lin", "secret");
  ASSERT_TRUE(client->runUntil([&] { return shown() == question; }));
  // The server's message is shown with its code behind it, and the password has to be typed anew.
  EXPECT_TRUE(client->findByText("wrong(-107)"));
  EXPECT_EQ(input("login_pwd_hint")->getText(), "");
  client->tap(client->findByText(tr("common_sure")));

  reply("login", R"({"ret":100000005,"msg":"cheating","account_id":"7"})");
  logIn("lin", "secret");
  ASSERT_TRUE(client->runUntil([&] { return !banned.empty(); }));
  // The reason comes from msg and the account from account_id. This refusal opens no dialog here,
  // so shown() still names the login page.
  EXPECT_EQ(banned, "cheating7");
  EXPECT_EQ(shown(), loginPage);

  client->run(0.5);  // until the spinner has gone
  const Toasts toasts = catchToasts();
  reply("login", R"({"ret":-1024,"msg":"expired"})");
  logIn("lin", "secret");
  EXPECT_TRUE(client->runUntil([&] { return std::ranges::count(*toasts, "expired") == 1; }));
  EXPECT_EQ(UserProfile::getLoginToken(), "");
}

TEST_F(WelcomeTest, WeChatIsHeardOnlyWhileItsCodeShows) {
  openLoginPage();
  reply("wechat_qrcode_login", loggedIn);
  const std::string callback = "/?code=0&unionid=u&openid=o&state=s";
  answerPage(callback);
  // Half a second gives a callback that was wrongly accepted the time to send its request.
  client->run(0.5);
  EXPECT_TRUE(requests("wechat_qrcode_login").empty());

  // The button is recognised by its place, so moving it means changing this point. The node is
  // tapped again further down, which relies on the login page outliving the web view.
  Node* button = client->findIf([](Node* node) {
    return dynamic_cast<Button*>(node) && node->getPosition() == Point{960, 170};
  });
  client->tap(button);
  ASSERT_TRUE(client->find<WebView>());
  client->picture("welcome_wechat_code.png");
  // With code=1 the login fails: a question appears, and after it the web view must go. The
  // callback with code=0 logs in once the button has opened the view again.
  answerPage("/?code=1&unionid=u&openid=o&state=s");
  ASSERT_TRUE(client->runUntil([&] { return shown() == question; }));
  client->run(1.1);
  client->key(KEY_ENTER);
  client->run(3);
  EXPECT_FALSE(client->find<WebView>()) << "a stranger logs in on the page below";

  client->tap(button);
  ASSERT_TRUE(client->find<WebView>());
  answerPage(callback);
  EXPECT_TRUE(client->runUntil([&] { return shown() == home; }));
  EXPECT_FALSE(weChatLoginAwaited);
}

TEST_F(WelcomeTest, AStrangerFromWeChatIsBoundByTheNextLoginUnlessThatIsSomebodyElses) {
  reply("wechat_app_login", R"({"ret":-120,"msg":"","unionid":"u"})");
  const bool areBound[] = {true, false};
  for (size_t i = 0; i < std::size(areBound); ++i) {
    openLoginPage();
    // Three events come, but one request may go out per round: the empty code is ignored, and the
    // same code is not sent twice. The first round's request is still listed in the second, hence
    // i + 1.
    emit(events::NorvaWxLogin, std::string());
    emit(events::NorvaWxLogin, std::string("code"));
    emit(events::wechat_app_login, std::string("code"));
    ASSERT_TRUE(client->runUntil([&] { return shown() == question; }));
    client->run(0.1);
    EXPECT_EQ(requests("wechat_app_login").size(), i + 1);
    client->picture("welcome_wechat_unbound.png");
    client->run(0.6);
    // 0.1 and 0.6 make 0.7 seconds since the question was seen, and Enter has no effect yet.
    // Another 0.6 make 1.3, and it closes.
    client->key(KEY_ENTER);
    EXPECT_EQ(shown(), question) << "nobody has read it yet";
    client->run(0.6);
    client->key(KEY_ENTER);
    // 240,000 milliseconds are four minutes, after which the login still carries the union id.
    // 301,000 are just over five, and it has lapsed.
    Clock::advance(areBound[i] ? 240'000 : 301'000);  // the stranger may have walked away
    logIn("lin", "secret");
    ASSERT_TRUE(client->runUntil([&] { return shown() == home; }));
    const auto isBound = HasSubstr("unionid=u&unionid_type=app");
    EXPECT_EQ(testing::Value(requests("login").back(), isBound), areBound[i]);
    client.reset();
  }
}

TEST_F(WelcomeTest, AStrangerWhoLeavesTheQuestionIsBoundToNobody) {
  openLoginPage();
  // An id from before is waiting as well. Leaving the question must drop both, or the next account
  // could be bound to either.
  weChatToBind = {"earlier", "app"};
  reply("wechat_app_login", R"({"ret":-120,"msg":"","unionid":"child"})");
  emit(events::NorvaWxLogin, std::string("code"));
  ASSERT_TRUE(client->runUntil([&] { return shown() == question; }));
  client->run(0.4);
  client->key(KEY_BACK);
  ASSERT_EQ(shown(), loginPage);
  client->run(0.5);
  client->tap(client->findIf([](Node* node) {
    return dynamic_cast<Button*>(node) && node->getPosition() == Point{760, 400};
  }));
  ASSERT_TRUE(client->runUntil([&] { return runningScreenKind() != ScreenKind::welcome; }));
  EXPECT_EQ(weChatToBind.unionId, "") << "the next one registers";
}

TEST_F(WelcomeTest, TheGuideIsReadWithKeys) {
  start(visitor, "", true);
  ASSERT_EQ(afterAnimation(), guide);
  client->picture("guide_1.png");
  const auto* pages = client->find<PageView>();
  client->key(KEY_ENTER);
  EXPECT_EQ(shown(), guide) << "the buttons are on the last page";
  client->run(0.5);
  EXPECT_EQ(pages->getCurrentPageIndex(), 1);
  client->picture("guide_2.png");
  client->pad(BUTTON_DPAD_RIGHT);
  client->run(0.5);
  EXPECT_EQ(pages->getCurrentPageIndex(), 2);
  client->picture("guide_3.png");
  // Left first moves between the two buttons of the last page. A second Left has no button to go
  // to and turns the page back, from index 2 to 1.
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

TEST_F(WelcomeTest, TheGuideLetsAKnownUserInWithTheToken) {
  start(member, "token", true);
  ASSERT_EQ(afterAnimation(), guide);
  // Touch has two ways forward, a drag to the left and a tap near the right edge. One of each
  // leads from the first page to the last.
  client->drag({1500, 600}, {400, 600});
  client->run(1);
  client->tap(Point{1500, 600});
  client->run(1);
  client->picture("guide_known.png");
  EXPECT_FALSE(client->findByText(tr("visitor_login")));
  client->tap(client->findByText(tr("welcom_now_enter")));
  EXPECT_TRUE(client->find<LoadingDialog>()) << "a second press would log in twice";
  ASSERT_TRUE(client->runUntil([&] { return shown() == home; }));
  EXPECT_THAT(requests("login").back(), HasSubstr("logintoken=token"));
}

TEST_F(WelcomeTest, AWebPageGoesWhenADialogOpens) {
  reply(Global::WEB_A_IS_REPORT_ACTION, R"({"ret":1,"msg":""})");
  openLoginPage();
  Utils::CanReportNorvaAnalytics = true;
  UserProfile::setLoginToken("token");
  GoAnyWhere(18, R"({"url":"http://127.0.0.1/help"})");
  client->run(0.1);
  ASSERT_EQ(runningScreenKind(), ScreenKind::webPage);
  EXPECT_THAT(client->find<WebView>()->getURL(),
              AllOf(HasSubstr("http://127.0.0.1/help?port="), HasSubstr("&logintoken=token&")));
  // The encoded address must be followed at once by an ampersand. Had the added parameters been
  // reported too, an encoded question mark, %3F, would stand there instead.
  const auto reported = testing::Contains(HasSubstr("=" + UrlEncode("http://127.0.0.1/help") + "&"));
  EXPECT_TRUE(client->runUntil([&] { return testing::Value(requests(Global::WEB_A_ACTION_RECORD), reported); }))
      << "the address without the login";
  client->picture("web_page.png");
  tellUser(aboveAll(), "news");
  client->run(0.1);
  EXPECT_EQ(runningScreenKind(), ScreenKind::welcome);

  GoAnyWhere(18, R"({"url":"http://127.0.0.1/news?id=5"})");
  client->run(0.1);
  EXPECT_THAT(client->find<WebView>()->getURL(), HasSubstr("/news?id=5?port="));
}

}  // namespace
