/*
 * Drives scroll, list, page and table views with simulated touches, wheel turns and time, and
 * compares where their content ends up. Vertical positions count upwards from the lower left, so
 * content taller than its view has a negative y at the top and 0 at the bottom. A view is usually
 * put on the running screen, given content, moved by code or finger, and left to settle while the
 * driver runs. The expected numbers follow from view size, content size and distance moved.
 */
#include <gmock/gmock.h>

#include <chrono>

#include "engine/Screen.h"
#include "scene/Action.h"
#include "scene/Director.h"
#include "scene/VirtualScene.h"
#include "testing/Driver.h"
#include "widget/PageView.h"
#include "widget/TableView.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::FloatNear;
using testing::IsEmpty;

// Makes a touchable widget whose position is its lower left corner, so that expected rectangles
// can be read straight from the layout. It has to be touchable for the taps and clicks in these
// tests to reach it.
Widget* box(float width, float height, const std::string& name = "") {
  auto* widget = Widget::create();
  widget->setContentSize(width, height);
  widget->setAnchorPoint(0, 0);
  widget->setTouchEnabled(true);
  widget->setName(name);
  return widget;
}

// Puts an empty scene on the Director and runs the driver once, so that views added later join a
// running scene. The screen is a plain pointer and relies on the Director to hold the scene.
class Scroll : public testing::Test {
 protected:
  Scroll() {
    screen = make<NorvaVirtualScene>();
    Director::getInstance().runWithScene(screen);
    driver.run();
  }

  template <class View>
  View* show(View* view, const Rect& place) {
    // The place is given as the lower left corner and size in screen units, which are also the
    // units of the driver's touches.
    view->setContentSize(place.size());
    view->setPosition(place.origin());
    screen->addChild(view);
    return view;
  }

  /// Names of the items that lie in the view, from the top or left.
  static std::vector<std::string> seen(const ListView& list) {
    std::vector<std::string> names;
    // Compares world rectangles, so scrolling counts. An item that merely touches the edge of the
    // view is expected not to be seen.
    const Rect view = list.getWorldBoundingBox();
    for (const Widget* item : list.getItems())
      if (item->getWorldBoundingBox().intersects(view)) names.push_back(item->getName());
    return names;
  }

  Driver driver;
  NorvaVirtualScene* screen;
};

// --- Scroll view

TEST_F(Scroll, JumpsToEndsAndPercentages) {
  auto* view = show(ScrollView::create(), {100, 100, 400, 500});
  // The content is 1000 taller than the view, so y runs from 500 - 1500 = -1000 at the top to 0 at
  // the bottom. A quarter of the way is -750.
  view->setInnerContainerSize({400, 1500});
  const auto y = [&] { return view->getInnerContainer()->getPosition().y; };
  EXPECT_EQ(y(), -1000);  // the top, before the first frame
  view->jumpToPercent(25);
  EXPECT_EQ(y(), -750);
  EXPECT_EQ(view->getScrolledPercent(), 25);
  // Percentages beyond 100 are held at the end.
  view->jumpToPercent(250);
  EXPECT_EQ(y(), 0);
  view->scrollToTop(0.5);
  driver.run(0.2);
  // An even pace would have reached only -400 after 0.2 of 0.5 seconds; the scroll must start fast
  // and slow down.
  EXPECT_THAT(y(), testing::AllOf(testing::Lt(-500), testing::Gt(-1000)));
  driver.run(0.4);
  EXPECT_EQ(y(), -1000);

  // The container is never smaller than its view, so this gives 400 by 500 and leaves nothing to
  // scroll.
  view->setInnerContainerSize({10, 10});
  EXPECT_EQ(view->getInnerContainerSize(), (Size{400, 500}));
  EXPECT_EQ(y(), 0);

  view->setDirection(ScrollView::Axis::horizontal);
  view->setInnerContainerSize({1000, 500});
  // In a horizontal view the bottom means the right end, 400 - 1000 = -600, and the top means the
  // left end.
  view->jumpToBottom();
  EXPECT_EQ(view->getInnerContainer()->getPosition(), (Point{-600, 0}));
  view->jumpToTop();
  EXPECT_EQ(view->getInnerContainer()->getPosition(), (Point{0, 0}));
}

TEST_F(Scroll, HoldsChildrenInItsContainer) {
  auto* view = show(ScrollView::create(), {0, 0, 400, 500});
  auto* child = box(10, 10, "child");
  // The child goes to the inner container, yet the view's own lookups and removal must still find
  // it there. The 7 is the tag used below.
  view->addChild(child, 3, 7);
  EXPECT_EQ(child->getParent(), view->getInnerContainer());
  EXPECT_TRUE(child->isRunning());
  EXPECT_EQ(view->getChildByTag(7), child);
  EXPECT_THAT(view->getChildren(), ElementsAre(child));
  view->removeAllChildren();
  EXPECT_THAT(view->getChildren(), IsEmpty());
}

TEST_F(Scroll, FollowsTheFingerFromAnyChildAndGlidesOn) {
  auto* view = show(ScrollView::create(), {0, 0, 400, 500});
  view->setInnerContainerSize({400, 5000});
  // The button covers the whole content, so every touch here begins on a child and the view must
  // take it over from there.
  auto* button = box(400, 5000);
  int clicks = 0;
  button->addClickEventListener([&](Widget*) { ++clicks; });
  view->addChild(button);
  const auto y = [&] { return view->getInnerContainer()->getPosition().y; };

  driver.touchDown({200, 100});
  driver.touchMove({200, 110});
  EXPECT_EQ(y(), -4500);  // not a drag yet
  driver.touchMove({200, 160});
  // Once the drag begins, the whole way from the first touch counts: -4500 + 60 = -4440, including
  // the 10 that did not move it before.
  EXPECT_EQ(y(), -4440);
  // Resting before release uses up the finger's speed, so no glide follows.
  driver.run(0.5);  // the finger rests
  driver.touchUp();
  driver.run(1);
  EXPECT_EQ(y(), -4440);

  driver.drag({200, 100}, {200, 400}, 0.1);
  const float released = y();
  driver.run(0.5);
  EXPECT_GT(y(), released + 100);
  driver.tap({200, 100});  // stops it, and means nothing else
  const float stopped = y();
  driver.run(0.5);
  EXPECT_EQ(y(), stopped);
  EXPECT_EQ(clicks, 0);
  driver.tap({200, 100});
  EXPECT_EQ(clicks, 1);

  view->setInertiaEnabled(false);
  driver.drag({200, 100}, {200, 400}, 0.1);
  // Without inertia the content moves by exactly the 300 of the drag and stays there.
  EXPECT_THAT(y(), FloatNear(stopped + 300, 0.01));
}

TEST_F(Scroll, BouncesBackFromItsEnds) {
  auto* view = show(ScrollView::create(), {0, 0, 400, 500});
  view->setInnerContainerSize({400, 1000});
  const auto y = [&] { return view->getInnerContainer()->getPosition().y; };
  driver.touchDown({200, 400});
  driver.touchMove({200, 200});
  // The top is at -500 and the finger pulls 200 past it. The content follows by less than that,
  // then returns when let go.
  EXPECT_THAT(y(), testing::AllOf(testing::Lt(-500), testing::Gt(-700)));
  driver.touchUp();
  driver.run(1);
  EXPECT_EQ(y(), -500);

  // The drag alone would bring the content to about -150; the throw carries it on to the other
  // end, where it must settle at exactly 0.
  driver.drag({200, 100}, {200, 450}, 0.05);  // thrown at the end
  driver.run(3);
  EXPECT_EQ(y(), 0);

  view->setBounceEnabled(false);
  driver.touchDown({200, 100});
  driver.touchMove({200, 400});
  EXPECT_EQ(y(), 0);
}

TEST_F(Scroll, GivesADragToTheInnerViewThatGoesItsWay) {
  auto* outer = show(ScrollView::create(), {0, 0, 1000, 1000});
  outer->setInnerContainerSize({1000, 3000});
  auto* row = ScrollView::create();
  row->setDirection(ScrollView::Axis::horizontal);
  row->setContentSize({1000, 300});
  row->setInnerContainerSize({3000, 300});
  // The outer view starts at -2000, so the row lies at 500 to 800 on the screen and the column,
  // placed at 2100, at 100 to 400. The drags below start inside one or the other.
  row->setPosition(0, 2500);
  outer->addChild(row);
  auto* column = ScrollView::create();
  column->setContentSize({1000, 300});
  column->setInnerContainerSize({1000, 900});
  column->setPosition(0, 2100);
  outer->addChild(column);
  // Without inertia each drag leaves an exact distance to compare.
  for (auto* view : {outer, row, column}) view->setInertiaEnabled(false);
  const auto at = [](ScrollView* view) { return view->getInnerContainer()->getPosition(); };

  driver.drag({500, 600}, {300, 610});
  EXPECT_EQ(at(row), (Point{-200, 0}));
  EXPECT_EQ(at(outer), (Point{0, -2000}));
  // Both the column and the outer view scroll vertically here; the inner one wins and goes from
  // -600 to -550.
  driver.drag({500, 300}, {500, 350});
  EXPECT_EQ(at(column), (Point{0, -550}));
  EXPECT_EQ(at(outer), (Point{0, -2000}));
  // This starts on the row but goes mostly upwards, so the row lets it pass to the outer view.
  driver.drag({500, 600}, {510, 700});
  EXPECT_EQ(at(outer), (Point{0, -1900}));
  EXPECT_EQ(at(row), (Point{-200, 0}));
}

TEST_F(Scroll, TurnsWithTheWheelUnderTheCursor) {
  auto* view = show(ScrollView::create(), {100, 100, 400, 500});
  view->setInnerContainerSize({400, 1000});
  const auto y = [&] { return view->getInnerContainer()->getPosition().y; };
  // The cursor is to the right of the view, which ends at x = 500, so nothing moves.
  driver.wheel({600, 200}, 1);
  EXPECT_EQ(y(), -500);
  driver.wheel({200, 200}, 1);
  EXPECT_EQ(y(), -300);
  // One step moves 200, so nine would go far beyond the end; the view stops at 0.
  driver.wheel({200, 200}, 9);
  EXPECT_EQ(y(), 0);
  view->setWheelEnabled(false);
  driver.wheel({200, 200}, -1);
  EXPECT_EQ(y(), 0);
}

TEST_F(Scroll, LetsCodeMoveItsContainer) {
  auto* view = show(ScrollView::create(), {0, 0, 400, 500});
  view->setInnerContainerSize({400, 5000});
  int heard = 0;
  view->addScrollListener([&](ScrollView*) { ++heard; });
  // Moving the container directly must tell the listeners just as a scroll by the view does.
  view->getInnerContainer()->setPosition(0, -100);
  EXPECT_EQ(heard, 1);
  view->getInnerContainer()->runAction(action::moveTo(0.2f, {0, -3000}));
  driver.run(0.5);
  EXPECT_EQ(view->getInnerContainer()->getPosition().y, -3000);

  // Content that comes while the finger scrolls doesn't shake it off.
  driver.touchDown({200, 100});
  driver.touchMove({200, 200});
  // The place is kept as a distance from the top: -2900 was 1600 below it, and with 1000 more
  // content that is -5500 + 1600 = -3900. The finger then moves on from there.
  view->setInnerContainerSize({400, 6000});
  EXPECT_EQ(view->getInnerContainer()->getPosition().y, -3900);
  driver.touchMove({200, 300});
  EXPECT_EQ(view->getInnerContainer()->getPosition().y, -3800);
}

// --- List view

TEST_F(Scroll, ListsItemsFromTheTopAndKeepsItsPlace) {
  auto* list = show(ListView::create(), {0, 0, 400, 300});
  list->setItemsMargin(10);
  for (const char* name : {"a", "b", "c", "d", "e"}) list->pushBackItem(box(200, 90, name));
  // Five items of 90 and four gaps of 10 make 490. Items of 200 are centred in the width of 400,
  // hence x = 100 below.
  EXPECT_EQ(list->getInnerContainerSize(), (Size{400, 490}));
  EXPECT_EQ(list->getItem(0)->getWorldBoundingBox(), Rect(100, 210, 200, 90));
  EXPECT_EQ(list->getItem(4)->getWorldBoundingBox(), Rect(100, -190, 200, 90));
  // The fourth item ends exactly at the lower edge, at y = 0, so it is not seen yet.
  EXPECT_THAT(seen(*list), ElementsAre("a", "b", "c"));

  list->jumpToItem(3);
  EXPECT_EQ(list->getItem(3)->getWorldBoundingBox().y, 0);
  const float top = list->getItem(1)->getWorldBoundingBox().y;
  // Adding at the end makes the content taller, but what is in view must not shift.
  list->pushBackItem(box(200, 90, "f"));
  EXPECT_EQ(list->getItem(1)->getWorldBoundingBox().y, top);
  // An item can also leave through its own parent link, and the list must notice. The index 9 does
  // not exist and removes nothing.
  list->getItem(5)->removeFromParent();
  list->removeItem(4);
  list->removeItem(9);
  EXPECT_EQ(list->getItemCount(), 4);
  EXPECT_THAT(seen(*list), ElementsAre("b", "c", "d"));

  list->insertItem(box(200, 40, "first"), 0);
  EXPECT_EQ(list->getIndex(list->getItem(0)), 0);
  EXPECT_EQ(list->getItem(0)->getName(), "first");
  list->jumpToTop();
  list->getItem(0)->setContentSize({200, 140});  // noticed with the next frame
  driver.run();
  // The view is 300 high, so below an item of 140 and a gap of 10 the next one starts at 150.
  EXPECT_EQ(list->getItem(1)->getWorldBoundingBox().top(), 150);

  list->removeAllChildren();
  EXPECT_EQ(list->getItemCount(), 0);
  EXPECT_EQ(list->getInnerContainerSize(), (Size{400, 300}));
}

TEST_F(Scroll, ListsItemsSideways) {
  auto* list = ListView::create();
  list->setDirection(ScrollView::Axis::horizontal);
  list->setAlignment(ListView::Alignment::start);
  // A negative margin makes items overlap: the second starts at 100 - 10 = 90 and the content is
  // 100 + 150 - 10 = 240 wide.
  list->setItemsMargin(-10);
  auto* centred = box(100, 100);
  // The list must place items by their rectangles, whatever their anchor point is.
  centred->setAnchorPoint(0.5, 0.5);
  list->pushBackItem(centred);
  list->pushBackItem(box(150, 50));
  // The list gets its size only after its items, so it has to lay them out again.
  show(list, {0, 0, 200, 300});
  EXPECT_EQ(list->getItem(0)->getBoundingBox(), Rect(0, 200, 100, 100));
  EXPECT_EQ(list->getItem(1)->getBoundingBox(), Rect(90, 250, 150, 50));
  EXPECT_EQ(list->getInnerContainerSize(), (Size{240, 300}));
}

TEST_F(Scroll, KnowsTheItemThatWasChosenLast) {
  auto* list = show(ListView::create(), {0, 0, 400, 300});
  for (int i = 0; i < 3; ++i) {
    list->pushBackItem(box(400, 100));
    list->getItem(i)->addChild(box(50, 50));
  }
  EXPECT_EQ(list->getSelectedIndex(), -1);
  int selected = -1;
  // The listener reads the index during the click, so the list must have recorded the choice
  // before the item's listeners run.
  list->getItem(1)->addClickEventListener([&](Widget*) { selected = list->getSelectedIndex(); });
  driver.tap({200, 150});
  EXPECT_EQ(selected, 1);
  // A click on something inside an item selects that item.
  static_cast<Widget*>(list->getItem(2)->getChildren().front().get())->click();
  EXPECT_EQ(list->getSelectedIndex(), 2);
  // Removing an earlier item moves the chosen index from 2 to 1; removing the chosen item itself
  // leaves -1.
  list->removeItem(0);
  EXPECT_EQ(list->getSelectedIndex(), 1);
  list->removeItem(1);
  EXPECT_EQ(list->getSelectedIndex(), -1);
}

TEST_F(Scroll, SnapsToItems) {
  auto* list = show(ListView::create(), {0, 0, 400, 350});
  list->setSnapping(true);
  for (int i = 0; i < 10; ++i) list->pushBackItem(box(400, 100));
  // Each drag starts where the last one settled. The content rests where an item's edge meets the
  // top or bottom of the view, which is every 50 here since 350 holds three and a half items. From
  // -650, 60 leads to -590 and back to -600; then 30 leads to -570, nearer to -550; then -80 leads
  // to -630 and back to -650.
  for (const auto& [distance, scrolled] : {std::pair{60, 50}, {30, 100}, {-80, 0}}) {
    driver.touchDown({200, 200});
    driver.touchMove({200, 200.f + static_cast<float>(distance)});
    // The finger rests so that no speed is left and distance alone decides the place.
    driver.run(1);
    driver.touchUp();
    driver.run(1);
    EXPECT_EQ(list->getInnerContainer()->getPosition().y, -650 + scrolled) << distance;
  }
}

// Counts draw calls in place of drawing. The count is shared by all instances, so a test sets it
// to zero before the frame it measures.
class Drawn : public Widget {
 public:
  static inline int count = 0;
  void draw(Canvas&, const Transform&, uint32_t) override { ++count; }
};

TEST_F(Scroll, DrawsOnlyTheItemsThatShow) {
  auto* list = show(ListView::create(), {0, 0, 400, 1000});
  for (int i = 0; i < 2000; ++i) {
    auto* item = make<Drawn>();
    item->setContentSize({400, 100});
    list->pushBackItem(item);
  }
  list->jumpToPercent(50);
  // Reset after the jump, so that only the next frame counts. Ten items of 100 fill the view; the
  // upper bound leaves room for a few at the edges but not for the other items.
  Drawn::count = 0;
  driver.run();
  EXPECT_GE(Drawn::count, 10);
  EXPECT_LE(Drawn::count, 20);
}

TEST(ScrollLook, ShowsWhatReachesOutOfAnEndWhileItHoldsTheFocus) {
  // This test reads pixels back, so it needs a driver that really renders.
  Driver driver(Driver::Renderer::offscreen);
  auto* screen = make<NorvaVirtualScene>();
  Director::getInstance().runWithScene(screen);
  auto* list = ListView::create();
  list->setContentSize({400, 300});
  list->setPosition(100, 100);
  screen->addChild(list);
  for (int i = 0; i < 6; ++i) {
    auto* frame = Layout::create();
    frame->setBackgroundColor(paints.at('G'));
    frame->setContentSize({400, 120});
    // Each frame reaches 10 beyond its item at both ends, like a focus border that would be cut
    // off at the edge of the list.
    frame->setPosition(0, -10);
    list->pushBackItem(box(400, 100));
    list->getItems().back()->addChild(frame);
  }
  const auto aboveAndBelow = [&] {
    driver.run();
    // The list covers y from 100 to 400, so these points lie 5 above and 5 below it, within reach
    // of a frame that is not cut off.
    return lettersAt(*Director::getInstance().screenshot(), {{300, 405}, {300, 95}});
  };

  EXPECT_EQ(aboveAndBelow(), "KK");
  // With the focus inside, the list lets content reach out, but only at an end it is scrolled to:
  // above at the top, below at the bottom, neither in between. The focus stays on the first item
  // throughout.
  list->getItems().front()->requestFocus();
  EXPECT_EQ(aboveAndBelow(), "GK");
  list->jumpToPercent(50);
  EXPECT_EQ(aboveAndBelow(), "KK");
  list->jumpToBottom();
  EXPECT_EQ(aboveAndBelow(), "KG");
}

// --- Page view

TEST_F(Scroll, TurnsPages) {
  auto* pages = show(PageView::create(), {0, 0, 500, 300});
  std::vector<int> turned;
  pages->addPageTurnedListener([&](PageView* view) { turned.push_back(view->getCurrentPageIndex()); });
  EXPECT_EQ(pages->getCurrentPageIndex(), -1);
  // There are no pages yet, so this must do nothing and not be remembered for the pages added
  // next.
  pages->scrollToPage(1);
  for (int i = 0; i < 4; ++i) pages->addPage(box(10, 10));
  EXPECT_EQ(pages->getCurrentPageIndex(), 0);
  // Pages are stretched to the size of the view whatever size they had, so the third one starts at
  // 2 * 500 = 1000.
  EXPECT_EQ(pages->getPage(2)->getWorldBoundingBox(), Rect(1000, 0, 500, 300));

  pages->scrollToPage(2);
  driver.run(0.5);
  EXPECT_EQ(pages->getPage(2)->getWorldBoundingBox().x, 0);
  // Only a tenth of the width, but fast enough to turn the page.
  driver.drag({400, 100}, {350, 100}, 0.05);  // a flick
  driver.run(0.5);
  EXPECT_EQ(pages->getPage(3)->getWorldBoundingBox().x, 0);
  // Twice as far as the flick, yet slow and only a fifth of the width, so the page slides back and
  // no turn is reported.
  driver.drag({100, 100}, {200, 100}, 2);  // not far enough
  driver.run(0.5);
  EXPECT_EQ(pages->getPage(3)->getWorldBoundingBox().x, 0);
  pages->setCurrentPageIndex(0);
  EXPECT_EQ(pages->getPage(0)->getWorldBoundingBox().x, 0);
  EXPECT_THAT(turned, ElementsAre(2, 3, 0));

  turned.clear();
  pages->setCurrentPageIndex(1);
  Widget* shown = pages->getPage(1);
  pages->insertPage(box(10, 10), 0);  // the same page stays in view
  EXPECT_EQ(pages->getCurrentPageIndex(), 2);
  EXPECT_EQ(shown->getWorldBoundingBox().x, 0);
  // Removing the page in view brings the one after it into its place, still at index 2.
  pages->removePage(2);
  EXPECT_EQ(pages->getPage(2)->getWorldBoundingBox().x, 0);
  pages->removeAllPages();
  EXPECT_EQ(pages->getCurrentPageIndex(), -1);
  // Inserting and removing add just one report of 2 between them, and emptying the view reports
  // nothing.
  EXPECT_THAT(turned, ElementsAre(1, 2));
}

TEST_F(Scroll, FeelsAFlickThatEndsWithinAFrame) {
  auto* pages = show(PageView::create(), {0, 0, 400, 200});
  for (int i = 0; i < 3; ++i) pages->addPage(box(400, 200));
  driver.touchDown({300, 100});
  driver.run();
  driver.touchMove({250, 100});
  // No frame runs between these moves and the release, so the speed must come from the touch
  // events themselves. The 80 moved are a fifth of the width, too little to turn the page by
  // distance.
  driver.touchMove({220, 100});
  driver.touchUp();
  driver.run(1);
  EXPECT_EQ(pages->getCurrentPageIndex(), 1);
}

// --- Table view

/// Rows of 100, with a label that says how the table used them.
class Rows : public TableViewDataSource, public TableViewDelegate {
 public:
  explicit Rows(ssize_t count) : count(count) {}
  Size cellSizeForTable(TableView*) override { return {400, 100}; }
  ssize_t numberOfCellsInTableView(TableView*) override { return count; }
  // Asks for a used cell first and makes one only when there is none, so the number made shows how
  // well the table recycles.
  TableViewCell* tableCellAtIndex(TableView* table, ssize_t) override {
    TableViewCell* cell = table->dequeueCell();
    if (cell) return cell;
    ++made;
    cell = TableViewCell::create();
    cell->addChild(Node::create());
    return cell;
  }
  void tableCellTouched(TableView*, TableViewCell* cell) override { log("touched", cell); }
  void tableCellHighlight(TableView*, TableViewCell* cell) override { log("on", cell); }
  void tableCellUnhighlight(TableView*, TableViewCell* cell) override { log("off", cell); }
  void tableCellWillRecycle(TableView*, TableViewCell*) override { ++recycled; }
  void scrollViewDidScroll(TableView*) override { ++scrolled; }

  ssize_t count;
  int made = 0, recycled = 0, scrolled = 0;
  std::vector<std::string> heard;

 private:
  // Notes the index the cell has at the moment of the call, since a reused cell gets another one
  // later.
  void log(const std::string& what, TableViewCell* cell) {
    heard.push_back(what + " " + std::to_string(cell->getIdx()));
  }
};

std::vector<int> cells(TableView* table) {
  std::vector<int> shown;
  for (const auto& cell : table->getChildren()) shown.push_back(static_cast<TableViewCell*>(cell.get())->getIdx());
  // Reused cells can be children in any order, so they are sorted by index before comparing.
  std::sort(shown.begin(), shown.end());
  return shown;
}

// The rows serve as both data source and delegate. Nothing is loaded here, so a test can choose
// what triggers the first load.
TableView* topDown(Rows& rows, Size size) {
  auto* table = TableView::create(&rows, size);
  table->setDelegate(&rows);
  table->setVerticalFillOrder(TableView::VerticalFillOrder::topDown);
  return table;
}

TEST_F(Scroll, BuildsTheCellsThatShowBeforeItIsOnStage) {
  Rows rows(8);
  auto* table = topDown(rows, {400, 350});
  ASSERT_TRUE(table->cellAtIndex(0));  // loads by itself
  // Eight rows make 800, so the top is at 350 - 800 = -450. Three and a half rows fit, and the
  // half one needs a cell too.
  EXPECT_THAT(cells(table), ElementsAre(0, 1, 2, 3));
  EXPECT_EQ(table->getContentOffset(), (Point{0, -450}));
  EXPECT_EQ(table->cellAtIndex(0)->convertToWorldSpace({0, 100}).y, 350);
  EXPECT_EQ(table->cellAtIndex(4), nullptr);

  table->setContentOffset({0, 99});
  EXPECT_EQ(table->getContentOffset().y, 0);
  EXPECT_THAT(cells(table), ElementsAre(4, 5, 6, 7));
  // The first four cells must be given back before the new rows are asked for; otherwise more than
  // four would be made.
  EXPECT_EQ(rows.made, 4);
  EXPECT_EQ(rows.recycled, 4);

  rows.count = 2;
  table->reloadData();
  EXPECT_THAT(cells(table), ElementsAre(0, 1));
  EXPECT_EQ(table->getContentOffset(), (Point{0, 150}));  // short content stays at the top
  EXPECT_EQ(table->minContainerOffset(), table->maxContainerOffset());
  rows.count = 0;
  table->reloadData();
  EXPECT_THAT(cells(table), IsEmpty());
}

TEST_F(Scroll, KeepsCellsAndPlaceWhenDataIsAppended) {
  Rows rows(8);
  auto* table = show(topDown(rows, {400, 350}), {0, 0, 400, 350});
  table->reloadData();
  // With 450 as the full way, -250 is 200 below the top, which keeps row 3 in view.
  table->setContentOffset({0, -250});  // 200 from the top
  const TableViewCell* third = table->cellAtIndex(3);
  const Rect place = third->getWorldBoundingBox();
  rows.count = 20;
  table->reloadData();
  // The very same cell stays, not an equal one, and at the same place although the content has
  // grown by 1200.
  EXPECT_EQ(table->cellAtIndex(3), third);
  EXPECT_EQ(third->getWorldBoundingBox(), place);
  rows.count = 30;
  table->getInnerContainer()->setPosition(0, 40);  // beyond the end, before the new data is loaded
  // The table still goes by the 20 rows it loaded last, so it shows the last four of those and
  // asks for none of the new ones.
  EXPECT_THAT(cells(table), ElementsAre(16, 17, 18, 19));
}

TEST_F(Scroll, TellsOfTouchedCells) {
  Rows rows(8);
  auto* table = show(topDown(rows, {400, 350}), {0, 0, 400, 350});
  driver.run();
  driver.tap({100, 300});
  driver.drag({100, 200}, {100, 260});
  // A tap lights the cell, clears it and then reports the touch. The drag starts on row 1, which
  // is lit and cleared without a touch being reported.
  EXPECT_THAT(rows.heard, ElementsAre("on 0", "off 0", "touched 0", "on 1", "off 1"));
  EXPECT_GT(table->getContentOffset().y, -450);
}

TEST_F(Scroll, ScrollsSidewaysThroughATable) {
  Rows rows(8);
  auto* table = TableView::create(&rows, {1000, 100});
  table->setDirection(ScrollView::Axis::horizontal);
  table->reloadData();
  EXPECT_THAT(cells(table), ElementsAre(0, 1, 2));
  table->setContentOffset({-900, 0});
  // The view now spans 900 to 1900 of the content: the end of row 2, all of row 3 and the start of
  // row 4. The far end is 1000 - 8 * 400 = -2200.
  EXPECT_THAT(cells(table), ElementsAre(2, 3, 4));
  EXPECT_EQ(table->minContainerOffset().x, -2200);
}

TEST_F(Scroll, ScrollsThroughManyRowsWithoutTouchingTheOthers) {
  Rows rows(100000);
  auto* table = show(topDown(rows, {400, 1000}), {0, 0, 400, 1000});
  table->reloadData();
  for (int percent = 0; percent <= 100; ++percent) {
    table->jumpToPercent(static_cast<float>(percent));
    driver.run();
  }
  // One percent is 99990, so most stops cut through rows and need 11 cells rather than 10. The
  // jumps share no rows, so staying within 12 proves that cells are reused.
  EXPECT_LE(rows.made, 12);
  EXPECT_EQ(table->getChildren().size(), 10u);
  EXPECT_TRUE(table->cellAtIndex(99999));
}

}  // namespace
}  // namespace engine
