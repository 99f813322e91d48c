/*
 * Pairs a key's release with its press: notePress stores what has the focus, and isStillMeant
 * takes that out and compares it with the focus now. Each press also goes to a QuickPresses
 * counter, which isForLastAims reads. noteNewAims stamps the time from which that counter and
 * areAimsNew measure.
 */
#include "ui/focus/PressAims.h"

#include <map>

#include "ui/focus/FocusSearch.h"

namespace {

struct Aim {
  std::shared_ptr<const bool> widget;
  std::string entry;
  bool operator==(const Aim&) const = default;
};
std::map<std::pair<const Controller*, int>, Aim> aims;  // of the keys that are down
int lastKey = 0;                                        // on any pad: two players may mean the same
QuickPresses presses;

constexpr int64_t momentMs = 300;
int64_t newAimsMs = 0;

Aim aimNow() {
  const Widget* widget = FindFocusWidget();
  if (!widget) return {};
  const auto* cell = GetParentWithType<TableViewCell>(widget);
  return {widget->aliveFlag(), cell ? cell->getName() : ""};
}

}  // namespace

void notePress(const Controller* pad, int key) {
  aims[{pad, key}] = aimNow();
  const int keyBefore = std::exchange(lastKey, key);
  presses.add(lastKey == keyBefore);
}

bool isStillMeant(const Controller* pad, int key) {
  // Taken out of the map, so a second release without a new press counts as not meant.
  const auto press = aims.extract({pad, key});
  return press && press.mapped() == aimNow();
}

void noteNewAims() {
  newAimsMs = Clock::milliseconds();
}

bool areAimsNew() {
  return Clock::milliseconds() - newAimsMs < momentMs;
}

bool isForLastAims() {
  return presses.isLate();
}

void QuickPresses::add(bool isSame) {
  const int64_t before = std::exchange(lastMs_, Clock::milliseconds());
  const bool isQuick = isSame && lastMs_ - before < momentMs;
  // With new aims at 1100 ms, quick presses at 1000, 1200 and 1350 give false, true and true; one
  // at 1450 is no longer late.
  isLate_ = isQuick && (before <= newAimsMs || (isLate_ && areAimsNew()));
}
