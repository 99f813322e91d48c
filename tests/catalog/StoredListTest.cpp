/*
 * Checks that a StoredList keeps its text for one account at a time, and that writing it clears
 * the entry once kept under the account's key in the settings.
 */
#include "catalog/games/StoredList.h"

#include <gtest/gtest.h>

#include "core/ClientTest.h"
#include "core/user/MyUser.h"

using StoredListTest = ClientTest;

TEST_F(StoredListTest, BelongsToTheLastAccountAndStaysOutOfTheSettings) {
  MyUser::setAccountID(7);
  UserProfile::SaveKeyValueStr("7_games_1", "of an earlier version");
  StoredList("games_1").write("first");
  EXPECT_EQ(StoredList("games_1").read(), "first");
  EXPECT_EQ(UserProfile::getStrByKey("7_games_1"), "");

  MyUser::setAccountID(8);
  EXPECT_EQ(StoredList("games_1").read(), "");
  // Replaces what account 7 stored, so nothing is left when 7 returns.
  StoredList("games_1").write("second");
  MyUser::setAccountID(7);
  EXPECT_EQ(StoredList("games_1").read(), "");
  MyUser::setAccountID(-1);
}
