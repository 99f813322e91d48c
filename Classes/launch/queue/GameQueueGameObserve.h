#pragma once

#include "core/Base.h"

class GameQueueObserve;

/// The right panel: another player's game to watch meanwhile, other pastimes, and the way out of the queue.
class GameQueueGameObserve : public Layout {
 public:
  bool init() override;

 private:
  void previewClicked();
  void changeGame();

  GameQueueObserve* preview_ = nullptr;
};
