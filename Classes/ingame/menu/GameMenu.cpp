/*
 * Slides a panel with the session's rows in from the left edge, and turns a request to close into
 * a slide out. Closing takes two passes through closeRequested: the first starts the slide and
 * refuses, and the end of the slide sets closed_ and dismisses again, which is then granted. If
 * another dialog is open, the menu goes at once without a slide.
 */
#include "ingame/menu/GameMenu.h"

#include "core/NodeTools.h"
#include "core/events/InGame.h"
#include "core/user/UserProfile.h"
#include "ingame/menu/GameMenuRows.h"
#include "lobby/speed/RegionSpeed.h"
#include "ui/focus/PressRules.h"

namespace {

constexpr Size panelSize{713, 1080};
constexpr float listHeight = 780;

Action* slide(bool in) {
  // With the anchor at the bottom left, x 0 is fully in view and x -713 is just outside the left
  // edge.
  return action::moveTo(0.35f, {in ? 0 : -panelSize.width, 0});
}

std::string regionNameOf(const GameSceneParam& session) {
  return session.WhetherRoomGame() ? session.getRegionName() : nameOfRegion(UserProfile::getSelectServer());
}

}  // namespace

bool GameMenu::init() {
  if (!Dialog::init()) return false;
  setDismissOnControllerKey(BUTTON_B);
  Node* panel = addNineSlice(nullptr, "game_menu_background.png", {0, 0, {}, panelSize});
  setContentNode(panel);
  panel->setAnchorPoint(anchor::bottomLeft);
  panel->setPosition(-panelSize.width, 0);
  addHeader(panel);

  const GameMenuItem::Rows rows = gameMenuRows(session_);
  // Twelve rows get 65 each and shrink from 70; eleven would get 70.9 and stay as they are. The
  // list is never empty, so the division holds. Shrinking must precede makeMenu, which sizes the
  // menu by its first row.
  const float room = listHeight / static_cast<float>(rows.size());
  if (room < GameMenuItem::height)  // the longest has a row too many
    for (GameMenuItem* row : rows) row->shrinkTo(room);
  GMenu* list = add(panel, makeMenu(nullptr, rows), {90, 800, anchor::topLeft});
  // A row that has opened a dialog skips this block, since the menu then goes without sliding and
  // leaves no time for a second press.
  list->setOnDismissFunc([this] {
    if (!isAnotherDialogOpen()) {  // it slides out, and a second press would pay again, also one that has begun
      noteUnaskedDialog();
      EventDispatcher::getInstance().endPresses(this);
    }
    dismiss();
  });
  focusFirstRow(list);

  on(this, events::GAME_USER_STATUS_CLICK, [this] { dismiss(); });
  // The returned value decides whether the dismissal goes ahead, so every way of closing passes
  // through the slide.
  setOnDismissListener([this](Dialog*) { return closeRequested(); });
  setOnShowListener([](Dialog*) {
    UserProfile::setNotShowGameMenuDialog(false);
    emit(events::gamescene_show_game_menu_action);
    return true;
  });
  return true;
}

void GameMenu::addHeader(Node* panel) {
  const bool mouse = session_->description().mouseAbsolute == 1;
  addPicture(panel, "game_start_icon.png", {90, 952, anchor::bottomLeft});
  addPicture(panel, mouse ? "game_keyboard_icon.png" : "game_joystick_icon.png", {90, 893, anchor::bottomLeft});
  addPicture(panel, "game_server_icon.png", {90, 834, anchor::bottomLeft});
  addPicture(panel, "game_menu_sperate.png", {90, 800, anchor::bottomLeft});
  // The texts start at x 150, so a width of 543 ends them 20 before the panel's right edge.
  constexpr float room = panelSize.width - 170;
  addText(panel, session_->getGameName(), 36, {150, 890, anchor::bottomLeft}, colors::green)->setOneLine(room);
  addText(panel, regionNameOf(*session_), 36, {150, 830, anchor::bottomLeft}, {136, 142, 152, 255})->setOneLine(room);
}

void GameMenu::onEnter() {
  Dialog::onEnter();
  // Also after another screen has covered the game, which ends every slide.
  slidingOut_ = false;
  getContentNode()->runAction(slide(true));
}

bool GameMenu::isAnotherDialogOpen() const {
  // The whole running scene is searched, and the menu itself is left out because it is a Dialog
  // too.
  bool found = false;
  FindAllNodeWithNode(
      Director::getInstance().getRunningScene(),
      [&](Node* node) { found = found || (node != this && dynamic_cast<Dialog*>(node)); }, true);
  return found;
}

bool GameMenu::closeRequested() {
  // The second pass, after the slide, doesn't send this again.
  if (!closed_) emit(events::GAME_STAANDARD_CLEAR_KEY_CODE);
  if (closed_ || isAnotherDialogOpen()) {
    session_->setGlobalMenuVisible(false);
    return true;
  }
  // Each request turns the direction round: the first slides out, one during that slide goes back
  // in. Returning false keeps the dialog alive for the movement.
  slidingOut_ = !slidingOut_;
  const auto close = [this] {
    closed_ = true;
    dismiss();
  };
  getContentNode()->runAction(slidingOut_ ? action::sequence({slide(false), action::call(close)}) : slide(true));
  return false;
}
