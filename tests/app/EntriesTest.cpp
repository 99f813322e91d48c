/*
 * Launching the client must leave ScreenEntry::emptyOnes() with nothing to report.
 */
#include "core/Screens.h"
#include "support/WholeClientTest.h"

using EntriesTest = WholeClientTest;

TEST_F(EntriesTest, NoneIsEmptyAfterTheStart) {
  client.launch();
  EXPECT_THAT(ScreenEntry::emptyOnes(), testing::IsEmpty());
}
