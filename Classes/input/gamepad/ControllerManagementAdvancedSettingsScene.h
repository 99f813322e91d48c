#pragma once

#include "core/screen/NorvaScene.h"

class ControllerManagementAdvancedSettingsLayer;

/// The screen on which one player's gamepad is checked and repaired.
class ControllerManagementAdvancedSettingsScene : public NorvaScene {
 public:
  /// Somebody has this place.
  explicit ControllerManagementAdvancedSettingsScene(int slot) : slot_(slot) {}
  bool init() override;
  /// RB is one of the keys that are checked.
  bool PopChatMessage() const override;

 private:
  const int slot_;
  ControllerManagementAdvancedSettingsLayer* layer_ = nullptr;
};
