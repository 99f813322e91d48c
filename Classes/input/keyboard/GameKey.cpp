/*
 * Turns the keys of the on-screen keyboard into key events as a PC keyboard would raise them. A
 * name leads through keyCodesOf to a list of codes, which MoniKeyDown presses in order and
 * MoniKeyUp lifts in reverse; heldCodes_ keeps them in between, so a change of mode can't leave a
 * key down. Names without codes, such as .com, are typed character by character on a click.
 */
#include "input/keyboard/GameKey.h"

#include "core/Global.h"
#include "core/text/NorvaLanguage.h"
#include "ui/Build.h"
#include "ui/focus/FocusManager.h"

namespace {

std::map<std::string, std::vector<int>> InitKeyMap() {
  std::map<std::string, std::vector<int>> map = {
      {":Esc", {KEY_ESCAPE}},
      {":Del", {KEY_DELETE}},
      {":Enter", {KEY_ENTER}},
      {"game_keyboard_key_back.png", {KEY_BACKSPACE}},
      {"game_keyboard_key_up.png", {KEY_UP_ARROW}},
      {"game_keyboard_key_down.png", {KEY_DOWN_ARROW}},
      {"game_keyboard_key_left.png", {KEY_LEFT_ARROW}},
      {"game_keyboard_key_right.png", {KEY_RIGHT_ARROW}},
  };
  const auto addKey = [&map](int code, char plain, char shifted) {
    map[{plain}] = {code};
    // Shift comes first in the list, so it is down before the key: A gives shift, then KEY_A. A
    // colon is stored as two, since a single one starts a label.
    map[shifted == ':' ? "::" : std::string{shifted}] = {KEY_LEFT_SHIFT, code};
  };
  for (char i = 0; i < 26; ++i) addKey(KEY_A + i, static_cast<char>('a' + i), static_cast<char>('A' + i));
  // The string is indexed by the digit: 1 finds the exclamation mark, 0 the closing parenthesis.
  for (char i = 0; i < 10; ++i) addKey(KEY_0 + i, static_cast<char>('0' + i), ")!@#$%^&*("[static_cast<size_t>(i)]);
  constexpr std::pair<int, const char*> punctuation[] = {
      {KEY_APOSTROPHE, "'\""}, {KEY_COMMA, ",<"},         {KEY_MINUS, "-_"}, {KEY_PERIOD, ".>"},
      {KEY_SLASH, "/?"},       {KEY_SEMICOLON, ";:"},     {KEY_EQUAL, "=+"}, {KEY_LEFT_BRACKET, "[{"},
      {KEY_BACK_SLASH, "\\|"}, {KEY_RIGHT_BRACKET, "]}"}, {KEY_GRAVE, "`~"}};
  for (const auto& [code, characters] : punctuation) addKey(code, characters[0], characters[1]);
  return map;
}

void press(const std::vector<int>& codes) {
  for (const int code : codes) sendScreenKey(code, true);
}

void lift(const std::vector<int>& codes) {
  for (auto code = codes.rbegin(); code != codes.rend(); ++code) sendScreenKey(*code, false);
}

}  // namespace

std::vector<int> keyCodesOf(const std::string& name) {
  static const auto s_KeyMap = InitKeyMap();
  // Kept out of the static map, which is built once, since this name depends on the language.
  if (name == tr("game_keyboard_key_space")) return {KEY_SPACE};
  const auto found = s_KeyMap.find(name);
  return found == s_KeyMap.end() ? std::vector<int>() : found->second;
}

void sendScreenKey(int code, bool pressed) {
  KeyEvent event(code, pressed);
  event.source = Global::NORVAKEYBOARD_NAME;
  EventDispatcher::getInstance().dispatch(event);
}

bool GameKey::init() {
  if (!Layout::init()) return false;
  setContentSize(95, 95);
  setBackgroundNineSlice(true);
  label_ = addText(this, "", 36, {47.5f, 47.5f});
  picture_ = add(this, ImageView::create(), {47.5f, 47.5f});
  UpdateDisplay(getNowNormalName());
  on(this, events::GAME_KEYBOARD_CHANGE_MODE, [this](GameKeyMode mode) {
    mode_ = mode;
    UpdateDisplay(getNowNormalName());
  });

  setFocusEnabled(true);
  setTouchEnabled(true);
  addTouchEventListener([this](Widget*, TouchPhase phase) {
    if (phase == TouchPhase::moved) return;
    // Ended and cancelled touches both count as a release.
    touched_ = phase == TouchPhase::began;
    if (touched_) FocusManager::ChangeFocus(this);
    touched_ ? MoniKeyDown() : MoniKeyUp();
    showBackground();
  });
  addClickEventListener([this](Widget*) { type(); });
  return true;
}

void GameKey::onExit() {
  touched_ = false;
  // The game would otherwise keep the key pressed once this node is gone.
  MoniKeyUp();
  Layout::onExit();
}

void GameKey::UpdateDisplay(const std::string& name) {
  const bool isPicture = name.ends_with(".png");
  picture_->setVisible(isPicture);
  label_->setVisible(!isPicture);
  if (isPicture) return picture_->loadTexture(name);
  label_->setString(name.starts_with(':') ? name.substr(1) : name);
  label_->setScale(std::min(1.f, 85 / label_->getContentSize().width));
}

void GameKey::showBackground() {
  // True for keys like Esc, which have a first name only; the digits name all three modes.
  const bool isConstant = names_[CAPITALS].empty() && names_[SYMBOLS].empty();
  setBackgroundImage(touched_ || isHighlighted() ? "game_keyboard_key_select.png"
                     : isConstant                ? "game_keyboard_key_const_normal.png"
                                                 : "game_keyboard_key_normal.png");
}

void GameKey::MoniKeyDown() {
  // Touch and gamepad can both hold the key; the second press adds nothing.
  if (!heldCodes_.empty()) return;
  heldCodes_ = keyCodesOf(getNowNormalName());
  // A copy, because a handler of these events may change heldCodes_ during the loop.
  press(std::vector(heldCodes_));
}

void GameKey::MoniKeyUp() {
  // Emptied before the events go out, so a second call lifts nothing.
  lift(std::exchange(heldCodes_, {}));
}

void GameKey::type() {
  if (!keyCodesOf(getNowNormalName()).empty()) return;
  for (const char character : getNowNormalName()) {
    const std::vector<int> codes = keyCodesOf({character});
    press(codes);
    lift(codes);
  }
}
