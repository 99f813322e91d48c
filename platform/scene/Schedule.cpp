/*
 * Runs a node's timers and actions on a clock of its own that stands still while the node is off
 * stage. The schedule is made at the first timer or action and joins the stage's list while the
 * node runs; serveSchedule() then calls what is due. Timers and actions that end during a call are
 * only marked or emptied, so the loops over them stay valid, and dropIdleSchedule() erases them
 * afterwards. It must therefore not run inside serveSchedule().
 */
#include "scene/Schedule.h"

#include <glog/logging.h>

#include <algorithm>

#include "scene/Stage.h"

namespace engine {

namespace {
// Frames of 1/60 s and intervals of 0.1 s are no exact numbers; a call must not come a frame late for it.
constexpr double tolerance = 1e-4;

// No text of a screen's own.
const std::string updateKey(1, '\0');
}  // namespace

// On stage this is the stage's time less what the node missed. A node that rested at 5 and resumes
// at stage time 50 gets behind = 45 and goes on from 5.
double Node::Schedule::time(const Node* node) const {
  return node->running_ ? Stage::getInstance().time() - behind : resting;
}

void Node::Schedule::resume(Node* node) {
  behind = Stage::getInstance().time() - resting;
  Stage::getInstance().add(node);
}

void Node::Schedule::rest(Node* node) {
  resting = Stage::getInstance().time() - behind;
  Stage::getInstance().remove(node);
}

// Passes over ended entries, which may still lie in the list beside a new one with the same key.
// At most one live entry has a key, as schedule() looks here before it adds.
Node::Schedule::TimerEntry* Node::Schedule::find(const std::string& key) const {
  for (const auto& timer : timers)
    if (!timer->ended && timer->key == key) return timer.get();
  return nullptr;
}

Node::Schedule& Node::ownSchedule() {
  if (!schedule_) {
    schedule_ = std::make_unique<Schedule>();
    // onEnter has passed already on a running node, so the new schedule has to join the stage
    // here.
    if (running_) schedule_->resume(this);
  }
  return *schedule_;
}

// --- Timers

void Node::schedule(const std::string& key, Timer timer, float interval) {
  // The interval is also the delay, so the first call comes after one interval.
  schedule(key, std::move(timer), interval, forever, interval);
}

void Node::schedule(const std::string& key, Timer timer, float interval, unsigned repeats, float delay) {
  Schedule& schedule = ownSchedule();
  const double now = schedule.time(this);
  Schedule::TimerEntry* entry = schedule.find(key);
  if (!entry) {
    entry = schedule.timers.emplace_back(std::make_unique<Schedule::TimerEntry>()).get();
    entry->key = key;
    entry->last = now;
  }
  entry->function = std::move(timer);
  entry->interval = interval;
  entry->repeats = repeats;
  // The delay counts only until the first call. With the last call at 10, a new interval of 0.5
  // set at 12 moves last to 11.5: one call is due at once, not four.
  entry->wait = entry->called ? interval : delay;
  // A shorter interval does not make up for the past.
  if (entry->wait > 0) entry->last = std::max(entry->last, now - entry->wait);
}

// Goes through the same timers under a reserved key, so a second call changes the interval and
// adds no second update.
void Node::scheduleUpdate(float interval) {
  schedule(
      updateKey, [this](float seconds) { update(seconds); }, interval);
}

void Node::unscheduleUpdate() {
  unschedule(updateKey);
}

void Node::unschedule(const std::string& key) {
  if (auto* timer = schedule_ ? schedule_->find(key) : nullptr) timer->end();
}

bool Node::isScheduled(const std::string& key) const {
  return schedule_ && schedule_->find(key);
}

void Node::unscheduleAll() {
  if (!schedule_) return;
  for (size_t i = 0; i < schedule_->timers.size(); ++i) schedule_->timers[i]->end();
}

// --- Actions

Action* Node::runAction(Action* action) {
  if (!action) return nullptr;
  if (action->getTarget()) {
    LOG(ERROR) << "An action runs already; it can't run on " << typeName(*this) << " too";
    return action;
  }
  Schedule& schedule = ownSchedule();
  auto entry = std::make_unique<Schedule::ActionEntry>();
  entry->action = action;
  entry->last = schedule.time(this);
  // Listed before it starts, so that a stop from within the start finds it.
  schedule.actions.push_back(std::move(entry));
  action->startWithTarget(this);
  return action;
}

void Node::stopAction(Action* action) {
  if (!schedule_ || !action) return;
  for (const auto& entry : schedule_->actions) {
    if (entry->action != action) continue;
    // Moved out first: the entry counts as empty during stop(), and the local reference keeps the
    // action alive until stop() returns.
    const RefPtr<Action> stopped = std::move(entry->action);
    stopped->stop();
    return;
  }
}

void Node::stopAllActions() {
  if (!schedule_) return;
  // By index with the size read anew, as stop() may start another action. Emptied entries give
  // null, which stopAction() ignores.
  for (size_t i = 0; i < schedule_->actions.size(); ++i) stopAction(schedule_->actions[i]->action.get());
}

void Node::stopAllActionsInTree() {
  stopAllActions();
  for (const auto& child : children_) child->stopAllActionsInTree();
}

bool Node::isRunningAction() const {
  return schedule_ && std::any_of(schedule_->actions.begin(), schedule_->actions.end(),
                                  [](const auto& entry) { return static_cast<bool>(entry->action); });
}

// --- Frames

void Node::serveSchedule() {
  Schedule& schedule = *schedule_;
  const double now = schedule.time(this);

  for (size_t i = 0; i < schedule.timers.size(); ++i) {
    // The entries are held by pointer, so this reference stays good when a callback adds timers
    // and the list grows.
    Schedule::TimerEntry& timer = *schedule.timers[i];
    while (running_ && !timer.ended) {
      const double elapsed = now - timer.last;
      if (elapsed <= 0 || elapsed < timer.wait - tolerance) break;
      // With an interval of 0.1 and a frame of 0.25 s this makes two calls of 0.1 and leaves 0.05
      // for the next frame. With no interval, one call takes the whole elapsed time.
      const double passed = timer.wait > 0 ? timer.wait : elapsed;
      // Moves on by the interval and not to now, which keeps the rhythm. This and the next two
      // lines come before the call, since the callback may schedule the same key and would read
      // them.
      timer.last += passed;
      timer.wait = timer.interval;
      timer.called = true;
      // Taken out: the call may end the timer or give it another function.
      Timer function = std::exchange(timer.function, nullptr);
      // Ended before its last call, so that the call may schedule the same key anew.
      if (timer.repeats == 0)
        timer.ended = true;
      else if (timer.repeats != forever)
        --timer.repeats;
      function(static_cast<float>(passed));
      // Put back only if the timer goes on and the callback set no other function.
      if (!timer.ended && !timer.function) timer.function = std::move(function);
    }
  }

  for (size_t i = 0; running_ && i < schedule.actions.size(); ++i) {
    Schedule::ActionEntry& entry = *schedule.actions[i];
    // Holds the action in case its own step stops it. Unlike a timer, an action gets the whole
    // elapsed time in one step; a result of 0 or more ends it.
    const RefPtr<Action> action = entry.action;
    const double elapsed = now - entry.last;
    if (!action || elapsed <= 0) continue;
    entry.last = now;
    if (action->step(static_cast<float>(elapsed)) >= 0) stopAction(action.get());
  }
}

// Returns true once nothing is left and the schedule is destroyed. It doesn't take the node off
// the stage's list itself, so the caller needs the answer.
bool Node::dropIdleSchedule() {
  std::erase_if(schedule_->timers, [](const auto& timer) { return timer->ended; });
  std::erase_if(schedule_->actions, [](const auto& entry) { return !entry->action; });
  if (!schedule_->timers.empty() || !schedule_->actions.empty()) return false;
  schedule_.reset();
  return true;
}

}  // namespace engine
