/*
 * Checks when a list calls for more rows and how the dots of its loading row change. The fixture
 * puts two rows of 100 into a view 400 high, so the list starts at its end, and counts the calls.
 */
#include "ui/list/NorvaListView.h"

#include <gtest/gtest.h>

#include "ui/Build.h"
#include "ui/Stage.h"

namespace {

class NorvaListViewTest : public testing::Test {
 protected:
  NorvaListViewTest() {
    list->SetLoadMoreCallback([this] { ++calls; });
    fill(2);
  }
  void fill(int rows) {
    for (int i = 0; i < rows; ++i) list->pushBackItem(addLayout(nullptr, {0, 0, {}, {600, 100}}));
  }

  UiStage stage;
  NorvaListView* list = add(stage.screen.get(), NorvaListView::create(), {0, 0, {}, {600, 400}});
  int calls = 0;
};

TEST_F(NorvaListViewTest, CallsForMoreAtItsEnd) {
  list->setCanLoadMore(true);
  stage.run(1.4);
  EXPECT_EQ(calls, 0);
  stage.run(0.2);  // a short list is always at its end
  EXPECT_EQ(calls, 1);
  // The two rows and the one that shows the loading.
  EXPECT_EQ(list->getItemCount(), 3);

  // One call is still unanswered, so allowing more again brings no second one. A repeated
  // LoadFinish must not take a real row away: 2 + 8 leaves 10.
  list->setCanLoadMore(true);
  stage.run(2);
  EXPECT_EQ(calls, 1);
  list->LoadFinish();
  list->LoadFinish();
  fill(8);
  EXPECT_EQ(list->getItemCount(), 10);
  stage.run(1);
  EXPECT_EQ(calls, 1);
  list->jumpToBottom();
  stage.run(0.3);
  EXPECT_EQ(calls, 2);
  EXPECT_EQ(list->getInnerContainer()->getPosition().y, 0);  // the user sees that it loads
}

TEST_F(NorvaListViewTest, DotsComeAndGo) {
  add(stage.screen.get(), LoadMoreLayout::create(), {900, 500});
  auto* text = stage.find<LoadMoreLayout>()->getChildren().back().get();
  std::string dots;
  // Adds one digit per half second, the number of dots shown at that moment.
  for (int i = 0; i < 5; ++i) {
    const std::string shown = static_cast<Text*>(text)->getString();
    dots += std::to_string(std::count(shown.begin(), shown.end(), '.'));
    stage.run(0.5);
  }
  EXPECT_EQ(dots, "33012");
}

}  // namespace
