#pragma once

#include <functional>
#include <vector>

#include "base/Geometry.h"
#include "base/Ref.h"

namespace engine {

class Node;

/// Changes a node over time. Linear unless said. An own action overrides startWithTarget and update.
class Action : public Ref {
 public:
  explicit Action(float duration = 0) : duration_(duration) {}
  virtual bool init() { return true; }

  float getDuration() const { return duration_; }
  Node* getTarget() const { return target_; }

  /// Runs at each start, repetitions included: the place to note where the node stands.
  virtual void startWithTarget(Node* target);
  /// `t` from 0 to exactly 1.
  virtual void update(float /*t*/) {}
  /// Goes on by this time and gives back what was left over, or a negative number while it still runs.
  virtual float step(float seconds);
  virtual void stop() { target_ = nullptr; }

 protected:
  float duration_;
  double elapsed_ = 0;
  Node* target_ = nullptr;
};

/// The engine's own actions, ready for Node::runAction.
namespace action {

Action* moveTo(float duration, Point position);
Action* moveBy(float duration, Point distance);
Action* scaleTo(float duration, float scale);
Action* scaleTo(float duration, float x, float y);
Action* rotateTo(float duration, float degrees);
Action* rotateBy(float duration, float degrees);
Action* fadeTo(float duration, uint8_t opacity);
Action* fadeIn(float duration);
Action* fadeOut(float duration);
Action* delay(float duration);
Action* call(std::function<void()> function);
Action* removeSelf();
Action* sequence(std::vector<Action*> actions);
/// Side by side; ends with the longest.
Action* together(std::vector<Action*> actions);
/// Each round starts from the node's state at that moment; left-over time is carried on.
Action* repeat(Action* action, unsigned times);
Action* repeatForever(Action* action);
/// Fast at first, slow at the end.
Action* easeOut(Action* action, float rate = 2);

}  // namespace action
}  // namespace engine
