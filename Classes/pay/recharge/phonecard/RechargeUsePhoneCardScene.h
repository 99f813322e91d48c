#pragma once

#include "core/screen/NorvaScene.h"

/// The form for a phone card's number and secret.
class RechargeUsePhoneCardScene : public NorvaScene {
 public:
  RechargeUsePhoneCardScene(int cardType, int yuan) : cardType_(cardType), yuan_(yuan) {}
  bool init() override;

 private:
  const int cardType_, yuan_;
};
