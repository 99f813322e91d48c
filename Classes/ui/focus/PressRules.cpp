#include "ui/focus/PressRules.h"

#include <map>

#include "scene/Frames.h"
#include "ui/focus/FocusSearch.h"

namespace {

constexpr int64_t firstMomentMs = 300;
int64_t lastUnaskedMs = 0, newViewMs = 0;
uint64_t framesBefore = 0;  // what came last showed

/// By one key, or in one place.
struct QuickPresses {
  int64_t lastMs = 0;
  bool isLate = false;  // the last was meant for what showed before

  void add(bool isSame, bool isElsewhere = false) {
    const int64_t before = std::exchange(lastMs, Clock::milliseconds());
    const bool isQuick = isSame && lastMs - before < firstMomentMs;
    if (isQuick && isElsewhere) noteNewView();
    isLate = isQuick && (before <= newViewMs || (isLate && isViewNew()));
  }
};
QuickPresses taps, keyPresses;
Point lastPlace;
int lastKey = 0;  // on any pad: two players may mean the same

struct Aim {
  std::shared_ptr<const bool> widget;
  std::string entry;
  bool operator==(const Aim&) const = default;
};
std::map<std::pair<const Controller*, int>, Aim> aims;  // of the keys that are down

Aim aimNow() {
  const Widget* widget = FindFocusWidget();
  if (!widget) return {};
  const auto* cell = GetParentWithType<TableViewCell>(widget);
  return {widget->aliveFlag(), cell ? cell->getName() : ""};
}

}  // namespace

void noteComing() {
  framesBefore = framesDrawn();
  noteNewView();
}

void noteNewView() {
  newViewMs = Clock::milliseconds();
}

void noteUnaskedDialog() {
  const auto note = [] { lastUnaskedMs = Clock::milliseconds(); };
  note();
  postToMainThread(note);  // by then it shows, however long that took
}

bool comesTooSoon() {
  const Director& director = Director::getInstance();
  const auto& screens = director.getSceneStack();
  return Clock::milliseconds() - lastUnaskedMs < firstMomentMs || framesSeen() <= framesBefore ||
         (!screens.empty() && screens.back() != director.getRunningVirtualScene());  // another comes
}

bool endIfTooSoon() {
  if (!comesTooSoon()) return false;
  EventDispatcher::getInstance().endPresses(Director::getInstance().getRunningScene());
  return true;
}

bool isViewNew() {
  return Clock::milliseconds() - newViewMs < firstMomentMs;
}

bool isTapForLastView(Point place) {
  constexpr float samePlace = 100;
  const Point way = place - std::exchange(lastPlace, place);
  taps.add(way.length() < samePlace);
  return taps.isLate;
}

bool isKeyForLastView() {
  return keyPresses.isLate;
}

void notePress(const Controller* pad, int key) {
  static Aim last;
  const Aim aim = aims[{pad, key}] = aimNow();
  // No other key came in between: the first press has moved the focus, or its answer.
  const bool isElsewhere = std::exchange(last, aim) != aim;
  keyPresses.add(std::exchange(lastKey, key) == key, isElsewhere);
}

bool isStillMeant(const Controller* pad, int key) {
  const auto press = aims.extract({pad, key});
  return press && press.mapped() == aimNow();
}
