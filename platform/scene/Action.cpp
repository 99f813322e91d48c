/*
 * Moves node properties along in time and composes such changes. Time enters through step(), which
 * turns it into a share from 0 to 1 for update() and returns what it didn't use; Sequence and
 * Repeat pass that rest on to the next child, so no time is lost between children. An action must
 * be started before it is stepped, and whoever steps it calls stop() once the result isn't
 * negative. stop() clears target_, which the composed actions read as the sign that they or a
 * child have ended.
 */
#include "scene/Action.h"

#include <algorithm>
#include <cmath>

#include "scene/Node.h"

namespace engine {

namespace {
// Sums of frame times miss the exact end by less than this.
constexpr double tolerance = 1e-5;
}  // namespace

void Action::startWithTarget(Node* target) {
  target_ = target;
  elapsed_ = 0;
}

// With a duration of 0.5 and 0.6 elapsed, update() gets 1 and 0.1 is given back; at 0.25 elapsed
// it gets 0.5 and the result is -1. A duration of 0 finishes at its first step, before the
// division could be reached.
float Action::step(float seconds) {
  elapsed_ += seconds;
  const double left = elapsed_ - duration_;
  const bool finished = left >= -tolerance;
  update(finished ? 1 : static_cast<float>(elapsed_ / duration_));
  return finished ? static_cast<float>(std::max(0., left)) : -1;
}

namespace {

/// From where the node stands to a value: `read` and `write` name the property.
template <class Value>
class Change : public Action {
 public:
  using Read = Value (*)(const Node&);
  using Write = void (*)(Node&, Value);

  Change(float duration, Value value, bool relative, Read read, Write write)
      : Action(duration), value_(value), relative_(relative), read_(read), write_(write) {}

  // The start value is read here and not in the constructor, so a relative change in a sequence or
  // a repetition goes on from where the node stands by then.
  void startWithTarget(Node* target) override {
    Action::startWithTarget(target);
    from_ = read_(*target);
    to_ = relative_ ? from_ + value_ : value_;
  }
  // At 1 the target value itself is written, as the interpolation could miss it by a rounding
  // error.
  void update(float t) override { write_(*target_, t == 1 ? to_ : from_ + (to_ - from_) * t); }

 private:
  Value value_, from_{}, to_{};
  bool relative_;
  Read read_;
  Write write_;
};

Point readPosition(const Node& node) {
  return node.getPosition();
}
void writePosition(Node& node, Point position) {
  node.setPosition(position);
}
Point readScale(const Node& node) {
  return {node.getScaleX(), node.getScaleY()};
}
void writeScale(Node& node, Point scale) {
  node.setScale(scale.x, scale.y);
}
float readRotation(const Node& node) {
  return node.getRotation();
}
void writeRotation(Node& node, float degrees) {
  node.setRotation(degrees);
}
float readOpacity(const Node& node) {
  return node.getOpacity();
}
void writeOpacity(Node& node, float opacity) {
  // Fades are reckoned in float, so that a difference may be negative; rounding happens only here,
  // and 254.6 becomes 255 where a plain cast would give 254.
  node.setOpacity(static_cast<uint8_t>(std::lround(opacity)));
}

// Its duration is 0, so the first step calls the function once and hands all its time on.
class Call : public Action {
 public:
  explicit Call(std::function<void()> function) : function_(std::move(function)) {}
  void update(float) override { function_(); }

 private:
  std::function<void()> function_;
};

class RemoveSelf : public Action {
 public:
  void update(float) override { target_->removeFromParent(); }
};

class Sequence : public Action {
 public:
  explicit Sequence(const std::vector<Action*>& actions) {
    for (Action* action : actions) {
      if (!action) continue;
      duration_ += action->getDuration();
      actions_.emplace_back(action);
    }
  }

  void startWithTarget(Node* target) override {
    Action::startWithTarget(target);
    current_ = 0;
    if (!actions_.empty()) actions_[0]->startWithTarget(target);
  }
  // Children of 0.3 and 0.5 seconds, stepped by 0.4: the first gives back 0.1, the second is
  // started and stepped by that 0.1, and its -1 is returned. An empty sequence gives all the time
  // back and so is finished at once.
  float step(float seconds) override {
    while (current_ < actions_.size()) {
      seconds = actions_[current_]->step(seconds);
      // The child's step may have stopped this whole sequence, for example through a called
      // function; starting the next child would then have no target.
      if (!target_ || seconds < 0) return seconds;
      actions_[current_]->stop();
      if (++current_ < actions_.size()) actions_[current_]->startWithTarget(target_);
    }
    return seconds;
  }
  void stop() override {
    // Only the current child can be running: earlier ones were stopped when they ended, later ones
    // haven't been started.
    if (current_ < actions_.size()) actions_[current_]->stop();
    Action::stop();
  }

 private:
  std::vector<RefPtr<Action>> actions_;
  size_t current_ = 0;
};

class Together : public Action {
 public:
  explicit Together(const std::vector<Action*>& actions) {
    for (Action* action : actions) {
      if (!action) continue;
      duration_ = std::max(duration_, action->getDuration());
      actions_.emplace_back(action);
    }
  }

  void startWithTarget(Node* target) override {
    Action::startWithTarget(target);
    for (const auto& action : actions_) action->startWithTarget(target);
  }
  float step(float seconds) override {
    // The smallest rest belongs to the child that ended last. With children of 0.2 and 0.3 and
    // steps of 0.25, the first step returns -1; in the second only the longer child is stepped,
    // and its rest of 0.2 is the result.
    float left = seconds;
    bool running = false;
    for (const auto& action : actions_) {
      if (!action->getTarget()) continue;  // finished before the others
      const float rest = action->step(seconds);
      if (!target_) return 0;
      if (rest < 0) {
        running = true;
      } else {
        left = std::min(left, rest);
        // This clears the child's target, which makes the following steps pass over it.
        action->stop();
      }
    }
    return running ? -1 : left;
  }
  void stop() override {
    for (const auto& action : actions_) action->stop();
    Action::stop();
  }

 private:
  std::vector<RefPtr<Action>> actions_;
};

class Repeat : public Action {
 public:
  static constexpr unsigned forever = ~0u;
  Repeat(Action* action, unsigned times)
      : Action(times == forever ? INFINITY : action->getDuration() * static_cast<float>(times)),
        action_(action),
        times_(times) {}

  void startWithTarget(Node* target) override {
    Action::startWithTarget(target);
    round_ = 0;
    action_->startWithTarget(target);
  }
  float step(float seconds) override {
    // A round of 0.1 stepped by 0.25 leaves 0.15, the next one 0.05, and the third is still
    // running. With `times` 0 the loop isn't entered and all the time is given back.
    while (round_ < times_) {
      const float left = action_->step(seconds);
      if (!target_ || left < 0) return left;
      action_->stop();
      // Endless rounds aren't counted, so round_ stays 0 and the loop condition holds.
      if (times_ != forever) ++round_;
      if (round_ < times_) action_->startWithTarget(target_);
      // Without this way out, an endless round that uses no time would keep the loop from ever
      // ending. The next round has already been started and runs with the next step.
      if (times_ == forever && left >= seconds) return -1;  // rounds that take no time: one a frame
      seconds = left;
    }
    return seconds;
  }
  void stop() override {
    action_->stop();
    Action::stop();
  }

 private:
  RefPtr<Action> action_;
  unsigned times_;
  unsigned round_ = 0;
};

/// Lets time run faster at first, so that it works for composed actions too.
class EaseOut : public Action {
 public:
  EaseOut(Action* action, float rate) : Action(action->getDuration()), action_(action), rate_(rate) {}

  void startWithTarget(Node* target) override {
    Action::startWithTarget(target);
    given_ = 0;
    action_->startWithTarget(target);
  }
  void update(float t) override {
    // The inner action is given only the time due since the last call. With a duration of 1 and a
    // rate of 2, t = 0.25 makes 0.5 seconds due: half the change in a quarter of the time.
    const float due = duration_ * std::pow(t, 1 / rate_);
    const float seconds = due - std::exchange(given_, due);
    action_->step(t == 1 ? seconds + 0.001f : seconds);  // rounding must not keep it from its end
  }
  void stop() override {
    action_->stop();
    Action::stop();
  }

 private:
  RefPtr<Action> action_;
  float rate_;
  float given_ = 0;
};

}  // namespace

namespace action {

Action* moveTo(float duration, Point position) {
  return make<Change<Point>>(duration, position, false, readPosition, writePosition);
}
Action* moveBy(float duration, Point distance) {
  return make<Change<Point>>(duration, distance, true, readPosition, writePosition);
}
Action* scaleTo(float duration, float scale) {
  return scaleTo(duration, scale, scale);
}
Action* scaleTo(float duration, float x, float y) {
  return make<Change<Point>>(duration, Point{x, y}, false, readScale, writeScale);
}
Action* rotateTo(float duration, float degrees) {
  return make<Change<float>>(duration, degrees, false, readRotation, writeRotation);
}
Action* rotateBy(float duration, float degrees) {
  return make<Change<float>>(duration, degrees, true, readRotation, writeRotation);
}
Action* fadeTo(float duration, uint8_t opacity) {
  return make<Change<float>>(duration, opacity, false, readOpacity, writeOpacity);
}
Action* fadeIn(float duration) {
  return fadeTo(duration, 255);
}
Action* fadeOut(float duration) {
  return fadeTo(duration, 0);
}
Action* delay(float duration) {
  // The base class's update() does nothing, so only the time passes.
  return make<Action>(duration);
}
Action* call(std::function<void()> function) {
  return make<Call>(std::move(function));
}
Action* removeSelf() {
  return make<RemoveSelf>();
}
Action* sequence(std::vector<Action*> actions) {
  return make<Sequence>(actions);
}
Action* together(std::vector<Action*> actions) {
  return make<Together>(actions);
}
Action* repeat(Action* action, unsigned times) {
  return make<Repeat>(action, times);
}
Action* repeatForever(Action* action) {
  return make<Repeat>(action, Repeat::forever);
}
Action* easeOut(Action* action, float rate) {
  return make<EaseOut>(action, rate);
}

}  // namespace action
}  // namespace engine
