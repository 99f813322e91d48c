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

Aim aimNow() {
  const Widget* widget = FindFocusWidget();
  if (!widget) return {};
  const auto* cell = GetParentWithType<TableViewCell>(widget);
  return {widget->aliveFlag(), cell ? cell->getName() : ""};
}

}  // namespace

void notePress(const Controller* pad, int key) {
  aims[{pad, key}] = aimNow();
}

bool isStillMeant(const Controller* pad, int key) {
  const auto press = aims.extract({pad, key});
  return press && press.mapped() == aimNow();
}
