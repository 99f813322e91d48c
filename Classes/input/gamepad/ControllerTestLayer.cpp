#include "input/gamepad/ControllerTestLayer.h"

#include "input/gamepad/GamepadKeys.h"
#include "input/gamepad/KeyCaptureDialog.h"
#include "input/gamepad/KeyCodeMap.h"
#include "input/gamepad/TestControllerJoystick.h"
#include "ui/focus/FocusManager.h"

namespace {

constexpr Size face{113, 113}, shoulder{177, 95}, wide{213, 92}, trigger{174, 85}, large{295, 295};

Button* addKeyPicture(Node* parent, const std::string& name, const Place& place) {
  return add(parent, Button::create("vgc_xg/" + name + "_normal.png", "vgc_xg/" + name + "_press.png"), place);
}

Button* inert(Button* button) {
  button->setTouchEnabled(false);
  button->setFocusEnabled(false);
  return button;
}

}  // namespace

bool ControllerTestLayer::init() {
  if (!Layer::init()) return false;
  addPicture(this, "vgc_xg/controller_bg.png", {960, 540, {}, {1323, 824}});
  addButtons();
  addDpad();
  addStick({488, 487}, JOYSTICK_LEFT_X, JOYSTICK_LEFT_Y, BUTTON_LEFT_THUMBSTICK);
  addStick({1125, 556}, JOYSTICK_RIGHT_X, JOYSTICK_RIGHT_Y, BUTTON_RIGHT_THUMBSTICK);

  name_ = addText(this, "", 36, {960, 370});
  deviceId_ = addText(this, "", 36, {960, 325});
  constexpr std::pair<int, Point> values[] = {{AXIS_LEFT_TRIGGER, {583, 898}}, {AXIS_RIGHT_TRIGGER, {1337, 898}},
                                              {JOYSTICK_LEFT_X, {635, 487}},   {JOYSTICK_LEFT_Y, {488, 634}},
                                              {JOYSTICK_RIGHT_X, {1272, 556}}, {JOYSTICK_RIGHT_Y, {1125, 703}}};
  for (const auto& [axis, place] : values) values_[axis] = addText(this, "", 40, {place.x, place.y});
  tip_ = addText(this, "", 36, {960, 130, anchor::bottom});
  listenToPads();
  return true;
}

void ControllerTestLayer::addButtons() {
  static constexpr struct {
    const char* picture;
    int key;
    Point center;
    Size size;
  } buttons[] = {
      {"button_a", BUTTON_A, {1421, 386}, face},
      {"button_b", BUTTON_B, {1509, 483}, face},
      {"button_x", BUTTON_X, {1333, 483}, face},
      {"button_y", BUTTON_Y, {1421, 580}, face},
      {"button_lb", BUTTON_LEFT_SHOULDER, {526, 720}, shoulder},
      {"button_rb", BUTTON_RIGHT_SHOULDER, {1394, 720}, shoulder},
      {"button_select", BUTTON_SELECT, {821, 820}, wide},
      {"button_start", BUTTON_START, {1099, 820}, wide},
      {"button_lt", AXIS_LEFT_TRIGGER, {583, 848}, trigger},
      {"button_rt", AXIS_RIGHT_TRIGGER, {1337, 848}, trigger},
  };
  for (const auto& button : buttons) {
    const Place place{button.center.x, button.center.y, {}, button.size};
    addIndicator(addKeyPicture(this, button.picture, place), button.key, stepOf(button.key),
                 [&button, place] { return inert(addKeyPicture(nullptr, button.picture, place)); });
  }
}

void ControllerTestLayer::addDpad() {
  const Node* pad = addPicture(this, "vgc_xg/dpad_direction_bg.png", {795, 556, {}, large});
  constexpr std::pair<const char*, Point> arms[] = {
      {"up", {0, 1}}, {"down", {0, -1}}, {"left", {-1, 0}}, {"right", {1, 0}}};
  for (int key = BUTTON_DPAD_UP; const auto& arm : arms) {
    const std::string name = arm.first;
    const Point center = pad->getPosition() + arm.second * (large.width / 3);
    addIndicator(addKeyPicture(this, "dpad_direction_" + name, {center.x, center.y, {}, large * (1.f / 3)}), key,
                 stepOf(key), [name] { return ImageView::create("vgc_xg/dpad_config_custom_" + name + ".png"); });
    ++key;
  }
}

void ControllerTestLayer::addStick(Point center, int xAxis, int yAxis, int button) {
  sticks_[xAxis] = sticks_[yAxis] = add(this, TestControllerJoystick::create(), {center.x, center.y});
  addIndicator(sticks_[xAxis], button, stepOf(yAxis), [] {
    Button* stick = inert(TestControllerJoystick::create());
    stick->setScale(0.85f);
    return stick;
  });
}

void ControllerTestLayer::addIndicator(Button* indicator, int key, size_t step, std::function<Node*()> picture) {
  indicators_[key] = inert(indicator);
  indicator->setName(getKeyOrJoystickName(key));
  indicator->addClickEventListener(
      [=, this](Widget*) { make<KeyCaptureDialog>(pad_.get(), step, picture())->ownedBy(this)->show(); });
}

void ControllerTestLayer::listenToPads() {
  auto* pads = ControllerListener::create();
  const auto repairs = [this](const Controller* pad) { return mode_ == Mode::allKeyRepair && pad == pad_.get(); };
  pads->onKeyDown = [=, this](Controller* pad, int key, Event&) {
    if (showsLive(pad)) showKey(*pad, key, true);
    if (!repairs(pad) || !heldAxes_.empty()) return;
    if (const int asked = repairSteps[step_].key; !isStickAxis(asked) && !isTrigger(asked)) assign(key);
  };
  pads->onKeyUp = [this](Controller* pad, int key, Event&) {
    if (showsLive(pad)) showKey(*pad, key, false);
  };
  pads->onAxis = [=, this](Controller* pad, int axis, Event&) {
    if (showsLive(pad)) showAxis(*pad, axis);
    if (repairs(pad)) repairByAxis(axis);
  };
  EventDispatcher::getInstance().addListener(pads, this);
}

// --- Modes

void ControllerTestLayer::setMode(Mode mode) {
  mode_ = mode;
  for (const auto& [key, indicator] : indicators_) {
    FocusManager::ClearFocus(indicator);
    indicator->setFocusEnabled(mode == Mode::singleKeyRepair);
    indicator->setTouchEnabled(mode == Mode::singleKeyRepair);
  }
  clear();
  step_ = 0;
  heldAxes_.clear();
  usedAxis_.reset();
  if (isRunning()) takeOverInput();
  if (mode == Mode::allKeyRepair) showStep();
  if (mode == Mode::singleKeyRepair) FocusManager::ChangeFocus(indicators_[BUTTON_SELECT]);
}

/// A stick that is checked is no d-pad, and a pad that is repaired is heard as it is.
void ControllerTestLayer::takeOverInput() {
  s_joystickMapDpadFlagRef = mode_ == Mode::resting || mode_ == Mode::diagnostics;
  KeyCodeMapManager::getInstance()->captureRaw = mode_ == Mode::allKeyRepair;
}

void ControllerTestLayer::onEnter() {
  Layer::onEnter();
  takeOverInput();
}

void ControllerTestLayer::onExit() {
  s_joystickMapDpadFlagRef = 1;
  KeyCodeMapManager::getInstance()->captureRaw = false;
  Layer::onExit();
}

// --- Showing what is sent

bool ControllerTestLayer::showsLive(const Controller* pad) const {
  return mode_ == Mode::diagnostics || (mode_ == Mode::keyCheck && pad == pad_.get());
}

void ControllerTestLayer::showKey(const Controller& pad, int key, bool pressed) {
  if (mode_ == Mode::diagnostics) {
    name_->setString(pad.getDeviceName());
    deviceId_->setString(std::to_string(pad.getDeviceId()));
  }
  if (indicators_.contains(key)) indicators_[key]->setHighlighted(isTrigger(key) ? axisValue(pad, key) != 0 : pressed);
}

void ControllerTestLayer::showAxis(const Controller& pad, int axis) {
  if (!values_.contains(axis)) return;
  showKey(pad, axis, true);
  if (mode_ == Mode::diagnostics) values_[axis]->setString(std::to_string(axisValue(pad, axis)));
  if (isTrigger(axis)) return;
  Point push = sticks_[axis]->getMovePosition();
  (axis == JOYSTICK_LEFT_X || axis == JOYSTICK_RIGHT_X ? push.x : push.y) = pad.getKeyStatus(axis).value / 32767;
  sticks_[axis]->setMovePosition(push);
}

void ControllerTestLayer::clear() {
  for (const auto& [key, indicator] : indicators_) indicator->setHighlighted(false);
  for (const auto& [axis, stick] : sticks_) stick->setMovePosition({});
  for (const auto& [axis, value] : values_) value->setString("");
  for (Text* text : {name_, deviceId_, tip_}) text->setString("");
}

// --- All keys in turn

void ControllerTestLayer::showStep() {
  clear();
  const RepairStep& step = repairSteps[step_];
  isStickAxis(step.key) ? sticks_[step.key]->setMovePosition(step.push) : indicators_[step.key]->setHighlighted(true);
  tip_->setString(askFor(step_));
}

void ControllerTestLayer::repairByAxis(int axis) {
  if (isAxisHeld(*pad_, axis))
    heldAxes_.insert(axis);
  else
    heldAxes_.erase(axis);
  const int size = std::abs(axisValue(*pad_, axis));
  if (usedAxis_) {
    const int answered = repairSteps[step_ - 1].key;
    if (usedAxis_ == axis && size <= (isTrigger(answered) ? 76 : 9'999)) usedAxis_.reset();
    return;
  }
  const int asked = repairSteps[step_].key;
  if (isStickAxis(asked) ? size <= 10'000 : !isTrigger(asked) || size < 78 || size > 256) return;
  usedAxis_ = axis;
  assign(axis);
}

void ControllerTestLayer::assign(int sent) {
  assignKey(*pad_, step_, sent);
  if (++step_ < repairSteps.size()) return showStep();
  KeyCodeMapManager::getInstance()->loadKeyCodeMap(pad_->getFingerprint()).save();
  setMode(Mode::resting);
  // Its own release will come with another code, or behind a dialog.
  Controller::triggerButtonEvent(pad_->getDeviceName(), pad_->getDeviceId(), sent, false,
                                 std::string(pad_->getFingerprint()));
  if (onRepaired_) onRepaired_();
}
