#pragma once

#include "core/Screens.h"
#include "core/screen/NorvaScene.h"

/// Where the user waits for a game server. Leaving it doesn't leave the queue.
class GameQueueScene : public NorvaScene, public ScreenOfKind {
 public:
  static GameQueueScene* create() { return make<GameQueueScene>(); }
  GameQueueScene() : ScreenOfKind(ScreenKind::queue) {}
  bool init() override;
  void onEnter() override;

 private:
  void leave();

  bool leaving_ = false;
};
