/*
 * Turns SDL's key events into KeyEvents for the dispatcher, or into edits of the attached text
 * field. keyDown decides which of the two gets a key and notes the outcome under its scancode.
 * keyUp releases what was noted instead of translating again, so press and release match even when
 * the layout or the field has changed in between. Characters arrive apart from the keys, through
 * textInput.
 */
#include "sdl/SdlKeyboard.h"

#include <unordered_map>

#include "event/EventDispatcher.h"
#include "event/KeyCodes.h"
#include "widget/TextField.h"

namespace engine {

namespace {

// clang-format off
const std::unordered_map<SDL_Keycode, int> keys = {
    {SDLK_PAUSE, KEY_PAUSE}, {SDLK_SCROLLLOCK, KEY_SCROLL_LOCK}, {SDLK_PRINTSCREEN, KEY_PRINT}, {SDLK_SYSREQ, KEY_SYSREQ},
    {SDLK_ESCAPE, KEY_BACK}, {SDLK_AC_BACK, KEY_BACK}, {SDLK_BACKSPACE, KEY_BACKSPACE}, {SDLK_TAB, KEY_TAB},
    {SDLK_RETURN, KEY_ENTER}, {SDLK_SPACE, KEY_SPACE}, {SDLK_CAPSLOCK, KEY_CAPS_LOCK},
    {SDLK_LSHIFT, KEY_LEFT_SHIFT}, {SDLK_RSHIFT, KEY_RIGHT_SHIFT}, {SDLK_LCTRL, KEY_LEFT_CTRL},
    {SDLK_RCTRL, KEY_RIGHT_CTRL}, {SDLK_LALT, KEY_LEFT_ALT}, {SDLK_RALT, KEY_RIGHT_ALT}, {SDLK_MODE, KEY_RIGHT_ALT},
    {SDLK_LGUI, KEY_HYPER}, {SDLK_RGUI, KEY_HYPER}, {SDLK_MENU, KEY_MENU}, {SDLK_APPLICATION, KEY_MENU},
    {SDLK_INSERT, KEY_INSERT}, {SDLK_HOME, KEY_HOME}, {SDLK_PAGEUP, KEY_PG_UP}, {SDLK_DELETE, KEY_DELETE},
    {SDLK_END, KEY_END}, {SDLK_PAGEDOWN, KEY_PG_DOWN},
    {SDLK_LEFT, KEY_LEFT_ARROW}, {SDLK_RIGHT, KEY_RIGHT_ARROW}, {SDLK_UP, KEY_UP_ARROW}, {SDLK_DOWN, KEY_DOWN_ARROW},
    {SDLK_NUMLOCKCLEAR, KEY_NUM_LOCK}, {SDLK_KP_PLUS, KEY_KP_PLUS}, {SDLK_KP_MINUS, KEY_KP_MINUS},
    {SDLK_KP_MULTIPLY, KEY_KP_MULTIPLY}, {SDLK_KP_DIVIDE, KEY_KP_DIVIDE}, {SDLK_KP_ENTER, KEY_KP_ENTER},
    {SDLK_KP_7, KEY_KP_HOME}, {SDLK_KP_8, KEY_KP_UP}, {SDLK_KP_9, KEY_KP_PG_UP}, {SDLK_KP_4, KEY_KP_LEFT},
    {SDLK_KP_5, KEY_KP_FIVE}, {SDLK_KP_6, KEY_KP_RIGHT}, {SDLK_KP_1, KEY_KP_END}, {SDLK_KP_2, KEY_KP_DOWN},
    {SDLK_KP_3, KEY_KP_PG_DOWN}, {SDLK_KP_0, KEY_KP_INSERT}, {SDLK_KP_PERIOD, KEY_KP_DELETE},
    {SDLK_QUOTE, KEY_APOSTROPHE}, {SDLK_COMMA, KEY_COMMA}, {SDLK_MINUS, KEY_MINUS}, {SDLK_PERIOD, KEY_PERIOD},
    {SDLK_SLASH, KEY_SLASH}, {SDLK_SEMICOLON, KEY_SEMICOLON}, {SDLK_EQUALS, KEY_EQUAL},
    {SDLK_LEFTBRACKET, KEY_LEFT_BRACKET}, {SDLK_BACKSLASH, KEY_BACK_SLASH}, {SDLK_RIGHTBRACKET, KEY_RIGHT_BRACKET},
    {SDLK_BACKQUOTE, KEY_GRAVE}, {SDLK_AC_SEARCH, KEY_SEARCH}, {SDLK_AUDIOPLAY, KEY_PLAY},
    {SDLK_SELECT, KEY_DPAD_CENTER},
};
// clang-format on

int keyOf(const SDL_Keysym& key) {
  // The table holds the keys without a common order. The ranges below rely on both sides counting
  // alike: SDLK_c lies 2 after SDLK_a and becomes KEY_A + 2.
  if (const auto found = keys.find(key.sym); found != keys.end()) return found->second;
  if (key.sym >= SDLK_a && key.sym <= SDLK_z) return KEY_A + (key.sym - SDLK_a);
  if (key.sym >= SDLK_0 && key.sym <= SDLK_9) return KEY_0 + (key.sym - SDLK_0);
  if (key.sym >= SDLK_F1 && key.sym <= SDLK_F12) return KEY_F1 + (key.sym - SDLK_F1);
  // Layouts without Latin letters or with digits behind shift: the key's place on the keyboard tells.
  if (key.scancode >= SDL_SCANCODE_A && key.scancode <= SDL_SCANCODE_Z) return KEY_A + (key.scancode - SDL_SCANCODE_A);
  // SDL's scancodes put 0 behind 9, so it can't share the range that starts at 1, where
  // SDL_SCANCODE_5 gives KEY_1 + 4.
  if (key.scancode == SDL_SCANCODE_0) return KEY_0;
  if (key.scancode >= SDL_SCANCODE_1 && key.scancode <= SDL_SCANCODE_9) return KEY_1 + (key.scancode - SDL_SCANCODE_1);
  return KEY_NONE;
}

// Ctrl+V inserts the clipboard; other keys go to the field as keys.
void edit(TextField& field, const SDL_Keysym& key) {
  if (key.sym != SDLK_v || !(key.mod & KMOD_CTRL)) return field.pressKey(keyOf(key));
  if (char* text = SDL_GetClipboardText()) {
    field.insertText(text);
    // SDL hands out a copy that the caller has to free.
    SDL_free(text);
  }
}

}  // namespace

void SdlKeyboard::keyDown(const SDL_KeyboardEvent& event) {
  // The client repeats keys itself. One that opened a text field doesn't type into it.
  if (const auto held = held_.find(event.keysym.scancode); held != held_.end() && held->second != KEY_NONE) return;
  // Repeats of a key that went to a field get here, since its entry is KEY_NONE, and so they
  // repeat in the field.
  if (TextField* field = TextField::getAttached()) {
    // Keeps keyUp from reporting the release of a key whose press was never dispatched.
    held_[event.keysym.scancode] = KEY_NONE;
    return edit(*field, event.keysym);
  }
  // A key still held from typing when its field went away stays silent until it is pressed anew.
  if (event.repeat) return;
  const int key = keyOf(event.keysym);
  // Noted before the dispatch: if a listener attaches a text field, the repeats of this key are
  // already recognised above.
  held_[event.keysym.scancode] = key;
  if (key == KEY_NONE) return;
  KeyEvent pressed(key, true);
  EventDispatcher::getInstance().dispatch(pressed);
}

void SdlKeyboard::keyUp(const SDL_KeyboardEvent& event) {
  // Empty when the press was never noted, as for one that came while the loop was stopped.
  const auto held = held_.extract(event.keysym.scancode);
  if (held.empty() || held.mapped() == KEY_NONE) return;
  KeyEvent released(held.mapped(), false);
  EventDispatcher::getInstance().dispatch(released);
}

void SdlKeyboard::textInput(const char* text) {
  if (TextField* field = TextField::getAttached()) field->insertText(text);
}

}  // namespace engine
