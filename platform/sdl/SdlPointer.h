#pragma once

#include <SDL.h>

#include <array>
#include <optional>

#include "event/Event.h"

namespace engine {

class View;

/// Mouse and touch screens. The left mouse button is a finger too. Moves are kept until the end of a frame, or until
/// something else happens.
class SdlPointer {
 public:
  explicit SdlPointer(const View& view) : view_(view) {}

  void mouseMoved(Point window);
  void mouseButton(Point window, int button, bool down);
  void wheel(Point window, float towardsEnd);
  void fingerDown(SDL_FingerID device, Point window, float force);
  void fingerMoved(SDL_FingerID device, Point window, float force);
  void fingerUp(SDL_FingerID device);
  /// Reports the moves that wait.
  void flush();

 private:
  struct Finger {
    bool down = false;
    bool moved = false;
    SDL_FingerID device = 0;
    Touch touch;  ///< as last reported, but for its point
  };
  static constexpr SDL_FingerID mouse = -1;
  Finger* find(SDL_FingerID device);

  const View& view_;
  std::array<Finger, 10> fingers_;  // the place is the touch's id
  std::optional<Point> mouseMove_;
};

}  // namespace engine
