/*
 * Checks when a column of tabs opens a tab and when the focus goes on into the page beside it. The
 * fixture notes what the tabs report as pairs of a tab index and whether the page is entered, and
 * the tests drive the stage with focus changes, keys, taps and drags and then compare that list.
 * How long the stage runs between two steps matters, because a tab under the focus opens after a
 * rest and not at once.
 */
#include <gmock/gmock.h>

#include "ui/Stage.h"
#include "ui/focus/FocusManager.h"
#include "ui/tabs/TabColumn.h"

using testing::ElementsAre;

namespace {

class TabsTest : public testing::Test {
 protected:
  TabsTest() {
    column->getTabs()->setOnOpen([this](int tab, bool entered) { opened.emplace_back(tab, entered); });
    // This report brings no index along, so the tab that is shown at that moment is noted.
    column->getTabs()->setOnEnter([this] { opened.emplace_back(column->getTabs()->getShown(), true); });
    column->getTabs()->open(0);
    // What opening the first tab reports is dropped, so that the tests find just their own
    // openings, with tab 0 as the open one.
    opened.clear();
  }
  Button* tab(int index) { return column->getTabs()->getTab(index); }

  // Declared before the column, which is built into its screen.
  UiStage stage;
  TabColumn* column = addTabColumn(stage.screen.get(), {"One", "Two", "Three"}, {});
  std::vector<std::pair<int, bool>> opened;
};

TEST_F(TabsTest, OpensWhereTheFocusRests) {
  FocusManager::ChangeFocus(tab(1));
  // The wait starts again with a new focus: 0.5 and 0.7 seconds are 1.2 together, yet nothing
  // opens. Tab 2 follows between 0.7 and 0.9 seconds after it got the focus, and tab 1 is skipped.
  stage.run(0.5);
  FocusManager::ChangeFocus(tab(2));
  stage.run(0.7);
  EXPECT_THAT(opened, ElementsAre());
  stage.run(0.2);
  EXPECT_THAT(opened, ElementsAre(std::pair(2, false)));
  EXPECT_EQ(tab(2)->getTitleColor(), colors::green);
  EXPECT_EQ(tab(0)->getTitleColor(), colors::darkGrey);

  // On its way out of the column the focus opens nothing.
  FocusManager::ChangeFocus(tab(1));
  FocusManager::ChangeFocus(addButton(stage.screen.get(), plainButton, "In the page", {1000, 500}));
  stage.run(2);
  EXPECT_EQ(opened.size(), 1u);
}

TEST_F(TabsTest, TheKeyIntoThePageOpensTheTabThatItLeaves) {
  Button* inPage = addButton(stage.screen.get(), plainButton, "In the page", {1000, 500});
  stage.key(KEY_LEFT_CTRL);  // shows the focus
  FocusManager::ChangeFocus(tab(1));
  stage.key(KEY_RIGHT_ARROW);
  EXPECT_THAT(opened, ElementsAre(std::pair(1, true)));
  // The second press moves the focus into the page and must not report the opening again.
  stage.key(KEY_RIGHT_ARROW);
  EXPECT_TRUE(inPage->isFocused());
  EXPECT_EQ(opened.size(), 1u);
}

TEST_F(TabsTest, AClickOpensAtOnceAndLeadsIntoThePage) {
  stage.tap(tab(1));
  stage.tap(tab(1));
  EXPECT_THAT(opened, ElementsAre(std::pair(1, true), std::pair(1, true)));
}

TEST_F(TabsTest, AFingerThatMovesSlowlyOpensNothing) {
  const Point start = tab(1)->getWorldBoundingBox().center();
  stage.touchDown(start);
  // The finger drifts 50 units within a second, longer than a resting focus needs to open a tab.
  for (int i = 1; i <= 10; ++i) stage.run(0.1f), stage.touchMove(start + Point{0, 5.f * i});
  EXPECT_THAT(opened, ElementsAre());
  stage.touchUp();
}

TEST_F(TabsTest, PagesShowWithTheirTabs) {
  Tabs* tabs = add(stage.screen.get(), Tabs::create(), {});
  std::vector<Node*> pages;
  for (const float x : {600.f, 900.f, 1200.f})
    tabs->addTab(addButton(stage.screen.get(), plainButton, "", {x, 900}),
                 pages.emplace_back(addLayout(stage.screen.get(), {})));
  tabs->open(0);
  tabs->open(2, true);
  EXPECT_TRUE(tabs->getTab(2)->isFocused());
  EXPECT_FALSE(pages[0]->isVisible() || pages[1]->isVisible());
  EXPECT_TRUE(pages[2]->isVisible());
}

TEST_F(TabsTest, BackLeadsFromThePageToItsTabFirst) {
  FocusManager::ChangeFocus(addButton(stage.screen.get(), plainButton, "In the page", {1000, 500}));
  EXPECT_FALSE(column->takeFocusBack()) << "not for a finger";
  stage.key(KEY_LEFT_CTRL);
  EXPECT_TRUE(column->takeFocusBack());
  EXPECT_TRUE(tab(0)->isFocused());
  EXPECT_FALSE(column->takeFocusBack());
}

TEST_F(TabsTest, FromThePageTheFocusReturnsToItsTabWhicheverIsNearest) {
  stage.key(KEY_LEFT_CTRL);
  // At the height of the last tab, while the open one is still tab 0, so going by distance alone
  // would choose wrongly.
  const Point besideTheLast{1000, tab(2)->getWorldBoundingBox().center().y};
  FocusManager::ChangeFocus(
      addButton(stage.screen.get(), plainButton, "In the page", {besideTheLast.x, besideTheLast.y}));
  stage.key(KEY_LEFT_ARROW);
  EXPECT_TRUE(tab(0)->isFocused());
}

}  // namespace
