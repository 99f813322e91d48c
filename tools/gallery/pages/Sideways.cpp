/*
 * Shows two sideways lists: a two-row grid of recycled cells with a scroll bar, and a strip whose
 * items shrink and fade. The grid asks a data source node for its cells, while the strip is handed
 * all nine items up front.
 */
#include "Page.h"
#include "ui/list/Galleries.h"
#include "ui/list/GridView.h"
#include "ui/list/ScrollBar.h"
#include "ui/picture/AnyImageView.h"

namespace {

// Also a node so that it can be a child of the panel, which then owns it for the grid.
class Covers : public Node, public TableViewDataSource {
 public:
  Size cellSizeForTable(TableView*) override { return {410, 235}; }
  ssize_t numberOfCellsInTableView(TableView*) override { return 25; }
  TableViewCell* tableCellAtIndex(TableView* table, ssize_t index) override {
    TableViewCell* cell = table->dequeueCell();
    if (!cell) {
      cell = TableViewCell::create();
      add(cell, AnyImageView::create(false), {0, 0, anchor::bottomLeft, {400, 225}});
    }
    // A recycled cell still holds its earlier picture, so the address is set every time. The cast
    // relies on the image being the first child.
    static_cast<AnyImageView*>(cell->getChildren().front().get())->reuse("game_title_pic_default.png", coverUrl(index));
    return cell;
  }
};

void grid(Layout* panel) {
  // Two rows of 235 fill the height of 470. The 25 cells need 13 columns of 410, or 5330, so there
  // is plenty to scroll.
  GridView* grid = add(panel, GridView::create(add(panel, make<Covers>(), {}), {1800, 470}), {20, 50});
  grid->setDirection(ScrollView::Axis::horizontal);
  grid->setVerticalFillOrder(TableView::VerticalFillOrder::topDown);
  grid->setRows(2);
  grid->reloadData();
  // Set after reloadData, once the grid has its content.
  grid->setContentOffset({-600, 0});
  scrollWithKeys(grid);
  add(panel, ScrollBar::create("image/vr_slider_bk.png", "image/vr_slider.png", grid, SCLBAR_HORIZONTAL), {920, 36});
}

void strip(Layout* panel) {
  auto* gallery = add(panel, make<HorizontalGallery>(), {20, 30, {}, {1800, 260}});
  gallery->setScaleMin(0.8f, 0.8f);
  gallery->setOpacityMin(120);
  gallery->setRange(1);
  for (int i = 0; i < 9; ++i) {
    AnyImageView* cover = add(nullptr, AnyImageView::create(), {0, 0, {}, {384, 216}});
    // Covers 30 to 38, so none repeats one of the grid's 0 to 24.
    cover->setImageURL(coverUrl(30 + i));
    gallery->addItem(i, cover);
  }
  // Item 4 is the middle of nine.
  gallery->scrollTo(4, 0.3f);
  gallery->turnWithKeysOf(gallery);
}

const Page page("sideways", "横向的网格、滚动条、选择条", [](Layout* page) {
  grid(panel(page, "两行的网格", {40, 400, 1840, 580}));
  strip(panel(page, "选择条", {40, 30, 1840, 350}));
});

}  // namespace
