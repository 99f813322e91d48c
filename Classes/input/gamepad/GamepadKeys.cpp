/*
 * Holds the thresholds, names and step lookups shared by the gamepad screens, and writes a
 * repaired key into the pad's map. A step is an index into repairSteps, and that index also picks
 * its translated text.
 */
#include "input/gamepad/GamepadKeys.h"

#include "Android/Toast.h"
#include "core/text/NorvaLanguage.h"
#include "input/gamepad/KeyCodeMap.h"

static std::string nameOfStep(size_t step) {
  return tr(sf("controller_advanced_config_whole_tips_%d", static_cast<int>(step)));
}

bool isAxisHeld(const Controller& pad, int axis) {
  // Sticks count in both directions, so -25000 is held, while a trigger needs more than 100. Any
  // other code is no axis and gives false.
  return isTrigger(axis) ? axisValue(pad, axis) > 100 : isStickAxis(axis) && std::abs(axisValue(pad, axis)) > 20'000;
}

std::string getKeyOrJoystickName(int code) {
  // Built once, so it holds only fixed names; a translated one in here would keep the text of the
  // first call.
  static const std::map<int, std::string> names = {
      {KEY_BACK, "KEY_BACK"},
      {KEY_MENU, "KEY_MENU"},
      {KEY_HOME, "KEY_HOME"},
      {KEY_DPAD_LEFT, "KEY_DPAD_LEFT"},
      {KEY_DPAD_RIGHT, "KEY_DPAD_RIGHT"},
      {KEY_DPAD_UP, "KEY_DPAD_UP"},
      {KEY_DPAD_DOWN, "KEY_DPAD_DOWN"},
      {KEY_DPAD_CENTER, "KEY_DPAD_CENTER"},
      {BUTTON_A, "[A]"},
      {BUTTON_B, "[B]"},
      {BUTTON_C, "[C]"},
      {BUTTON_X, "[X]"},
      {BUTTON_Y, "[Y]"},
      {BUTTON_Z, "[Z]"},
      {BUTTON_DPAD_CENTER, "BUTTON_DPAD_CENTER"},
      {BUTTON_LEFT_SHOULDER, "[LB]"},
      {BUTTON_RIGHT_SHOULDER, "[RB]"},
      {AXIS_LEFT_TRIGGER, "[LT]"},
      {AXIS_RIGHT_TRIGGER, "[RT]"},
      {BUTTON_START, "[START]"},
      {BUTTON_SELECT, "[SELECT]"},
      {BUTTON_PAUSE, "BUTTON_PAUSE"},
      {CONTROLLER_KEY_END, "KEY_MAX"},
  };
  if (const auto found = names.find(code); found != names.end()) return found->second;
  if (code == JOYSTICK_LEFT_X) return tr("controller_advanced_config_joystick_left_x");
  if (code == JOYSTICK_LEFT_Y) return tr("controller_advanced_config_joystick_left_y");
  if (code == JOYSTICK_RIGHT_X) return tr("controller_advanced_config_joystick_right_x");
  if (code == JOYSTICK_RIGHT_Y) return tr("controller_advanced_config_joystick_right_y");
  // Keys missing above but asked for in a repair, such as BUTTON_DPAD_UP, take the step's name.
  // The rest show their number.
  return stepOf(code) < repairSteps.size() ? nameOfStep(stepOf(code)) : std::to_string(code);
}

size_t stepOf(int key) {
  // Gives 24, the number of steps, for a key that no step asks for. JOYSTICK_LEFT_Y gives 14,
  // though step 15 asks for it too.
  return static_cast<size_t>(std::ranges::find(repairSteps, key, &RepairStep::key) - repairSteps.begin());
}

std::string askFor(size_t step) {
  return tr("controller_advanced_config_whole_tips_set") + nameOfStep(step);
}

void assignKey(const Controller& pad, size_t step, int sent, bool quiet) {
  KeyCodeMap& map = KeyCodeMapManager::getInstance()->loadKeyCodeMap(pad.getFingerprint());
  // Changes the map in memory only; the caller has to save() it. The result is negative when no
  // key had the code, 0 when nothing had to change, and otherwise the key it was exchanged with.
  // at() throws for a step past the end.
  const int other = map.setControllerKeyMap(repairSteps.at(step).key, sent);
  if (quiet) return;
  if (other < 0) {
    LOG(WARNING) << "No key had the code " << sent;
  } else if (other == 0) {
    LOG(INFO) << "same keyCode.not exchange.";
  } else {
    const std::string name = getKeyOrJoystickName(other);
    PopToast(sf(tr("controller_advanced_config_tips_same"), name, name));
  }
}
