/*
 * Finds the uppermost screen on the scene stack that is no web page, and tells by it whether a
 * remembered screen lies under another.
 */
#include "ui/WhenShown.h"

#include "core/Screens.h"

Node* topScreen() {
  const auto& stack = Director::getInstance().getSceneStack();
  for (auto screen = stack.rbegin(); screen != stack.rend(); ++screen)
    if (kindOf(screen->get()) != ScreenKind::webPage) return screen->get();
  return Director::getInstance().getRunningScene();
}

bool ScreenMark::isCovered() const {
  const auto isScreen = [this](const auto& screen) { return screen.get() == screen_; };
  // A screen that was popped off the stack is gone, not covered.
  return *alive_ && topScreen() != screen_ && std::ranges::any_of(Director::getInstance().getSceneStack(), isScreen);
}
