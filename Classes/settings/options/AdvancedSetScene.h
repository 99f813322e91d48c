#pragma once

#include "core/screen/NorvaScene.h"

class AdvancedSetScene : public NorvaScene {
 public:
  bool init() override;
};
