#pragma once

#include "core/screen/NorvaScene.h"

/// What a gamepad's buttons do on the client's screens, and in a game.
class ControllerInstructionScene : public NorvaScene {
 public:
  bool init() override;

 private:
  void showTab(Widget* tab);

  ImageView* picture_ = nullptr;
  Button *client_ = nullptr, *game_ = nullptr;
};
