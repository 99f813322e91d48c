/*
 * Checks that an Entry without a function returns 0 and is listed by name as empty until a
 * function is assigned.
 */
#include "core/Screens.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::Not;

TEST(ScreensTest, AnEntryCountsAsEmptyUntilItIsFilled) {
  Entry<int(int, const std::string&)> ask("ask");
  EXPECT_EQ(ask(1, "ab"), 0);
  EXPECT_THAT(ScreenEntry::emptyOnes(), Contains("ask"));

  ask = [](int number, const std::string& text) { return number + static_cast<int>(text.size()); };
  EXPECT_EQ(ask(1, "ab"), 3);
  EXPECT_THAT(ScreenEntry::emptyOnes(), Not(Contains("ask")));
}
