/*
 * Sends requests to a local server and checks what the caller and the user learn of success,
 * refusal and unreadable replies. A test sets the body the server will give, sends, and runs the
 * stage until the loading dialog has gone or the page has settled; only then does it look at the
 * noted codes, the caught toasts and the dialogs on the stage. The last tests cover pages that
 * load in place, screens that get covered, and owners that go away.
 */
#include "ui/ServerRequest.h"

#include <gmock/gmock.h>

#include "java/JavaHost.h"
#include "net/http/ClientInfo.h"
#include "net/http/HttpThread.h"
#include "protocol/WebProtocol2.h"
#include "support/JavaCalls.h"
#include "support/LocalServer.h"
#include "ui/Stage.h"
#include "ui/controls/LoadState.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/dialog/LoadingDialog.h"
#include "ui/focus/FocusManager.h"

using testing::ElementsAre;
using Request = ptc::get_gamelist;

namespace {

class ServerRequestTest : public testing::Test {
 protected:
  ServerRequestTest() {
    HttpThread::getInstance();
    ClientInfo::get().webUrl = [this] { return server.url(); };
    toasts = catchToasts();
  }
  // This body runs before the members are destroyed, so the HTTP thread ends while the server and
  // the stage still exist. The client info is reset because its webUrl captured this fixture.
  ~ServerRequestTest() override {
    HttpThread::Destroy();
    ClientInfo::get() = {};
    JavaHost::getInstance().clear();
  }

  void ask(HttpFailureBehavior behavior, Node* parent = nullptr) {
    const auto note = [this](int code, const std::string&, const Request::response* reply) {
      // A readable reply is noted by its own ret, anything else by the code: a refusal with ret 5
      // gives 5, the text "no reply" gives -5.
      replies.push_back(reply ? reply->get_ret() : code);
    };
    PerformHttpRequestInDialogWaiting(Request(), note, behavior, parent);
    EXPECT_TRUE(isWaiting());
  }
  bool isWaiting() const { return stage.find<LoadingDialog>() != nullptr; }
  bool waitForReply() {
    return stage.runUntil([this] { return !isWaiting(); });
  }
  std::string shownMessage() const {
    const auto* dialog = stage.find<DialogMessage>();
    return dialog ? static_cast<Text*>(dialog->getContainer()->getChildByTag(PANEL_MESSAGE))->getString() : "";
  }

  // The body and the flag stand before the server whose handler reads them, so they outlive it.
  std::string body = R"({"ret":0})";
  bool isSilent = false;
  LocalServer server{[this](const LocalServer::Request& request) -> LocalServer::Reply {
    // One action can be left without an answer by having "silent" in its address, while others are
    // still answered.
    return {.body = body, .never = isSilent || request.uri.find("silent") != std::string::npos};
  }};
  UiStage stage;
  std::vector<int> replies;
  Toasts toasts;
};

TEST_F(ServerRequestTest, TellsOfFailuresAsAsked) {
  const std::string refused = R"({"ret":5,"msg":"No"})";
  // The last two columns are what the user sees. A refusal of 5 with the text No reads "No(5)";
  // -1024 shows nothing even under FAILURE_MESSAGE, nor does 100000005 under FAILURE_TOAST, though
  // the caller still gets both codes. FAILURE_PLAIN_TOAST does show the latter, with its tags
  // removed and its entities turned into quotes.
  const struct {
    std::string body;
    HttpFailureBehavior behavior;
    int result;
    std::string toast, message;
  } cases[] = {
      {R"({"ret":0})", FAILURE_MESSAGE, 0, "", ""},
      {refused, FAILURE_SILENT, 5, "", ""},
      {refused, FAILURE_TOAST, 5, "No(5)", ""},
      {refused, FAILURE_MESSAGE, 5, "", "No(5)"},
      {R"({"ret":-1024,"msg":"Log in"})", FAILURE_MESSAGE, -1024, "", ""},
      {R"({"ret":100000005,"msg":"Banned"})", FAILURE_TOAST, 100000005, "", ""},
      {R"({"ret":100000005,"msg":"<p>&ldquo;Banned&rdquo;</p>"})", FAILURE_PLAIN_TOAST, 100000005, "\"Banned\"", ""},
      {"no reply", FAILURE_MESSAGE, -5, "", "common_http_error"},
  };
  for (const auto& [reply, behavior, result, toast, message] : cases) {
    body = reply;
    replies.clear();
    toasts->clear();
    ask(behavior);
    EXPECT_TRUE(waitForReply());
    EXPECT_THAT(replies, ElementsAre(result)) << reply;
    EXPECT_EQ(*toasts, toast.empty() ? std::vector<std::string>() : std::vector{toast}) << reply;
    EXPECT_EQ(shownMessage(), message) << reply;
    // A dialog left open would be found again by the next case.
    if (auto* dialog = stage.find<DialogMessage>()) dialog->dismiss();
  }
}

TEST_F(ServerRequestTest, AsksAgainWhenToldTo) {
  body = R"({"ret":5,"msg":"Busy"})";
  ask(FAILURE_RETRY);
  EXPECT_TRUE(waitForReply());
  // The new body must be set before the tap, which sends the request again. The callback hears
  // both attempts, hence 5 and then 0.
  body = R"({"ret":0})";
  stage.tap(stage.findByText("common_retry"));
  EXPECT_EQ(shownMessage(), "");
  EXPECT_TRUE(isWaiting());
  EXPECT_TRUE(waitForReply());
  EXPECT_THAT(replies, ElementsAre(5, 0));
  EXPECT_EQ(shownMessage(), "");
}

TEST_F(ServerRequestTest, TheAskerHearsOfAFailure) {
  std::vector<std::string> heard;
  for (const char* reply : {R"({"ret":0})", R"({"ret":5,"msg":"No"})", "no reply"}) {
    body = reply;
    // No behavior is given here, and the two failures show as toasts besides reaching the
    // callback.
    askServer(
        stage.screen.get(), {"GameList", "mygames"}, Request(),
        [&](const Request::response&) { heard.push_back("ok"); },
        [&](const ServerFailure& why) { heard.push_back(std::to_string(why.code + why.ret) + why.message); });
    EXPECT_TRUE(waitForReply());
  }
  EXPECT_THAT(heard, ElementsAre("ok", "5No", "-5"));
  EXPECT_THAT(*toasts, ElementsAre("No(5)", "common_http_error"));
}

TEST_F(ServerRequestTest, AFailedPageSaysWhyUntilItIsThere) {
  Layout* page = addLayout(stage.screen.get(), {400, 0, {}, {1500, 1000}});
  Button* tab = addButton(stage.screen.get(), plainButton, "Tab", {200, 500, {}, {200, 100}});
  int filled = 0;
  const auto load = [&] {
    loadPage(page, {"GameList", "mygames"}, Request(), [&](const Request::response&) {
      // Only the first success adds the button, so a repeated load would not fill the page twice.
      if (filled++ == 0) addButton(page, plainButton, "Game", {100, 900, {}, {200, 100}});
    });
  };
  const auto state = [&] { return LoadState::of(page); };
  const auto answered = [&] { return !state()->isLoading(); };

  body = R"({"ret":5,"msg":"Busy"})";
  load();
  EXPECT_TRUE(state()->isLoading());
  stage.run();
  // A page shows its loading in place, so no dialog may block the screen meanwhile.
  EXPECT_FALSE(isWaiting());
  EXPECT_TRUE(stage.runUntil(answered));
  EXPECT_TRUE(stage.findByText("Busy(5)"));
  EXPECT_EQ(FocusManager::GetFocusWidget(), stage.findByText("common_retry")) << "Nothing else had the focus";

  FocusManager::ChangeFocus(tab);
  load();
  EXPECT_TRUE(stage.runUntil(answered));
  EXPECT_EQ(FocusManager::GetFocusWidget(), tab) << "It keeps what it has";

  body = R"({"ret":100000005,"msg":"Banned"})";
  load();
  EXPECT_TRUE(stage.runUntil(answered));
  EXPECT_TRUE(stage.findByText("Banned"));

  body = R"({"ret":0})";
  // The retry button has the focus when it disappears, so the focus has to pass to what the page
  // now holds.
  FocusManager::ChangeFocus(static_cast<Widget*>(stage.findByText("common_retry")));
  stage.key(KEY_ENTER);
  EXPECT_TRUE(stage.runUntil([&] { return filled == 1; }));
  stage.run(0.1);
  EXPECT_FALSE(stage.findByText("common_retry"));
  EXPECT_EQ(FocusManager::GetFocusWidget(), stage.findByText("Game"));

  // A refresh that fails takes nothing away.
  body = R"({"ret":6,"msg":"Later"})";
  // The page has been filled once, so this failure goes to a toast and puts no retry button in its
  // place.
  load();
  EXPECT_TRUE(stage.runUntil([&] { return !toasts->empty(); }));
  EXPECT_THAT(*toasts, ElementsAre("Later(6)"));
  EXPECT_FALSE(stage.findByText("common_retry"));
}

// Two requests fail for one page, the first sent by askServer with FAILURE_RETRY_ON_PAGE and the
// second by loadPage. A single tap has to send both again, and the button goes once both have
// arrived.
TEST_F(ServerRequestTest, OneButtonAsksAgainForAllThatAPageLacks) {
  Layout* page = addLayout(stage.screen.get(), {0, 0, {}, {1500, 1000}});
  std::vector<std::string> arrived;
  body = "no reply";
  askServer(
      page, {"GameList", "mygames"}, Request(), [&](const auto&) { arrived.push_back("games"); },
      FAILURE_RETRY_ON_PAGE);
  EXPECT_TRUE(waitForReply());
  loadPage(page, {"GameList", "categories"}, ptc::gamecat_list(),
           [&](const auto&) { arrived.push_back("categories"); });
  EXPECT_TRUE(stage.runUntil([&] { return !LoadState::of(page)->isLoading(); }));
  ASSERT_TRUE(stage.find<DialogMessage>());
  // The message has to be closed, and given time to go, before the button on the page is tapped.
  stage.find<DialogMessage>()->dismiss();
  stage.run(0.3);
  body = R"({"ret":0})";
  stage.tap(stage.findByText("common_retry"));
  EXPECT_TRUE(stage.runUntil([&] { return arrived.size() == 2; }));
  stage.run();
  EXPECT_FALSE(stage.findByText("common_retry"));
}

TEST_F(ServerRequestTest, AnotherScreenNeitherWaitsNorTriesAgain) {
  body = R"({"ret":5,"msg":"Busy"})";
  // Hides the fixture's method of the same name: this one has the screen as owner, asks for a
  // retry dialog and notes ret only on failure.
  const auto ask = [this](const char* action) {
    askServer(
        stage.screen.get(), {"GameList", action}, Request(), [](const Request::response&) {}, FAILURE_RETRY,
        [this](const ServerFailure& failure) { replies.push_back(failure.ret); });
  };
  ask("silent");
  stage.run();
  EXPECT_TRUE(isWaiting());
  auto* other = make<NorvaVirtualScene>();
  int presses = 0;
  addButton(other, plainButton, "", {960, 540}, [&] { ++presses; });
  Director::getInstance().pushScene(other);
  stage.run(0.4);
  EXPECT_FALSE(isWaiting());
  // The new screen's button counts the tap, which shows that the wait of the covered screen does
  // not block this one.
  stage.tap(Point{960, 540});
  EXPECT_EQ(presses, 1);

  ask("mygames");
  EXPECT_TRUE(stage.runUntil([this] { return !replies.empty(); }));
  // Gives a message time to appear, so that its absence means something.
  stage.run(0.1);
  EXPECT_EQ(shownMessage(), "");

  // On return the held failure is shown and the wait for the unanswered request is back.
  Director::getInstance().popScene();
  stage.run(0.1);
  EXPECT_EQ(shownMessage(), "Busy(5)");
  EXPECT_TRUE(isWaiting()) << "The first is still on its way";
}

TEST_F(ServerRequestTest, EndsWithItsOwner) {
  isSilent = true;
  RefPtr<Layout> page = Layout::create();
  stage.screen->addChild(page.get());
  askServer(page.get(), {"GameList", "mygames"}, Request(), [this](const Request::response&) { replies.push_back(0); });
  stage.run(1);
  EXPECT_TRUE(isWaiting());
  page->removeFromParent();
  // The node lives until the last reference goes, so leaving the parent is not enough while this
  // one is held.
  page.reset();
  stage.run();
  EXPECT_FALSE(isWaiting());
}

}  // namespace
