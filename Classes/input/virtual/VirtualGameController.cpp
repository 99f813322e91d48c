/*
 * Builds the widgets of a layout, turns what they report into gamepad events, and applies settings
 * and edits to them. init chooses the layout and build fills editable_, on which settings, states,
 * hit tests and saving all work. In play a touch goes either to a widget or, if it lands beside
 * them, through takeFreeTouch to one of the two sticks, which keeps that finger until
 * endFreeTouch. settings_ holds the present values; changes reach the widgets through setSettings,
 * and save writes them back into a copy of layout_.
 */
#include "input/virtual/VirtualGameController.h"

#include "core/Analytics.h"
#include "core/Global.h"
#include "core/KeyTables.h"
#include "core/events/Input.h"
#include "core/events/Stream.h"
#include "core/events/Ui.h"
#include "input/editor/ControllerEditor.h"
#include "input/editor/SettingDialogs.h"
#include "input/layouts/LayoutDialogs.h"
#include "input/virtual/GameControllerButtons.h"
#include "input/virtual/GameControllerJoystick.h"
#include "input/virtual/StoredLayouts.h"
#include "ui/Build.h"

using namespace GameControllerDef;
using Type = LayoutItem::Type;

namespace {
const std::string deviceName = Global::NORVAJOYSTICK_NAME;
constexpr int deviceId = 0;
constexpr Point middle{960, 540};
}  // namespace

bool VirtualGameController::init() {
  if (!ImageView::init()) return false;
  setAnchorPoint(anchor::bottomLeft);
  // The editor says that a layout is damaged; a game needs a controller.
  const std::string name = layoutName_.value_or(storedLayouts().getCurrentConfigName());
  layout_ =
      entrance_ == Entrance::game ? layoutNamed(name) : ControllerLayout::parse(storedLayouts().getConfigByName(name));
  // Without a layout there are no widgets and no listeners, but init still succeeds.
  if (layout_) build();
  return true;
}

void VirtualGameController::build() {
  setContentSize(layout_->size);
  if (!layout_->background.empty()) loadTexture(layout_->background);
  for (const LayoutItem& item : layout_->items) {
    GameControlWidgetState* widget = GameControlWidgetState::create(item);
    widget->setListener([this](OBJECT object, EVENT event, float value) { onButtonEvent(object, event, value); });
    addChild(widget, 1);
    // Only these get settings and states later. The others stay plain children.
    if (item.isEditable()) editable_.push_back(widget);
  }
  // Needs editable_ complete, since it configures the widgets in it.
  setSettings(layout_->settings);
  addChild(make<ControllerEditor>(*this, layout_->editWidgets));
  listenToSettings();
  listenToFreeTouches();
}

void VirtualGameController::onEnter() {
  ImageView::onEnter();
  if (entrance_ == Entrance::editorScreen) emit(events::VIRTUAL_GAME_CONTROLLER_CHANGE_TO_WAITING_EDIT);
}

void VirtualGameController::onExit() {
  // The list holds copies, so endFreeTouch can reset the members meanwhile.
  for (const auto finger : {carryingFinger_, swipingFinger_})
    if (finger) endFreeTouch(*finger);
  // The sticks and switches let go before the disconnect below, while the device still counts as
  // connected.
  releaseSwitches();
  ImageView::onExit();
  Controller::triggerDisconnectEvent(deviceName, deviceId, deviceName);
}

GameControllerJoystick* VirtualGameController::stick(const char* name) const {
  // The test of the type makes the cast valid. A layout may lack either stick, so the result can
  // be null.
  for (GameControlWidgetState* widget : editable_)
    if (widget->is(Type::joystick, name)) return static_cast<GameControllerJoystick*>(widget);
  return nullptr;
}

// --- Playing

void VirtualGameController::onButtonEvent(OBJECT object, EVENT event, float value) {
  if (object == CLOSE && event == RELEASE && onClose_) onClose_();
  const int key = keyOf(object);
  if (key == 0) return;
  // Relies on the order of OBJECT: what comes before LT is a button, where anything but RELEASE
  // counts as pressed, and the rest are axes.
  if (object < LT) return Controller::triggerButtonEvent(deviceName, deviceId, key, event != RELEASE, deviceName);
  // An axis value from -1 to 1 becomes -32767 to 32767.
  Controller::triggerAxisEvent(deviceName, deviceId, key, value * 32767, object <= RT ? "" : deviceName);
}

void VirtualGameController::setThreshold(int percent) {
  // 40 percent becomes 0.4.
  if (auto* right = stick("r")) right->setThreshold(static_cast<float>(percent) / 100);
}

bool VirtualGameController::hitsWidget(Point point, const GameControllerJoystick* stick) const {
  return std::ranges::any_of(editable_, [&](const Widget* widget) {
    // The stick that would take the finger doesn't block it, so a touch may land on that stick
    // itself. Hidden widgets don't block either.
    return widget != stick && widget->isVisible() && widget->getBoundingBox().contains(point);
  });
}

/// A finger beside the widgets carries the left stick or swipes for the right one: one finger for each.
bool VirtualGameController::takeFreeTouch(const Touch& touch) {
  endFreeTouch(touch.id);  // if somebody kept its lifting from us
  // While the layout is edited, touches beside the widgets steer nothing.
  if (!isVisibleInTree() || restState_ != PLAY) return false;
  GameControllerJoystick *left = stick("l"), *right = stick("r");
  // A second finger in the left zone fails here while the first carries the stick, and may then
  // become the swiping one.
  if (left && left->isMovable() && left->isVisible() && !carryingFinger_ && touch.point.x < leftZoneWidth &&
      !hitsWidget(touch.point, left)) {
    carryingFinger_ = touch.id;
    left->carryTo(touch.point);
    return true;
  }
  // The right stick takes swipes only while it is swapped out; otherwise the touch isn't claimed.
  if (!right || !right->isSwappedOut() || swipingFinger_ || hitsWidget(touch.point, right)) return false;
  swipingFinger_ = touch.id;
  right->beginSwipe(touch.point);
  return true;
}

void VirtualGameController::endFreeTouch(int finger) {
  // Other fingers change nothing. The stick is there if its finger is noted, as takeFreeTouch
  // notes one only after finding the stick.
  if (carryingFinger_ == finger) {
    carryingFinger_.reset();
    stick("l")->drop();
  } else if (swipingFinger_ == finger) {
    swipingFinger_.reset();
    stick("r")->endSwipe();
  }
}

void VirtualGameController::listenToFreeTouches() {
  auto* touches = TouchListener::create();
  touches->onTouchBegan = [this](const Touch& touch, Event&) { return takeFreeTouch(touch); };
  touches->onTouchMoved = [this](const Touch& touch, Event&) {
    // Hidden in the middle of a touch, the controller lets go at once. The finger is then
    // forgotten, so the two lines below don't apply.
    if (!isVisibleInTree()) endFreeTouch(touch.id);
    if (carryingFinger_ == touch.id) stick("l")->steer(touch.point);
    if (swipingFinger_ == touch.id) stick("r")->swipe(touch.point);
  };
  touches->onTouchEnded = touches->onTouchCancelled = [this](const Touch& touch, Event&) { endFreeTouch(touch.id); };
  EventDispatcher::getInstance().addListener(touches, this);
}

// --- Settings and arrangement

void VirtualGameController::listenToSettings() {
  // The game lets go of the controller then, and a switch that still looks pressed would need two taps.
  on(this, events::DIALOG_ENTER_EVENT, [this] { releaseSwitches(); });
  on(this, events::VirtualJoystickVisible, [this] { releaseSwitches(); });
  on(this, events::VIRTUAL_GAME_CONTROLLER_CHANGE_TO_OPACITY, [this](float percent) {
    settings_.opacityPercent = percent;
    setSettings(settings_);
  });
  on(this, events::VIRTUAL_GAME_CONTROLLER_SENSITIVITY, [this](float percent) {
    // The slider's 0 gives a factor of 1, and 50 gives 1.5.
    settings_.sensitivity = percent / 100 + 1;
    setSettings(settings_);
  });
  on(this, events::VIRTUAL_GAME_CONTROLLER_JOYSTICK_MODE, [this](StickModes modes) { setStickModes(modes); });
  on(this, events::VIRTUAL_GAME_CONTROLLER_SAVE, [this] { save(); });
  on(this, events::GAME_SCENE_CONTROLLER_SETTING,
     [this] { showForScreen(make<moreSettingDialog>(settings_, moreSettingDialog::Entrance::game)); });
}

void VirtualGameController::setSettings(const WidgetControlParameter& settings) {
  settings_ = settings;
  for (GameControlWidgetState* widget : editable_) {
    widget->configure(settings_);
    if (!widget->isSwappedOut() || widget->getState() != HIDDEN) continue;
    // It can't be brought back while it is swapped out, and a hidden stick wouldn't follow swipes.
    widget->setPosition(middle);
    widget->setState(restState_);
  }
  // The state stays the same, so no widget changes its state. The call renews whether the left
  // stick takes touches itself, which depends on its being movable.
  setRestState(restState_);
}

void VirtualGameController::setStickModes(StickModes modes) {
  GameControllerJoystick* left = stick("l");
  // A negative mode leaves the setting as it is, 1 turns it on, and another value turns it off.
  if (modes.touchMode >= 0) settings_.isTouchMode = modes.touchMode == 1;
  if (modes.movable >= 0 && left) settings_.isMovable = modes.movable == 1;
  // A hidden stick couldn't follow the finger, so it comes back where the default layout has it,
  // or where it is if that layout lacks one.
  if (modes.movable == 1 && left && left->getState() == HIDDEN) {
    const auto standard = ControllerLayout::parse(getDefaultVGCConfig());
    if (const LayoutItem* item = standard ? standard->find(Type::joystick, "l") : nullptr) left->put(*item, restState_);
    left->setState(restState_);
  }
  setSettings(settings_);
}

void VirtualGameController::setRestState(ControlState state) {
  const bool changes = std::exchange(restState_, state) != state;
  // Hidden widgets stay hidden when editing begins or ends.
  for (GameControlWidgetState* widget : editable_)
    if (changes && widget->getState() != HIDDEN) widget->setState(state);
  if (state != PLAY) releaseSwitches();  // nothing stays pressed while the layout is edited
  // In play a movable left stick leaves its touches to takeFreeTouch, which carries it. While
  // editing it has to take them itself.
  if (auto* left = stick("l")) left->setTouchEnabled(state != PLAY || !left->isMovable());
}

void VirtualGameController::releaseSwitches() {
  // Goes through all children, since a switch needn't be among the editable widgets.
  for (const auto& widget : getChildren())
    if (auto* toggle = dynamic_cast<GameControllerSwitch*>(widget.get())) toggle->turn(false);
}

void VirtualGameController::arrange(const ControllerLayout& layout) {
  // Matches by type and name. A widget that the layout lacks stays as it is, and an item without a
  // widget is passed over: nothing is created.
  for (GameControlWidgetState* widget : editable_)
    if (const LayoutItem* item = layout.find(widget->item().type, widget->item().name)) widget->put(*item, restState_);
  setSettings(layout.settings);
}

void VirtualGameController::save() {
  // The copy keeps what no widget holds, such as size and background.
  ControllerLayout layout = *layout_;
  layout.settings = settings_;
  // An opacity of 128 is written as about 50.2 percent.
  layout.settings.opacityPercent = static_cast<float>(opacityOf(settings_.opacityPercent)) * 100 / 255;  // as it shows
  layout.items.clear();
  for (const GameControlWidgetState* widget : editable_) layout.items.push_back(widget->describe());
  if (stick("l")) NorvaAnalytics(185, settings_.isMovable ? "Move" : "FIXED");
  // May store it under a new name, if the layout in use is gone or damaged.
  storedLayouts().saveCurrent(layout.write());
}
