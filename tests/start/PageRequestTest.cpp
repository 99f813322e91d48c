/*
 * Checks how a page's request, "/page?" with a query, becomes a call of screens::doForPage or a
 * WeChat login event. answerPage gives the reply at once, while the action waits for the driver,
 * so the tests run the driver before they look. LocalServerTest sends requests over real sockets
 * to a server on a thread of its own, whose port appears in localServerPort. The tables, hooks and
 * flag they share are global and are reset after each test.
 */
#include "net/PageRequest.h"

#include <arpa/inet.h>
#include <gmock/gmock.h>
#include <sys/resource.h>
#include <unistd.h>

#include <thread>

#include "core/Screens.h"
#include "core/events/Account.h"
#include "core/screen/GoAnyWhere.h"
#include "core/text/NorvaLanguage.h"
#include "net/HttpServerUtils.h"
#include "protocol/WebProtocol1.h"
#include "testing/Driver.h"

namespace {

class PageRequestTest : public testing::Test {
 protected:
  PageRequestTest() {
    NorvaLanguage::getInstance()->setLanguage("zh-CN");
    screens::doForPage = [this](int number, const std::string& parameters) {
      // Keeps the number and the first line of the parameters, such as "7 " for action 7 without
      // any. With no line break find gives npos, and substr takes the whole text.
      opened = std::to_string(number) + " " + parameters.substr(0, parameters.find('\n'));
    };
  }
  ~PageRequestTest() override {
    clientActions() = {};
    pageActions() = {};
    screens::doForPage = nullptr;
    // Left set, it would let a login through in a later test that expects a refusal.
    weChatLoginAwaited = false;
    NorvaLanguage::Destroy();
  }

  std::string open(const std::string& query) {
    // Cleared first, so an empty result means that this query opened nothing.
    opened.clear();
    answer = answerPage("/page?" + query);
    driver.run();
    return opened;
  }

  Driver driver;
  std::string opened, answer;
};

TEST_F(PageRequestTest, ReadsWhatTheActionDeclares) {
  const auto nothing = [](const std::string&) {};
  using takes::number, takes::text, takes::digits, takes::numbers;
  // A missing room is left out and a missing type becomes -1, but without its game the action
  // isn't opened. A game of x counts as present and reads as 0.
  clientActions().add({1, "", {number("game"), number("room").optional(), number("type").orElse(-1)}}, nothing);
  // Pages say type where the action says kind. The digits of 12x end at the x and give "12", and
  // "1, 2, 3" becomes a list of numbers in spite of its blanks.
  clientActions().add({2, "", {text("kind").onPages("type"), digits("id"), numbers("regions")}}, nothing);
  clientActions().add({3, "", {text("url").notFromPages()}}, nothing);
  clientActions().add({4, "", {text("url")}}, nothing);
  pageActions().add({4}, nothing);
  const std::pair<const char*, const char*> cases[] = {
      {"action_page=1&game=1234", R"(1 {"game":1234,"type":-1})"},
      {"action_page=1&game=x&room=7&type=2", R"(1 {"game":0,"room":7,"type":2})"},
      {"action_page=1", ""},  // lacks its game
      {"action_page=2&type=a%3D%26b&id=12x&regions=1%2C+2%2C%203", R"(2 {"id":"12","kind":"a=&b","regions":[1,2,3]})"},
      {"action_page=3&url=a", "3 "},
      {"action_page=4&url=a", "4 "},
      {"action_page=abc", "0 "},
      {"action_page=59&game=3", "59 "},
  };
  // Actions 3 and 4 open without the url the page gave. A number nobody declared, like 59, still
  // goes on without parameters, and abc reads as 0.
  for (const auto& [query, expected] : cases) {
    EXPECT_EQ(open(query), expected) << query;
    EXPECT_EQ(answer, "/page?" + std::string(query));
  }
  // Without its region_id this action is answered with an error, whereas action 1 without its game
  // still had its request repeated.
  clientActions().add({29, "", {numbers("region_id")}}, nothing);
  open("action_page=29&game_id=5");
  EXPECT_NE(answer.find("Action Error"), std::string::npos);
}

TEST_F(PageRequestTest, WhoFloodsARestingClientFillsNoMemory) {
  int count = 0;
  screens::doForPage = [&count](int, const std::string&) { ++count; };
  // The driver doesn't run in between, so all the requests pile up; at most 100 of them may be
  // kept.
  for (int i = 0; i < 10'000; ++i) answerPage("/page?action_page=7");
  driver.run();
  EXPECT_LE(count, 100);
  open("action_page=7");
  // Exactly 100 were kept, and once they are done the next request is taken again.
  EXPECT_EQ(count, 101);
}

bool connectToLocalServer(int peer) {
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_port = htons(static_cast<uint16_t>(localServerPort));
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  // Succeeds as soon as the kernel has queued the connection, even before the server accepts it.
  return connect(peer, reinterpret_cast<sockaddr*>(&address), sizeof(address)) == 0;
}

/// The whole reply, with its head.
std::string askLocalServer(const std::string& request) {
  const int peer = socket(AF_INET, SOCK_STREAM, 0);
  std::string reply;
  char bytes[512];
  // MSG_NOSIGNAL turns a hang-up by the server into an error; otherwise SIGPIPE would end the test
  // program. The reply ends when the server closes, and a failed connection gives an empty one.
  if (connectToLocalServer(peer) && send(peer, request.data(), request.size(), MSG_NOSIGNAL) >= 0)
    for (ssize_t count; (count = read(peer, bytes, sizeof(bytes))) > 0;)
      reply.append(bytes, static_cast<size_t>(count));
  close(peer);
  return reply;
}

std::string get(const std::string& uri, const std::string& host) {
  return askLocalServer("GET " + uri + " HTTP/1.0\r\nHost: " + host + "\r\n\r\n");
}
std::string get(const std::string& uri) {
  return get(uri, "127.0.0.1:" + std::to_string(localServerPort));
}

class LocalServerTest : public PageRequestTest {
 protected:
  LocalServerTest() {
    // Reset before the thread starts, so that the wait below can't take the port of an earlier
    // server for this one's.
    localServerPort = 0;
    serving = std::thread([this] { server.httpserverRegister(); });
    EXPECT_TRUE(driver.runUntil([] { return localServerPort != 0; }));
  }
  ~LocalServerTest() override {
    // Serving blocks its thread until this call, so joining first would wait forever.
    server.httpserverUnRegister();
    serving.join();
  }

  HttpServerUtils server{std::chrono::seconds(1)};
  std::thread serving;
};

TEST_F(LocalServerTest, RepeatsARequestAsPlainText) {
  const std::string uri = "/page?action_page=7&x=<script>";
  // As plain text a browser shows the script tag instead of running it.
  EXPECT_THAT(get(uri), testing::AllOf(testing::HasSubstr("200 OK"), testing::HasSubstr("Content-Type: text/plain"),
                                       testing::EndsWith(uri)));
  driver.run();
  EXPECT_EQ(opened, "7 ");
}

TEST_F(LocalServerTest, AnswersOnlyToItsOwnName) {
  const std::string port = ":" + std::to_string(localServerPort);
  // The whole host must match. A foreign name, a missing port, a second port squeezed in and a
  // missing name all fail, and so does a request with no Host at all.
  for (const std::string& other : {"evil.example" + port, std::string("127.0.0.1"), "127.0.0.1:1" + port, port})
    EXPECT_THAT(get("/page?action_page=7", other), testing::HasSubstr(" 403 ")) << other;
  EXPECT_THAT(askLocalServer("GET /page?action_page=7 HTTP/1.0\r\n\r\n"), testing::HasSubstr(" 403 "));
  driver.run();
  EXPECT_EQ(opened, "");
  get("/page?action_page=7", "LocalHost" + port);
  driver.run();
  // Host names don't depend on capitals.
  EXPECT_EQ(opened, "7 ");
}

TEST_F(LocalServerTest, TakesNothingLargeAndWaitsForNobody) {
  const std::string much(100'000, 'x');
  get("/page?action_page=7&x=" + much);
  // Once the excess is in the address, once in the body. The replies aren't examined, as the
  // server may hang up halfway; what counts is that no action opens.
  askLocalServer("POST /page?action_page=7 HTTP/1.0\r\nHost: localhost:" + std::to_string(localServerPort) +
                 "\r\nContent-Length: 100000\r\n\r\n" + much);
  driver.run();
  EXPECT_EQ(opened, "");
  EXPECT_EQ(askLocalServer(""), "");  // returns because the server hangs up
}

TEST_F(LocalServerTest, RestsWhileNoDescriptorIsFree) {
  ASSERT_THAT(get("/"), testing::HasSubstr("200 OK"));
  clockid_t serverClock{};
  // The CPU time of the serving thread alone, so the load of other threads doesn't matter.
  pthread_getcpuclockid(serving.native_handle(), &serverClock);
  const auto busySeconds = [&] {
    timespec time{};
    clock_gettime(serverClock, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
  };
  // Opened before the limit falls, since no descriptor can be had afterwards.
  const int peer = socket(AF_INET, SOCK_STREAM, 0);
  rlimit usual{};
  getrlimit(RLIMIT_NOFILE, &usual);
  // Only the soft limit becomes zero. The hard one stays, or the usual limit couldn't be restored.
  const rlimit none{0, usual.rlim_max};
  const double before = busySeconds();
  setrlimit(RLIMIT_NOFILE, &none);
  const bool isPending = connectToLocalServer(peer);
  std::this_thread::sleep_for(std::chrono::milliseconds(400));
  setrlimit(RLIMIT_NOFILE, &usual);
  close(peer);
  EXPECT_TRUE(isPending);
  // The connection waits while accept fails. A server that tried again without a pause would use
  // up to 0.4 seconds of processor time here.
  EXPECT_LT(busySeconds() - before, 0.05);
  EXPECT_THAT(get("/"), testing::HasSubstr("200 OK"));
}

TEST_F(PageRequestTest, TakesAWeChatLoginOnlyWhileOneIsAwaited) {
  const auto screen = make<NorvaVirtualScene>();
  Director::getInstance().runWithScene(screen);
  std::vector<ptc::WxLoginInfo> logins;
  on(screen, events::wechat_qrcode_login, [&](const ptc::WxLoginInfo& login) { logins.push_back(login); });
  const std::string callback = "unionid=u&openid=o&state=s&code=42";
  open(callback);
  EXPECT_NE(answer.find("Params Error"), std::string::npos);
  EXPECT_TRUE(logins.empty());
  weChatLoginAwaited = true;
  open("openid=o");
  // An incomplete login is ignored and doesn't use up the wait either, since the full one below is
  // still taken.
  EXPECT_TRUE(logins.empty());
  open(callback);
  EXPECT_EQ(answer, "");
  ASSERT_EQ(logins.size(), 1u);
  EXPECT_EQ(logins[0].get_unionid() + logins[0].get_openid() + logins[0].get_state(), "uos");
  EXPECT_EQ(logins[0].get_code(), 42);
}

}  // namespace
