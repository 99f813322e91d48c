/*
 * Draws a gamepad and runs it in one of several modes. Pad events arrive in listenToPads(), which
 * passes them to the drawing in diagnostics and keyCheck, and to the repair in allKeyRepair. A
 * repair walks through repairSteps: showStep() asks, a key or an axis answers, assign() stores the
 * answer and moves on. setMode() starts each mode from a clean drawing and the first step. Two
 * global input switches follow the mode while the layer is on screen.
 */
#include "input/gamepad/ControllerTestLayer.h"

#include "input/gamepad/GamepadKeys.h"
#include "input/gamepad/KeyCodeMap.h"
#include "input/gamepad/TestIndicators.h"
#include "ui/Build.h"
#include "ui/focus/FocusManager.h"

bool ControllerTestLayer::init() {
  if (!Layer::init()) return false;
  addPicture(this, "vgc_xg/controller_bg.png", {960, 540, {}, {1323, 824}});
  addButtons();
  // The d-pad is one widget, but each direction is entered under its own key so that showKey()
  // finds it like a button.
  for (TestControllerButton* direction : add(this, make<TestControllerDpad>(), {795, 556})->getDirections())
    indicators_[direction->getKeyCode()] = direction;
  addStick({488, 487}, JOYSTICK_LEFT_X, JOYSTICK_LEFT_Y, BUTTON_LEFT_THUMBSTICK);
  addStick({1125, 556}, JOYSTICK_RIGHT_X, JOYSTICK_RIGHT_Y, BUTTON_RIGHT_THUMBSTICK);

  name_ = addText(this, "", 36, {960, 370});
  deviceId_ = addText(this, "", 36, {960, 325});
  constexpr std::pair<int, Point> values[] = {{AXIS_LEFT_TRIGGER, {583, 898}}, {AXIS_RIGHT_TRIGGER, {1337, 898}},
                                              {JOYSTICK_LEFT_X, {488, 316}},   {JOYSTICK_LEFT_Y, {488, 656}},
                                              {JOYSTICK_RIGHT_X, {1125, 385}}, {JOYSTICK_RIGHT_Y, {1125, 728}}};
  // The keys of values_ also tell showAxis() which axes it handles.
  for (const auto& [axis, place] : values) values_[axis] = addText(this, "", 40, {place.x, place.y});
  tip_ = addText(this, "", 36, {960, 130, anchor::bottom});
  listenToPads();
  return true;
}

void ControllerTestLayer::addButtons() {
  constexpr Size face{113, 113}, shoulder{177, 95}, wide{213, 92}, trigger{174, 85};
  addIndicator(make<TestControllerButton>(BUTTON_A, "button_a", face), {1421, 386});
  addIndicator(make<TestControllerButton>(BUTTON_B, "button_b", face), {1509, 483});
  addIndicator(make<TestControllerButton>(BUTTON_X, "button_x", face), {1333, 483});
  addIndicator(make<TestControllerButton>(BUTTON_Y, "button_y", face), {1421, 580});
  addIndicator(make<TestControllerButton>(BUTTON_LEFT_SHOULDER, "button_lb", shoulder), {526, 720});
  addIndicator(make<TestControllerButton>(BUTTON_RIGHT_SHOULDER, "button_rb", shoulder), {1394, 720});
  addIndicator(make<TestControllerButton>(BUTTON_SELECT, "button_select", wide), {821, 820});
  addIndicator(make<TestControllerButton>(BUTTON_START, "button_start", wide), {1099, 820});
  addIndicator(make<TestControllerAxis>(AXIS_LEFT_TRIGGER, "button_lt", trigger), {583, 848});
  addIndicator(make<TestControllerAxis>(AXIS_RIGHT_TRIGGER, "button_rt", trigger), {1337, 848});
}

void ControllerTestLayer::addStick(Point center, int xAxis, int yAxis, int button) {
  // Both axes lead to the same widget, which is why showAxis() can update one coordinate and keep
  // the other.
  sticks_[xAxis] = sticks_[yAxis] = make<TestControllerJoystick>(yAxis, button);
  addIndicator(sticks_[xAxis], center);
}

void ControllerTestLayer::addIndicator(TestControllerButton* indicator, Point center) {
  indicators_[indicator->getKeyCode()] = add(this, indicator, {center.x, center.y});
}

void ControllerTestLayer::listenToPads() {
  auto* pads = ControllerListener::create();
  // Copied into the handlers below, as this local is gone when they run.
  const auto repairs = [this](const Controller* pad) { return mode_ == Mode::allKeyRepair && pad == pad_.get(); };
  pads->onKeyDown = [=, this](Controller* pad, int key, Event&) {
    if (showsLive(pad)) showKey(*pad, key, true);
    // While an axis is held, a key is no answer: a pad may send both for one movement, and that
    // would answer two steps.
    if (!repairs(pad) || !heldAxes_.empty()) return;
    // Keys answer only the steps that ask for a button; stick and trigger steps wait for
    // repairByAxis().
    if (const int asked = repairSteps[step_].key; !isStickAxis(asked) && !isTrigger(asked)) assign(key);
  };
  pads->onKeyUp = pads->onKeyCancelled = [this](Controller* pad, int key, Event&) {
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
  // Only singleKeyRepair hands the pad to the indicators; each other mode takes it away again.
  for (const auto& [key, indicator] : indicators_)
    indicator->setSelectedController(mode == Mode::singleKeyRepair ? pad_.get() : nullptr);
  clear();
  // Progress of an abandoned repair is dropped, so the next one begins at step 0 with no axis
  // waiting to come back.
  step_ = 0;
  heldAxes_.clear();
  usedAxis_.reset();
  // The switches are global, so a layer that isn't on screen leaves them alone; onEnter() sets
  // them later from mode_.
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
  // Other screens need the usual input whatever the mode was. mode_ itself is kept, so onEnter()
  // can take over again on return.
  s_joystickMapDpadFlagRef = 1;
  KeyCodeMapManager::getInstance()->captureRaw = false;
  Layer::onExit();
}

// --- Showing what is sent

bool ControllerTestLayer::showsLive(const Controller* pad) const {
  // Diagnostics has no pad of its own and takes every one; keyCheck ignores the other players'
  // pads.
  return mode_ == Mode::diagnostics || (mode_ == Mode::keyCheck && pad == pad_.get());
}

void ControllerTestLayer::showKey(const Controller& pad, int key, bool pressed) {
  if (mode_ == Mode::diagnostics) {
    name_->setString(pad.getDeviceName());
    deviceId_->setString(std::to_string(pad.getDeviceId()));
  }
  // Looking up an unknown key with [] would insert a null indicator, which clear() would then use.
  if (indicators_.contains(key)) indicators_[key]->show(pad, pressed);
}

void ControllerTestLayer::showAxis(const Controller& pad, int axis) {
  if (!values_.contains(axis)) return;
  showKey(pad, axis, true);
  if (mode_ == Mode::diagnostics) values_[axis]->setString(std::to_string(axisValue(pad, axis)));
  // sticks_ has no entry for a trigger, and [] below would add a null one.
  if (isTrigger(axis)) return;
  // An event carries one axis, so the other coordinate is kept. 32767 becomes 1 and -32767 becomes
  // -1, the range of RepairStep::push.
  Point push = sticks_[axis]->getMovePosition();
  (axis == JOYSTICK_LEFT_X || axis == JOYSTICK_RIGHT_X ? push.x : push.y) = pad.getKeyStatus(axis).value / 32767;
  sticks_[axis]->setMovePosition(push);
}

void ControllerTestLayer::clear() {
  for (const auto& [key, indicator] : indicators_) indicator->setNormal();
  for (const auto& [axis, stick] : sticks_) stick->setMovePosition({});
  for (const auto& [axis, value] : values_) value->setString("");
  for (Text* text : {name_, deviceId_, tip_}) text->setString("");
}

// --- All keys in turn

void ControllerTestLayer::showStep() {
  // Wipes the previous step's picture and tip first, so only the key now asked for is marked.
  clear();
  const RepairStep& step = repairSteps[step_];
  isStickAxis(step.key) ? sticks_[step.key]->setMovePosition(step.push) : indicators_[step.key]->setPress();
  tip_->setString(askFor(step_));
}

void ControllerTestLayer::repairByAxis(int axis) {
  // Kept up to date before any return below, because the key handler relies on it at every step.
  if (isAxisHeld(*pad_, axis))
    heldAxes_.insert(axis);
  else
    heldAxes_.erase(axis);
  const int size = std::abs(axisValue(*pad_, axis));
  if (usedAxis_) {
    // The axis that answered must come back before any axis can answer again. Steps 14 and 15 both
    // ask for JOYSTICK_LEFT_Y: a push to 12000 answers step 14, and step 15 stays open until the
    // value is at most 9999. Without this, one push would answer both.
    if (usedAxis_ == axis && size <= (isTrigger(axis) ? 76 : 9'999)) usedAxis_.reset();
    return;
  }
  const int asked = repairSteps[step_].key;
  const bool isPulled = isTrigger(axis) ? size >= 78 && size <= 256 : isAxisHeld(*pad_, axis);
  // A stick step takes any axis beyond 10000. A trigger step takes a trigger from 78 to 256, or a
  // stick pushed beyond 20000. A button step takes no axis at all.
  if (isStickAxis(asked) ? size <= 10'000 : !isTrigger(asked) || !isPulled) return;
  // Set before assign(), whose setMode() after the last step clears it again.
  usedAxis_ = axis;
  assign(axis);
}

void ControllerTestLayer::assign(int sent) {
  assignKey(*pad_, step_, sent);
  // With 24 steps, the answer to step 23 makes step_ 24 and ends the repair.
  if (++step_ < repairSteps.size()) return showStep();
  const bool saved = KeyCodeMapManager::getInstance()->loadKeyCodeMap(pad_->getFingerprint()).save();
  // Puts step_ back to 0 before anything else can arrive; at 24 it would index past repairSteps.
  setMode(Mode::resting);
  // Its own release may come behind a dialog.
  Controller::triggerButtonEvent(pad_->getDeviceName(), pad_->getDeviceId(), sent, false,
                                 std::string(pad_->getFingerprint()));
  if (onRepaired_) onRepaired_(saved);
}
