#include "ui/ServerRequest.h"

#include <gmock/gmock.h>

#include "java/JavaHost.h"
#include "net/http/ClientInfo.h"
#include "net/http/HttpThread.h"
#include "protocol/WebProtocol2.h"
#include "support/JavaCalls.h"
#include "support/LocalServer.h"
#include "ui/Stage.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/dialog/LoadingDialog.h"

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
  ~ServerRequestTest() override {
    HttpThread::Destroy();
    ClientInfo::get() = {};
    JavaHost::getInstance().clear();
  }

  void ask(HttpFailureBehavior behavior, Node* parent = nullptr) {
    const auto note = [this](int code, const std::string&, const Request::response* reply) {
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

  std::string body = R"({"ret":0})";
  bool isSilent = false;
  LocalServer server{
      [this](const LocalServer::Request&) -> LocalServer::Reply { return {.body = body, .never = isSilent}; }};
  UiStage stage;
  std::vector<int> replies;
  Toasts toasts;
};

TEST_F(ServerRequestTest, TellsOfFailuresAsAsked) {
  const std::string refused = R"({"ret":5,"msg":"No"})";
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
    if (auto* dialog = stage.find<DialogMessage>()) dialog->dismiss();
  }
}

TEST_F(ServerRequestTest, AsksAgainWhenToldTo) {
  body = R"({"ret":5,"msg":"Busy"})";
  ask(FAILURE_RETRY);
  EXPECT_TRUE(waitForReply());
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
    askServer(
        stage.screen.get(), {"GameList", "mygames"}, Request(),
        [&](const Request::response&) { heard.push_back("ok"); },
        [&](const ServerFailure& why) { heard.push_back(std::to_string(why.code + why.ret) + why.message); });
    EXPECT_TRUE(waitForReply());
  }
  EXPECT_THAT(heard, ElementsAre("ok", "5No", "-5"));
  EXPECT_THAT(*toasts, ElementsAre("No(5)", "common_http_error"));
}

TEST_F(ServerRequestTest, EndsWithItsOwner) {
  isSilent = true;
  RefPtr<Layout> page = Layout::create();
  stage.screen->addChild(page.get());
  askServer(page.get(), {"GameList", "mygames"}, Request(), [this](const Request::response&) { replies.push_back(0); });
  stage.run(1);
  EXPECT_TRUE(isWaiting());
  page->removeFromParent();
  page.reset();
  stage.run();
  EXPECT_FALSE(isWaiting());
  EXPECT_THAT(replies, ElementsAre());
}

}  // namespace
