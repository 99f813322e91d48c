#pragma once

#include "core/Base.h"

/// The one that shows, or is about to. It asks for those who are on no screen. Never a web page: that gives way to the
/// first dialog, also to one that only waits.
Node* topScreen();

/// The screen on which something was asked for, to tell later whether the user is still there.
class ScreenMark {
 public:
  bool isOnTop() const { return *alive_ && topScreen() == screen_; }
  /// The user has opened another one, to which they come back from there.
  bool isCovered() const;

 private:
  const Node* screen_ = topScreen();
  std::shared_ptr<const bool> alive_ = screen_->aliveFlag();  // a later one may lie at its address
};

/// At once; below another screen, when the node is back on stage. Of several with one key the last counts.
inline void whenShown(Node* node, const std::string& key, std::function<void()> function) {
  if (node->isRunning()) return function();
  node->unschedule(key);
  node->scheduleOnce(key, 0, [function = std::move(function)](float) { function(); });
}
