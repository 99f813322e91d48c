/*
 * Ties three listeners to the node, which pass touches to one callback and the use of keys or held
 * gamepads to the other.
 */
#include "input/virtual/DeviceWatch.h"

#include "core/Utils.h"
#include "ui/focus/HeldDevice.h"

void watchDevices(Node* node, std::function<void()> touched, std::function<void()> keysUsed) {
  auto* touches = TouchListener::create();
  touches->onTouchBegan = [touched = std::move(touched)](const Touch&, Event&) {
    touched();
    // The touch isn't claimed, so it stays available to others.
    return false;
  };
  auto* keys = KeyListener::create();
  keys->onKeyPressed = [keysUsed](int key, Event&) {
    if (!Utils::ISPHONE || key != KEY_BACK) keysUsed();  // phones have that one, too
  };
  auto* pads = ControllerListener::create();
  pads->onKeyDown = pads->onAxis = [keysUsed](Controller* pad, int key, Event&) {
    // Axis events take the same path as buttons.
    if (isFromHeldPad(*pad, key)) keysUsed();
  };
  for (EventListener* listener : std::initializer_list<EventListener*>{touches, keys, pads})
    EventDispatcher::getInstance().addListener(listener, node);
}
