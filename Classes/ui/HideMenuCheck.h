#pragma once

#include "core/Base.h"

/// Testers open the hidden menu with an access code, from any screen: keys, gamepad buttons, or taps in the corners of
/// the screen. The codes are settings of the build; a kind of input without one doesn't open it.
class HideMenuCheck {
 public:
  enum Corner { CORNER_NONE = 0, CORNER_TOP_LEFT, CORNER_TOP_RIGHT, CORNER_BOTTOM_LEFT, CORNER_BOTTOM_RIGHT };
  static Corner cornerAt(Point point);

  /// Numbers with commas between them, from "HideMenuKeyboardCode", "HideMenuControllerCode" and "HideMenuTouchCode".
  void loadCodes();

  void keyReleased(int key);
  void controllerKeyUp(int key);
  void touchBegan(Point point);

 private:
  struct Detector {
    size_t length;
    std::vector<int> code, history;

    void load(const std::string& setting);
    void enter(int value);
  };
  Detector keyboard_{11, {}, {}}, controller_{11, {}, {}}, touch_{20, {}, {}};
};
inline HideMenuCheck gHideMenuCheck;

/// Adds the value to what was entered; true when the code is complete. After a wrong one the history is this value.
bool HideMenuCheckFunc(const std::vector<int>& code, std::vector<int>& history, int value);
