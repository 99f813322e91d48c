#pragma once

// What lies above the keys of the on-screen keyboard.

#include "input/keyboard/GameKey.h"

/// Switches the keyboard to its mode.
class GameKeyboardMode : public Button {
 public:
  explicit GameKeyboardMode(GameKey::GameKeyMode mode) : mode_(mode) {}
  bool init() override;

 private:
  void UpdateState(bool focused);
  void onPressStateChangedToNormal() override;
  void onPressStateChangedToPressed() override;

  const GameKey::GameKeyMode mode_;
  GameKey::GameKeyMode current_ = GameKey::LOWER_CASE;
};

/// Shows where a click would take the keyboard.
class GameKeyboardMove : public Button {
 public:
  bool init() override;

 private:
  void UpdateState(bool atTop);
};

/// A shoulder button of the gamepad; grey in the mode beyond which it can't lead.
class GameKeyboardLBRB : public ImageView {
 public:
  GameKeyboardLBRB(GameKey::GameKeyMode last, const char* highlight, const char* grey)
      : last_(last), highlight_(highlight), grey_(grey) {}
  bool init() override;

 private:
  const GameKey::GameKeyMode last_;
  const char *const highlight_, *const grey_;
};

inline constexpr Color keyboardGrey{135, 135, 135, 255};
