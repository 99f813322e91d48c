#pragma once

#include "ui/dialog/DialogMessage.h"

/// Waits for the control of one gamepad that is to serve as a key, and enters it in the pad's working map. For a stick
/// it asks for the four directions and the press in turn.
class KeyCaptureDialog : public DialogMessage {
 public:
  /// The picture is a TestControllerJoystick for a stick.
  KeyCaptureDialog(Controller* pad, size_t step, Node* picture) : pad_(pad), step_(step), picture_(picture) {}
  bool init() override;
  void onEnter() override;
  void onExit() override;

 private:
  void axisMoved(int axis);
  void keyReleased(int key);
  void showStep();

  const RefPtr<Controller> pad_;
  size_t step_;
  const RefPtr<Node> picture_;
  Text* tip_ = nullptr;
  std::optional<int> heldAxis_;
};
