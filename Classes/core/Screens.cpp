/*
 * Registers each ScreenEntry while it lives, so that start-up can list the unfilled ones, and
 * tells screens apart by their ScreenOfKind base.
 */
#include "core/Screens.h"

#include <algorithm>

namespace {
std::vector<const ScreenEntry*>& allEntries() {
  // Entries are globals whose constructors may run before this file's own statics, hence creation
  // on first use. It is never deleted, so their destructors can still erase themselves at exit.
  static auto& entries = *new std::vector<const ScreenEntry*>;
  return entries;
}
}  // namespace

ScreenEntry::ScreenEntry(const char* name) : name_(name) {
  allEntries().push_back(this);
}

ScreenEntry::~ScreenEntry() {
  std::erase(allEntries(), this);
}

std::vector<std::string> ScreenEntry::emptyOnes() {
  std::vector<std::string> names;
  for (const ScreenEntry* entry : allEntries())
    if (entry->isEmpty()) names.emplace_back(entry->name_);
  std::sort(names.begin(), names.end());
  return names;
}

void ScreenEntry::reportEmpty() const {
  LOG(WARNING) << "nothing provides " << name_;
}

ScreenKind kindOf(const NorvaVirtualScene* screen) {
  // Null and screens without that base both come out as `other`.
  const auto* known = dynamic_cast<const ScreenOfKind*>(screen);
  return known ? known->kind : ScreenKind::other;
}

ScreenKind runningScreenKind() {
  return kindOf(Director::getInstance().getRunningVirtualScene());
}

void leaveScreen() {
  Director& director = Director::getInstance();
  const auto& stack = director.getSceneStack();
  // The size is checked first, because back() needs a stack that isn't empty.
  if (stack.size() > 1 && kindOf(stack.back().get()) != ScreenKind::home) director.popScene();
}
