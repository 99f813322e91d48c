/*
 * Checks a grid of table cells, and the scroll bar beside it, against positions and offsets worked
 * out by hand. Cells is both data source and delegate and counts what the grid asks of it; show()
 * puts a grid on the stage, which then plays touches, wheel turns and frames. Y grows upward, so a
 * vertical offset runs from view height minus content height at the start up to 0 at the end.
 */
#include "ui/list/GridView.h"

#include <gmock/gmock.h>

#include "ui/Stage.h"
#include "ui/list/ScrollBar.h"

using testing::ElementsAre;

namespace {

/// Cells of one size, and what happens to them.
struct Cells : TableViewDataSource, TableViewDelegate {
  Cells(int count, Size size) : count(count), size(size) {}
  Size cellSizeForTable(TableView*) override { return size; }
  ssize_t numberOfCellsInTableView(TableView*) override { return count; }
  TableViewCell* tableCellAtIndex(TableView* table, ssize_t) override {
    ++filled;
    if (TableViewCell* cell = table->dequeueCell()) return cell;
    ++made;
    return TableViewCell::create();
  }
  void tableCellHighlight(TableView*, TableViewCell*) override { ++highlighted; }
  void tableCellUnhighlight(TableView*, TableViewCell*) override { --highlighted; }
  void tableCellTouched(TableView*, TableViewCell* cell) override { touched.push_back(cell->getIdx()); }

  int count;
  Size size;
  // filled minus made tells how often a cell was reused; highlighted goes up and down, so it tells
  // how many are lit now.
  int made = 0, filled = 0, highlighted = 0;
  std::vector<int> touched;
};

class GridViewTest : public testing::Test {
 protected:
  GridView* show(Cells& cells, Size view, int columns, int rows = 0) {
    GridView* grid = GridView::create(&cells, view);
    if (rows > 0) grid->setDirection(ScrollView::Axis::horizontal);
    grid->setVerticalFillOrder(TableView::VerticalFillOrder::topDown);
    grid->setColumns(columns);
    grid->setRows(rows);
    grid->setDelegate(&cells);
    stage.screen->addChild(grid);
    grid->reloadData();
    return grid;
  }
  static std::vector<std::pair<int, int>> places(GridView* grid) {
    std::vector<std::pair<int, int>> places;
    // Stops at the first index without a cell, so it suits tests where the beginning of the grid
    // is in view.
    for (int i = 0; grid->cellAtIndex(i); ++i) {
      const Point place = grid->cellAtIndex(i)->getPosition();
      places.emplace_back(place.x, place.y);
    }
    return places;
  }

  UiStage stage;
};

TEST_F(GridViewTest, FillsRowsFromTheTop) {
  Cells cells(7, {100, 150});
  GridView* grid = show(cells, {300, 400}, 3);
  // Seven cells in three columns need 3 rows of 150, so the first row lies at 450 - 150 = 300.
  EXPECT_EQ(grid->getInnerContainerSize(), (Size{300, 450}));
  EXPECT_EQ(grid->maxRowIdx(), 2);
  using P = std::pair<int, int>;
  EXPECT_THAT(places(grid),
              ElementsAre(P(0, 300), P(100, 300), P(200, 300), P(0, 150), P(100, 150), P(200, 150), P(0, 0)));

  cells.count = 2;
  grid->reloadData();
  // One row needs 150, but the container is no smaller than the view: the row hangs from the top
  // at 400 - 150 = 250.
  EXPECT_EQ(grid->getInnerContainerSize(), (Size{300, 400}));
  EXPECT_THAT(places(grid), ElementsAre(P(0, 250), P(100, 250)));

  cells.count = 0;
  grid->reloadData();
  EXPECT_EQ(grid->getInnerContainerSize(), Size{});
  EXPECT_THAT(places(grid), ElementsAre());
}

TEST_F(GridViewTest, FillsColumnsWhenItScrollsSideways) {
  Cells cells(5, {100, 50});
  GridView* grid = show(cells, {250, 100}, 0, 2);
  EXPECT_EQ(grid->getInnerContainerSize(), (Size{300, 100}));
  using P = std::pair<int, int>;
  // A column is filled from the top before the next begins: cell 1 lies below cell 0.
  EXPECT_THAT(places(grid), ElementsAre(P(0, 50), P(0, 0), P(100, 50), P(100, 0), P(200, 50)));
}

TEST_F(GridViewTest, TenThousandCellsCostThoseThatShow) {
  Cells cells(10000, {100, 150});
  GridView* grid = show(cells, {300, 400}, 3);
  for (int i = 0; i < 100; ++i) grid->setContentOffset(grid->getContentOffset() + Point{0, 150});
  // A view of 400 meets at most 4 rows of 150, hence 12 cells. Each of the 100 steps brings in one
  // new row of 3, and the bound below leaves one row to spare.
  EXPECT_LE(cells.made, 12);
  EXPECT_LE(cells.filled, 12 + 3 * 101);
  grid->scrollToCellIndex(9999);
  stage.run(0.3);
  EXPECT_EQ(grid->getContentOffset().y, 0);
  EXPECT_TRUE(grid->cellAtIndex(9999));
  EXPECT_FALSE(grid->cellAtIndex(9000));
  EXPECT_LE(cells.made, 12);
}

TEST_F(GridViewTest, ATapTouchesItsCellAndADragNone) {
  Cells cells(7, {100, 150});
  show(cells, {350, 400}, 3);
  stage.tap(Point{150, 50});   // in the third row, beside its only cell
  stage.tap(Point{320, 300});  // beside the columns
  // The offset is 400 - 450 = -50, so this is y 200 in the content: second row, second column,
  // cell 4.
  stage.tap(Point{150, 150});
  stage.touchDown({50, 350});
  EXPECT_EQ(cells.highlighted, 1);
  stage.touchMove({50, 250});
  EXPECT_EQ(cells.highlighted, 0);
  stage.touchUp();
  stage.run(1);
  stage.touchDown({50, 350});
  stage.touchDown({250, 350}, 1);  // two fingers mean no cell
  EXPECT_EQ(cells.highlighted, 0);
  stage.touchUp(1);
  stage.touchUp();
  EXPECT_THAT(cells.touched, ElementsAre(4));
}

TEST_F(GridViewTest, TheWheelStaysWithinTheCells) {
  Cells cells(21, {100, 150});
  GridView* down = show(cells, {300, 400}, 3);
  stage.wheel({100, 100}, 1);
  // 7 rows make 1050, so the offset starts at 400 - 1050 = -650, and one turn moves it by 200.
  EXPECT_EQ(down->getContentOffset(), (Point{0, -450}));
  stage.wheel({100, 100}, 1);
  stage.wheel({100, 100}, 1);
  stage.wheel({100, 100}, 1);
  EXPECT_EQ(down->getContentOffset(), (Point{0, 0}));
  stage.wheel({100, 100}, -0.5f);  // parts of a turn, as a touchpad sends them
  stage.wheel({100, 100}, 0.25f);
  EXPECT_EQ(down->getContentOffset(), (Point{0, -50}));
  stage.wheel({100, 100}, -10);
  EXPECT_EQ(down->getContentOffset(), (Point{0, -650}));
  down->removeFromParent();

  GridView* right = show(cells, {500, 300}, 0, 2);
  stage.wheel({100, 100}, 1);
  EXPECT_EQ(right->getContentOffset(), (Point{-200, 0}));
  stage.wheel({100, 100}, 10);
  stage.wheel({100, 100}, 1);
  EXPECT_EQ(right->getContentOffset(), (Point{-600, 0}));
}

class ScrollBarTest : public GridViewTest {
 protected:
  ScrollBarTest() {
    bar->setPosition(400, 200);
    stage.screen->addChild(bar);
    stage.run();
  }
  static ImageView* picture(float width) {
    ImageView* picture = ImageView::create();
    picture->setContentSize(width, 20);
    return picture;
  }

  // Members are initialized in this order, and the bar needs the grid and both pictures before it.
  Cells cells{8, {300, 100}};
  GridView* grid = show(cells, {300, 400}, 1);
  ImageView* track = picture(40);
  ImageView* thumb = picture(20);
  ScrollBar* bar = ScrollBar::create(track, thumb, grid, SCLBAR_VERTICAL);
};

TEST_F(ScrollBarTest, ShowsWhatIsInView) {
  // Half of the 800 is in view, so the thumb is half as tall as the view, and its centre moves
  // between 100 and -100.
  EXPECT_EQ(thumb->getContentSize().height, 200);
  EXPECT_EQ(thumb->getPosition().y, 100);
  grid->setContentOffset({0, 0});
  stage.run();
  EXPECT_EQ(thumb->getPosition().y, -100);

  cells.count = 16;
  grid->reloadData();
  stage.run();
  EXPECT_EQ(thumb->getContentSize().height, 100);
  cells.count = 4;
  grid->reloadData();
  stage.run();
  EXPECT_FALSE(bar->isVisible());
}

TEST_F(ScrollBarTest, IsAtItsTopWhereATableThatHasGrownBegins) {
  grid->setViewSize({300, 600});
  grid->setContentOffset({0, -200});
  stage.run();
  // The start is now 600 - 800 = -200 instead of -400, and the thumb has to be at its upper end
  // there.
  EXPECT_EQ(thumb->getPosition().y, 100);
}

TEST_F(ScrollBarTest, ScrollsTheTable) {
  stage.touchDown({410, 300});
  stage.touchMove({410, 200});
  // The thumb travels 200 while the table scrolls 400, so 100 on the thumb are 200 in the table.
  EXPECT_EQ(grid->getContentOffset().y, -200);
  stage.touchMove({410, -500});
  EXPECT_EQ(grid->getContentOffset().y, 0);
  stage.touchUp();
  stage.run();
  stage.tap(Point{410, 390});
  // The thumb lay at the bottom with its upper edge at 200; bringing that edge to 390 is 190 of
  // travel, or 380 in the table.
  EXPECT_EQ(grid->getContentOffset().y, -380);
  stage.touchDown({700, 300});
  stage.touchMove({700, 200});
  EXPECT_EQ(grid->getContentOffset().y, -380);
}

TEST_F(ScrollBarTest, ASecondFingerLeavesTheThumbToTheFirst) {
  stage.touchDown({410, 300});
  stage.touchMove({410, 250});
  stage.touchDown({410, 350}, 1);
  stage.touchMove({410, 340}, 1);
  stage.touchUp(1);
  EXPECT_EQ(grid->getContentOffset().y, -300);
  stage.touchMove({410, 200});
  EXPECT_EQ(grid->getContentOffset().y, -200);
}

TEST_F(ScrollBarTest, RowsThatArriveUnderTheFingerStayAtTheEnd) {
  stage.touchDown({410, 300});
  stage.touchMove({410, 110});
  EXPECT_EQ(grid->getContentOffset().y, -20);
  cells.count = 16;
  grid->reloadData();
  stage.touchMove({410, 109});
  // 16 rows put the start at 400 - 1600 = -1200; 380 had been scrolled, which gives -820. The
  // tolerance leaves room for the last unit of the drag.
  EXPECT_NEAR(grid->getContentOffset().y, -820, 10);
}

}  // namespace
