/*
 * Lays the keyboard over the game as a dialog and drives it from touch, remote and gamepad. Mode
 * changes go out as an event that comes back to this class and to the keys, which keeps mode_ and
 * the labels in step. Enter presses the focused GameKey and X on the pad holds backspace; heldKey_
 * and backspaceHeld_ remember what is down until it is released or cancelled, or the keyboard is
 * hidden. The session hears when the keyboard appears and when it is dismissed, and its view stack
 * decides whether it is shown.
 */
#include "input/keyboard/GameKeyboard.h"

#include <limits>

#include "core/OnScreenKeys.h"
#include "core/events/Stream.h"
#include "core/text/NorvaLanguage.h"
#include "input/keyboard/KeyboardTopRow.h"
#include "stream/GameSceneParam.h"
#include "ui/Build.h"
#include "ui/Keys.h"
#include "ui/focus/HeldDevice.h"

namespace {

// keyNames must fill three whole rows of this length, 45 names, because linkFocus computes the
// neighbours from it.
constexpr size_t rowLength = 15;
constexpr float topRow = 485;

std::vector<GameKey::Names> keyNames() {
  // clang-format off
  return {
      {"q", "Q", "`"}, {"w", "W", "~"}, {"e", "E", "^"}, {"r", "R", "_"}, {"t", "T", "("}, {"y", "Y", ")"},
      {"u", "U", "::"}, {"i", "I", ";"}, {"o", "O", "\""}, {"p", "P", "@"}, {"game_keyboard_key_back.png"},
      {"1", "1", "+"}, {"2", "2", "-"}, {"3", "3", "*"}, {":Esc"},

      {"a", "A", "$"}, {"s", "S", "#"}, {"d", "D", "\\"}, {"f", "F", "|"}, {"g", "G", "["}, {"h", "H", "]"},
      {"j", "J", ","}, {"k", "K", "."}, {"l", "L", "'"}, {"game_keyboard_key_up.png"}, {":Del"},
      {"4", "4", "/"}, {"5", "5", "="}, {"6", "6", "%"}, {":Enter"},

      {tr("game_keyboard_key_space")}, {"z", "Z", "&"}, {"x", "X", "{"}, {"c", "C", "}"}, {"v", "V", "<"},
      {"b", "B", ">"}, {"n", "N", "?"}, {"m", "M", "!"},
      {"game_keyboard_key_left.png"}, {"game_keyboard_key_down.png"}, {"game_keyboard_key_right.png"},
      {"7", "7", ".com"}, {"8", "8", ".cn"}, {"9", "9", ".net"}, {"0", "0", "www."},
  };
  // clang-format on
}

}  // namespace

bool GameKeyboard::init() {
  if (!Dialog::init()) return false;
  setDismissOnBackKey(false);
  setOnDismissListener([this](Dialog*) {
    session_->setVirtualKeyboardVisible(false);
    return true;
  });
  panel_ = addLayout(nullptr, {0, 0, {}, {1920, 550}});
  panel_->setBackgroundImage("game_keyboard_background.png");
  panel_->setBackgroundNineSlice(true);
  setContentNode(panel_);
  add(nullptr, panel_, {0, 0, anchor::bottomLeft});

  // linkFocus below needs both the top row and the keys in place.
  addTopRow();
  addKeys();
  hint_ = addLayout(panel_, {960, 50});
  showOnlyToGamepad(addText(hint_, tr("game_keyboard_tips"), 36, {0, 0}, keyboardGrey));
  linkFocus();
  on(this, events::GAME_KEYBOARD_CHANGE_MODE, [this](GameKey::GameKeyMode mode) { mode_ = mode; });
  listenToKeysAndPads();
  on(this, events::InputViewStackVisible, [this] { followInputViews(); });
  return true;
}

void GameKeyboard::onEnter() {
  Dialog::onEnter();
  session_->setVirtualKeyboardVisible(true);
}

void GameKeyboard::onExit() {
  // No GameKey holds this backspace, so no key's own onExit would lift it.
  holdBackspace(false);
  Dialog::onExit();
}

/// A dialog takes all input, also while it is hidden: then it lies below what is played instead.
void GameKeyboard::followInputViews() {
  const bool isOnTop = session_->getInputViewVisible(GameSceneParam::VIRTUAL_KEYBOARD);
  if (isOnTop == isVisible()) return;
  // Saved only on the way out of sight: while hidden the order is the minimum set below, and
  // keeping that would leave the keyboard at the bottom.
  if (!isOnTop) shownZOrder_ = getLocalZOrder();
  setLocalZOrder(isOnTop ? shownZOrder_ : std::numeric_limits<int>::min());
  setDismissOnTouchOutside(isOnTop);
  setVisible(isOnTop);
  // Whatever is held must be lifted here, since padKeyReleased ignores releases while the keyboard
  // is hidden.
  releaseHeld();
  holdBackspace(false);
}

void GameKeyboard::addTopRow() {
  add(panel_, make<GameKeyboardLBRB>(GameKey::LOWER_CASE, "game_key_lb_highlight.png", "game_key_lb_gray.png"),
      {175, topRow});
  // The mode is also the place: x is 360, 680 and 1000.
  for (const auto mode : {GameKey::LOWER_CASE, GameKey::CAPITALS, GameKey::SYMBOLS})
    modeKeys_.push_back(add(panel_, make<GameKeyboardMode>(mode), {360 + 320.f * static_cast<int>(mode), topRow}));
  add(panel_, make<GameKeyboardLBRB>(GameKey::SYMBOLS, "game_key_rb_highlight.png", "game_key_rb_gray.png"),
      {1185, topRow});
  move_ = add(panel_, make<GameKeyboardMove>(), {1600, topRow});
  move_->addClickEventListener([this](Widget*) { MovePosition(); });
  close_ = addButton(panel_, {"game_keyboard_close_normal.png", "game_keyboard_close_select.png", ""}, "",
                     {1730, topRow}, [this] { dismiss(); });
}

void GameKeyboard::addKeys() {
  for (const GameKey::Names& names : keyNames()) {
    // Key 17 comes to column 2 of row 1, at x 400 and y 260.
    const size_t column = keys_.size() % rowLength, row = keys_.size() / rowLength;
    keys_.push_back(add(panel_, GameKey::create(names), {180 + 110.f * column, 370 - 110.f * row, anchor::center}));
  }
}

/// The rows are rings, and so are the columns.
void GameKeyboard::linkFocus() {
  for (size_t first = 0; first < keys_.size(); first += rowLength) {
    keys_[first]->setLeftFocusWidget(keys_[first + rowLength - 1]);
    keys_[first + rowLength - 1]->setRightFocusWidget(keys_[first]);
  }
  for (size_t column = 0; column < rowLength; ++column) {
    // Up leaves the first row for the first mode key; from the top row it goes on to the last row.
    keys_[column]->setUpFocusWidget(modeKeys_.front());
    keys_[2 * rowLength + column]->setDownFocusWidget(keys_[column]);
  }
  const std::pair<Widget*, const char*> keysAbove[] = {
      {modeKeys_[0], "x"}, {modeKeys_[1], "b"}, {modeKeys_[2], "m"}, {move_, "9"}, {close_, "0"}};
  for (const auto& [widget, name] : keysAbove) {
    // Each name must be that of a key in its first mode, since the result of find is dereferenced
    // at once.
    widget->setUpFocusWidget(*std::ranges::find(keys_, name, &GameKey::getNowNormalName));
    widget->setDownFocusWidget(keys_.front());
  }
  modeKeys_.front()->setLeftFocusWidget(Widget::INVALIDP);
}

void GameKeyboard::turnPage(int step) {
  // The modes don't wrap: a step of -1 from LOWER_CASE gives -1 and is dropped, as is a step of 1
  // from SYMBOLS.
  if (const int mode = mode_ + step; mode >= GameKey::LOWER_CASE && mode <= GameKey::SYMBOLS)
    emit(events::GAME_KEYBOARD_CHANGE_MODE, static_cast<GameKey::GameKeyMode>(mode));
}

void GameKeyboard::MovePosition() {
  atTop_ = !atTop_;
  // The panel hangs by its top edge at 1080 or stands with its bottom edge at 0.
  add(nullptr, panel_, atTop_ ? Place{0, 1080, anchor::topLeft} : Place{0, 0, anchor::bottomLeft});
  hint_->setVisible(!atTop_);
  emit(events::GAME_KEYBOARD_CHANGE_POSITION, atTop_);
}

// --- Remote and gamepad

void GameKeyboard::listenToKeysAndPads() {
  const auto isEnter = [](int key, const Event& event) {
    // The on-screen Enter raises a key event too; taken for the remote's, it would press the
    // focused key.
    return keys::enter.contains(key) && !isFromScreenKeyboard(event);
  };
  auto* remote = KeyListener::create();
  remote->onKeyPressed = [=, this](int key, Event& event) { isEnter(key, event) ? pressFocused() : void(); };
  remote->onKeyReleased = [=, this](int key, Event& event) { isEnter(key, event) ? releaseHeld() : void(); };
  remote->onKeyCancelled = [this](int, Event&) { releaseHeld(); };
  setOnKeyListener(remote);

  auto* pads = ControllerListener::create();
  pads->onKeyDown = [this](Controller*, int key, Event&) {
    if (keys::enter.contains(key)) pressFocused();
    if (key == BUTTON_X && isVisible()) holdBackspace(true);
  };
  pads->onKeyUp = [this](Controller*, int key, Event&) { padKeyReleased(key); };
  pads->onKeyCancelled = [this](Controller*, int, Event&) {
    releaseHeld();
    holdBackspace(false);
  };
  setOnControllerListener(pads);
}

// Paging, moving and closing act on release, so holding a button does them once.
void GameKeyboard::padKeyReleased(int key) {
  if (!isVisible()) return;
  if (keys::enter.contains(key)) releaseHeld();
  if (key == BUTTON_X) holdBackspace(false);
  if (key == BUTTON_Y) MovePosition();
  if (key == BUTTON_LEFT_SHOULDER) turnPage(-1);
  if (key == BUTTON_RIGHT_SHOULDER) turnPage(1);
  if (key == BUTTON_B) dismiss();
}

void GameKeyboard::pressFocused() {
  const auto focused = std::ranges::find_if(keys_, &Widget::isFocused);
  // While one key is held, a further press of enter changes nothing, so heldKey_ can't be
  // overwritten before it is lifted.
  if (heldKey_ || focused == keys_.end() || !isVisible()) return;
  heldKey_ = *focused;
  heldKey_->MoniKeyDown();
}

void GameKeyboard::releaseHeld() {
  // Lifts the key that was pressed, even if the focus has moved on.
  if (heldKey_) std::exchange(heldKey_, nullptr)->MoniKeyUp();
}

void GameKeyboard::holdBackspace(bool held) {
  // Sends only changes, so releasing what isn't held raises no event.
  if (std::exchange(backspaceHeld_, held) != held) sendScreenKey(KEY_BACKSPACE, held);
}
