/*
 * Shows the watched game's name and time above the list of rows, and folds and unfolds the whole.
 * ObserveMenuLayout holds the content and takes its measures from the list; ObserveMenuImpl wraps
 * it, animates it and keeps the open state. A row that is done calls back into the wrapper, which
 * closes a little later.
 */
#include "ingame/menu/ObserveMenuPanel.h"

#include "core/text/Dates.h"
#include "ingame/menu/ObserveMenuRows.h"
#include "ui/focus/FocusManager.h"

static constexpr float folded = 0.001f, foldSeconds = 0.1f;

bool ObserveMenuLayout::init() {
  if (!Layout::init()) return false;
  constexpr Color green{29, 171, 35, 255};
  // Made without a parent, because its size decides that of the panel; it is added after the
  // background so as to be drawn over it.
  list_ = makeMenu(nullptr, observeMenuRows(session_));
  list_->setOnDismissFunc(onDone_);
  const auto [width, top] = list_->getContentSize();
  // The 168 above the list hold name and time. A list 600 high gives a panel of 768, with the name
  // at 706, the time at 656 and the dividing line at 605.
  setContentSize(width, top + 168);

  addNineSlice(this, "game_menu_background.png", {0, 0, anchor::bottomLeft, getContentSize()});
  addPicture(this, "gamequeue_server_icon.png", {98, top + 106});
  addPicture(this, "gamequeue_time.png", {98, top + 56});
  addPicture(this, "gamequeue_queueitem_background.png", {width / 2, top + 5, anchor::center, {width, 2}});
  add(this, list_, {0, 0, anchor::bottomLeft});
  name_ = addText(this, "", 36, {135, top + 106, anchor::left}, green)->setOneLine(width - 150);
  time_ = addText(this, "", 36, {135, top + 56, anchor::left}, green);
  // Fills both texts now; they would stay empty until the first scheduled update.
  update(0);
  scheduleUpdate(5);
  return true;
}

void ObserveMenuLayout::update(float) {
  name_->setString(session_->getGameName());
  time_->setString(hoursAndMinutesText(session_->getGameElapsedTime()));
}

void ObserveMenuLayout::takeFocus() {
  focusFirstRow(list_);
}

void ObserveMenuLayout::ResetMenuItem() {
  for (Widget* item : list_->getItems()) {
    auto* row = static_cast<GMenuItem*>(item);
    row->setMenuItemState(GMenuItem::MENU_ITEM_NORMAL);
    row->removeSubMenu();
    FocusManager::ClearFocus(row);
  }
  // Runs after the loop, when the rows have given up their focus; a widget elsewhere that has it
  // keeps it.
  if (!FocusManager::GetFocusWidget()) Widget::clearFocusHolder();
}

bool ObserveMenuImpl::init() {
  if (!Layout::init()) return false;
  // Not at once: the key that chose the row is still on its way to the eye, and would open the panel again.
  const auto closeSoon = [this] { scheduleOnce("close", 0, [this](float) { ComeBack(); }); };
  layout_ = add(this, make<ObserveMenuLayout>(session_, closeSoon), {0, 0, anchor::bottomLeft});
  const auto [width, height] = layout_->getContentSize();
  addPicture(this, "game_eye_menu.png", {0, height, anchor::bottomLeft, {width, 9}, -1});
  setContentSize(width, height + 9);
  setScale(folded);
  setVisible(false);
  return true;
}

void ObserveMenuImpl::GoOut() {
  // The state is set before the callback runs, so isOpen() already agrees with what the callback
  // is told.
  onState_(open_ = true);
  setVisible(true);
  // A fold that is still running would otherwise end by hiding the panel just opened.
  stopAllActions();
  // First a thin line grows to full width, then that line to full height, 0.1 seconds each.
  // ComeBack goes the same way backwards.
  runAction(action::sequence({action::scaleTo(foldSeconds, 1, folded), action::scaleTo(foldSeconds, 1)}));
  layout_->takeFocus();
}

void ObserveMenuImpl::ComeBack() {
  // Closed from this moment, not from the end of the animation: a key released during the 0.2
  // seconds of folding opens a new panel.
  onState_(open_ = false);
  layout_->ResetMenuItem();
  stopAllActions();
  runAction(action::sequence({action::scaleTo(foldSeconds, 1, folded), action::scaleTo(foldSeconds, folded),
                              action::call([this] { setVisible(false); })}));
}
