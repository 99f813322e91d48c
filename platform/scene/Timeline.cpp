/*
 * Moves a position along keyframes and writes the values found there to the nodes. play() sets the
 * range and shows its first frame at once; advance() does nothing until then, and later adds time,
 * stops or wraps at the end, applies and last of all calls back.
 */
#include "scene/Timeline.h"

#include <algorithm>
#include <cmath>

namespace engine {

void Timeline::play(int startFrame, int endFrame, bool loop) {
  start_ = std::max(startFrame, 0);
  end_ = std::max(endFrame, start_);
  loop_ = loop;
  playing_ = true;
  frame_ = static_cast<float>(start_);
  apply();
}

void Timeline::advance(float seconds) {
  if (!playing_) return;
  frame_ += seconds * framesPerSecond_;
  const auto start = static_cast<float>(start_), end = static_cast<float>(end_);
  const bool atEnd = frame_ >= end;
  if (atEnd) {
    // Settled before the callback runs, so that a play() from there isn't undone.
    playing_ = loop_;
    // Wrapping keeps the overshoot: in a loop from 10 to 50, frame 53 becomes 13. An empty range
    // would make fmod divide by zero, so it stays at its end.
    frame_ = loop_ && end > start ? start + std::fmod(frame_ - start, end - start) : end;
  }
  apply();
  // The function may end this object, and set another one in its place.
  if (const auto callback = onLastFrame_; atEnd && callback) callback();
}

void Timeline::apply() const {
  for (const Track& track : tracks_) {
    const auto next = std::upper_bound(track.keys.begin(), track.keys.end(), frame_,
                                       [](float frame, const Key& key) { return frame < key.frame; });
    // Needs at least one key, sorted by frame. Outside the keys both neighbours are the same one,
    // so its value holds. Between [0, 60] and [20, 255], frame 5 gives t = 0.25 and 108.75.
    const Key& before = next == track.keys.begin() ? *next : next[-1];
    const Key& after = next == track.keys.end() ? before : *next;
    const float length = after.frame - before.frame;
    const float t = length > 0 ? std::max(0.f, frame_ - before.frame) / length : 0;
    const Point value = before.value + (after.value - before.value) * t;
    switch (track.property) {
      case Property::position:
        track.node->setPosition(value);
        break;
      case Property::scale:
        track.node->setScale(value.x, value.y);
        break;
      case Property::rotation:
        track.node->setRotation(value.x);
        break;
      case Property::opacity:
        track.node->setOpacity(static_cast<uint8_t>(std::clamp(value.x, 0.f, 255.f)));
        break;
      case Property::visible:
        track.node->setVisible(before.value.x != 0);
        break;
    }
  }
}

}  // namespace engine
