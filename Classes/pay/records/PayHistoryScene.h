#pragma once

#include "core/screen/NorvaScene.h"

/// What the user has bought, redeemed, recharged and won.
class PayHistoryScene : public NorvaScene {
 public:
  bool init() override;
};
