/*
 * Turns mouse and touch input in window pixels into MouseEvents and touches in design coordinates.
 * Moves only change the stored state, and flush reports them. Presses, releases and the wheel
 * flush first, so listeners get events in the order they happened.
 */
#include "sdl/SdlPointer.h"

#include <algorithm>

#include "event/EventDispatcher.h"
#include "host/View.h"

namespace engine {

// A lifted finger leaves its device id behind, so only places that are down count.
SdlPointer::Finger* SdlPointer::find(SDL_FingerID device) {
  const auto finger = std::find_if(fingers_.begin(), fingers_.end(),
                                   [&](const Finger& finger) { return finger.down && finger.device == device; });
  return finger == fingers_.end() ? nullptr : &*finger;
}

void SdlPointer::mouseMoved(Point window) {
  mouseMove_ = view_.toDesign(window);
  // Does nothing unless the left button is down, as there is no such finger then.
  fingerMoved(mouse, window, 1);
}

void SdlPointer::mouseButton(Point window, int button, bool down) {
  flush();
  MouseEvent event(down ? MouseEvent::Kind::down : MouseEvent::Kind::up, view_.toDesign(window));
  event.button = button;
  EventDispatcher::getInstance().dispatch(event);
  if (button != 0) return;
  if (down) {
    fingerDown(mouse, window, 1);
  } else {
    // The release may lie elsewhere than the last move; fingerUp flushes this one before it ends
    // the touch.
    fingerMoved(mouse, window, 1);
    fingerUp(mouse);
  }
}

void SdlPointer::wheel(Point window, float towardsEnd) {
  flush();
  MouseEvent event(MouseEvent::Kind::scroll, view_.toDesign(window));
  event.scrollY = towardsEnd;
  EventDispatcher::getInstance().dispatch(event);
}

void SdlPointer::fingerDown(SDL_FingerID device, Point window, float force) {
  flush();
  const auto free = std::find_if(fingers_.begin(), fingers_.end(), [](const Finger& finger) { return !finger.down; });
  // An eleventh finger finds no place. Its later moves and its lifting find nothing either, and
  // are ignored.
  if (free == fingers_.end() || find(device)) return;
  *free = {true, false, device, Touch(static_cast<int>(free - fingers_.begin()), view_.toDesign(window))};
  free->touch.force = force;
  EventDispatcher::getInstance().touchBegan({free->touch});
}

void SdlPointer::fingerMoved(SDL_FingerID device, Point window, float force) {
  Finger* finger = find(device);
  const Point point = view_.toDesign(window);
  if (!finger || finger->touch.point == point) return;
  finger->touch.point = point;
  finger->touch.force = force;
  finger->moved = true;
}

void SdlPointer::fingerUp(SDL_FingerID device) {
  flush();
  Finger* finger = find(device);
  if (!finger) return;
  finger->down = false;
  EventDispatcher::getInstance().touchEnded({finger->touch});
}

void SdlPointer::flush() {
  // Emptied before the dispatch, so a flush from within a listener doesn't report the move again.
  if (const auto point = std::exchange(mouseMove_, std::nullopt)) {
    MouseEvent event(MouseEvent::Kind::move, *point);
    EventDispatcher::getInstance().dispatch(event);
  }
  // Fingers that moved since the last flush go out together in one call.
  std::vector<Touch> moved;
  for (Finger& finger : fingers_) {
    if (!std::exchange(finger.moved, false)) continue;
    moved.push_back(finger.touch);
  }
  if (!moved.empty()) EventDispatcher::getInstance().touchMoved(moved);
}

}  // namespace engine
