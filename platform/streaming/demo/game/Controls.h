#pragma once

#include <array>
#include <bitset>
#include <optional>
#include <set>
#include <string>

#include "streaming/GameServerRequests.h"
#include "streaming/demo/game/Painter.h"

namespace DiriziDara::demo {

enum Control { kLeft, kUp, kDown, kRight, kFire, kShield, kBoost, kControls };

/// What a pilot wants during one frame.
struct Intent {
  Vec steer;  ///< at most 1 long
  std::bitset<kControls> held;
  std::optional<Vec> goal;  ///< to fly to, without steering
};

/// Reads gamepads, keys, mouse and fingers alike.
class Controls {
 public:
  /// False for a request that is no input.
  bool take(const GameRequest& request);
  /// A press that has ended since the last call counts too, however short it was.
  Intent nextFrame();

  /// The size of the picture, in whose pixels the cursor's places come.
  void setPictureSize(int width, int height) { picture_ = Vec(width, height); }
  /// Once the mouse has moved.
  const std::optional<Vec>& cursor() const { return cursor_; }
  /// The last few characters.
  const std::string& typed() const { return typed_; }

 private:
  void read(const game::Key& key);
  void read(const game::GamePad& pad);
  void read(const game::MouseClick& click);
  void read(const game::MousePos& way);
  void read(const game::CursorPos& to);
  void read(const game::TouchMove& move);
  void read(const game::TouchCancel&) { finger_.reset(); }
  void read(const game::Text& text);
  void read(const game::NullEvent&) {}
  Intent held() const;

  std::array<InputDev::XINPUT_GAMEPAD, 4> pads_;
  std::set<int> keys_;
  std::bitset<kControls> pressed_;
  std::optional<Vec> cursor_, finger_;
  std::optional<Vec> way_;  // of the touch pad's finger, since the pad was made
  Vec picture_{kFieldWidth, kFieldHeight};
  std::string typed_;
};

}  // namespace DiriziDara::demo
