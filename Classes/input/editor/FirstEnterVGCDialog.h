#pragma once

#include "input/virtual/GameControllerDef.h"
#include "ui/dialog/Dialog.h"

/// How a layout is edited, in a few pictures; a tap goes on to the next.
class FirstEnterVGCDialog : public Dialog {
 public:
  explicit FirstEnterVGCDialog(GameControllerDef::Entrance entrance) : entrance_(entrance) {}
  bool init() override;

 private:
  const GameControllerDef::Entrance entrance_;
  size_t page_ = 0;
};
