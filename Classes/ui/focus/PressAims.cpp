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
int64_t lastPressMs = 0;
bool areNew = false, isLate = false;

Aim aimNow() {
  const Widget* widget = FindFocusWidget();
  if (!widget) return {};
  const auto* cell = GetParentWithType<TableViewCell>(widget);
  return {widget->aliveFlag(), cell ? cell->getName() : ""};
}

}  // namespace

void notePress(const Controller* pad, int key) {
  constexpr int64_t secondPressMs = 300;
  aims[{pad, key}] = aimNow();
  const int keyBefore = std::exchange(lastKey, key);
  const int64_t before = std::exchange(lastPressMs, Clock::milliseconds());
  isLate = std::exchange(areNew, false) && lastKey == keyBefore && lastPressMs - before < secondPressMs;
}

bool isStillMeant(const Controller* pad, int key) {
  const auto press = aims.extract({pad, key});
  return press && press.mapped() == aimNow();
}

void noteNewAims() {
  areNew = true;
}

bool isForLastAims() {
  return isLate;
}
