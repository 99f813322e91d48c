#pragma once

#include "ui/dialog/BigDialog.h"

/// Is a game to be played with a gamepad or with the mouse? Whoever hears the answer closes it.
class GameSelectOperatorModeDialog : public BigDialog {
 public:
  enum Mode { CONTROLLER_MODE, MOUSE_MODE };
  using Callback = std::function<void(int mode, Dialog*)>;

  static GameSelectOperatorModeDialog* create(Callback chosen) {
    return make<GameSelectOperatorModeDialog>(std::move(chosen));
  }
  explicit GameSelectOperatorModeDialog(Callback chosen) : chosen_(std::move(chosen)) {}
  bool init() override;

 private:
  const Callback chosen_;
};
