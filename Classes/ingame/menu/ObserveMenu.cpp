/*
 * Lets a watcher open and close the panel under the eye by key, gamepad or touch. Both kinds of
 * key share lastPressed_ and act on release, through released(); a touch toggles the panel
 * directly. Each opening builds a new panel, which reports its state back through a callback that
 * changes the eye's picture.
 */
#include "ingame/menu/ObserveMenu.h"

#include "core/Global.h"
#include "core/events/Core.h"
#include "ingame/menu/ObserveMenuPanel.h"
#include "ui/Build.h"

bool ObserveMenu::init() {
  if (!Layout::init()) return false;
  setContentSize(Size{110, 110});
  eye_ = addPicture(this, "game_eye.png", {.x = 55, .y = 55, .z = 1});
  listenToInput();
  // Presses that were meant to hurry the start would lead to another game.
  on(this, events::ObserveStateFlag, [this] {
    if (Global::isWatching() && WhetherStarting()) panel_->ComeBack();
  });
  return true;
}

bool ObserveMenu::WhetherStarting() const {
  // No panel exists before the first unfold, and a folded one stays in panel_ until the next.
  return panel_ && panel_->isOpen();
}

/// With a new panel: another game, to which the watcher has switched, may have other rows.
void ObserveMenu::unfold() {
  const auto showState = [eye = eye_](bool open) { eye->loadTexture(open ? "game_eye_clicked.png" : "game_eye.png"); };
  removeChild(panel_);
  // Its top left corner lies on the middle of the eye, so the panel hangs down to the right and
  // grows out of that point.
  panel_ = add(this, make<ObserveMenuImpl>(session_, showState), {55, 55, anchor::topLeft});
  panel_->GoOut();
}

void ObserveMenu::listenToInput() {
  auto* keys = KeyListener::create();
  keys->onKeyPressed = [this](int key, Event&) { lastPressed_ = key; };
  keys->onKeyReleased = [this](int key, Event&) { released(key); };
  auto* pads = ControllerListener::create();
  pads->onKeyDown = [this](Controller*, int key, Event&) { lastPressed_ = key; };
  pads->onKeyUp = [this](Controller*, int key, Event&) { released(key); };
  auto* touches = TouchListener::create();
  // Claims the touch, without which its end would not be reported here.
  touches->onTouchBegan = [](const Touch&, Event&) { return true; };
  touches->onTouchEnded = [this](const Touch&, Event&) { WhetherStarting() ? panel_->ComeBack() : unfold(); };
  for (EventListener* listener : std::initializer_list<EventListener*>{keys, pads, touches})
    EventDispatcher::getInstance().addListener(listener, this);
}

void ObserveMenu::released(int key) {
  // With A pressed and then B, letting go of A does nothing and letting go of B counts.
  if (key != lastPressed_) return;
  // While folded, any key opens the panel, even Back or B; while open, those two close it and the
  // others are left to the rows.
  if (!WhetherStarting())
    unfold();
  else if (key == KEY_BACK || key == BUTTON_B)
    panel_->ComeBack();
}
