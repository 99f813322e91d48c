/*
 * Shows tables that build cells only as needed, in cases that differ in length, row height, fill
 * order and direction. One class serves as container, data source and delegate: the table asks it
 * for sizes and cells, and reports touches back to it. Touches go on to a replaceable function
 * that the page may connect to a text.
 */
#include "Page.h"

namespace {

/// A table of numbered cells that owns its data.
class Rows : public Layout, TableViewDataSource, TableViewDelegate {
 public:
  static Rows* create(Size size, Size cell, int count, bool uneven = false) {
    return make<Rows>(size, cell, count, uneven);
  }
  Rows(Size size, Size cell, int count, bool uneven) : view_(size), cell_(cell), count_(count), uneven_(uneven) {}

  bool init() override {
    if (!Layout::init()) return false;
    setContentSize(view_);
    setBackgroundColor({15, 17, 22, 255});
    // Passes this as the data source. The table is a child of this object, so it does not outlive
    // its data in normal use.
    table = TableView::create(this, view_);
    table->setDelegate(this);
    scrollWithKeys(table);
    addChild(table);
    return true;
  }

  TableView* table = nullptr;
  // Does nothing by default, so that a table without a listener can still be touched.
  std::function<void(const std::string&)> tell = [](const std::string&) {};
  void setCount(int count) {
    // The new count must be in place first, because reloading asks for it.
    count_ = count;
    table->reloadData();
  }

 private:
  Size tableCellSizeForIndex(TableView*, ssize_t index) override {
    // With 70 as the normal height, rows 0, 3, 6 and so on are 105 high.
    return uneven_ && index % 3 == 0 ? Size{cell_.width, cell_.height * 1.5f} : cell_;
  }
  ssize_t numberOfCellsInTableView(TableView*) override { return count_; }

  TableViewCell* tableCellAtIndex(TableView*, ssize_t index) override {
    TableViewCell* cell = table->dequeueCell();
    if (!cell) {
      // Counts cells really built, not rows shown. The touch message reports it, which makes
      // recycling visible.
      ++made_;
      cell = TableViewCell::create();
      ImageView* back = addNineSlice(cell, "sample_field.png", {4, 4, anchor::bottomLeft});
      back->setName("back");
      addText(cell, "", 28, {20, cell_.height / 2, anchor::left})->setName("text");
    }
    // Done for recycled cells too, since the last row they showed may have had another height.
    const Size size = tableCellSizeForIndex(table, index);
    cell->setContentSize(size);
    // Leaves a border of 4 on each side: a 540 by 70 cell gets a 532 by 62 frame.
    cell->getChildByName("back")->setContentSize(Size{size.width - 8, size.height - 8});
    static_cast<Text*>(cell->getChildByName("text"))->setString("第 " + std::to_string(index + 1) + " 行");
    return cell;
  }

  void tableCellTouched(TableView*, TableViewCell* cell) override {
    tell("点击第 " + std::to_string(cell->getIdx() + 1) + " 行，共建 " + std::to_string(made_) + " 格");
  }
  void tableCellHighlight(TableView*, TableViewCell* cell) override {
    cell->getChildByName("back")->setColor(colors::yellow);
  }
  void tableCellUnhighlight(TableView*, TableViewCell* cell) override {
    cell->getChildByName("back")->setColor(Color::white);
  }

  Size view_, cell_;
  int count_;
  bool uneven_;
  int made_ = 0;
};

const Page page("tables", "表格", [](Layout* page) {
  Layout* many = panel(page, "十万行，只建看得见的", {40, 20, 600, 960});
  Rows* rows = add(many, Rows::create({540, 740}, {540, 70}, 100000), {30, 160});
  rows->table->setVerticalFillOrder(TableView::VerticalFillOrder::topDown);
  Text* said = addText(many, "点击一行", 24, {30, 125, anchor::left}, colors::grey);
  rows->tell = [said](const std::string& text) { said->setString(text); };
  // Half of the lowest offset is the middle of the scroll range. It is read at the click, so it
  // follows the current row count.
  addButton(many, sampleButton, "中间", {30, 60, anchor::left, {160, 68}}, [table = rows->table] {
    table->setContentOffset({0, table->minContainerOffset().y / 2}, true);
  });
  addButton(many, sampleButton, "三行", {210, 60, anchor::left, {160, 68}}, [rows] { rows->setCount(3); });
  addButton(many, sampleButton, "十万行", {390, 60, anchor::left, {160, 68}}, [rows] { rows->setCount(100000); });

  Layout* uneven = panel(page, "行高不等，从下往上", {680, 340, 560, 640});
  // Of the 50 rows, 17 are high: 17 * 105 + 33 * 70 = 4095, far more than the view's 560.
  add(uneven, Rows::create({500, 560}, {500, 70}, 50, true), {30, 30});

  Layout* few = panel(page, "内容不足时停在顶部", {1280, 340, 600, 640});
  // Four rows take 280 of the 560, which leaves half the view empty.
  add(few, Rows::create({540, 560}, {540, 70}, 4), {30, 30})
      ->table->setVerticalFillOrder(TableView::VerticalFillOrder::topDown);

  Layout* across = panel(page, "横向", {680, 20, 1200, 280});
  add(across, Rows::create({1140, 180}, {200, 180}, 40), {30, 40})->table->setDirection(ScrollView::Axis::horizontal);
});

}  // namespace
