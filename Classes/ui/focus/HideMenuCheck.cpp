/*
 * Matches released keys, released gamepad buttons and corner taps against a code for each kind,
 * and posts the hidden menu to the main thread when one is complete. loadCodes has to run first,
 * as a detector without a code ignores input. Input of one kind clears what was entered by the
 * others, so kinds can't be mixed within a code.
 */
#include "ui/focus/HideMenuCheck.h"

#include <sstream>

#include "core/Global.h"
#include "core/entries/Settings.h"

bool HideMenuCheckFunc(const std::vector<int>& code, std::vector<int>& history, int value) {
  history.push_back(value);
  // The size is tested first, or std::equal could read past the end of the code. With the code 1 2
  // 3, entering 1 2 1 leaves the last 1, and 2 3 then completes it.
  if (history.size() > code.size() || !std::equal(history.begin(), history.end(), code.begin())) {
    history = {value};
    return false;
  }
  if (history.size() < code.size()) return false;
  history.clear();
  return true;
}

void HideMenuDetector::load(const std::string& setting, size_t length) {
  code.clear();
  history.clear();
  std::istringstream numbers(Global::getBuildSetting(setting));
  for (std::string number; std::getline(numbers, number, ',');) code.push_back(std::atoi(number.c_str()));
  // An empty setting gives no numbers and turns this kind of input off without a warning.
  if (code.size() == length) return;
  if (!code.empty()) LOG(WARNING) << setting << " needs " << length << " numbers";
  code.clear();
}

void HideMenuDetector::enter(int value) {
  if (!code.empty() && HideMenuCheckFunc(code, history, value)) postToMainThread([] { screens::showHideMenu(); });
}

void HideMenuCheck::loadCodes() {
  keyboard_.load("HideMenuKeyboardCode", 11);
  controller_.load("HideMenuControllerCode", 11);
  touch_.load("HideMenuTouchCode", 20);
}

void HideMenuCheck::keyReleased(int key) {
  controller_.history.clear();
  touch_.history.clear();
  keyboard_.enter(key);
}

void HideMenuCheck::controllerKeyUp(int key) {
  keyboard_.history.clear();
  touch_.history.clear();
  controller_.enter(key);
}

void HideMenuCheck::touchBegan(Point point) {
  keyboard_.history.clear();
  controller_.history.clear();
  // CORNER_NONE is 0, so a tap elsewhere neither adds to the corners entered nor resets them.
  if (const Corner corner = cornerAt(point)) touch_.enter(corner);
}

HideMenuCheck::Corner HideMenuCheck::cornerAt(Point point) {
  constexpr float edge = 100;
  constexpr Size screen = Director::designSize;
  const bool left = point.x < edge;
  const bool right = point.x > screen.width - edge;
  if (point.y > screen.height - edge) return left ? CORNER_TOP_LEFT : right ? CORNER_TOP_RIGHT : CORNER_NONE;
  if (point.y < edge) return left ? CORNER_BOTTOM_LEFT : right ? CORNER_BOTTOM_RIGHT : CORNER_NONE;
  return CORNER_NONE;
}
