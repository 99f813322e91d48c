/*
 * Translates the engine's keyboard, mouse, gamepad and touch events, and requests from the touch
 * pad and menus, into calls on the connection to the game server. A handler converts the event,
 * notes what is now held, and passes the result to send, which does nothing while the worker has
 * no connection. Held keys and mouse buttons are kept in sets, gamepads as one full state per
 * slot, with slots_ telling which controller has written to which slot. The release methods work
 * from these records, so whatever sends a press must note it first. Touches leave no record here.
 */
#include "stream/scene/InputRelay.h"

#include <algorithm>

#include "core/Global.h"
#include "core/KeyTables.h"
#include "core/OnScreenKeys.h"
#include "core/events/Input.h"
#include "core/events/Ui.h"
#include "input/gamepad/JoystickManager.h"
#include "ui/focus/HeldDevice.h"

using DiriziDara::GsConnect;
using namespace DiriziDara::InputDev;

namespace {

// A controller without a place in the manager counts as the first slot, 0, so it can still play.
int slotOf(const Controller* controller) {
  const Joystick* place = JoystickManager::getInstance()->getJoystickByController(controller);
  return place ? place->index : 0;
}

/// The on-screen controller and phones pull their triggers as far as their sticks, real pads up to 255.
uint8_t triggerOf(const Controller* controller, float value) {
  // 32767 on a wide trigger gives 255, and 16384 gives 127. The clamp comes before the cast
  // because a float outside the range of uint8_t has no defined conversion.
  const bool wide = isFromScreenController(controller) || controller->getDeviceId() < 0;
  return static_cast<uint8_t>(std::clamp(wide ? value * 255 / 32767 : value, 0.f, 255.f));
}

// Writes one axis into the pad and tells whether the key was an axis at all; changePad sends
// nothing on false.
bool setAxis(XINPUT_GAMEPAD& pad, const Controller* controller, int key, float value) {
  if (key == AXIS_LEFT_TRIGGER || key == AXIS_RIGHT_TRIGGER) {
    (key == AXIS_LEFT_TRIGGER ? pad.leftTrigger : pad.rightTrigger) = triggerOf(controller, value);
    return true;
  }
  if (key < JOYSTICK_LEFT_X || key > JOYSTICK_RIGHT_Y) return false;
  // The order here must match the key codes, which have to run without gaps from JOYSTICK_LEFT_X
  // to JOYSTICK_RIGHT_Y.
  int16_t* const sticks[] = {&pad.leftX, &pad.leftY, &pad.rightX, &pad.rightY};
  *sticks[key - JOYSTICK_LEFT_X] = static_cast<int16_t>(std::clamp(value, -32768.f, 32767.f));
  return true;
}

// Keeps the order of the touches, since SendTouchPoint names the changed finger by its index in
// this list.
std::vector<TouchPointProp> propsOf(const std::vector<Touch>& touches) {
  std::vector<TouchPointProp> props;
  for (const Touch& touch : touches) {
    const int x = static_cast<int>(touch.point.x), y = static_cast<int>(touch.point.y);
    props.push_back({.id = touch.id,
                     .force = touch.force,
                     .x = x,
                     .y = y,
                     .relativeX = x / Director::designSize.width,
                     .relativeY = y / Director::designSize.height});
  }
  return props;
}

}  // namespace

void InputRelay::listen(Node* node) {
  listenToKeys(node);
  listenToMouse(node);
  listenToControllers(node);
  listenToTouches(node);
  listenToRequests(node);
  on(node, events::DIALOG_ENTER_EVENT, [this] { releaseAll(); });  // it takes the releases, too
}

void InputRelay::releaseAll() {
  // Loops over copies, because sendKey and releaseDeviceButton erase from the very sets that are
  // being read.
  for (const int key : std::set(pressedKeys_)) sendKey(key, kRelease);
  for (const int button : std::set(deviceButtons_)) releaseDeviceButton(button);
  for (const int button : std::exchange(touchPadButtons_, {})) sendClick(button, kRelease, mousePos_);
  releasePads([](const Controller*, int) { return true; });
}

void InputRelay::forget() {
  pressedKeys_.clear();
  deviceButtons_.clear();
  touchPadButtons_.clear();
  slots_.clear();
  pads_ = {};
}

void InputRelay::ClearKeyCode() {
  // With no users left, releaseAll finds no pads to rest, and the loop below sends each slot its
  // resting state just once.
  slots_.clear();
  releaseAll();
  for (int slot = 0; slot < static_cast<int>(pads_.size()); ++slot) restPad(slot);
}

// --- Keyboard

void InputRelay::listenToKeys(Node* node) {
  auto* keys = KeyListener::create();
  keys->onKeyPressed = [this](int key, Event&) {
    if (Global::isPlaying()) sendKey(key, kPress);
  };
  keys->onKeyReleased = keys->onKeyCancelled = [this](int key, Event&) {
    if (Global::isPlaying()) sendKey(key, kRelease);
  };
  EventDispatcher::getInstance().addListener(keys, node);
}

// Keys without a counterpart on the server are dropped before they are noted. The set holds engine
// keys, not virtual ones, so releaseAll can pass them through here again.
void InputRelay::sendKey(int key, Action action) {
  const int virtualKey = EngineKey2DiriziDaraKey(key);
  if (virtualKey == 0) return;
  if (action == kPress)
    pressedKeys_.insert(key);
  else
    pressedKeys_.erase(key);
  send(&GsConnect::SendKeyEvent, virtualKey, action);
}

// --- Mouse

void InputRelay::listenToMouse(Node* node) {
  auto* mouse = MouseListener::create();
  mouse->onMouseDown = [this](MouseEvent& event) {
    // Since the button isn't noted as pressed, its release finds nothing in deviceButtons_ and
    // stays here too.
    if (event.button == 0 && mouseIsFinger_(event.point)) return;
    deviceButtons_.insert(event.button);
    sendClick(event.button, kPress, mousePos_);
  };
  mouse->onMouseUp = [this](MouseEvent& event) { releaseDeviceButton(event.button); };
  mouse->onMouseMove = [this](MouseEvent& event) {
    if (description_.mouseAbsolute != 1) return;
    const Size screen = Director::designSize;
    // Maps a share of the screen to a pixel of the picture. With a length of 1920, 0.25 gives 480,
    // while 1.0 gives 1920 and is cut to 1919, the last pixel. The caller turns y round, as the
    // picture counts from the top.
    const auto inPicture = [](float part, int length) {  // a window of another shape has bars beside it
      return std::clamp(static_cast<int>(length * part), 0, length - 1);
    };
    send(&GsConnect::SendCursorPos, inPicture(event.point.x / screen.width, description_.width),
         inPicture(1 - event.point.y / screen.height, description_.height), static_cast<int>(mousePos_.z));
  };
  mouse->onMouseScroll = [this](MouseEvent& event) {
    // Collects fractions until they make a whole turn, with the sign reversed. Three scrolls of
    // 0.4 bring it to -1.2: the third sends -1 and leaves -0.2 for the next.
    wheel_ -= event.scrollY;
    const int turns = static_cast<int>(wheel_);
    wheel_ -= static_cast<float>(turns);
    if (turns != 0) send(&GsConnect::SendMouseWheel, turns);
  };
  EventDispatcher::getInstance().addListener(mouse, node);
  on(node, events::GAME_MOUSE_LISTENER_ENABLE, [this, mouse](bool enabled) {
    mouse->setEnabled(enabled);
    // A disabled listener hears no button go up, so whatever is held has to be let go now.
    if (!enabled) releaseAll();
  });
}

void InputRelay::releaseDeviceButton(int button) {
  // The servers of room games and arcade games want the press alone.
  const bool wanted = !description_.isRoom() && description_.category != 2;
  // The erase stands first so that the record is cleared even where no release is wanted. It
  // yields 0 for a button whose press was never sent, and then nothing goes out.
  if (deviceButtons_.erase(button) && wanted) sendClick(button, kRelease, mousePos_);
}

void InputRelay::sendClick(int button, Action action, MousePoint at) {
  // Buttons other than 1 and 2 count as the left one.
  const Mouse code = button == 1 ? kRight : button == 2 ? kMiddle : kLeft;
  send(&GsConnect::SendMouseClick, static_cast<int>(at.x), static_cast<int>(at.y), code, action,
       static_cast<int>(at.z));
}

// --- Gamepads

void InputRelay::listenToControllers(Node* node) {
  const auto button = [this](bool pressed) {
    return [this, pressed](Controller* controller, int key, Event&) {
      const int bit = EngineKey2DiriziDaraXinput(key);
      changePad(controller, [&](Pad& pad) {
        // A press adds its bit and a release takes away only its own, so other held buttons stay
        // down. A key without a bit returns false, which keeps it from being sent or claiming a
        // slot.
        if (bit > 0) pad.buttons = pressed ? pad.buttons | bit : pad.buttons & ~bit;
        return bit > 0;
      });
    };
  };
  auto* pads = ControllerListener::create();
  pads->onKeyDown = button(true);
  pads->onKeyUp = pads->onKeyCancelled = button(false);
  pads->onAxis = [this](Controller* controller, int key, Event&) {
    if (isAsideOfScreen(*controller, key)) return;
    changePad(controller, [&](Pad& pad) { return setAxis(pad, controller, key, controller->getKeyStatus(key).value); });
  };
  pads->onDisconnected = [this](Controller* gone, Event&) {
    releasePads([gone](const Controller* controller, int) { return controller == gone; });
  };
  EventDispatcher::getInstance().addListener(pads, node);
  // When places change, a controller that has moved leaves its old slot at rest. It claims the new
  // one with its next event.
  on(node, events::JOYSTICKMANAGER_EVENTCUSCOMNAME,
     [this] { releasePads([](const Controller* controller, int slot) { return slotOf(controller) != slot; }); });
}

/// A pad that lies there while a finger plays in its place: its stick at rest would let go of the one on the screen.
/// Its own way back to rest counts.
bool InputRelay::isAsideOfScreen(const Controller& pad, int axis) const {
  const int slot = slotOf(&pad);
  const auto isInItsPlace = [slot](const auto& user) {
    return isFromScreenController(user.first.get()) && user.second == slot;
  };
  // Only matters while an on-screen controller has written to the same slot; otherwise the pad's
  // axes go through.
  if (isFromScreenController(&pad) || isFromHeldPad(pad, axis) || std::ranges::none_of(slots_, isInItsPlace))
    return false;
  const auto axes = [](const Pad& state) {
    return std::tuple(state.leftX, state.leftY, state.rightX, state.rightY, state.leftTrigger, state.rightTrigger);
  };
  // The slot needs no range check here: an on-screen controller is recorded for it, and changePad
  // records valid slots only.
  Pad own = pads_[slot];
  // Puts the pad's previous value into a copy. If that changes nothing, the slot still shows what
  // this pad gave, and its movement counts. With the finger at 20000 and the pad drifting from 0
  // to 300, the copy gets 0, differs, and the event is ignored. Had the pad itself set 20000, its
  // return to 0 would go through.
  setAxis(own, &pad, axis, pad.getPreviousKeyStatus(axis).value);
  return axes(own) != axes(pads_[slot]);
}

// Applies the change to the slot's shared state and sends that state whole. The change must be the
// last condition, as it writes to pads_[slot] and may do so only once the slot is known to be
// valid and the game is playing.
void InputRelay::changePad(Controller* controller, const std::function<bool(Pad&)>& change) {
  const int slot = slotOf(controller);
  if (!Global::isPlaying() || slot < 0 || slot >= static_cast<int>(pads_.size()) || !change(pads_[slot])) return;
  slots_[controller] = slot;
  send(&GsConnect::SendGamePadEvent, slot, pads_[slot]);
}

void InputRelay::releaseScreenController() {
  releasePads([](const Controller* controller, int) { return isFromScreenController(controller); });
}

// Rests the slot of each chosen user and forgets the user. The slot comes from slots_, not from
// the manager, so it is the one the controller last wrote to. Two controllers in one slot share
// its state, so it rests as a whole.
void InputRelay::releasePads(const std::function<bool(const Controller*, int slot)>& which) {
  std::erase_if(slots_, [&](const auto& user) {
    const auto& [controller, slot] = user;
    if (!which(controller.get(), slot)) return false;
    restPad(slot);
    return true;
  });
}

void InputRelay::restPad(int slot) {
  pads_[slot] = {};
  send(&GsConnect::SendGamePadEvent, slot, pads_[slot]);
}

// --- Touches

void InputRelay::listenToTouches(Node* node) {
  const auto point = [this](Action action) {
    return [this, action](const std::vector<Touch>& touches, TouchesEvent& event) {
      // Sends all the touches along with the index of the one that changed; without an index there
      // is nothing to report.
      if (Global::isPlaying() && event.changedIndex)
        send(&GsConnect::SendTouchPoint, *event.changedIndex, action, propsOf(touches));
    };
  };
  auto* fingers = TouchesListener::create();
  fingers->onTouchesBegan = point(kPress);
  fingers->onTouchesEnded = point(kRelease);
  fingers->onTouchesMoved = [this](const std::vector<Touch>& touches, TouchesEvent&) {
    if (Global::isPlaying()) send(&GsConnect::SendTouchMove, propsOf(touches));
  };
  fingers->onTouchesCancelled = [this](const std::vector<Touch>& touches, TouchesEvent&) {
    if (Global::isPlaying()) send(&GsConnect::SendTouchCancel, propsOf(touches));
  };
  EventDispatcher::getInstance().addListener(fingers, node);
}

// --- Input that the touch pad and the menus make

void InputRelay::listenToRequests(Node* node) {
  on(node, events::GAME_STAANDARD_CLEAR_KEY_CODE, [this] { ClearKeyCode(); });
  on(node, events::GAME_STANDARD_SEND_KEY_CODE, [this](const std::vector<int>& keys) {
    // All keys go down before the first comes up, so a list of two acts as a combination: press A,
    // press B, release A, release B.
    for (const Action action : {kPress, kRelease})
      for (const int key : keys) sendKey(key, action);
  });
  on(node, events::GAME_STANDARD_CHAR, [this](const std::string& text) {
    if (Global::isPlaying()) send(&GsConnect::SendStringInput, text);
  });
  on(node->lifetime(), events::GAME_STANDARD_SEND_NULL_OPERATOR, [this] {  // also while another screen covers the game
    if (Global::isPlaying()) send(&GsConnect::SendNullEvent);
  });
  on(node, events::GAME_STANDARD_MOUSE_RELATIVE_POS, [this](const MousePoint& by) {
    if (!Global::isPlaying()) return;
    // Later clicks of the mouse, and the releases in releaseAll, are sent with this position.
    mousePos_ = by;
    send(&GsConnect::SendMousePos, static_cast<int>(by.x), static_cast<int>(by.y), static_cast<int>(by.z));
  });
  on(node, events::GAME_STANDARD_MOUSE_ABSOLUTE_POS, [this](const MousePoint& to) {
    if (!Global::isPlaying()) return;
    mousePos_.z = to.z;
    send(&GsConnect::SendCursorPos, static_cast<int>(to.x), static_cast<int>(to.y), static_cast<int>(to.z));
  });
  on(node, events::GAME_STANDARD_MOUSE_CLICK, [this](const GameMouseClick& click) {
    // Kept apart from the device's buttons, so a mouse button going up doesn't clear what the
    // touch pad holds.
    if (click.action == kPress)
      touchPadButtons_.insert(click.button);
    else
      touchPadButtons_.erase(click.button);
    sendClick(click.button, click.action, click.point);
  });
  on(node, events::GAME_STANDARD_MOUSE_SCROLL,
     [this](float turns) { send(&GsConnect::SendMouseWheel, static_cast<int>(turns)); });
}
