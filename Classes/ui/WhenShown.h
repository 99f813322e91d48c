#pragma once

#include "core/Base.h"

/// The one that shows, or is about to. It asks for those who are on no screen.
inline Node* topScreen() {
  const auto& stack = Director::getInstance().getSceneStack();
  return stack.empty() ? Director::getInstance().getRunningScene() : stack.back().get();
}

/// At once; below another screen, when the node is back on stage. Of several with one key the last counts.
inline void whenShown(Node* node, const std::string& key, std::function<void()> function) {
  if (node->isRunning()) return function();
  node->unschedule(key);
  node->scheduleOnce(key, 0, [function = std::move(function)](float) { function(); });
}
