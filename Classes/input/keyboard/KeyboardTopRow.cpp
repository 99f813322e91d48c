#include "input/keyboard/KeyboardTopRow.h"

#include "core/text/NorvaLanguage.h"
#include "ui/Build.h"
#include "ui/focus/HeldDevice.h"

bool GameKeyboardMode::init() {
  if (!Button::init()) return false;
  constexpr Size size{250, 75};
  const std::array titles{tr("game_keyboard_mode_little"), tr("game_keyboard_mode_capital"),
                          tr("game_keyboard_mode_symbol")};
  dressButton(this, {"", "game_keyboard_mode_focus.png", ""}, titles[mode_], {.size = size});
  setContentSize(size);
  UpdateState(false);
  addClickEventListener([this](Widget*) { emit(events::GAME_KEYBOARD_CHANGE_MODE, mode_); });
  on(this, events::GAME_KEYBOARD_CHANGE_MODE, [this](GameKey::GameKeyMode mode) {
    current_ = mode;
    UpdateState(isHighlighted());
  });
  return true;
}

void GameKeyboardMode::UpdateState(bool focused) {
  const bool isCurrent = mode_ == current_;
  loadTextureNormal(isCurrent ? "game_keyboard_mode_normal_select.png" : "game_keyboard_mode_normal_noselect.png");
  setTitleColor(focused ? Color::white : isCurrent ? colors::green : keyboardGrey);
}

void GameKeyboardMode::onPressStateChangedToNormal() {
  Button::onPressStateChangedToNormal();
  if (getTitle()) UpdateState(false);
}

void GameKeyboardMode::onPressStateChangedToPressed() {
  Button::onPressStateChangedToPressed();
  UpdateState(true);
}

bool GameKeyboardMove::init() {
  if (!Button::init()) return false;
  dressButton(this, {"", "game_keyboard_uppos_select.png", ""}, "", {});
  UpdateState(false);
  on(this, events::GAME_KEYBOARD_CHANGE_POSITION, [this](bool atTop) { UpdateState(atTop); });
  return true;
}

void GameKeyboardMove::UpdateState(bool atTop) {
  loadTextureNormal(atTop ? "game_keyboard_downpos_normal.png" : "game_keyboard_uppos_normal.png");
}

bool GameKeyboardLBRB::init() {
  if (!ImageView::init()) return false;
  const auto show = [this](GameKey::GameKeyMode mode) { loadTexture(mode == last_ ? grey_ : highlight_); };
  show(GameKey::LOWER_CASE);
  on(this, events::GAME_KEYBOARD_CHANGE_MODE, show);
  showOnlyToGamepad(this);
  return true;
}
