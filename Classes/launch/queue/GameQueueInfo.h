#pragma once

#include "core/Base.h"

/// The middle panel: the game, the user's place, what a membership changes, and the ways to get there sooner.
class GameQueueInfo : public Layout {
 public:
  bool init() override;

 private:
  void addGameName();
};
