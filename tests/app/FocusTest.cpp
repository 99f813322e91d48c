/*
 * Opens, from the home screen, one action row for each distinct scene in the table and checks that
 * the gamepad focus shows there, then goes home and checks that the very same tile has it again.
 * The tile is held by a RefPtr, so its address can't pass to another widget in between. Screens
 * with nothing to focus are let through.
 */
#include "core/Screens.h"
#include "support/ActionRows.h"
#include "support/WholeClientTest.h"
#include "ui/focus/FocusManager.h"

namespace {

class FocusTest : public WholeClientTest {
 protected:
  FocusTest() { by = By::gamepad; }

  static bool hasFocusable() { return !FindAllWidgets(Director::getInstance().getRunningScene(), false).empty(); }
  static bool focusShows() {
    const Widget* focused = FocusManager::GetFocusWidget();
    return focused && focused->isHighlighted() &&
           Rect({}, Director::designSize).contains(focused->getWorldBoundingBox().center());
  }
};

TEST_F(FocusTest, ShowsOnEveryScreenAndIsWhereItWasOnTheWayBack) {
  ASSERT_TRUE(loggedIn());
  press(Press::down, 2);
  const RefPtr<Widget> tile = FocusManager::GetFocusWidget();
  ASSERT_TRUE(tile);

  // GameScene is in the set from the start, so no row that opens it is tried.
  std::set<std::string> seen{"GameScene"};
  for (const ActionRow& row : actionRows) {
    if (!row.opens.ends_with("Scene") || row.caller == ActionRow::pagesOnly || !seen.insert(row.opens).second) continue;
    SCOPED_TRACE(row.opens);
    ASSERT_TRUE(open(row.number, row.parametersFor(client.web.url())));
    ASSERT_TRUE(waitFor([] { return runningScreenKind() != ScreenKind::home; }));
    settle();
    EXPECT_TRUE(waitFor([] { return focusShows() || !hasFocusable(); }));
    ASSERT_TRUE(goHome());
    ASSERT_TRUE(FocusManager::GetFocusWidget() == tile.get() && focusShows());
  }
}

}  // namespace
