// Lists and grids from their first entry to their last and back, with one kind of input alone.

#include <gmock/gmock.h>

#include "ui/Stage.h"
#include "ui/controls/Tile.h"
#include "ui/list/Galleries.h"
#include "ui/list/NorvaListView.h"
#include "ui/list/PagedGrid.h"

using testing::ElementsAre;

namespace {

enum Input { touch, remote, gamepad };

// Runs each test for touch, remote and gamepad. move() and choose() turn the parameter into a
// drag, a key or a pad button, so the tests themselves name no device.
class ListWalkTest : public testing::TestWithParam<Input> {
 protected:
  void press(int key, int button) { GetParam() == remote ? stage.key(key) : stage.pad(button); }
  void move(bool down) {
    // A drag upward by 100 brings later entries into view, as the Down key does.
    if (GetParam() == touch)
      stage.drag(view.center(), view.center() + Point{0, down ? 100.f : -100.f}, 1);
    else
      down ? press(KEY_DOWN_ARROW, BUTTON_DPAD_DOWN) : press(KEY_UP_ARROW, BUTTON_DPAD_UP);
    // Lets the movement come to rest before positions and focus are read again.
    stage.run(1.6);
  }
  /// Moves until the entry of this number is in view, for keys also has the focus, and chooses it.
  void choose(int number, bool down) {
    // Gives up after 60 moves without choosing, which then shows as a number missing from chosen.
    for (int moves = 0; moves < 60; ++moves) {
      auto* entry = static_cast<Widget*>(stage.findByName(std::to_string(number)));
      // An entry that isn't there yet gets an empty box, whose y of 0 fails the check below, so a
      // null entry is not used.
      const Rect box = entry ? entry->getWorldBoundingBox() : Rect();
      if (box.y >= view.y && box.top() <= view.top()) {
        if (GetParam() == touch) return stage.tap(entry);
        if (entry->isFocused()) return press(KEY_ENTER, BUTTON_A);
      }
      move(down);
    }
  }
  void fill(Widget* entry, int number) {
    entry->setContentSize(280, 150);
    entry->setName(std::to_string(number));
    entry->addClickEventListener([=, this](Widget*) { chosen.push_back(number); });
  }

  const Rect view{200, 200, 900, 500};
  const Place place{view.x, view.y, anchor::bottomLeft, view.size()};
  UiStage stage;
  std::vector<int> chosen;
};

TEST_P(ListWalkTest, AGridOfPages) {
  int count = 0;
  PagedGrid* grid = add(stage.screen.get(),
                        PagedGrid::create({.view = view.size(), .columns = 3, .cell = {300, 200}, .item = {10, 25}},
                                          {[&] { return count; }, [] { return Tile::create(); },
                                           [this](Widget* entry, int index) { fill(entry, index); }}),
                        place);
  grid->setPages(12, [&](int page) {
    // page is gone when the reply comes, so its entries are worked out now: 12 each for pages 1
    // and 2, then 1, which makes 25. The count is raised before pageArrived(), since the grid asks
    // for it through the first callback.
    grid->scheduleOnce("reply", 0.2f, [&, entries = page < 3 ? 12 : 1](float) {
      count += entries;
      grid->pageArrived(entries);
    });
  });
  stage.run(0.3);
  addButton(stage.screen.get(), plainButton, "", {950, 100, {}, {200, 100}});  // nearer than the last entry
  // Starts in the last column, while entry 24 lies in the first, so the way down has to change
  // columns at the end.
  grid->focusItem(2);
  choose(24, true);  // alone in its row
  choose(0, false);
  EXPECT_THAT(chosen, ElementsAre(24, 0));
}

TEST_P(ListWalkTest, AListThatLoadsMore) {
  NorvaListView* list = add(stage.screen.get(), NorvaListView::create(), place);
  int count = 0;
  const auto append = [&] {
    for (int i = 0; i < 4; ++i) {
      Layout* row = addLayout(nullptr, {0, 0, {}, {view.width, 200}});
      fill(add(row, Tile::create(), {300, 25}), count++);
      list->pushBackItem(row);
    }
    list->LoadFinish();
    // Rows come four at a time: after the third batch count is 12 and loading ends.
    list->setCanLoadMore(count < 12);
  };
  list->SetLoadMoreCallback([&] { list->scheduleOnce("reply", 0.2f, [&](float) { append(); }); });
  append();
  choose(11, true);
  choose(0, false);
  EXPECT_THAT(chosen, ElementsAre(11, 0));
  EXPECT_EQ(list->getItemCount(), 12);
}

TEST_P(ListWalkTest, AGallery) {
  VerticalGallery* gallery = add(stage.screen.get(), VerticalGallery::create(), place);
  for (int i = 0; i < 4; ++i) gallery->addItem(i, addText(nullptr, "", 36, {0, 0, {}, {view.width, 200}}));
  gallery->turnWithKeysOf(gallery);
  FocusManager::ChangeFocus(gallery);
  gallery->scrollTo(0, 0.1f);
  stage.run(0.2);
  // Up leads to higher numbers here, and at both ends the gallery stays where it is instead of
  // going round.
  for (const bool down : {false, false, false, false, true, true, true, true}) {
    move(down);
    chosen.push_back(gallery->getCurItemIndex());
  }
  EXPECT_THAT(chosen, ElementsAre(1, 2, 3, 3, 2, 1, 0, 0));
}

INSTANTIATE_TEST_SUITE_P(By, ListWalkTest, testing::Values(touch, remote, gamepad), [](const auto& input) {
  return input.param == touch ? "Touch" : input.param == remote ? "Remote" : "Gamepad";
});

}  // namespace
