#pragma once

#include <map>

#include "core/Base.h"
#include "scene/Frames.h"

class GameSceneParam;

/// The screen as a laptop's touch pad for the game's mouse: slide, tap, tap twice, tap and hold to drag; with two
/// fingers tap for the right button and slide for the wheel. It works while it is visible.
class TouchPad : public Widget {
 public:
  /// The session outlives it.
  static TouchPad* create(GameSceneParam* session) { return make<TouchPad>(session); }
  explicit TouchPad(GameSceneParam* session) : session_(session) {}
  bool init() override;
  /// The first three calls bring a picture that explains it.
  void setVisible(bool visible) override;

 private:
  enum class Click { idle, tapped, held, tappedTwice, released, twoFingers };
  struct Moment {
    int64_t ms = Clock::milliseconds(), frame = static_cast<int64_t>(framesDrawn());
    bool hasSlid = false;  // the finger, since then
    /// Less than a tap's time lies between them, or a single frame, however long that took. A quick slide is no tap.
    bool isNear(const Moment& other) const;
  };

  void began(const std::vector<Touch>& touches);
  void moved(const std::vector<Touch>& touches);
  void ended(const std::vector<Touch>& touches);
  void cancel();
  bool justLanded(int finger) const;
  void checkIn(float seconds);
  /// Sends the buttons that the fingers' doings call for.
  void checkClickStatus();
  void mouseAction(int button, bool pressed);

  GameSceneParam* const session_;
  TouchesListener* touches_ = nullptr;
  std::map<int, Moment> landedAt_;  // by finger
  Point moved_;                     // since the pad was made
  Click click_ = Click::idle;
  bool leftDown_ = false;
};
