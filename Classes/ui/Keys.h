#pragma once

// Hearing keys, whichever of keyboard, remote and gamepad they come from. The listener ends with the node.
//
//   onKey(popup, keys::back | keys::up | keys::down | keys::touchOutside, [popup] { popup->removeFromParent(); });
//   onKey(this, keys::triggers, [this](int key) { turnPage(key == AXIS_LEFT_TRIGGER ? -1 : 1); });
//   onFocusedKey(list, keys::down, [this] { return scrollOn(); });

#include <bitset>
#include <concepts>

#include "core/Base.h"

/// Some keys. One alone converts to it.
class KeySet {
 public:
  /// Stands in for a key where a finger lands and lifts beside the node, or beside the content of a dialog.
  static constexpr int TOUCH_OUTSIDE = CONTROLLER_KEY_END;

  KeySet(int key) { keys_.set(key); }
  KeySet(std::initializer_list<int> keys) {
    for (const int key : keys) keys_.set(key);
  }
  friend KeySet operator|(KeySet some, const KeySet& more) {
    some.keys_ |= more.keys_;
    return some;
  }
  bool contains(int key) const { return key >= 0 && key <= TOUCH_OUTSIDE && keys_[key]; }

 private:
  std::bitset<TOUCH_OUTSIDE + 1> keys_;
};

// The codes are numbers, whose own | would make another code of two.
inline KeySet operator|(Key a, Key b) {
  return {a, b};
}
inline KeySet operator|(Key a, ControllerKey b) {
  return {a, b};
}
inline KeySet operator|(ControllerKey a, Key b) {
  return {a, b};
}
inline KeySet operator|(ControllerKey a, ControllerKey b) {
  return {a, b};
}

namespace keys {
inline const KeySet back{KEY_BACK, BUTTON_B};
inline const KeySet enter{KEY_RETURN, KEY_KP_ENTER, KEY_DPAD_CENTER, KEY_ENTER, BUTTON_A, BUTTON_DPAD_CENTER};
inline const KeySet up{KEY_UP_ARROW, KEY_KP_UP, KEY_DPAD_UP, BUTTON_DPAD_UP};
inline const KeySet down{KEY_DOWN_ARROW, KEY_KP_DOWN, KEY_DPAD_DOWN, BUTTON_DPAD_DOWN};
inline const KeySet left{KEY_LEFT_ARROW, KEY_KP_LEFT, KEY_DPAD_LEFT, BUTTON_DPAD_LEFT};
inline const KeySet right{KEY_RIGHT_ARROW, KEY_KP_RIGHT, KEY_DPAD_RIGHT, BUTTON_DPAD_RIGHT};
inline const KeySet triggers{AXIS_LEFT_TRIGGER, AXIS_RIGHT_TRIGGER};
inline const KeySet touchOutside{KeySet::TOUCH_OUTSIDE};
}  // namespace keys

/// A function with or without the key. It has used the key, unless it returns false.
class OnKey {
 public:
  template <class F>
  requires(std::invocable<F&> || std::invocable<F&, int>) OnKey(F function)
      : function_([function = std::move(function)](int key) mutable {
          if constexpr (std::invocable<F&, int>)
            return used(function, key);
          else
            return used(function);
        }) {}
  bool operator()(int key) const { return function_(key); }

 private:
  template <class F, class... Arguments>
  static bool used(F& function, Arguments... arguments) {
    if constexpr (std::is_same_v<std::invoke_result_t<F&, Arguments...>, bool>) {
      return function(arguments...);
    } else {
      function(arguments...);
      return true;
    }
  }

  std::function<bool(int)> function_;
};

/// Calls the function when one of the keys is released that was pressed while the node was there and no dialog lay
/// above it; one that comes or goes meanwhile ends the press. What lies below doesn't get a key that was used, nor a
/// touch outside. A direction has moved the focus by then.
void onKey(Node* node, const KeySet& keys, OnKey function);
/// The same while the widget has the focus, and before that moves: a key that was used moves and clicks nothing.
void onFocusedKey(Widget* widget, const KeySet& keys, OnKey function);
/// These keys click the widget while it has the focus. Like Enter they don't repeat.
void clickOnKey(Widget* widget, const KeySet& keys);
