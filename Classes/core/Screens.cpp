#include "core/Screens.h"

#include <algorithm>

#include "Android/Toast.h"
#include "core/text/NorvaLanguage.h"

namespace {
std::vector<const ScreenEntry*>& allEntries() {
  static auto& entries = *new std::vector<const ScreenEntry*>;
  return entries;
}
}  // namespace

ScreenEntry::ScreenEntry(std::string name) : name_(std::move(name)) {
  allEntries().push_back(this);
}

ScreenEntry::~ScreenEntry() {
  std::erase(allEntries(), this);
}

std::vector<std::string> ScreenEntry::emptyOnes() {
  std::vector<std::string> names;
  for (const ScreenEntry* entry : allEntries())
    if (entry->isEmpty()) names.push_back(entry->name());
  std::sort(names.begin(), names.end());
  return names;
}

void ScreenEntry::reportEmpty(Kind kind, const std::string* text) const {
  if (!reported_.exchange(true)) LOG(WARNING) << "nothing provides " << name_;
  if (text) PopToast(*text);
  if (kind == clicked) PopToast(tr("homepage_not_implement"));
}

ScreenKind kindOf(const NorvaVirtualScene* screen) {
  const auto* known = dynamic_cast<const ScreenOfKind*>(screen);
  return known ? known->kind : ScreenKind::other;
}

ScreenKind runningScreenKind() {
  return kindOf(Director::getInstance().getRunningVirtualScene());
}
