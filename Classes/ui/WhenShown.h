#pragma once

#include "core/Base.h"

/// At once; below another screen, when the node is back on stage. Of several with one key the last counts.
inline void whenShown(Node* node, const std::string& key, std::function<void()> function) {
  if (node->isRunning()) return function();
  node->unschedule(key);
  node->scheduleOnce(key, 0, [function = std::move(function)](float) { function(); });
}
