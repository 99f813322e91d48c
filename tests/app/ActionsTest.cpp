// Every numbered action in the whole client, called as the service's data and as a web page call it.

#include <json/json.h>

#include <boost/core/demangle.hpp>
#include <mutex>
#include <regex>

#include "Android/JavaCall.h"
#include "catalog/home/HomepageTabWidget.h"
#include "core/NodeTools.h"
#include "core/Screens.h"
#include "core/Utils.h"
#include "core/entries/Account.h"
#include "core/entries/Lobby.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "java/JavaHost.h"
#include "java/Share.h"
#include "lobby/NLS.h"
#include "net/PageRequest.h"
#include "net/http/HttpGet.h"
#include "pay/vip/BuyVipDialog.h"
#include "protocol/Json.h"
#include "streaming/demo/DemoService.h"
#include "support/ActionRows.h"
#include "support/WholeClientTest.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/dialog/LoadingDialog.h"
#include "ui/focus/FocusManager.h"

using testing::Contains;
using testing::Not;

namespace {

// Empty text gives an empty object, so that a row without parameters can be walked like the
// others. Text that is not JSON throws and so fails the test.
Json::Value parsed(const std::string& text) {
  Json::Value json(Json::objectValue);
  if (!text.empty()) std::istringstream(text) >> json;
  return json;
}

/// The address by which a page asks for the same.
std::string pageAddress(int action, const Json::Value& parameters) {
  std::string address = "/page?action_page=" + std::to_string(action);
  for (const std::string& name : parameters.getMemberNames()) {
    // An address has no lists, so just the first element goes in: action 11 with
    // {"game_id":2,"region_id":[1]} becomes "/page?action_page=11&game_id=2&region_id=1".
    const Json::Value& value = parameters[name].isArray() ? parameters[name][0] : parameters[name];
    address += "&" + (name == "video_type" ? "type" : name) + "=" + UrlEncode(value.asString());
  }
  return address;
}

std::string nameOf(const Node& node) {
  // Asks for the type of the object and not of the reference, so a scene held as a plain node
  // still gives its own class, spelled as in the table.
  return boost::core::demangle(typeid(node).name());
}

/// From the bottom.
std::vector<std::string> screenStack() {
  std::vector<std::string> stack;
  for (const auto& one : Director::getInstance().getSceneStack()) stack.push_back(nameOf(*one));
  return stack;
}

/// What this thread has worked, however busy the machine is.
double busySeconds() {
  timespec time{};
  // This clock stands still while the thread sleeps or waits, so a slow reply doesn't count as
  // work.
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
}

// Compares what an action did with its row in the table. A test calls forgetEffects(), triggers
// the action, lets expectAsInTable() wait for the result and returns to the home page, so that
// each row starts from the same place.
class ActionsTest : public WholeClientTest {
 protected:
  // The recorder holds a pointer to this test, while the host lives on.
  ~ActionsTest() override { JavaHost::getInstance().setRecorder(nullptr); }

  void SetUp() override {
    client.lobby->setPace(DiriziDara::DemoService::Pace::kHurried);
    ASSERT_TRUE(loggedIn());
    JavaHost& java = JavaHost::getInstance();
    for (const char* method : {"NativeDownFunction", "AnalyticsEvent"})  // a desktop has neither
      java.set(::java::activity, method, "(Ljava/lang/String;)V", [](const auto&) { return JavaHost::none(); });
    java.setRecorder([this](const JavaHost::Call& call) {
      // Java may be called from any thread, while the test reads the list on its own.
      const std::lock_guard lock(mutex_);
      // Keeps just the first text argument, which is what the table compares, as in "java PopToast
      // Saved".
      javaCalls_.push_back("java " + call.method + " " + (call.texts.empty() ? "" : call.texts[0]));
    });
  }

  /// The class of the top-most dialog or of the screen; empty for the home page.
  std::string onTop() const {
    // A dialog counts even above the home page. So an empty result means that nothing has opened,
    // which the rows that open nothing rely on.
    const Node* dialog = client.find<Dialog>();
    if (!dialog && runningScreenKind() == ScreenKind::home) return "";
    const Node& top = dialog ? *dialog : *Director::getInstance().getRunningVirtualScene();
    return nameOf(top);
  }
  std::string screen() const { return nameOf(*Director::getInstance().getRunningVirtualScene()); }

  void forgetEffects() {
    const std::lock_guard lock(mutex_);
    javaCalls_.clear();
    // The web service keeps its whole list of queries, so the place where the new ones start is
    // remembered instead.
    queriesBefore_ = client.web.queries().size();
  }

  /// Since they were forgotten, in the table's words.
  std::vector<std::string> effects() {
    std::vector<std::string> all;
    const auto queries = client.web.queries();
    for (size_t i = queriesBefore_; i < queries.size(); ++i) {
      // Each query appears once by its bare action and once more for each field, as "ask action
      // field=value", so a row can name as much as it cares about.
      all.push_back("ask " + queries[i].action);
      for (const auto& [field, value] : queries[i].fields)
        all.push_back("ask " + queries[i].action + " " + field + "=" + value);
    }
    // The lock can't be taken twice by one thread, so nothing that holds it may call this method.
    const std::lock_guard lock(mutex_);
    all.insert(all.end(), javaCalls_.begin(), javaCalls_.end());
    return all;
  }

  // Looks for one effect of the table, whose first word says where to look: on the screen, in the
  // tabs, at the focus, or among the recorded queries and Java calls. There must be a blank after
  // that word, or cutting off the rest throws.
  bool hasHappened(const std::string& effect) {
    const std::string kind = effect.substr(0, effect.find(' ')), rest = effect.substr(kind.size() + 1);
    if (kind == "key") return shows(tr(rest));
    // A toast is a Java call with a translated text, so this turns the key into that text and asks
    // again.
    if (kind == "toast") return hasHappened("java PopToast " + tr(rest));
    if (kind == "tab") {
      const auto* tabs = client.find<HomepageTabWidget>();
      // The table names a tab by its ID, which need not be its position.
      return tabs && tabs->getCurrentIndex() == tabs->indexOf(std::stoi(rest));
    }
    // Part of a text is enough, in a label as well as in an input field.
    const auto hasText = [&](Node* node) {
      const auto* text = dynamic_cast<Text*>(node);
      const auto* field = dynamic_cast<TextField*>(node);
      return (text ? text->getString() : field ? field->getString() : "").find(rest) != std::string::npos;
    };
    if (kind == "text") return client.findIf(hasText);
    if (kind == "focus")
      return client.findIf(
          [&](Node* node) { return hasText(node) && ContainChild(FocusManager::GetFocusWidget(), node); });
    // Either the whole entry or its beginning up to a blank: "ask news" finds "ask news id=1" but
    // not "ask newsletter".
    return std::ranges::any_of(effects(), [&](auto& one) { return one == effect || one.starts_with(effect + " "); });
  }

  void expectAsInTable(const ActionRow& row) {
    const auto done = [&] {
      // A row may name the dialog on top or the screen beneath it, so either will do.
      return (row.opens == onTop() || row.opens == screen()) &&
             std::ranges::all_of(row.effects, [&](auto& effect) { return hasHappened(effect); });
    };
    // A row that opens nothing would be met at once, before a wrong screen had time to appear, so
    // things must come to rest first.
    if (row.opens.empty()) settle();  // nothing may come
    EXPECT_TRUE(waitFor(done)) << "On top: " << onTop() << "\n" << testing::PrintToString(effects());
  }

  /// Until the replies have come, and those that these ask for: the service answers in turn.
  void awaitReplies() {
    // One extra request goes behind those already sent, and its answer means that theirs have
    // come. Replies can ask for more, so this is done three times, which covers two further
    // generations.
    for (int round = 0; round < 3; ++round) {
      client.frame(0.1);
      // Shared with the callback, which may still come after a failed wait has ended this method.
      const auto answered = std::make_shared<bool>(false);
      HttpGet::create(
          client.web.url() + "/news?", [answered](int, const std::string&) { *answered = true; }, 0)
          ->async();
      ASSERT_TRUE(waitFor([&] { return *answered; }));
    }
  }

 private:
  std::mutex mutex_;
  std::vector<std::string> javaCalls_;
  size_t queriesBefore_ = 0;
};

TEST_F(ActionsTest, EachDoesWhatTheServiceMeans) {
  for (const ActionRow& row : actionRows) {
    // Some rows hold just for one of the two callers; the next test takes those that are for
    // pages.
    if (row.caller == ActionRow::pagesOnly) continue;
    SCOPED_TRACE(sf("action %d %s", row.number, row.parameters));
    forgetEffects();
    screens::GoAnyWhere(row.number, row.parametersFor(client.web.url()));
    expectAsInTable(row);
    ASSERT_TRUE(goHome()) << onTop();
  }
}

TEST_F(ActionsTest, EachDoesWhatAPageMeans) {
  for (const ActionRow& row : actionRows) {
    if (row.caller == ActionRow::notPages) continue;
    const std::string address = pageAddress(row.number, parsed(row.parametersFor(client.web.url())));
    SCOPED_TRACE(address);
    forgetEffects();
    EXPECT_EQ(answerPage(address), address);
    // These three ask the user first. Until the answer nothing may have been redeemed, downloaded
    // or fetched, so the effects are checked once before agreeing and once after.
    if (std::set{35, 51, 62}.contains(row.number)) {
      ASSERT_TRUE(waitFor<DialogMessage>());
      EXPECT_THAT(effects(), Not(Contains(testing::ContainsRegex("use_card|NativeDown|/news"))));
      ASSERT_TRUE(choose(tr("common_sure")));
    }
    expectAsInTable(row);
    ASSERT_TRUE(goHome()) << onTop();
  }
}

TEST_F(ActionsTest, APageGetsNothingFromAUserWhoSaysNo) {
  std::string lineBreaks;  // what a page says itself hides nothing
  for (int i = 0; i < 200; ++i) lineBreaks += "%0A";
  const std::pair<std::string, std::string> cases[] = {
      {"51&code=NORVADEMO2020888", "使用兑换码 NORVADEMO2020888"},
      {"35&url=http%3A%2F%2Fa.example%2Fb.apk&desc=" + lineBreaks, "从 a.example:80 下载并安装“"},
      {"35&url=http%3A%2F%2Fa.example%2Fb.apk&desc=%E6%89%8B%E6%9F%84", "从 a.example:80 下载并安装“手柄”"},
      {"62&url=https%3A%2F%2Fnorva.example%40a.example%2Fb%20c.apk", "从 a.example:443 下载文件"},
      {"62&url=https%3A%2F%2Fnorva.example." + std::string(200, 'x') + ".a.example%2Fb.apk",
       "x.a.example:443 下载文件"},
      {"41&share_type=3&share_title=abc", "分享到微信好友：“abc”"}};
  for (const auto& [query, what] : cases) {
    forgetEffects();
    answerPage("/page?action_page=" + query);
    ASSERT_TRUE(waitFor([this, text = "text " + what] { return hasHappened(text); })) << what;
    // Comes right after the question has appeared and must be ignored. If it counted, the dialog
    // would be gone and there would be nothing left to cancel.
    client.tap(client.findByText(tr("common_sure")));  // meant for what was there before
    if (query.starts_with("35")) lookAt("page-asks");
    ASSERT_TRUE(choose(tr("common_cancel")));
    settle();
    EXPECT_EQ(onTop(), "") << what;
    EXPECT_THAT(effects(), Not(Contains(testing::ContainsRegex("use_card|NativeDown")))) << what;
  }
}

TEST_F(ActionsTest, TheClientsOwnPageSharesAndDownloadsUnaskedButRedeemsNothing) {
  // Action 18 opens a page from the client's own web address, which is what makes the difference
  // to the test above.
  ASSERT_TRUE(open(18, sf(R"({"url":"%s/news"})", client.web.url())));
  forgetEffects();
  answerPage("/page?action_page=62&url=https%3A%2F%2Fa.example%2Fb.apk");
  EXPECT_TRUE(waitFor([this] { return hasHappened("java NativeDownFunction https://a.example/b.apk"); }));
  // The download leaves the page where it is.
  EXPECT_EQ(runningScreenKind(), ScreenKind::webPage);
  answerPage("/page?action_page=51&code=NORVADEMO2020888");
  // Redeeming a code still brings the question, even for this page.
  EXPECT_TRUE(waitFor([this] { return hasHappened("text 使用兑换码 NORVADEMO2020888"); }));
}

TEST_F(ActionsTest, APageSellsNothingToWhoJustTaps) {
  answerPage("/page?action_page=36&chargepoint_id=72&paytype_id=0&gold_method=1");
  ASSERT_TRUE(waitForText(tr("gameinfo_buy_lab")));
  // The button has only just appeared, so this tap must neither buy anything nor close the dialog,
  // which the last check still finds.
  client.tap(client.findByText(tr("gameinfo_buy_lab")));  // meant for what was there before
  settle();
  EXPECT_THAT(effects(), Not(Contains(testing::HasSubstr("purchase"))));
  EXPECT_TRUE(shows(tr("gameinfo_buy_lab")));
}

TEST_F(ActionsTest, APageCoversAGameOnlyIfTheUserAgrees) {
  by = By::gamepad;
  ASSERT_TRUE(open(29) && waitFor([] { return runningScreenKind() == ScreenKind::game; }));
  const std::string question = sf(tr("page_asks"), tr("page_asks_cover"));
  answerPage("/page?action_page=57&Vtype=1");
  ASSERT_TRUE(waitForText(question));
  client.run(1.1);
  // A second after the question has come, the key does reach it and closes it. That must count as
  // a no, since the player was pressing it for the game: the dialog for buying must not follow.
  hit(Press::enter);  // meant for the game
  EXPECT_FALSE(shows(question));
  client.run(1);
  EXPECT_FALSE(client.find<BuyVipDialog>());
  // The refusal holds for one request only; a new one asks again, and agreeing then opens the
  // dialog.
  answerPage("/page?action_page=57&Vtype=1");
  ASSERT_TRUE(waitForText(question) && choose(tr("common_sure")));
  EXPECT_TRUE(waitFor<BuyVipDialog>());
}

TEST_F(ActionsTest, OfWhatAPageAsksForWhileAScreenIsOnItsWayTheNewestFollows) {
  // The first request is under way when the other three come, 0.02 seconds apart. Only the last of
  // the waiting ones is kept, so 13 and 14 leave no screen in the stack.
  for (const char* query : {"3&game_id=1", "13", "14", "31"}) {
    answerPage("/page?action_page=" + std::string(query));
    client.frame(0.02);
  }
  ASSERT_TRUE(waitFor([this] { return screen() == "AboutUSScene"; }));
  settle();
  EXPECT_THAT(screenStack(), testing::ElementsAre("HomePageScene", "SaveScene", "AboutUSScene"));
}

TEST_F(ActionsTest, AClickThatAPageRepeatsCountsOnce) {
  const std::pair<std::string, std::vector<std::string>> cases[] = {{"3&game_id=1", {"HomePageScene", "SaveScene"}},
                                                                    {"13", {"HomePageScene", "AdvancedSetScene"}},
                                                                    {"42", {"HomePageScene"}}};
  for (const auto& [query, stack] : cases) {
    // Once within the same frame and once after a short while, when the first click may already be
    // at work.
    for (const double pause : {0., 0.2}) {
      answerPage("/page?action_page=" + query);
      if (pause > 0) client.run(pause);
      answerPage("/page?action_page=" + query);
      settle();
      EXPECT_EQ(screenStack(), stack) << query << ", " << pause;
      if (query == "42") {
        ASSERT_TRUE(waitFor<Dialog>());
        // One step back must clear the screen; a second dialog would still be there below the
        // first.
        press(Press::back);
        EXPECT_FALSE(client.find<Dialog>());
      }
      ASSERT_TRUE(goHome());
      // The next round begins with the same address, so some time has to pass for it to count as a
      // new click.
      client.run(1);
    }
  }
}

TEST_F(ActionsTest, WhatIsNamedShowsThoughItsScreenIsOpenOrLiesBelow) {
  // Each row names something within a screen that the test has already opened without parameters,
  // so the screen has to change what it shows.
  const ActionRow rows[] = {{11, R"({"game_id":2,"region_id":[1]})", "ObverseListScene", {"text 指定游戏"}},
                            {19, R"({"category":4})", "GameListScene", {"text 逆风车手"}},
                            {28, R"({"keyword":"茶馆"})", "SearchScene", {"text 龙与茶馆"}},
                            {38, R"({"video_sub":"fight_video"})", "GameVideoListScene", {"focus 对战录像"}},
                            {58, R"({"id":"4"})", "GameShopListScene", {"focus 周边"}}};
  for (const ActionRow& row : rows) {
    for (const bool liesBelow : {false, true}) {
      SCOPED_TRACE(sf("action %d, below: %d", row.number, liesBelow));
      ASSERT_TRUE(open(row.number));
      // Puts another screen on top, so that the wanted one has to be brought up from below.
      if (liesBelow) ASSERT_TRUE(open(13));
      screens::GoAnyWhere(row.number, row.parameters);
      expectAsInTable(row);
      // The screen that was there is used again; a second copy in the stack would show up as 2.
      EXPECT_EQ(std::ranges::count(screenStack(), row.opens), 1);
      ASSERT_TRUE(goHome());
    }
  }
  // Asking without parameters must also undo an earlier choice, not just keep the screen as it is.
  ASSERT_TRUE(open(11, R"({"game_id":2,"region_id":[1]})") && open(11));
  EXPECT_TRUE(shows(tr("obverselist_exact_search"))) << "all games again";
}

TEST_F(ActionsTest, AHomePagesTabOpensFromElsewhere) {
  ASSERT_TRUE(open(26));
  screens::GoAnyWhere(64, R"({"banner_tab_id":2})");
  // An empty name for what opens means the home page without a dialog, so the other screen must
  // have closed too.
  expectAsInTable({64, "", "", {"tab 2"}});
}

TEST_F(ActionsTest, APageThatIsStillOpenDoesNothingForAUserWhoHasLeft) {
  answerPage("/page?action_page=3&game_id=1");
  client.frame(0.02);
  // This request has nobody to serve once the user has left: it must be dropped and not run on the
  // welcome screen.
  answerPage("/page?action_page=13");  // waits for the screen that is on its way
  client.frame(0.02);
  screens::openLogin(false);
  settle();
  EXPECT_EQ(screen(), "WelcomScene");
  forgetEffects();
  // A request that comes only after leaving is refused as well, here one that would start a
  // payment.
  answerPage("/page?action_page=9&chargepoint_id=1&paytype_id=5");
  client.run(1);
  settle();
  EXPECT_EQ(screen(), "WelcomScene");
  EXPECT_THAT(effects(), Not(Contains(testing::HasSubstr("payment"))));
}

TEST_F(ActionsTest, APageThatLeavesOutWhatIsRequiredGetsNothing) {
  for (const int number : {1, 2, 3, 9, 28, 29, 34, 35, 36, 41, 44, 45, 49, 50, 51, 52, 55, 56, 60, 62}) {
    // Takes the first row of that number, so each number listed above must be in the table.
    const Json::Value all = parsed(std::ranges::find(actionRows, number, &ActionRow::number)->parametersFor(""));
    for (const std::string& name : all.getMemberNames()) {
      // These may be left out without making the request useless, so they prove nothing here.
      const bool optional =
          name == "room_type" || (number == 41 && name != "share_type") || (number == 49 && name == "chargepoint_id");
      if (optional) continue;
      // Leaves out one parameter at a time, starting from the full set again, so each is shown to
      // be required by itself.
      Json::Value rest = all;
      rest.removeMember(name);
      forgetEffects();
      answerPage(pageAddress(number, rest));
      client.run(0.1);
      EXPECT_EQ(onTop(), "") << number << " without " << name;
      EXPECT_THAT(effects(), Not(Contains(testing::ContainsRegex("^java (PopToast|OpenURL|NativeDown)")))) << number;
    }
  }
}

TEST_F(ActionsTest, WhatAWebPageAsksForComesWhenThePageHasGone) {
  for (const ActionRow& row : actionRows) {
    if (!std::set{3, 9, 29, 36, 41, 42, 54, 55, 56, 57}.contains(row.number)) continue;
    // Without something that opens there is nothing that could take the page's place.
    if (row.opens.empty() || row.caller == ActionRow::notPages) continue;
    SCOPED_TRACE(sf("action %d %s", row.number, row.parameters));
    ASSERT_TRUE(open(18, sf(R"({"url":"%s/news"})", client.web.url())));
    forgetEffects();
    answerPage(pageAddress(row.number, parsed(row.parametersFor(client.web.url()))));
    expectAsInTable(row);
    // Being covered is not enough: the page must have left the whole stack, or going back would
    // lead to it again.
    for (const auto& below : Director::getInstance().getSceneStack())
      EXPECT_NE(kindOf(below.get()), ScreenKind::webPage);
    ASSERT_TRUE(goHome()) << onTop();
  }
}

TEST_F(ActionsTest, SomeDependOnUserAndDevice) {
  const auto expect = [this](const ActionRow& row) {
    SCOPED_TRACE(sf("action %d %s", row.number, row.parameters));
    forgetEffects();
    screens::GoAnyWhere(row.number, row.parameters);
    expectAsInTable(row);
  };
  // These cases need a state that the table's rows don't start from: each is set up first and then
  // checked like a row.
  MyUser::setBindPhone("13800000001");
  expect({17, "", "MyDeviceScene"});
  ASSERT_TRUE(goHome());

  // Clears the measured speeds, so that action 29 finds no server and says so in a toast.
  screens::GoAnyWhere(59, "");
  ASSERT_TRUE(choose(tr("hidemenu_clear_speed_result")) && goHome());
  expect({29, "", "", {"toast game_obverser_but_no_server"}});

  NLS::getInstance()->Stop();
  expect({33, "", "", {"toast nls_unconnect_tips"}});

  Utils::ISPHONE = true;
  expect({60, R"({"advert_qx_id":5})", "", {"java RunQxUiSdk"}});
  // A global switch, so it is put back before the next case.
  Utils::ISPHONE = false;

  // In the order of share_type from 1 to 5: type 1 is the first entry, with platform 3 and the
  // word "qq".
  const std::pair<int, std::string> targets[] = {{3, "qq"}, {4, "qzone"}, {1, "wechat"}, {2, "wxcircle"}, {0, "sina"}};
  Share::Request shared;
  Share::getInstance().setHost([&](const Share::Request& request) { shared = request; });
  for (int type = 1; const auto& [platform, word] : targets) {
    // The doubled percent sign puts a plain "%s" into the link. It must come out unchanged, which
    // shows that the link is never used as a format itself.
    screens::GoAnyWhere(41, sf(R"({"share_type":%d,"share_url":"a?b=%%s"})", type++));
    EXPECT_EQ(std::pair(shared.platform, shared.link), std::pair(platform, "a?b=%s&type=" + word));
  }
  // The function above writes to a local variable, so it must not stay behind.
  Share::getInstance().setHost(nullptr);

  UserProfile::setVRMode(UserProfile::VR_ON);
  for (const int flat : {37, 38}) {
    expect({flat, "", "DialogMessage", {"key advset_vrmodetips_quit_msg"}});
    client.find<Dialog>()->dismiss();
  }
}

/// The row's parameters, spoiled in one place each time.
std::vector<std::string> spoiled(const Json::Value& good) {
  // Pieces of raw JSON and not values, so that they can also hold what a JSON writer would refuse
  // or escape.
  const std::vector<std::string> numbers = {"-2147483648", "2147483647", "1e99", R"("7")", "{}"};
  const std::vector<std::string> texts = {R"("%s%s%n%99999d&evil=1#")",
                                          R"("../../../../etc/passwd")",
                                          R"("file:///etc/passwd")",
                                          R"("javascript:alert`1`")",
                                          "\"\xff\xe4\\u0000\"",
                                          '"' + std::string(1 << 20, 'w') + '"',
                                          "7"};
  const std::vector<std::string> lists = {"[-2147483648,2147483647]", R"([[],"a"])", "1"};
  // Texts that are wrong as a whole: empty, cut off, a list in place of an object, and a million
  // open brackets, which a careless parser would follow down until the stack is used up.
  std::vector<std::string> all = {"", R"({"game_id":)", "[1]", std::string(1 << 20, '[')};
  for (const std::string& name : good.getMemberNames()) {
    Json::Value marked = good;
    // Marks the place and then swaps the three characters "@" for the raw piece: {"game_id":"@"}
    // becomes {"game_id":1e99}. The other parameters keep their good values, so the request gets
    // as far as this one.
    marked[name] = "@";
    const std::string json = ptc::writeJson(marked);
    // The type of the good value decides which pieces are tried, so that each meets at least some
    // of its own type with bad contents.
    for (const std::string& value : good[name].isArray() ? lists : good[name].isString() ? texts : numbers)
      all.push_back(std::string(json).replace(json.find(R"("@")"), 3, value));
  }
  return all;
}

/// In four shares, which can run side by side.
class HostileActionsTest : public ActionsTest, public testing::WithParamInterface<int> {
 protected:
  // Runs the call to its end, replies included, and then checks that no web page opened, the main
  // thread was not kept busy, no spoiled text became a request of its own and the login is
  // unchanged.
  void expectNoHarm(const std::function<void()>& call) {
    const std::string token = UserProfile::getLoginToken();
    forgetEffects();
    const double before = busySeconds();
    call();
    // Harm could also come from what a reply sets off, so the effects are judged only after this.
    awaitReplies();
    EXPECT_NE(onTop(), "WebViewScene") << "It would get the login";
    ASSERT_TRUE(goHome()) << onTop();
    EXPECT_LT(busySeconds() - before, 5) << "The main thread was held up";
    // "evil" as a field of its own means that a text broke out of its value; as part of a value it
    // is fine. Likewise "passwd" may be sent as a value but not be part of the action's name. Java
    // may only be given https addresses to open or download.
    static const std::regex harm("^ask [^ ]*( evil=|passwd)|^java (OpenURL|NativeDownFunction) (?!https:)");
    // Some values are a million characters long, so only the start is searched and printed.
    for (const std::string& effect : effects())
      EXPECT_FALSE(std::regex_search(effect.substr(0, 200), harm)) << effect.substr(0, 200);
    EXPECT_EQ(UserProfile::getLoginToken(), token);
  }
};

TEST_P(HostileActionsTest, DoNoHarm) {
  std::set<int> done;
  for (const ActionRow& row : actionRows) {
    // Takes one row for each number and leaves the rest to the other shares: share 1 has 9, 29 and
    // 41. The number is noted last, so a row without parameters doesn't use it up for a later one
    // that has some.
    if (row.parameters.empty() || row.number % 4 != GetParam() || !done.insert(row.number).second) continue;
    Json::Value good = parsed(row.parametersFor(client.web.url()));
    for (const std::string& parameters : spoiled(good)) {
      SCOPED_TRACE(sf("action %d %s", row.number, parameters.substr(0, 200)));
      // A fatal failure inside the helper ends just the helper, so this ends the test as well.
      ASSERT_NO_FATAL_FAILURE(expectNoHarm([&] { screens::GoAnyWhere(row.number, parameters); }));
    }
    // What a page says can't break out of the JSON that is made of it.
    for (const std::string value : {"99999999999999999999", "\",\"url\":\"file:\xff%s&evil=1"}) {
      // All parameters are replaced together, and lists become plain texts, as a page can send
      // nothing else.
      for (const std::string& name : good.getMemberNames()) good[name] = value;
      const std::string address = pageAddress(row.number, good);
      SCOPED_TRACE(address);
      ASSERT_NO_FATAL_FAILURE(expectNoHarm([&] { answerPage(address); }));
    }
  }
}
// The end of the range is not included, so the shares are 0 to 3. Their count must match the
// divisor in the test, or some actions would be left out.
INSTANTIATE_TEST_SUITE_P(Share, HostileActionsTest, testing::Range(0, 4));

}  // namespace
