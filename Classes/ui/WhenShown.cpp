#include "ui/WhenShown.h"

#include "core/Screens.h"

Node* topScreen() {
  const auto& stack = Director::getInstance().getSceneStack();
  for (auto screen = stack.rbegin(); screen != stack.rend(); ++screen)
    if (kindOf(screen->get()) != ScreenKind::webPage) return screen->get();
  return Director::getInstance().getRunningScene();
}
