#pragma once

#include "input/gamepad/ControllerTestLayer.h"

class KeyCodeMap;
class NorvaScene;

/// Checks and repairs the keys of one player's gamepad. Edits count once they are saved.
class ControllerManagementAdvancedSettingsLayer : public Layer {
 public:
  using Mode = ControllerTestLayer::Mode;

  /// Somebody has this place. The layer says which of the gamepad's keys lead back from the screen.
  ControllerManagementAdvancedSettingsLayer(NorvaScene& screen, int slot);
  ~ControllerManagementAdvancedSettingsLayer() override;
  bool init() override;

  Mode getMode() const { return layer_->getMode(); }
  /// Out of a check or a repair, or off the screen.
  void back();

 private:
  void addButtons();
  void listenToPads();
  void setMode(Mode mode);
  void askHowToRepair();
  void askToRestore();
  void askToRestart();
  void askToSave();
  void save();
  bool saveAndTell(const char* success);
  void dropEdits(Mode next);
  KeyCodeMap& keyMap() const;

  NorvaScene& screen_;
  const int slot_;
  const RefPtr<Controller> pad_;
  ControllerTestLayer* layer_ = nullptr;
  Node *menu_ = nullptr, *checking_ = nullptr, *hints_ = nullptr;
  Button *check_ = nullptr, *finish_ = nullptr;
  bool keepsEdits_ = false;  // another player's gamepad closes the screen
};
