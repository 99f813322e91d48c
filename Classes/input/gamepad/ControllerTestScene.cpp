/*
 * Shows a ControllerTestLayer without a pad; its mode is set before the scene runs, so onEnter()
 * takes over the input.
 */
#include "input/gamepad/ControllerTestScene.h"

#include "input/gamepad/ControllerTestLayer.h"
#include "ui/Build.h"

bool ControllerTestScene::init() {
  if (!NorvaScene::init()) return false;
  setBackEnable(true);
  setJoystickBackKey(BUTTON_LEFT_SHOULDER, BUTTON_SELECT);
  add(this, ControllerTestLayer::create(), {})->setMode(ControllerTestLayer::Mode::diagnostics);
  addPicture(this, "vgc_xg/test_bottom.png", {960, 80, anchor::top});
  return true;
}
