/*
 * Turns SDL's controller events into those of Controller, with one Pad for each open device under
 * its instance id. update() follows whether the client is looking for controllers; when that
 * begins, it starts SDL's subsystem and passes the devices already present to added(), which opens
 * and announces them. button() and axis() translate input of known pads, and removed() announces
 * the loss and closes the device. Calls that start, open, close or quit hold an SdlGuard.
 */
#include "sdl/SdlControllers.h"

#include <glog/logging.h>

#include <algorithm>
#include <cctype>
#include <unordered_map>

#include "event/Controller.h"
#include "sdl/SdlGuard.h"

namespace engine {

namespace {

const std::unordered_map<int, int> buttons = {
    {SDL_CONTROLLER_BUTTON_A, BUTTON_A},
    {SDL_CONTROLLER_BUTTON_B, BUTTON_B},
    {SDL_CONTROLLER_BUTTON_X, BUTTON_X},
    {SDL_CONTROLLER_BUTTON_Y, BUTTON_Y},
    {SDL_CONTROLLER_BUTTON_BACK, BUTTON_SELECT},
    {SDL_CONTROLLER_BUTTON_START, BUTTON_START},
    {SDL_CONTROLLER_BUTTON_GUIDE, BUTTON_PAUSE},
    {SDL_CONTROLLER_BUTTON_LEFTSTICK, BUTTON_LEFT_THUMBSTICK},
    {SDL_CONTROLLER_BUTTON_RIGHTSTICK, BUTTON_RIGHT_THUMBSTICK},
    {SDL_CONTROLLER_BUTTON_LEFTSHOULDER, BUTTON_LEFT_SHOULDER},
    {SDL_CONTROLLER_BUTTON_RIGHTSHOULDER, BUTTON_RIGHT_SHOULDER},
    {SDL_CONTROLLER_BUTTON_DPAD_UP, BUTTON_DPAD_UP},
    {SDL_CONTROLLER_BUTTON_DPAD_DOWN, BUTTON_DPAD_DOWN},
    {SDL_CONTROLLER_BUTTON_DPAD_LEFT, BUTTON_DPAD_LEFT},
    {SDL_CONTROLLER_BUTTON_DPAD_RIGHT, BUTTON_DPAD_RIGHT},
};

/// The model, and the single device where it tells its serial number. Part of a file name in the client.
std::string fingerprintOf(SDL_GameController* device) {
  // 32 hexadecimal digits and the closing zero.
  char guid[33] = "";
  SDL_JoystickGetGUIDString(SDL_JoystickGetGUID(SDL_GameControllerGetJoystick(device)), guid, sizeof guid);
  std::string fingerprint = guid;
  // Only letters and digits are kept: "AB-12:3" adds "AB123". Without a serial number, two devices
  // of the same model share a fingerprint.
  if (const char* serial = SDL_GameControllerGetSerial(device))
    std::copy_if(serial, serial + std::char_traits<char>::length(serial), std::back_inserter(fingerprint),
                 [](unsigned char c) { return std::isalnum(c); });
  return fingerprint;
}

bool start() {
  const SdlGuard guard;
  // SDL counts the starts of a subsystem. Asking first avoids a second one, which the single quit
  // in the destructor would not balance.
  return SDL_WasInit(SDL_INIT_GAMECONTROLLER) || SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER) == 0;
}
SDL_GameController* open(int index) {
  const SdlGuard guard;
  return SDL_GameControllerOpen(index);
}
void close(SDL_GameController* device) {
  const SdlGuard guard;
  SDL_GameControllerClose(device);
}

}  // namespace

SdlControllers::~SdlControllers() {
  // close() takes a guard of its own inside this one, so SdlGuard must bear nesting.
  const SdlGuard guard;
  // The devices must be closed while the subsystem still runs.
  pads_.clear();
  if (SDL_WasInit(SDL_INIT_GAMECONTROLLER)) SDL_QuitSubSystem(SDL_INIT_GAMECONTROLLER);
}

void SdlControllers::update() {
  if (discovering_ == Controller::isDiscovering()) return;
  discovering_ = !discovering_;
  // When the client stops looking, open pads stay and go on reporting; just added() ignores new
  // ones.
  if (!discovering_) return;
  // discovering_ stays set after a failure, so the warning isn't repeated at each update; the next
  // try comes when the client stops looking and starts again.
  if (!start()) {
    LOG(WARNING) << "No game controllers: " << SDL_GetError();
    return;
  }
  for (int index = 0; index < SDL_NumJoysticks(); ++index) added(index);
}

void SdlControllers::added(int index) {
  // The index is just a place in SDL's present list and may shift; the instance id stays with the
  // device while it is connected.
  const SDL_JoystickID id = SDL_JoystickGetDeviceInstanceID(index);
  // A device present at the start can be named both by the loop in update() and by SDL's own
  // event; the id check keeps it from being opened twice.
  if (!discovering_ || !SDL_IsGameController(index) || pads_.count(id)) return;
  SDL_GameController* device = open(index);
  if (!device) {
    LOG(WARNING) << "Cannot open a game controller: " << SDL_GetError();
    return;
  }
  const char* name = SDL_GameControllerName(device);
  const Pad& pad = pads_.emplace(id, Pad{{device, close}, name ? name : "", fingerprintOf(device)}).first->second;
  Controller::triggerConnectEvent(pad.name, id, pad.fingerprint);
  for (const auto& controller : Controller::getAll()) {
    if (controller->getDeviceId() != id || controller->getDeviceName() != pad.name) continue;
    // Captures the id, not the pointer: once the device is closed, the lookup gives null and a
    // late rumble does nothing.
    controller->setRumble([id](int left, int right) {
      // Brings values into 16 bits: 70000 becomes 65535 and -5 becomes 0, where a bare cast would
      // wrap round.
      const auto strength = [](int value) { return static_cast<Uint16>(std::clamp(value, 0, 0xFFFF)); };
      if (SDL_GameController* device = SDL_GameControllerFromInstanceID(id))
        SDL_GameControllerRumble(device, strength(left), strength(right), SDL_MAX_SINT32);
    });
  }
}

void SdlControllers::removed(SDL_JoystickID id) {
  // Takes the pad out of the map but keeps it alive to the end of this function, so name and
  // fingerprint are still there for the event and the device closes after it.
  const auto pad = pads_.extract(id);
  if (!pad.empty()) Controller::triggerDisconnectEvent(pad.mapped().name, id, pad.mapped().fingerprint);
}

void SdlControllers::button(const SDL_ControllerButtonEvent& event) {
  const auto pad = pads_.find(event.which);
  const auto key = buttons.find(event.button);
  // Input from devices that were not opened here, and buttons missing from the table, are dropped.
  if (pad == pads_.end() || key == buttons.end()) return;
  const bool pressed = event.state == SDL_PRESSED;
  // What a device held when it went was let go by nobody, and isn't clicked.
  if (!pressed && !SDL_GameControllerGetAttached(pad->second.device.get())) return;
  Controller::triggerButtonEvent(pad->second.name, event.which, key->second, pressed, pad->second.fingerprint, pressed);
}

void SdlControllers::axis(const SDL_ControllerAxisEvent& event) {
  const auto pad = pads_.find(event.which);
  if (pad == pads_.end()) return;
  const auto report = [&](int key, int value) {
    Controller::triggerAxisEvent(pad->second.name, event.which, key, static_cast<float>(value),
                                 pad->second.fingerprint);
  };
  // An axis reaches from -32768 to 32767, so negating the lowest value gives 32768, one too many;
  // the minimum brings it back to 32767.
  const int up = std::min(-event.value, SDL_JOYSTICK_AXIS_MAX);  // the device counts downwards
  switch (event.axis) {
    case SDL_CONTROLLER_AXIS_LEFTX:
      return report(JOYSTICK_LEFT_X, event.value);
    case SDL_CONTROLLER_AXIS_LEFTY:
      return report(JOYSTICK_LEFT_Y, up);
    case SDL_CONTROLLER_AXIS_RIGHTX:
      return report(JOYSTICK_RIGHT_X, event.value);
    case SDL_CONTROLLER_AXIS_RIGHTY:
      return report(JOYSTICK_RIGHT_Y, up);
    case SDL_CONTROLLER_AXIS_TRIGGERLEFT:
      // Triggers are scaled from 0..32767 to 0..255, while sticks keep their range: 16384 gives
      // 127. Multiplying first keeps the precision and still fits an int.
      return report(AXIS_LEFT_TRIGGER, event.value * 255 / SDL_JOYSTICK_AXIS_MAX);
    case SDL_CONTROLLER_AXIS_TRIGGERRIGHT:
      return report(AXIS_RIGHT_TRIGGER, event.value * 255 / SDL_JOYSTICK_AXIS_MAX);
  }
}

}  // namespace engine
