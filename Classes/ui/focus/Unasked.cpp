#include "ui/focus/Unasked.h"

#include "core/Base.h"

static int64_t lastUnaskedMs = 0;

void noteUnaskedDialog() {
  lastUnaskedMs = Clock::milliseconds();
}

bool comesTooSoon() {
  constexpr int64_t momentMs = 300;
  const Director& director = Director::getInstance();
  const auto& screens = director.getSceneStack();
  return Clock::milliseconds() - lastUnaskedMs < momentMs ||
         (!screens.empty() && screens.back() != director.getRunningVirtualScene());
}

bool endIfTooSoon() {
  if (!comesTooSoon()) return false;
  EventDispatcher::getInstance().endPresses(Director::getInstance().getRunningScene());
  return true;
}
