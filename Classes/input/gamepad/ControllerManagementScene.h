#pragma once

#include "core/screen/NorvaScene.h"

class ControllerManagementLayer;
class ControllerManagementNullLayer;

/// Which gamepad is which player: a place lights up while its pad is used.
class ControllerManagementScene : public NorvaScene {
 public:
  bool init() override;
  void onEnter() override;

 private:
  void showSlots();

  ControllerManagementLayer* slots_ = nullptr;
  ControllerManagementNullLayer* empty_ = nullptr;
};
