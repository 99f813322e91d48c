#include "net/PageRequest.h"

#include <arpa/inet.h>
#include <gmock/gmock.h>
#include <sys/resource.h>
#include <unistd.h>

#include <thread>

#include "core/Screens.h"
#include "core/WebNames.h"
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
    registerActions();
    for (int number = 0; number <= 64; ++number)
      clientActions().add(number, [this, number](const std::string& parameters) {
        opened = std::to_string(number) + " " + parameters.substr(0, parameters.find('\n'));
      });
  }
  ~PageRequestTest() override {
    clientActions() = {};
    pageActions() = {};
    screens::GoAnyWhere = nullptr;
    weChatLoginAwaited = false;
    NorvaLanguage::Destroy();
  }

  std::string open(const std::string& query) {
    opened.clear();
    answer = answerPage("/page?" + query);
    driver.run();
    return opened;
  }

  Driver driver;
  std::string opened, answer;
};

TEST_F(PageRequestTest, OpensWhatThePageAsksFor) {
  const std::pair<const char*, const char*> cases[] = {
      {"action_page=1&game_id=1234", R"(1 {"game_id":1234})"},
      {"action_page=1", ""},                        // lacks its game
      {"action_page=18&url=http://a.example", ""},  // would get the login
      {"action_page=4", ""},
      {"action_page=10", ""},
      {"action_page=abc", "0 "},
      {"action_page=59&game_id=3", "59 "},
      {"action_page=22&tasktype_id=", "22 "},
      {"action_page=22&tasktype_id=3", R"(22 {"tasktype_id":3})"},
      {"action_page=23", R"(23 {"vip_sub":0})"},
      {"action_page=29&game_id=5&region_id=1%2C+2%2C%203", R"(29 {"game_id":5,"region_id":[1,2,3]})"},
      {"action_page=34&url=http%3A%2F%2Fa.example%2F%3Fb%3D1%26c", R"(34 {"url":"http://a.example/?b=1&c"})"},
      {"action_page=56&type=fight&video_id=9", R"(56 {"video_id":"9","video_type":"fight"})"},
      {"action_page=57", R"(57 {"Vtype":1})"},
      {"action_page=58&id=12x", R"(58 {"id":"12"})"},
  };
  for (const auto& [query, expected] : cases) {
    EXPECT_EQ(open(query), expected) << query;
    EXPECT_EQ(answer, "/page?" + std::string(query));
  }
  open("action_page=29&game_id=5");
  EXPECT_NE(answer.find("Action Error"), std::string::npos);
}

bool connectToLocalServer(int peer) {
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_port = htons(static_cast<uint16_t>(localServerPort));
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  return connect(peer, reinterpret_cast<sockaddr*>(&address), sizeof(address)) == 0;
}

/// The whole reply, with its head.
std::string askLocalServer(const std::string& request) {
  const int peer = socket(AF_INET, SOCK_STREAM, 0);
  std::string reply;
  char bytes[512];
  if (connectToLocalServer(peer) && send(peer, request.data(), request.size(), MSG_NOSIGNAL) >= 0)
    for (ssize_t count; (count = read(peer, bytes, sizeof(bytes))) > 0;)
      reply.append(bytes, static_cast<size_t>(count));
  close(peer);
  return reply;
}

std::string get(const std::string& uri) {
  return askLocalServer("GET " + uri + " HTTP/1.0\r\n\r\n");
}

class LocalServerTest : public PageRequestTest {
 protected:
  LocalServerTest() {
    localServerPort = 0;
    serving = std::thread([this] { server.httpserverRegister(); });
    EXPECT_TRUE(driver.runUntil([] { return localServerPort != 0; }));
  }
  ~LocalServerTest() override {
    server.httpserverUnRegister();
    serving.join();
  }

  HttpServerUtils server{std::chrono::seconds(1)};
  std::thread serving;
};

TEST_F(LocalServerTest, RepeatsARequestAsPlainText) {
  const std::string uri = "/page?action_page=7&x=<script>";
  EXPECT_THAT(get(uri), testing::AllOf(testing::HasSubstr("200 OK"), testing::HasSubstr("Content-Type: text/plain"),
                                       testing::EndsWith(uri)));
  driver.run();
  EXPECT_EQ(opened, "7 ");
}

TEST_F(LocalServerTest, TakesNothingLargeAndWaitsForNobody) {
  const std::string much(100'000, 'x');
  get("/page?action_page=7&x=" + much);
  askLocalServer("POST /page?action_page=7 HTTP/1.0\r\nContent-Length: 100000\r\n\r\n" + much);
  driver.run();
  EXPECT_EQ(opened, "");
  EXPECT_EQ(askLocalServer(""), "");  // returns because the server hangs up
}

TEST_F(LocalServerTest, RestsWhileNoDescriptorIsFree) {
  ASSERT_THAT(get("/"), testing::HasSubstr("200 OK"));
  clockid_t serverClock{};
  pthread_getcpuclockid(serving.native_handle(), &serverClock);
  const auto busySeconds = [&] {
    timespec time{};
    clock_gettime(serverClock, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
  };
  const int peer = socket(AF_INET, SOCK_STREAM, 0);
  rlimit usual{};
  getrlimit(RLIMIT_NOFILE, &usual);
  const rlimit none{0, usual.rlim_max};
  const double before = busySeconds();
  setrlimit(RLIMIT_NOFILE, &none);
  const bool isPending = connectToLocalServer(peer);
  std::this_thread::sleep_for(std::chrono::milliseconds(400));
  setrlimit(RLIMIT_NOFILE, &usual);
  close(peer);
  EXPECT_TRUE(isPending);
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
  EXPECT_TRUE(logins.empty());
  open(callback);
  EXPECT_EQ(answer, "");
  ASSERT_EQ(logins.size(), 1u);
  EXPECT_EQ(logins[0].get_unionid() + logins[0].get_openid() + logins[0].get_state(), "uos");
  EXPECT_EQ(logins[0].get_code(), 42);
}

}  // namespace
