#pragma once

#include "core/Events.h"

/// The engine's keys that a PC keyboard presses for a key's name, in order; none for an unknown name.
std::vector<int> keyCodesOf(const std::string& name);
/// Raises a key event that dialogs and the focus let through to the game.
void sendScreenKey(int code, bool pressed);

/// A key of the on-screen keyboard. A name is a character, a picture, ":" and a label, or a text that a click types.
class GameKey : public Layout {
 public:
  enum GameKeyMode { LOWER_CASE, CAPITALS, SYMBOLS };
  /// By mode; where one is empty the first counts.
  using Names = std::array<std::string, 3>;

  static GameKey* create(const Names& names) { return make<GameKey>(names); }
  explicit GameKey(Names names) : names_(std::move(names)) {}
  bool init() override;
  void onExit() override;

  const std::string& getNowNormalName() const { return names_[names_[mode_].empty() ? LOWER_CASE : mode_]; }

  void MoniKeyDown();
  /// What was pressed, whatever has become of mode and focus since.
  void MoniKeyUp();

  void onPressStateChangedToNormal() override { showBackground(); }
  void onPressStateChangedToPressed() override { showBackground(); }

 private:
  void UpdateDisplay(const std::string& name);
  void showBackground();
  void type();

  const Names names_;
  GameKeyMode mode_ = LOWER_CASE;
  std::vector<int> heldCodes_;
  Text* label_ = nullptr;
  ImageView* picture_ = nullptr;
  bool touched_ = false;
};

namespace events {
inline constexpr EventOf<GameKey::GameKeyMode> GAME_KEYBOARD_CHANGE_MODE{"GAME_KEYBOARD_CHANGE_MODE"};
/// Whether the keyboard is at the top of the screen now.
inline constexpr EventOf<bool> GAME_KEYBOARD_CHANGE_POSITION{"GAME_KEYBOARD_CHANGE_POSITION"};
}  // namespace events
