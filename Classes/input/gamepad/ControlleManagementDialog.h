#pragma once

#include "input/gamepad/JoystickManager.h"
#include "ui/dialog/Dialog.h"

class ControllerManagementDialogItem;

/// Orders the players anew: START is pressed on one gamepad after the other.
class ControlleManagementDialog : public Dialog {
 public:
  using Dialog::Dialog;
  bool init() override;

 private:
  void startPressed(const Controller* pad);
  bool isAssigned(const Controller* pad) const;
  void assign(Joystick pad);
  void askForNext();
  void confirm();

  std::vector<ControllerManagementDialogItem*> items_;
  std::vector<Joystick> order_;
};
