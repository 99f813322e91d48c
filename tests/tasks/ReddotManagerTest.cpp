/*
 * Checks how ReddotManager remembers, for games, serials and regions, what the user has seen, and
 * that it writes this to KeyValueStore.
 */
#include "tasks/ReddotManager.h"

#include <gtest/gtest.h>

#include "testing/Driver.h"

TEST(ReddotManagerTest, WhatWasSeenNeverBecomesNewAgain) {
  Driver driver;
  ReddotManager& dots = *ReddotManager::getInstance();
  // A true status means that nothing is new, so no dot is due.
  EXPECT_TRUE(dots.getNewGameStatus(7));
  // Seeing a game that isn't marked leaves no trace: the mark that follows still counts.
  dots.seeGame(7);  // was never new
  dots.markNewGame(7);
  EXPECT_FALSE(dots.getNewGameStatus(7));
  dots.seeGame(7);
  dots.markNewGame(7);
  EXPECT_TRUE(dots.getNewGameStatus(7));

  dots.markNewSerial(7, 1);
  dots.seeSerials(7);
  EXPECT_TRUE(dots.getNewSerialStatus(7));
  dots.markNewSerial(7, 1);
  EXPECT_TRUE(dots.getNewSerialStatus(7));
  dots.markNewSerial(7, 2);  // another one shows the game's dot again
  EXPECT_FALSE(dots.getNewSerialStatus(7));

  EXPECT_TRUE(dots.GetRegionStatus(3));
  dots.SetRegionStatus(3, false);
  EXPECT_FALSE(dots.GetRegionStatus(3));
  // The default of -1 tells a stored 0 from a key that was never written.
  EXPECT_EQ(KeyValueStore::getInstance().getInt("ReddotManager::SetRegionStatus_3", -1), 0);
  EXPECT_EQ(KeyValueStore::getInstance().getInt("ReddotManager::setNewSerialStatus7_2", -1), 0);
  ReddotManager::Destroy();
}
