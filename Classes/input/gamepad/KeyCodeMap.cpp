/*
 * Translates the keys that gamepads send into those the client knows, and turns the left stick
 * into d-pad presses. Each fingerprint has its own KeyCodeMap, loaded from its file on first use.
 * Edits go to workingMap_, while reportedKey reads activeMap_, which follows when the edits are
 * saved or a whole map is set. translate repairs the key before it looks at the stick, so the
 * d-pad follows the repaired axis; the presses raised for it come back through translate, marked
 * by pressingDpad_.
 */
#include "input/gamepad/KeyCodeMap.h"

#include <json/json.h>

#include <sstream>

#include "core/Global.h"
#include "protocol/Json.h"
#include "ui/dialog/Dialog.h"

namespace {

constexpr char folder[] = "keyCodeMap/";
constexpr int storedKeys[] = {
    BUTTON_SELECT,
    BUTTON_START,
    AXIS_LEFT_TRIGGER,
    AXIS_RIGHT_TRIGGER,
    BUTTON_LEFT_SHOULDER,
    BUTTON_RIGHT_SHOULDER,
    BUTTON_DPAD_UP,
    BUTTON_DPAD_DOWN,
    BUTTON_DPAD_LEFT,
    BUTTON_DPAD_RIGHT,
    BUTTON_A,
    BUTTON_B,
    BUTTON_X,
    BUTTON_Y,
    JOYSTICK_LEFT_X,
    JOYSTICK_LEFT_Y,
    BUTTON_LEFT_THUMBSTICK,
    JOYSTICK_RIGHT_X,
    JOYSTICK_RIGHT_Y,
    BUTTON_RIGHT_THUMBSTICK,
};

/// The fingerprint comes from the device, or from a phone in the network.
std::string pathFor(std::string fingerprint) {
  // A slash would be taken for a folder separator in the path.
  std::replace(fingerprint.begin(), fingerprint.end(), '/', '_');
  return files::writablePath() + folder + fingerprint + ".json";
}

/// -1, 0 or 1: which of two d-pad buttons a stick's position stands for.
int sideOf(float value) {
  // About 19661 of 32768: 20000 gives 1, -20000 gives -1 and 15000 gives 0.
  constexpr float far = 0.6f * 32768;
  return value > far ? 1 : value < -far ? -1 : 0;
}

/// What lies above a game is used like any other screen. A hidden dialog is only set aside.
bool isDialogAbove() {
  const Dialog* dialog = findTopDialog(Director::getInstance().getRunningScene());
  return dialog && dialog->isVisible();
}

}  // namespace

KeyCodeMap::KeyCodeMap(const std::string& fingerprint) : path_(pathFor(fingerprint)) {
  // Stays in force when the file holds no readable map, since the load then returns without
  // touching the maps.
  setDefault();
  setKeyCodeMapFromFile();
}

KeyCodeMap::Keys KeyCodeMap::defaultKeys() {
  Keys keys;
  for (int key = JOYSTICK_LEFT_X; key <= CONTROLLER_KEY_END; ++key) keys[key] = key;
  return keys;
}

int KeyCodeMap::reportedKey(int sent) const {
  // The map leads from the known key to the sent one, so this searches by value. A sent 0 is ruled
  // out because 0 stands for a missing entry in a loaded map.
  for (const auto& [key, sentForIt] : activeMap_)
    if (sentForIt == sent && sent != 0) return key;
  return 0;
}

void KeyCodeMap::setKeyCodeMapFromFile() {
  const std::string text = files::read(path_).value_or("");
  if (text.empty()) return setDefault();
  Json::Value json;
  if (!ptc::parseJson(text, json) || !json.isObject()) {
    LOG(WARNING) << "Not a key map: " << path_;
    return;
  }
  Keys keys;
  for (const int key : storedKeys) {
    const Json::Value& sent = json[std::to_string(key)];
    keys[key] = sent.isInt() ? sent.asInt() : 0;
  }
  setControllerKeyMap(keys);
}

bool KeyCodeMap::save() {
  Json::Value json;
  for (const int key : storedKeys) json[std::to_string(key)] = workingMap_[key];
  std::ostringstream text;
  text << json;
  if (!files::createFolder(files::writablePath() + folder) || !files::write(path_, text.str())) return false;
  activeMap_ = workingMap_;
  return true;
}

int KeyCodeMap::setControllerKeyMap(int target, int pressed) {
  for (auto& [key, sent] : workingMap_) {
    if (sent != pressed) continue;
    if (key == target) return 0;
    // With A and B at their defaults, pressing B for A leaves A with B's code and B with A's, and
    // returns B. Without the swap both would wait for the same code.
    std::swap(sent, workingMap_[target]);
    return key;
  }
  workingMap_[target] = pressed;
  return -1;
}

KeyCodeMapManager* KeyCodeMapManager::getInstance() {
  static auto* instance = new KeyCodeMapManager;
  return instance;
}

KeyCodeMap& KeyCodeMapManager::loadKeyCodeMap(const std::string& fingerprint) {
  // The file is read only when the fingerprint is new. References stay valid as other pads are
  // added, since map nodes don't move.
  return maps_.try_emplace(fingerprint, fingerprint).first->second;
}

int KeyCodeMapManager::translate(Controller& controller, int key, float value, bool isAxis) {
  if (std::exchange(pressingDpad_, false)) return key;  // our own press, which needs no repair
  if (!captureRaw) key = loadKeyCodeMap(controller.getFingerprint()).reportedKey(key);
  if (isAxis) {
    // This must still be the value from before the event; with the new one pressDpad would see no
    // change.
    const float before = controller.getKeyStatus(key).value;
    if (key == JOYSTICK_LEFT_X) pressDpad(controller, BUTTON_DPAD_LEFT, BUTTON_DPAD_RIGHT, before, value);
    if (key == JOYSTICK_LEFT_Y) pressDpad(controller, BUTTON_DPAD_DOWN, BUTTON_DPAD_UP, before, value);
  }
  return key;
}

/// A watched game has no use for the stick.
bool KeyCodeMapManager::isDpad() const {
  return s_joystickMapDpadFlagRef > 0 || Global::isWatching() || (!captureRaw && isDialogAbove());
}

// Acts only when the stick changes sides. From 25000 to -25000 it releases forward, then presses
// back; from 25000 to 30000 nothing happens.
void KeyCodeMapManager::pressDpad(Controller& controller, int back, int forward, float from, float to) {
  const int before = sideOf(from), now = sideOf(to);
  if (before == now) return;
  const auto keyOf = [&](int side) { return side > 0 ? forward : back; };
  const auto trigger = [&](int side, bool pressed) {
    pressingDpad_ = true;
    Controller::triggerButtonEvent(controller.getDeviceName(), controller.getDeviceId(), keyOf(side), pressed,
                                   controller.getFingerprint(), pressed, /*analog=*/true);
  };
  // The stick releases what it has pressed and nothing else, whatever has become of the count meanwhile.
  const Controller::KeyStatus held = controller.getKeyStatus(keyOf(before));
  if (before != 0 && held.pressed && held.analog) trigger(before, false);
  if (now != 0 && isDpad()) trigger(now, true);
}
