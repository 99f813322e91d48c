#include "core/KeyTables.h"

#include "core/entries/Input.h"

namespace {

/// Engine keys from `first` to `last` and the virtual key of the first; the others follow it.
struct KeyRange {
  int first, last, virtualKey;
};

// clang-format off
constexpr KeyRange keyRanges[] = {
    {KEY_PAUSE, KEY_PAUSE, 19},
    {KEY_SCROLL_LOCK, KEY_SCROLL_LOCK, 145},
    {KEY_PRINT, KEY_PRINT, 44},
    {KEY_BACK, KEY_BACK, 27},
    {KEY_BACKSPACE, KEY_TAB, 8},
    {KEY_CAPS_LOCK, KEY_CAPS_LOCK, 20},
    {KEY_LEFT_SHIFT, KEY_RIGHT_ALT, 160},
    {KEY_HYPER, KEY_HYPER, 91},
    {KEY_INSERT, KEY_INSERT, 45},
    {KEY_HOME, KEY_HOME, 36},
    {KEY_PG_UP, KEY_PG_UP, 33},
    {KEY_DELETE, KEY_DELETE, 46},
    {KEY_END, KEY_END, 35},
    {KEY_PG_DOWN, KEY_PG_DOWN, 34},
    {KEY_LEFT_ARROW, KEY_LEFT_ARROW, 37},
    {KEY_RIGHT_ARROW, KEY_RIGHT_ARROW, 39},
    {KEY_UP_ARROW, KEY_UP_ARROW, 38},
    {KEY_DOWN_ARROW, KEY_DOWN_ARROW, 40},
    {KEY_NUM_LOCK, KEY_NUM_LOCK, 144},
    {KEY_F1, KEY_F12, 112},
    {KEY_SPACE, KEY_SPACE, 32},
    {KEY_APOSTROPHE, KEY_APOSTROPHE, 222},
    {KEY_COMMA, KEY_SLASH, 188},
    {KEY_0, KEY_9, '0'},
    {KEY_SEMICOLON, KEY_SEMICOLON, 186},
    {KEY_EQUAL, KEY_EQUAL, 187},
    {KEY_LEFT_BRACKET, KEY_RIGHT_BRACKET, 219},
    {KEY_GRAVE, KEY_GRAVE, 192},
    {KEY_A, KEY_Z, 'A'},
    {KEY_ENTER, KEY_ENTER, 13},
};

constexpr struct { int key, bit; } buttonBits[] = {
    {BUTTON_DPAD_UP, 0x0001}, {BUTTON_DPAD_DOWN, 0x0002}, {BUTTON_DPAD_LEFT, 0x0004}, {BUTTON_DPAD_RIGHT, 0x0008},
    {BUTTON_START, 0x0010}, {BUTTON_SELECT, 0x0020},
    {BUTTON_LEFT_THUMBSTICK, 0x0040}, {BUTTON_RIGHT_THUMBSTICK, 0x0080},
    {BUTTON_LEFT_SHOULDER, 0x0100}, {BUTTON_RIGHT_SHOULDER, 0x0200},
    {BUTTON_A, 0x1000}, {BUTTON_B, 0x2000}, {BUTTON_X, 0x4000}, {BUTTON_Y, 0x8000},
    {AXIS_LEFT_TRIGGER, 0x100000}, {AXIS_RIGHT_TRIGGER, 0x200000},
};
// clang-format on

}  // namespace

int EngineKey2DiriziDaraKey(int key) {
  for (const KeyRange& range : keyRanges)
    if (key >= range.first && key <= range.last) return range.virtualKey + key - range.first;
  return 0;
}

int EngineKey2DiriziDaraXinput(int key) {
  for (const auto& button : buttonBits)
    if (button.key == key) return button.bit;
  return 0;
}

std::string getDefaultVGCConfig() {
  const std::string layout = screens::serviceControllerLayout();
  return layout.empty() ? files::read("vgc/vgc-default.json").value_or("") : layout;
}
