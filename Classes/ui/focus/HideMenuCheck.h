#pragma once

#include "core/Base.h"

/// An access code, and as much of it as was entered.
struct HideMenuDetector {
  /// Numbers with commas between them; another count of them is no code.
  void load(const std::string& setting, size_t length);
  void enter(int value);

  std::vector<int> code, history;
};
using HideMenuCheckKeyboard = HideMenuDetector;
using HideMenuCheckTouch = HideMenuDetector;

/// Testers open the hidden menu with an access code, from any screen: keys, gamepad buttons, or taps in the corners of
/// the screen. The codes are settings of the build; a kind of input without one doesn't open it.
class HideMenuCheck {
 public:
  enum Corner { CORNER_NONE = 0, CORNER_TOP_LEFT, CORNER_TOP_RIGHT, CORNER_BOTTOM_LEFT, CORNER_BOTTOM_RIGHT };
  static Corner cornerAt(Point point);

  /// From "HideMenuKeyboardCode", "HideMenuControllerCode" and "HideMenuTouchCode".
  void loadCodes();

  void keyReleased(int key);
  void controllerKeyUp(int key);
  void touchBegan(Point point);

 private:
  HideMenuCheckKeyboard keyboard_;
  HideMenuDetector controller_;
  HideMenuCheckTouch touch_;
};
inline HideMenuCheck gHideMenuCheck;

/// Adds the value to what was entered; true when the code is complete. After a wrong one the history is this value.
bool HideMenuCheckFunc(const std::vector<int>& code, std::vector<int>& history, int value);
