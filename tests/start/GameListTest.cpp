#include <gtest/gtest.h>
#include "ClientRun.h"
#include "catalog/GameListItemLayout.h"
#include "core/GoAnyWhere.h"
#include "core/Screens.h"

TEST(GameListTest, ListsTheGamesOfACategory) {
  ClientRun client;
  client.run();
  GoAnyWhere(19, "");
  ASSERT_TRUE(client.runUntil([&] { return client.find<GameListItemLayout>() != nullptr; }));
  client.runUntil([] { return false; }, 1);
  EXPECT_TRUE(client.picture("games.png"));
}
