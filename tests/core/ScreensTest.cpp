#include "core/Screens.h"

#include <gmock/gmock.h>

#include "java/JavaHost.h"

using testing::Contains;
using testing::Not;

TEST(ScreensTest, EntriesGiveDefaultsAndTellTheUserUntilTheyAreFilled) {
  Entry<int(int, const std::string&)> ask("ask", ScreenEntry::tellsUser);
  std::vector<std::string> toasts;
  JavaHost::getInstance().set("app/activity/Util", "PopToast", "(Ljava/lang/String;)V",
                              [&](const JavaHost::Call& call) {
                                toasts.push_back(call.text(0));
                                return JavaHost::none();
                              });

  EXPECT_EQ(ask(1, "Log in again"), 0);
  EXPECT_EQ(toasts, std::vector<std::string>{"Log in again"});
  EXPECT_THAT(ScreenEntry::emptyOnes(), Contains("ask"));

  ask = [](int number, const std::string& text) { return number + static_cast<int>(text.size()); };
  EXPECT_EQ(ask(1, "ab"), 3);
  EXPECT_EQ(toasts.size(), 1u);
  EXPECT_THAT(ScreenEntry::emptyOnes(), Not(Contains("ask")));
  JavaHost::getInstance().clear();
}
