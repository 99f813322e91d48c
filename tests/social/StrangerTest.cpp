#include "social/SocialTest.h"

TEST_F(SocialTest, WhomTheUserHasMetInAQueueAnswersTheGreeting) {
  constexpr int met = 900000019;  // made up by the lobby, like a player who is online
  ImSendMessageToUser(std::to_string(met), R"({"type":"Text","text":"hello"})", "1");
  EXPECT_TRUE(waitFor([] { return !stored(met).empty(); }));
  ImGetConverstation();
  client.run(1);
  EXPECT_THAT(*toasts, testing::Not(testing::Contains(tr("chat_user_invalid_tips"))));
}
