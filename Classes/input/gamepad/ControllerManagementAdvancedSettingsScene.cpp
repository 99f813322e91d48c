/*
 * Gives one slot's settings layer a screen and sends the back action to it, because that layer
 * decides what a press leaves.
 */
#include "input/gamepad/ControllerManagementAdvancedSettingsScene.h"

#include "input/gamepad/ControllerManagementAdvancedSettingsLayer.h"

bool ControllerManagementAdvancedSettingsScene::init() {
  if (!NorvaScene::init()) return false;
  setBackEnable(true);
  setOnBackFunc([this] { layer_->back(); });
  addChild(layer_ = make<ControllerManagementAdvancedSettingsLayer>(*this, slot_));
  return true;
}

bool ControllerManagementAdvancedSettingsScene::PopChatMessage() const {
  // False in keyCheck and allKeyRepair, where RB has to reach the test.
  const ControllerTestLayer::Mode mode = layer_->getMode();
  return mode == ControllerTestLayer::Mode::resting || mode == ControllerTestLayer::Mode::singleKeyRepair;
}
