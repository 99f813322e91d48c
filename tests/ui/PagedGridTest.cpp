/*
 * Checks how pages are asked for, and how a grid of tiles keeps its place and its focus while
 * entries come and go. The fixture's grid has three columns and fills its items from numbers,
 * which the tests change directly. The data has to change first; pageArrived or reload then tells
 * the grid. The pages that the grid requests are collected in asked.
 */
#include "ui/list/PagedGrid.h"

#include <gmock/gmock.h>

#include "ui/Stage.h"
#include "ui/controls/LoadState.h"
#include "ui/controls/Tile.h"
#include "ui/focus/FocusManager.h"

using testing::ElementsAre;

namespace {

// While a page is under way, take gives nothing. A full page of 10 opens the way to the next; 9 is
// short and so marks the end.
TEST(Pages, AsksForEachPageOnce) {
  Pages pages(10);
  EXPECT_EQ(pages.take(), 1);
  EXPECT_EQ(pages.take(), std::nullopt);
  pages.arrived(10);
  EXPECT_EQ(pages.take(), 2);
  pages.arrived(9);
  EXPECT_EQ(pages.take(), std::nullopt);
}

// Carries its number, so that a test can tell which data an item shows.
struct Entry : Tile {
  static Entry* create() { return make<Entry>(); }
  int number = 0;
};

class PagedGridTest : public testing::Test {
 protected:
  PagedGridTest() {
    grid->setPages(12, [this](int page) { asked.push_back(page); });
    arrive(12);
  }
  void arrive(int count) {
    // Each new entry gets its own index as its number, so any mix-up of items shows.
    for (int i = 0; i < count; ++i) numbers.push_back(static_cast<int>(numbers.size()));
    grid->pageArrived(count);
  }
  /// Of the entry that has the focus; -1 when something else has it.
  static int focused() {
    const auto* entry = dynamic_cast<Entry*>(FocusManager::GetFocusWidget());
    return entry ? entry->number : -1;
  }
  float topOf(int index) { return grid->getItem(index)->getWorldBoundingBox().top(); }

  UiStage stage;
  // Has to stand before grid, whose initialiser uses it, since members are built in the order of
  // their declaration.
  std::vector<int> numbers;
  std::vector<int> asked;
  // Between two rows lies more than what remains visible of the next one.
  PagedGrid* grid = add(stage.screen.get(),
                        PagedGrid::create({.view = {1325, 870},
                                           .columns = 3,
                                           .cell = {450, 330},
                                           .item = {0, 40},
                                           .band = GridShape::Band{112, 152, 973, 942}},
                                          gridItems<Entry>(numbers,
                                                           [](Entry* entry, int number) {
                                                             entry->setContentSize(410, 290);
                                                             entry->number = number;
                                                           })),
                        {496, 112});
  Button* tab = addButton(stage.screen.get(), plainButton, "Tab", {200, 500, {}, {200, 100}});
};

TEST_F(PagedGridTest, AsksForMoreNearTheEndAndKeepsItsPlace) {
  EXPECT_THAT(asked, ElementsAre(1));
  stage.drag({900, 300}, {900, 360}, 1);
  EXPECT_THAT(asked, ElementsAre(1));
  grid->getTable()->jumpToBottom();
  EXPECT_THAT(asked, ElementsAre(1, 2));
  // Entry 9 begins the last row of the first page. The rows that arrive below it must not move it
  // on the screen.
  const float before = topOf(9);
  arrive(12);
  EXPECT_EQ(topOf(9), before);
  grid->getTable()->jumpToBottom();
  // Five is short of 12, so no page 4 is asked for. The list ends at 12 + 12 + 5 = 29 entries, the
  // last with index 28.
  arrive(5);
  grid->getTable()->jumpToBottom();
  EXPECT_THAT(asked, ElementsAre(1, 2, 3));
  EXPECT_EQ(grid->getItem<Entry>(28)->number, 28);
}

TEST_F(PagedGridTest, APageThatFailedIsAskedForAgain) {
  grid->getTable()->jumpToBottom();
  LoadState::of(grid)->failed("page", "Busy", [] {});
  EXPECT_FALSE(LoadState::of(grid)->hasFailed()) << "What is there stays";
  stage.drag({900, 300}, {900, 360}, 0.2);
  EXPECT_THAT(asked, ElementsAre(1, 2)) << "Not while the list may still be rolling";
  stage.run(1.5);
  stage.drag({900, 300}, {900, 360}, 0.2);
  EXPECT_THAT(asked, ElementsAre(1, 2, 2));
}

TEST_F(PagedGridTest, AtTheEndDownAsksAgainForAPageThatFailed) {
  stage.key(KEY_LEFT_CTRL);  // shows the focus
  // Entry 11 is the last of the first page, so giving it the focus already asks for page 2. When
  // that fails, down has no row to go to and asks again instead.
  grid->focusItem(11);
  stage.run(1);
  LoadState::of(grid)->failed("page", "Busy", [] {});
  stage.run(1.5);
  EXPECT_THAT(asked, ElementsAre(1, 2));
  stage.key(KEY_DOWN_ARROW);
  EXPECT_THAT(asked, ElementsAre(1, 2, 2));
}

TEST_F(PagedGridTest, KeysReachEveryItem) {
  arrive(12);
  grid->setNeighbours(tab);
  FocusManager::ChangeFocus(tab);
  stage.key(KEY_RIGHT_ARROW);  // the first key only shows the focus
  stage.key(KEY_RIGHT_ARROW);
  std::vector<int> way;
  // Notes the focus right after the key and compares it after the run, so a focus that slips while
  // the grid scrolls is caught.
  const auto press = [&](int key, int times) {
    for (int i = 0; i < times; ++i) {
      stage.key(key);
      way.push_back(focused());
      stage.run(i % 2 ? 0.2 : 0);  // also while the grid still scrolls
      EXPECT_EQ(way.back(), focused());
    }
  };
  press(KEY_UP_ARROW, 1);
  way.clear();
  // Each press goes one row of three further. The last row of 24 entries begins at 21, where the
  // eighth press stays.
  press(KEY_DOWN_ARROW, 8);
  EXPECT_THAT(way, ElementsAre(3, 6, 9, 12, 15, 18, 21, 21));
  way.clear();
  press(KEY_RIGHT_ARROW, 3);
  EXPECT_THAT(way, ElementsAre(22, 23, 23));
  way.clear();
  press(KEY_UP_ARROW, 8);
  EXPECT_THAT(way, ElementsAre(20, 17, 14, 11, 8, 5, 2, 2));
  stage.run(0.3);
  // The grid's lower edge at 112 plus its height of 870: the top row is flush with the upper edge.
  EXPECT_EQ(topOf(2), 982);
  way.clear();
  press(KEY_LEFT_ARROW, 3);
  // Left of entry 0 the focus leaves the grid for the tab, which focused reports as -1. From there
  // focusLast returns to entry 0.
  EXPECT_THAT(way, ElementsAre(1, 0, -1));
  EXPECT_TRUE(tab->isFocused());
  grid->focusLast();
  EXPECT_EQ(focused(), 0);
}

TEST_F(PagedGridTest, TheFocusStaysWithItsPlaceAndInSight) {
  arrive(48);
  grid->useTriggers();
  grid->focusItem(4);
  // Moves every entry one place on, so index 4, which keeps the focus, now holds number 3.
  numbers.insert(numbers.begin(), -7);
  grid->reload();
  EXPECT_EQ(focused(), 3);
  stage.pad(AXIS_RIGHT_TRIGGER);
  stage.pad(AXIS_RIGHT_TRIGGER);
  stage.run(1);
  const Widget* item = FocusManager::GetFocusWidget();
  // Index 4 lies in column 1, and paging with the trigger must keep that column.
  EXPECT_EQ(grid->getFocusedIndex() % 3, 1);
  EXPECT_TRUE(item->getWorldBoundingBox().intersects(grid->getWorldBoundingBox()));
  int holders = 0;
  // An index may have no item at the moment, hence the check before isFocused.
  for (int i = 0; i < 60; ++i) holders += grid->getItem(i) && grid->getItem(i)->isFocused();
  EXPECT_EQ(holders, 1);

  // The focused place no longer exists, so the focus falls back to the last entry left; with none
  // left, nothing has it.
  numbers.resize(2);
  grid->reload();
  EXPECT_EQ(focused(), numbers[1]);
  numbers.clear();
  grid->reload();
  EXPECT_EQ(FocusManager::GetFocusWidget(), nullptr);
}

TEST_F(PagedGridTest, WhereAnEntryCannotHaveTheFocusItsButtonHasIt) {
  std::vector<Button*> buttons;
  for (int i = 0; i < 12; ++i) {
    grid->getItem(i)->setFocusEnabled(false);
    buttons.push_back(addButton(grid->getItem(i), plainButton, "", {200, 140}));
  }
  stage.key(KEY_LEFT_CTRL);  // shows the focus
  grid->focusItem(4);
  EXPECT_TRUE(buttons[4]->isFocused());
}

TEST_F(PagedGridTest, EnterChoosesOnlyTheEntryThatItWasPressedOn) {
  std::vector<int> chosen;
  for (int i = 0; i < 12; ++i) {
    auto* entry = grid->getItem<Entry>(i);
    entry->addClickEventListener([&, entry](Widget*) { chosen.push_back(entry->number); });
  }
  stage.key(KEY_LEFT_CTRL);  // shows the focus
  grid->focusItem(4);
  // The page arrives between press and release but lies behind entry 4, so the press still counts.
  stage.keyDown(KEY_ENTER), arrive(12), stage.keyUp(KEY_ENTER);
  EXPECT_THAT(chosen, ElementsAre(4)) << "nothing but new entries behind it";
  stage.keyDown(KEY_ENTER);
  // This time another entry moves into the pressed place, so the release chooses nothing. A full
  // press afterwards chooses number 3, which now stands there.
  numbers.insert(numbers.begin(), -7);
  grid->reload();
  stage.keyUp(KEY_ENTER);
  EXPECT_THAT(chosen, ElementsAre(4));
  stage.run(0.3);
  stage.key(KEY_ENTER);
  EXPECT_THAT(chosen, ElementsAre(4, 3));
}

TEST_F(PagedGridTest, MayGoUnderTheFingerAsItAsksForMore) {
  grid->setPages(12, [this](int page) {
    // Removes the grid while its own drag is still being handled, so the grid must not rely on
    // itself after this call.
    if (page > 1) grid->removeFromParent();
  });
  grid->pageArrived(12);
  stage.drag({900, 300}, {900, 900}, 0.5);
  EXPECT_FALSE(stage.find<PagedGrid>());
}

TEST_F(PagedGridTest, TouchAndFocusLookTheSame) {
  std::string look;
  auto* tile = grid->getItem<Entry>(0);
  tile->setLook([&](bool pressed) { look += pressed ? 'P' : 'n'; });
  stage.touchDown(tile->getWorldBoundingBox().center());
  stage.touchUp();
  tile->setHighlighted(true);
  tile->setHighlighted(false);
  // The first n comes from setting the look; the touch and the highlight then add the same Pn.
  EXPECT_EQ(look, "nPnPn");
}

}  // namespace
