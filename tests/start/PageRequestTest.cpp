#include "net/PageRequest.h"

#include <gtest/gtest.h>

#include "core/GoAnyWhere.h"
#include "core/NorvaLanguage.h"
#include "core/Screens.h"
#include "core/WebNames.h"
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
      {"action_page=1", ""},  // lacks its game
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

TEST_F(PageRequestTest, TakesAWeChatLoginOnlyWhileOneIsAwaited) {
  const auto screen = make<NorvaVirtualScene>();
  Director::getInstance().runWithScene(screen);
  std::vector<ptc::WxLoginInfo> logins;
  listen(screen, WebNames::WEB_A_GETWX_CODE_LOGIN,
         [&](CustomEvent& event) { logins.push_back(*static_cast<const ptc::WxLoginInfo*>(event.data)); });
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
