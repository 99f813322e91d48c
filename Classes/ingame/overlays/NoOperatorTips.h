#pragma once

#include "core/threads/Timing.h"

/// Warns a player who has pressed nothing for five minutes, and tells the game server when they answer.
class NoOperatorTips : public Layout {
 public:
  static NoOperatorTips* create() { return make<NoOperatorTips>(); }
  bool init() override;

 private:
  void check();
  void warn();

  GTimer idleTimer_;
  bool warningShown_ = false;
  bool paused_ = false;
};
