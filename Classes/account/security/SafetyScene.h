#pragma once

#include "core/screen/NorvaScene.h"

/// What secures the account; for a visitor, why to have one.
class SafetyScene : public NorvaScene {
 public:
  static SafetyScene* create() { return make<SafetyScene>(); }
  bool init() override;
};

class SafetyTmpUserLayout : public Layout {
 public:
  bool init() override;
};
