#include "core/Screens.h"
#include "support/WholeClientTest.h"

using BackTest = WholeClientTest;

TEST_F(BackTest, TwiceWithinAFrameClosesOneScreen) {
  constexpr int aboutUs = 31;
  ASSERT_TRUE(open(aboutUs));
  for (int i = 0; i < 2; ++i) client.keyDown(KEY_BACK), client.keyUp(KEY_BACK);
  ASSERT_FALSE(Director::getInstance().isEnding());
  client.run(0.1);
  EXPECT_EQ(runningScreenKind(), ScreenKind::home);
}
