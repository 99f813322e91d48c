/*
 * Provides the rows and lists from which the in-game menus are put together. A click runs the
 * row's action, whose result says whether the menu closes. A row that opens a menu is one whose
 * action builds the rows, hangs them at its right side and answers false.
 */
#include "ingame/menu/GameMenuItem.h"

#include "ui/Keys.h"
#include "ui/focus/FocusManager.h"

GameMenuItem* GameMenuItem::create(const std::string& title, std::function<void()> action, float width) {
  // A plain action is wrapped to answer true. With no action the click merely closes the menu.
  return make<GameMenuItem>(title, width)->setAction([action = std::move(action)] {
    if (action) action();
    return true;
  });
}

bool GameMenuItem::init() {
  if (!GMenuItem::init()) return false;
  setContentSize(Size{width_, height});
  ImageView* marker = addPicture(this, "game_menu_select.png", {0, height / 2, anchor::left, {10, height}});
  title_ = addText(this, titleText_, 36, {22, 38, anchor::left});
  setOnMenuItemStateChangedFunc([this, marker](MenuItemState state) {
    marker->setVisible(state == MENU_ITEM_OPEN);
    state == MENU_ITEM_FOCUSED ? setBackgroundColor(colors::green) : clearBackgroundColor();
  });
  // This comes after the function is registered, or the function would miss the initial state.
  setMenuItemState(MENU_ITEM_NORMAL);
  return true;
}

GameMenuItem* GameMenuItem::setAction(std::function<bool()> action) {
  action_ = std::move(action);
  return this;
}

GameMenuItem* GameMenuItem::opens(std::function<Rows()> rows, bool onFocus) {
  opensOnFocus_ = onFocus;
  return setAction([this, rows = std::move(rows)] {
    // A row whose menu is already open builds no second one.
    if (getSubMenu()) return false;
    const Rows made = rows();
    const auto [right, top] = getContentSize();
    GMenu* menu = add(nullptr, makeMenu(this, made), {right, top, anchor::topLeft});
    menu->setBackgroundImage("game_menu_background.png");
    menu->setBackgroundNineSlice(true);
    setSubMenu(menu);
    // The seats of a large room would reach below the screen.
    menu->setPositionY(top + std::max(0.f, 20 - menu->getWorldBoundingBox().y));
    // The builder must return at least one row, both for this and for makeMenu.
    setRightFocusWidget(made.front());
    return false;
  });
}

GameMenuItem* GameMenuItem::setShortcut(int key) {
  onKey(this, key, [this] { click(); });
  return this;
}

void GameMenuItem::shrinkTo(float newHeight) {
  // Children move down by half the lost height to stay centred: from 70 to 65 a text at 38 goes to
  // 35.5.
  const float lower = (getContentSize().height - newHeight) / 2;
  for (const auto& part : getChildren()) part->setPositionY(part->getPosition().y - lower);
  setContentSize(Size{width_, newHeight});
}

Text* GameMenuItem::addValue(const std::string& text) {
  // The text ends at x 600, which suits the usual width of 623; on a narrower row it would stick
  // out.
  return addText(this, text, 36, {600, 38, anchor::right});
}

void focusFirstRow(GMenu* menu) {
  FocusManager::ChangeFocus(menu->getItem(0));
}

GMenu* makeMenu(GameMenuItem* parent, const GameMenuItem::Rows& rows) {
  GMenu* menu = GMenu::create(parent);
  const auto [width, height] = rows.front()->getContentSize();
  // All rows must be as high as the first: twelve of 65 make 780.
  menu->setContentSize(Size{width, rows.size() * height});
  menu->BeginAdd();
  for (GameMenuItem* row : rows) {
    // Right leads nowhere until opens() points it at a new menu's first row. Left is closed only
    // in a top menu, which has no parent row to return to.
    row->setRightFocusWidget(Widget::INVALIDP);
    if (!parent) row->setLeftFocusWidget(Widget::INVALIDP);
    menu->AddMenuItem(row);
  }
  menu->EndAdd();
  return menu;
}
