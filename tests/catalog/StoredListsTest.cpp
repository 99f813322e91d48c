/*
 * Checks that the storedLists functions keep a text for one account at a time, and that writing
 * clears the entry once kept under the account's key in the settings.
 */
#include "catalog/games/StoredLists.h"

#include <gtest/gtest.h>

#include "core/ClientTest.h"
#include "core/user/MyUser.h"

using StoredListsTest = ClientTest;

TEST_F(StoredListsTest, BelongToTheLastAccountAndStayOutOfTheSettings) {
  MyUser::setAccountID(7);
  UserProfile::SaveKeyValueStr("7_games_1", "of an earlier version");
  storedLists::write("games_1", "first");
  EXPECT_EQ(storedLists::read("games_1"), "first");
  EXPECT_EQ(UserProfile::getStrByKey("7_games_1"), "");

  MyUser::setAccountID(8);
  EXPECT_EQ(storedLists::read("games_1"), "");
  // Replaces what account 7 stored, so nothing is left when 7 returns.
  storedLists::write("games_1", "second");
  MyUser::setAccountID(7);
  EXPECT_EQ(storedLists::read("games_1"), "");
  MyUser::setAccountID(-1);
}
