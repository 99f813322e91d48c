/*
 * Drives a GMenu and its sub menu by key and tap and checks focus, item states and closing. The
 * fixture builds a menu of three items, of which the middle one opens a sub menu of two. An item
 * records the last state it was told and counts its clicks, and the tests compare these with the
 * focus and with whether a menu is still on the stage.
 */
#include "ui/list/GMenu.h"

#include <gtest/gtest.h>

#include "ui/Build.h"
#include "ui/Stage.h"

namespace {

class Item : public GMenuItem {
 public:
  explicit Item(bool autoClicked = false) : autoClicked_(autoClicked) {}
  bool init() override {
    if (!GMenuItem::init()) return false;
    setContentSize(Size{300, 70});
    // Keeps only the latest state, so a test sees where an item ended up and not the steps
    // between.
    setOnMenuItemStateChangedFunc([this](MenuItemState changed) { state = changed; });
    return true;
  }
  bool getAutoClicked() override { return autoClicked_; }
  // The result tells the menu whether the item is done: true closes the whole menu, false leaves
  // it open. The sub menu is built only when there is none, so a repeated click does not replace
  // an open one.
  bool OnClicked() override {
    ++clicks;
    if (opens && !getSubMenu()) setSubMenu(opens());
    return closes;
  }

  MenuItemState state = MENU_ITEM_NORMAL;
  int clicks = 0;
  bool closes = false;
  std::function<GMenu*()> opens;

 private:
  const bool autoClicked_;
};

GMenu* makeMenu(GMenuItem* parent, const std::vector<Item*>& items) {
  GMenu* menu = GMenu::create(parent);
  menu->setContentSize(Size{300, 70 * static_cast<float>(items.size())});
  // Items go in between BeginAdd() and EndAdd(), after the size is set to 70 for each, so three
  // items make a height of 210.
  menu->BeginAdd();
  for (Item* item : items) menu->AddMenuItem(item);
  menu->EndAdd();
  return menu;
}

class GMenuTest : public testing::Test {
 protected:
  GMenuTest() {
    opener->opens = [this] {
      GMenu* inner = makeMenu(opener.get(), {first.get(), second.get()});
      // Items are 300 wide, which leaves a gap of 5 between the two menus.
      inner->setPosition(305, 0);
      return inner;
    };
    add(stage.screen.get(), menu.get(), {100, 500});
    stage.key(KEY_LEFT_CTRL);
    FocusManager::ChangeFocus(top.get());
  }

  // The order of the members matters: menu is built from top, opener and last, so they have to
  // come before it. The references also keep first and second usable after their sub menu has
  // closed.
  UiStage stage;
  RefPtr<Item> top = make<Item>(), opener = make<Item>(true), last = make<Item>();
  RefPtr<Item> first = make<Item>(), second = make<Item>();
  RefPtr<GMenu> menu = makeMenu(nullptr, {top.get(), opener.get(), last.get()});
};

TEST_F(GMenuTest, KeysGoRoundAndIntoSubMenusAndBack) {
  stage.key(KEY_UP_ARROW);
  EXPECT_TRUE(last->isFocused());
  stage.key(KEY_DOWN_ARROW);
  EXPECT_TRUE(top->isFocused());
  EXPECT_EQ(top->state, GMenuItem::MENU_ITEM_FOCUSED);

  stage.key(KEY_DOWN_ARROW);  // the focus alone opens it
  EXPECT_EQ(opener->clicks, 1);
  ASSERT_TRUE(opener->getSubMenu());
  stage.key(KEY_ENTER);
  EXPECT_TRUE(first->isFocused() || second->isFocused());
  // Enter on an item that is already open steps into the sub menu and does not click it again.
  EXPECT_EQ(opener->clicks, 1);
  EXPECT_EQ(opener->state, GMenuItem::MENU_ITEM_OPEN);
  stage.key(KEY_LEFT_ARROW);
  EXPECT_TRUE(opener->isFocused());
  EXPECT_TRUE(opener->getSubMenu());
  stage.key(KEY_DOWN_ARROW);
  // Going back left the sub menu open. It closes only when the focus moves on to another item of
  // the outer menu.
  EXPECT_FALSE(opener->getSubMenu());
  EXPECT_EQ(opener->state, GMenuItem::MENU_ITEM_NORMAL);
}

TEST_F(GMenuTest, AnItemThatIsDoneClosesTheWholeMenu) {
  stage.key(KEY_ENTER);
  EXPECT_TRUE(menu->getParent());
  stage.key(KEY_DOWN_ARROW);
  second->closes = true;
  int dismissed = 0;
  menu->setOnDismissFunc([&] { ++dismissed; });
  stage.tap(second.get());
  EXPECT_EQ(dismissed, 1);
  // With a dismiss function the menu only reports and leaves its removal to that function. Without
  // one it removes itself, as the second tap shows.
  EXPECT_TRUE(menu->getParent());
  menu->setOnDismissFunc(nullptr);
  stage.tap(second.get());
  EXPECT_FALSE(menu->getParent());
}

TEST_F(GMenuTest, HearsOfAFocusThatCameBeforeItWasOnStage) {
  Item* item = make<Item>();
  GMenu* built = makeMenu(nullptr, {item});
  FocusManager::ChangeFocus(item);
  stage.screen->addChild(built);
  // No frame runs in between, so the item must learn of its focus while the menu is being added.
  EXPECT_EQ(item->state, GMenuItem::MENU_ITEM_FOCUSED);
}

}  // namespace
