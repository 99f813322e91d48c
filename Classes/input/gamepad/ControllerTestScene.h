#pragma once

#include "core/screen/NorvaScene.h"

/// Shows what any gamepad sends. B is shown too, so LB and SELECT together leave it.
class ControllerTestScene : public NorvaScene {
 public:
  bool init() override;
};
