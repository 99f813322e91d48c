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
  return layer_->getMode() == ControllerTestLayer::Mode::resting;
}
