#pragma once

#include "core/screen/NorvaScene.h"

class TextInput;

/// The form for a phone card's number and secret.
class RechargeUsePhoneCardScene : public NorvaScene {
 public:
  RechargeUsePhoneCardScene(int cardType, int yuan) : cardType_(cardType), yuan_(yuan) {}
  bool init() override;
  void onEnter() override;

 private:
  void submitData();

  const int cardType_, yuan_;
  TextInput* number_ = nullptr;
  TextInput* secret_ = nullptr;
  bool isSending_ = false;
};
