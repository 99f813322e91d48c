/*
 * Remembers one device for the whole client and keeps hints in step with it. A hint is set once
 * when it is registered and again on HELD_DEVICE_CHANGED, which noteHeldDevice raises only when
 * the value differs.
 */
#include "ui/focus/HeldDevice.h"

#include <cmath>

#include "core/OnScreenKeys.h"
#include "core/events/Ui.h"

static HeldDevice held = HeldDevice::finger;

HeldDevice heldDevice() {
  return held;
}

void noteHeldDevice(HeldDevice device) {
  // The new value is stored before the event goes out, so handlers that read it see the new
  // device.
  if (std::exchange(held, device) != device) emit(events::HELD_DEVICE_CHANGED);
}

void showForHeldDevice(ImageView* hint, const DevicePictures& pictures) {
  const auto show = [=] {
    hint->loadTexture(held == HeldDevice::finger     ? pictures.finger
                      : held == HeldDevice::keyboard ? pictures.keyboard
                                                     : pictures.gamepad);
  };
  show();
  on(hint->lifetime(), events::HELD_DEVICE_CHANGED, show);  // also below another screen
}

bool isFromHeldPad(const Controller& pad, int key) {
  const Controller::KeyStatus& status = pad.getKeyStatus(key);
  // A quarter of the full range counts as use: 8191.75 for keys up to JOYSTICK_RIGHT_Y, 63.75 for
  // those beyond.
  const float way = key <= JOYSTICK_RIGHT_Y ? 32767 : 255;
  return !isFromScreenController(&pad) && (status.pressed || std::abs(status.value) >= way / 4);
}

static void showIf(Node* hint, bool (*isMeant)()) {
  const auto show = [=] { hint->setVisible(isMeant()); };
  show();
  on(hint->lifetime(), events::HELD_DEVICE_CHANGED, show);
}

void hideFromFinger(Node* hint) {
  showIf(hint, [] { return held != HeldDevice::finger; });
}

void showOnlyToGamepad(Node* hint) {
  showIf(hint, [] { return held == HeldDevice::gamepad; });
}
