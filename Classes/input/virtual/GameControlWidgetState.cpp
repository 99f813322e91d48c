/*
 * Makes the widget for a layout item and runs the state and the finger for all kinds of widgets. A
 * touch in PLAY goes through hold() to the subclass's fingerLanded(), later to fingerMoved(), and
 * through letGo() to fingerLifted(); the subclasses pass their events to the listener with
 * report(). In other states a touch selects the widget instead. Each hold ends in one
 * fingerLifted(), so nothing stays pressed.
 */
#include "input/virtual/GameControlWidgetState.h"

#include "input/virtual/GameControllerButtons.h"
#include "input/virtual/GameControllerDpad.h"
#include "input/virtual/GameControllerJoystick.h"
#include "ui/Build.h"

using namespace GameControllerDef;
using Type = LayoutItem::Type;

static GameControlWidgetState* makeWidget(const LayoutItem& item) {
  switch (item.type) {
    case Type::button:
      return make<GameControllerButton>(item);
    case Type::joystick:
      return make<GameControllerJoystick>(item);
    case Type::dpad:
      return make<GameControllerDpad>(item);
    case Type::trigger:
      return make<GameControllerTrigger>(item);
    case Type::toggle:
      return make<GameControllerSwitch>(item);
    default:
      return make<GameControllerImage>(item);
  }
}

GameControlWidgetState* GameControlWidgetState::create(const LayoutItem& item) {
  GameControlWidgetState* widget = makeWidget(item);
  widget->put(item, PLAY);
  return widget;
}

bool GameControlWidgetState::init() {
  if (!ImageView::init()) return false;
  setName(item_.name);
  setTouchEnabled(item_.type != Type::image);
  // Triggers and switches keep the touch to themselves; buttons, sticks and dpads let others have
  // it as well.
  setSwallowTouches(!item_.isEditable());
  return true;
}

void GameControlWidgetState::put(const LayoutItem& item, ControlState state) {
  // Name, type and pictures stay the widget's own.
  item_.mscale = item.mscale;
  setPosition(item.center);
  setContentSize(item.size);
  setState(item.hidden ? HIDDEN : state);
}

LayoutItem GameControlWidgetState::describe() const {
  LayoutItem item = item_;
  item.center = getPosition();
  item.size = getContentSize();
  // The state decides, not visibility: a widget that touch mode has swapped out isn't saved as
  // hidden.
  item.hidden = state_ == HIDDEN;
  return item;
}

void GameControlWidgetState::setState(ControlState state) {
  // Lets go while the old state still holds, so a widget that is edited or hidden under a finger
  // reports its release.
  if (state != PLAY) letGo();
  state_ = state;
  setVisible(state != HIDDEN && !swappedOut_);
  updateLook();
}

void GameControlWidgetState::configure(const WidgetControlParameter& settings) {
  if (item_.isEditable()) opacity_ = opacityOf(settings.opacityPercent);
  // Of stick "r" and button "rs" one is always out, depending on touch mode.
  swappedOut_ = settings.isTouchMode ? is(Type::joystick, "r") : is(Type::button, "rs");
  setState(state_);
}

void GameControlWidgetState::resize(float step) {
  // Factor and size change together: a step of 1.1 takes 1 and 200 points to 1.1 and 220.
  item_.mscale *= step;
  setContentSize(getContentSize() * step);
}

void GameControlWidgetState::report(OBJECT object, EVENT event, float value) const {
  if (listener_) listener_(object, event, value);
}

void GameControlWidgetState::reportPress(OBJECT object, bool pressed) const {
  report(object, pressed ? PRESS : RELEASE, pressed ? 1 : 0);
}

void GameControlWidgetState::show(ImageView* view, const std::string& role) const {
  // Asks describe() and not item_, because a subclass may choose other pictures there.
  const std::string picture = describe().picture(role);
  picture.empty() ? view->setSpriteFrame(nullptr) : view->loadTexture(picture);
}

ImageView* GameControlWidgetState::addPart(Point center, float size) {
  // The part has no place or size until the next onSizeChanged().
  parts_.push_back({add(this, ImageView::create(), {}), center, size});
  return parts_.back().view;
}

void GameControlWidgetState::onSizeChanged() {
  ImageView::onSizeChanged();
  const Size size = getContentSize();
  for (const Part& part : parts_) {
    // In a widget of 200 by 200, a part with middle 0.5, 0.5 and size 0.5 is 100 by 100 around
    // 100, 100.
    part.view->setContentSize(size * part.size);
    part.view->setPosition(part.center.x * size.width, part.center.y * size.height);
  }
}

// --- The finger

void GameControlWidgetState::hold(Point point) {
  held_ = true;
  fingerLanded(point);
  updateLook();
}

void GameControlWidgetState::letGo() {
  // A touch's end, a change of state and onExit() may all come here; only the first lifts the
  // finger.
  if (!std::exchange(held_, false)) return;
  fingerLifted();
  updateLook();
}

bool GameControlWidgetState::onTouchBegan(const Touch& touch, Event&) {
  if (state_ == PLAY)
    hold(touch.point);
  else if (onSelect_)
    onSelect_(this);
  return true;
}

void GameControlWidgetState::onTouchMoved(const Touch& touch, Event&) {
  if (!isVisibleInTree()) letGo();  // a gamepad has put the controller away
  // After a forced letGo() the same finger does nothing until it lands again.
  if (held_) fingerMoved(touch.point);
}

void GameControlWidgetState::onExit() {
  letGo();
  ImageView::onExit();
}
