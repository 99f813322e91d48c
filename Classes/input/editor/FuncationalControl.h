#pragma once

#include <map>

#include "core/Base.h"

/// The frame around the widget that is edited. One finger drags it, two pinch it; a tap beside it lets it go.
class FuncationalControl : public Layout {
 public:
  struct Listener {
    std::function<void()> firstTouchDown;
    std::function<void(Point center)> move;
    std::function<void(float step)> scale;
    std::function<void()> deselect;
    std::function<void()> lastTouchUp;
  };

  explicit FuncationalControl(Listener listener) : listener_(std::move(listener)) {}
  bool init() override;

  /// Off from the start.
  void setListening(bool listening);
  void frame(const Node& widget);

 private:
  void onTouchesMoved(const std::vector<Touch>& touches);
  void onTouchesEnded(const std::vector<Touch>& touches);
  /// Between the first two fingers.
  float spread() const;
  bool covers(Point point) const { return isVisible() && getBoundingBox().contains(point); }

  const Listener listener_;
  TouchesListener* touches_ = nullptr;
  std::map<int, Point> fingers_;  // those that are down: an event brings only those that moved
  bool pinched_ = false;
};
