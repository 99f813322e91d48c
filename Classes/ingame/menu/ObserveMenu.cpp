#include "ingame/menu/ObserveMenu.h"

#include "ingame/menu/ObserveMenuPanel.h"
#include "ui/Build.h"

bool ObserveMenu::init() {
  if (!Layout::init()) return false;
  setContentSize(Size{110, 110});
  ImageView* eye = addPicture(this, "game_eye.png", {.x = 55, .y = 55, .z = 1});
  const auto showState = [eye](bool open) { eye->loadTexture(open ? "game_eye_clicked.png" : "game_eye.png"); };
  panel_ = add(this, make<ObserveMenuImpl>(session_, showState), {55, 55, anchor::topLeft});
  listenToInput();
  return true;
}

bool ObserveMenu::WhetherStarting() const {
  return panel_->isOpen();
}

void ObserveMenu::listenToInput() {
  auto* keys = KeyListener::create();
  keys->onKeyPressed = [this](int key, Event&) { lastPressed_ = key; };
  keys->onKeyReleased = [this](int key, Event&) { released(key); };
  auto* pads = ControllerListener::create();
  pads->onKeyDown = [this](Controller*, int key, Event&) { lastPressed_ = key; };
  pads->onKeyUp = [this](Controller*, int key, Event&) { released(key); };
  auto* touches = TouchListener::create();
  touches->onTouchBegan = [](const Touch&, Event&) { return true; };
  touches->onTouchEnded = [this](const Touch&, Event&) { panel_->isOpen() ? panel_->ComeBack() : panel_->GoOut(); };
  for (EventListener* listener : std::initializer_list<EventListener*>{keys, pads, touches})
    EventDispatcher::getInstance().addListener(listener, this);
}

void ObserveMenu::released(int key) {
  if (key != lastPressed_) return;
  if (!panel_->isOpen())
    panel_->GoOut();
  else if (key == KEY_BACK || key == BUTTON_B)
    panel_->ComeBack();
}
