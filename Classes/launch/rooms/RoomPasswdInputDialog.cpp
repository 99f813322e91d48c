/*
 * Lets the user put a password together from a few symbols and hands it to whoever opened the
 * dialog. Tiles, gamepad buttons and letter keys all end in type(), which extends password_;
 * updatePasswd() then redraws the slots from that string. Confirming only sets confirmed_ and
 * dismisses, so the result leaves through the dismiss listener on that way out as on the others.
 */
#include "launch/rooms/RoomPasswdInputDialog.h"

#include "core/text/NorvaLanguage.h"
#include "launch/rooms/Rooms.h"
#include "ui/Keys.h"
#include "ui/controls/Tile.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"

namespace {
struct Symbol {
  char letter;
  Key key;
  ControllerKey button;
  const char* picture;
};
constexpr Symbol symbols[] = {
    {'A', KEY_A, BUTTON_A, "room_a_passwd.png"},
    {'B', KEY_B, BUTTON_B, "room_b_passwd.png"},
    {'X', KEY_X, BUTTON_X, "room_x_passwd.png"},
    {'Y', KEY_Y, BUTTON_Y, "room_y_passwd.png"},
};
}  // namespace

bool RoomPasswdInputDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addFrame(this, {1100, 735}, tr("room_passwd_input"));
  // Here B is a letter. It closes the dialog only where it types nothing, and never as part of a combination.
  setDismissOnControllerKey(std::set<int>());
  onKey(this, BUTTON_B, [this] { dismiss(); });

  Button* field =
      addButton(panel, {"room_passwd_background.png", "room_passwd_focus_background.png", ""}, "", {340, 500});
  float x = 160;
  // x grows before it is used: the slots lie at 220, 280, 340, 400 and 460, centred on the field
  // at 340.
  for (ImageView*& slot : slots_) slot = addPicture(panel, "", {x += 60, 500});
  x = 90;
  for (const Symbol& symbol : symbols) {
    const auto typeIt = [this, letter = symbol.letter] { type(letter); };
    // A TV remote has only these.
    Tile* button = add(panel, Tile::create(), {x += 100, 305, anchor::center, {92, 92}});
    addPicture(button, symbolButtonPicture(symbol.letter), {46, 46});
    Node* frame = addNineSlice(button, "selected_frame_no_content.png", {46, 46, anchor::center, {92, 92}});
    button->setLook([frame](bool pressed) { frame->setVisible(pressed); });
    button->setName(std::string(1, symbol.letter));
    button->addClickEventListener(OnClick(typeIt));
    onFocusedKey(field, symbol.key | symbol.button, typeIt);
  }
  addButton(panel, plainButton, tr("room_passwd_clear"), {850, 500}, [this] {
    password_.clear();
    updatePasswd();
  });
  confirm_ = addButton(panel, plainButton, confirmTitle_, {850, 305}, [this] {
    confirmed_ = true;
    dismiss();
  });
  for (const auto& [hint, y] :
       {std::pair("room_passwd_input_tips1", 155.f), std::pair("room_passwd_input_tips2", 105.f)}) {
    addPicture(panel, "played_timeline_current_point.png", {300, y});
    addText(panel, tr(hint), 36, {320, y, anchor::left}, colors::grey);
  }

  setOnDismissListener([this](Dialog*) {
    // Emptying onComplete_ before the call keeps a second run from reporting again. Without
    // confirmation the password typed so far is still passed, so the receiver must look at
    // confirmed.
    if (const OnComplete onComplete = std::exchange(onComplete_, nullptr)) onComplete(confirmed_, password_);
    return true;
  });
  updatePasswd();
  // Must follow updatePasswd(), which moves the focus to confirm_ if the dialog was opened with a
  // full password.
  FocusManager::ChangeFocus(field);
  return true;
}

void RoomPasswdInputDialog::type(char symbol) {
  // A symbol beyond the last slot is dropped.
  if (password_.size() < slots_.size()) password_ += symbol;
  updatePasswd();
}

void RoomPasswdInputDialog::updatePasswd() {
  for (size_t i = 0; i < slots_.size(); ++i) {
    // The blank matches no symbol, so the search ends at std::end. With "AB" the first two slots
    // show their letters and the other three the empty picture.
    const Symbol* symbol = std::ranges::find(symbols, i < password_.size() ? password_[i] : ' ', &Symbol::letter);
    slots_[i]->loadTexture(symbol == std::end(symbols) ? "room_null_passwd.png" : symbol->picture);
  }
  if (password_.size() >= slots_.size()) FocusManager::ChangeFocus(confirm_);
}
