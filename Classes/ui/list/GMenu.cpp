/*
 * Runs nested menus that follow the focus. When the focus reaches an item, its menu announces this
 * by an event, and each item that hears it sets its own state, dropping its sub-menu unless the
 * focus is on the item or inside it. A click runs the item's action, and a true result closes the
 * menu.
 */
#include "ui/list/GMenu.h"

#include "core/NodeTools.h"
#include "core/events/Ui.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/FocusMoves.h"

namespace {

constexpr int subMenuTag = 450365;

}  // namespace

// --- Item

bool GMenuItem::init() {
  if (!Layout::init()) return false;
  setFocusEnabled(true);
  setTouchEnabled(true);
  setMenuItemState(MENU_ITEM_NORMAL);
  on(this, events::GAME_MENU_UPDATE_STATUS, [this](const Widget* focused) {
    if (focused == this) return setMenuItemState(MENU_ITEM_FOCUSED);
    if (ContainChild(this, focused)) return setMenuItemState(MENU_ITEM_OPEN);
    setMenuItemState(MENU_ITEM_NORMAL);
    removeSubMenu();
  });
  return true;
}

void GMenuItem::setSubMenu(GMenu* menu) {
  menu->setTag(subMenuTag);
  addChild(menu);
}

GMenu* GMenuItem::getSubMenu() const {
  return dynamic_cast<GMenu*>(getChildByTag(subMenuTag));
}

void GMenuItem::removeSubMenu() {
  if (GMenu* menu = getSubMenu()) removeChild(menu);
}

void GMenuItem::setMenuItemState(MenuItemState state) {
  // Calls a copy, so the handler may replace itself while it runs.
  if (const auto function = onState_) function(state);
}

// --- Menu

bool GMenu::init() {
  if (!ListView::init()) return false;
  setScrollBarEnabled(false);
  setClippingEnabled(false);
  onFocusMoved(this, [this](Widget* gained) { focusMoved(gained); });
  return true;
}

void GMenu::onEnter() {
  ListView::onEnter();
  // Off stage the menu didn't hear the focus come.
  if (Widget* holder = Widget::getFocusHolder(); holder && holder->isFocused()) focusMoved(holder);
}

void GMenu::AddMenuItem(GMenuItem* item) {
  item->addClickEventListener([this](Widget* widget) { clicked(static_cast<GMenuItem*>(widget)); });
  if (parentItem_) item->setLeftFocusWidget(parentItem_);
  pushBackItem(item);
}

void GMenu::EndAdd() {
  if (getItems().empty()) return;
  Widget *first = getItems().front(), *last = getItems().back();
  // Joins the two ends, so this has to come after the last AddMenuItem(). A single item leads to
  // itself.
  first->setUpFocusWidget(last);
  last->setDownFocusWidget(first);
}

void GMenu::focusMoved(Widget* gained) {
  if (!ContainItem(gained)) return;
  // Listeners or the action may remove the item; this reference keeps it alive until both are
  // done.
  const RefPtr<Widget> item(gained);
  emit(events::GAME_MENU_UPDATE_STATUS, gained);
  if (auto* menuItem = dynamic_cast<GMenuItem*>(gained); menuItem && menuItem->getAutoClicked()) menuItem->OnClicked();
}

void GMenu::clicked(GMenuItem* item) {
  if (item->getSubMenu() && FocusManager::getFocusMode() == FocusManager::FOCUS_MODE_KEY)
    return FocusManager::getInstance()->MoveRight();
  // The action may remove this menu, which close() still needs.
  const RefPtr<GMenu> alive(this);
  if (item->OnClicked()) close();
}

void GMenu::close() {
  GMenu* closing = this;
  if (!onDismiss_)
    if (GMenu* above = GetParentWithType<GMenu>(this, true)) closing = above;
  if (const auto function = closing->onDismiss_) return function();
  closing->removeFromParent();
}
