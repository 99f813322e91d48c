#include "ui/focus/HeldDevice.h"

static HeldDevice held = HeldDevice::finger;

HeldDevice heldDevice() {
  return held;
}

void noteHeldDevice(HeldDevice device) {
  held = device;
}
