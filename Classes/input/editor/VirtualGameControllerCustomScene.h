#pragma once

#include "core/screen/NorvaScene.h"

/// Edits the layout in use, outside a game.
class VirtualGameControllerCustomScene : public NorvaScene {
 public:
  bool init() override;
};
