#pragma once

#include "core/screen/NorvaScene.h"
#include "input/gamepad/ControllerTestLayer.h"

class KeyCodeMap;

/// Checks and repairs the keys of one player's gamepad. Edits count once they are saved.
class ControllerManagementAdvancedSettingsScene : public NorvaScene {
 public:
  /// Somebody has this place.
  explicit ControllerManagementAdvancedSettingsScene(int slot);
  ~ControllerManagementAdvancedSettingsScene() override;
  bool init() override;
  /// RB is one of the keys that are checked.
  bool PopChatMessage() const override { return layer_->getMode() == Mode::resting; }

 private:
  using Mode = ControllerTestLayer::Mode;

  void addButtons();
  void listenToPads();
  void setMode(Mode mode);
  void back();
  void askHowToRepair();
  void askToRestore();
  void askToRestart();
  void askToSave();
  void save();
  void dropEdits(Mode next);
  KeyCodeMap& keyMap() const;

  const int slot_;
  const RefPtr<Controller> pad_;
  ControllerTestLayer* layer_ = nullptr;
  Node *menu_ = nullptr, *checking_ = nullptr, *hints_ = nullptr;
  Button *check_ = nullptr, *finish_ = nullptr;
};
