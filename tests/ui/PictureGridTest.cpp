/*
 * Scrolls a grid of ten thousand cells and checks that its cost follows the rows on show and not
 * the total. The tests move the grid, wait until its pictures have come, and then hold its counts
 * of cells made, filled and shown and of downloads against bounds given in rows.
 */
#include "support/PictureGrid.h"

#include <gtest/gtest.h>

#include "ui/Stage.h"

namespace {

class PictureGridTest : public testing::Test {
 protected:
  /// Four rows show at most, and one more on each side has its cells.
  static constexpr int held = 6 * PictureGrid::columns;

  bool picturesCome() {
    return stage.runUntil([&] { return covers.hasAllPictures(); });
  }

  UiStage stage;
  PictureGrid covers{stage.screen.get(), 10000, 32};
};

TEST_F(PictureGridTest, TenThousandCellsCostThoseThatShow) {
  const int decodedBefore = Image::decodedByThisThread();
  ASSERT_TRUE(picturesCome());
  EXPECT_LE(covers.downloads(), held);

  constexpr int rows = 20;
  for (int i = 0; i < rows; ++i) {
    covers.scrollBy(PictureGrid::cell.height);
    ASSERT_TRUE(picturesCome());
  }
  covers.grid->getTable()->jumpToBottom();
  ASSERT_TRUE(picturesCome());
  EXPECT_TRUE(covers.grid->getItem(9999));
  EXPECT_LE(covers.made, held);
  // One full set of cells at the top, another after the jump to the bottom, and a row for each of
  // the 20 steps: 12 + 20 = 32 rows at most.
  EXPECT_LE(covers.filled, 2 * held + rows * PictureGrid::columns);
  EXPECT_EQ(covers.downloads(), covers.filled);
  EXPECT_EQ(covers.shown, covers.filled);

  // What was seen before comes from the disk, and is decoded aside as well.
  const int downloads = covers.downloads();
  // Without this the top pictures could still be in memory, and the jump back would prove nothing
  // about the disk.
  TextureCache::getInstance().removeUnused();
  covers.grid->getTable()->jumpToTop();
  ASSERT_TRUE(picturesCome());
  EXPECT_EQ(covers.downloads(), downloads);
  EXPECT_EQ(Image::decodedByThisThread(), decodedBefore);

  Image::load(files::writablePath() + "cover.png");
  EXPECT_EQ(Image::decodedByThisThread(), decodedBefore + 1) << "it would have been counted";
}

TEST_F(PictureGridTest, FetchesNothingThatNoFrameHasShown) {
  for (int i = 0; i < 500; ++i) covers.scrollBy(PictureGrid::cell.height);
  ASSERT_TRUE(picturesCome());
  EXPECT_GT(covers.filled, 2000);
  EXPECT_LE(covers.downloads(), held);
  EXPECT_LE(covers.shown, held);
}

}  // namespace
