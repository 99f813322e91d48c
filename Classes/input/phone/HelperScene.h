#pragma once

#include "core/screen/NorvaScene.h"

/// Explains how a phone becomes a gamepad.
class HelperScene : public NorvaScene {
 public:
  bool init() override;
  void onEnter() override;

 private:
  Widget* cannotConnect_ = nullptr;
};
