/*
 * Turns the touches of one finger at a time into presses, drags and clicks, and keeps a widget's
 * look, focus and copies. The touch listener leads into fingerBegan, fingerMoved and fingerLifted,
 * which offer the event to the widget and its ancestors before the touch handler hears of it.
 * finger_ decides which touches count, while dragging_, scroller_ and tookOver_ carry what earlier
 * events decided on to later ones. Changes of the enabled, bright, pressed and highlighted flags
 * meet in updateLook, which calls a look callback only when the resulting look differs.
 */
#include "widget/Widget.h"

#include <algorithm>

#include "event/EventDispatcher.h"
#include "graphics/Canvas.h"
#include "widget/Text.h"

namespace engine {

namespace {
constexpr float dragDistance = 40;
// No Widget is ever built in this storage; only its address matters. INVALIDP may be compared but
// not used as an object, which is why Weak asks it for no alive flag.
alignas(Widget) const char blocked[sizeof(Widget)] = {};
}  // namespace

Widget* const Widget::INVALIDP = reinterpret_cast<Widget*>(const_cast<char*>(blocked));
Widget::Weak Widget::focusHolder_;

Widget::Widget() = default;
Widget::~Widget() = default;

bool Widget::init() {
  // Called directly, because look_ starts as normal and updateLook would see no change.
  onPressStateChangedToNormal();
  return true;
}

void Widget::onExit() {
  // A view that scrolls during the offer in fingerMoved may take this widget off the stage.
  // Letting go here would come before scroller_ is set, so fingerMoved does it after the offer.
  if (!offering_) letGoOfFinger();
  Node::onExit();
}

void Widget::setEnabled(bool enabled) {
  enabled_ = enabled;
  updateLook();
}

void Widget::setTouchEnabled(bool enabled) {
  touchEnabled_ = enabled;
  // Switching off leaves the listener in place; fingerBegan then refuses by the flag.
  if (enabled) touchListener();
}

void Widget::setSwallowTouches(bool swallow) {
  swallowTouches_ = swallow;
  if (touchListener_) touchListener_->swallowTouches = swallow;
}

TouchListener& Widget::touchListener() {
  if (!touchListener_) {
    touchListener_ = TouchListener::create();
    touchListener_->swallowTouches = swallowTouches_;
    touchListener_->onTouchBegan = [this](const Touch& touch, Event& event) { return fingerBegan(touch, event); };
    touchListener_->onTouchMoved = [this](const Touch& touch, Event& event) { fingerMoved(touch, event); };
    touchListener_->onTouchEnded = [this](const Touch& touch, Event& event) {
      fingerLifted(touch, event, TouchPhase::ended);
    };
    touchListener_->onTouchCancelled = [this](const Touch& touch, Event& event) {
      fingerLifted(touch, event, TouchPhase::dropped);
    };
    EventDispatcher::getInstance().addListener(touchListener_.get(), this);
  }
  return *touchListener_;
}

bool Widget::hitTest(Point world) const {
  // The widget's own box is tested in its own coordinates, the clipping ancestors by their
  // bounding boxes in the world.
  if (!Rect({}, getContentSize()).contains(convertToNodeSpace(world))) return false;
  for (const Node* node = getParent(); node; node = node->getParent()) {
    const auto* widget = dynamic_cast<const Widget*>(node);
    if (widget && widget->clipping_ && !widget->getWorldBoundingBox().contains(world)) return false;
  }
  return true;
}

bool Widget::fingerBegan(const Touch& touch, Event& event) {
  if (finger_ == touch.id) letGoOfFinger();  // somebody kept its lifting from us
  if (!enabled_ || !touchEnabled_ || !isVisibleInTree() || !hitTest(touch.point)) return false;
  if (finger_) return true;  // a second one: ours, but it does nothing
  if (!onTouchBegan(touch, event)) return false;

  finger_ = touch.id;
  scroller_ = nullptr;
  tookOver_ = false;
  touchBegan_ = touchMoved_ = touch.point;
  dragging_ = offerFinger(touch, event, TouchPhase::began);
  setPressed(!dragging_);
  raise(TouchPhase::began);
  return true;
}

void Widget::fingerMoved(const Touch& touch, Event& event) {
  if (finger_ != touch.id) return;
  touchMoved_ = touch.point;
  offering_ = true;
  const bool scrolls = offerFinger(touch, event, TouchPhase::moved);
  offering_ = false;
  if (!isRunning()) return letGoOfFinger();  // scrolled out of sight

  // Once a drag, the finger stays one, even if it returns to where it landed. A move of 30 across
  // and 30 down is about 42.4 long and counts; exactly 40 does not yet.
  dragging_ = dragging_ || scrolls || (touch.point - touch.start).length() > dragDistance;
  setPressed(!dragging_ && hitTest(touch.point));
  if (tookOver_) return;
  onTouchMoved(touch, event);
  raise(TouchPhase::moved);
}

void Widget::fingerLifted(const Touch& touch, Event& event, TouchPhase phase) {
  if (finger_ != touch.id) return;
  // Decided before the offer and the callbacks run, since they may hide, move or disable the
  // widget.
  const bool isClick = phase == TouchPhase::ended && !dragging_ && enabled_ && touchEnabled_ && isVisibleInTree() &&
                       hitTest(touch.point);
  // Cleared before any callback, so that one which calls dropFinger or removes the widget cannot
  // end the same finger twice.
  finger_.reset();
  touchEnded_ = touch.point;
  offerFinger(touch, event, phase);
  setPressed(false);
  if (tookOver_) return;
  if (phase == TouchPhase::ended)
    onTouchEnded(touch, event);
  else
    onTouchCancelled(touch, event);
  // A lifting without a click reaches the handler as cancelled, although onTouchEnded has run.
  // After 50 points of travel dragging_ is set, isClick is false and the handler gets cancelled.
  raise(phase == TouchPhase::dropped ? phase : isClick ? TouchPhase::ended : TouchPhase::cancelled);
  if (isClick) click();
}

/// True when a view scrolls with the finger.
bool Widget::offerFinger(const Touch& touch, Event& event, TouchPhase phase) {
  TouchEvent own;  // for those who call a listener by hand, with an event of another kind
  auto& offer = event.type == Event::Type::touch ? static_cast<TouchEvent&>(event) : own;
  // The event carries the offer from one holder of the finger to the next. If an earlier holder
  // found a scroller, the loop is skipped and that view becomes this widget's scroller too.
  for (RefPtr<Node> node(this); node && !offer.scroller; node = node->getParent()) {
    auto* widget = dynamic_cast<Widget*>(node.get());
    if (!widget || std::find(offer.offered.begin(), offer.offered.end(), widget) != offer.offered.end()) continue;
    offer.offered.push_back(widget);
    // At a lifting the answer is ignored, so the walk goes on to the root and the views above can
    // finish their scrolling.
    if (widget->interceptTouch(phase, touch, this) && (phase == TouchPhase::began || phase == TouchPhase::moved)) {
      offer.scroller = widget;
      // To the end of the frame: whoever heard of the scrolling may have removed the view.
      widget->retain();
      widget->autorelease();
    }
  }
  // An event without a scroller keeps the earlier one, which letGoOfFinger may still need.
  if (offer.scroller) scroller_ = offer.scroller;
  return offer.scroller != nullptr;
}

void Widget::dropFinger() {
  TouchEvent event;
  if (finger_) fingerLifted(Touch(*finger_, touchMoved_), event, TouchPhase::dropped);
}

void Widget::letGoOfFinger() {
  if (!finger_) return;
  const int id = *finger_;
  finger_.reset();
  setPressed(false);
  // A row that scrolls out of sight takes the finger with it unless the view goes on by itself.
  Widget* scroller = scroller_.get();
  // After a takeover the view hears the finger through its own listener, so no dropped is offered.
  // If it already holds another finger it refuses, and the offer below ends the scrolling.
  if (scroller && scroller->isRunning() && scroller->takeOverFinger(id)) return;
  TouchEvent event;
  offerFinger(Touch(id, touchMoved_), event, TouchPhase::dropped);
}

bool Widget::takeOverFinger(int id) {
  // With finger 0 held, asking for 0 succeeds and asking for 1 is refused.
  if (finger_) return finger_ == id;
  finger_ = id;
  tookOver_ = true;
  dragging_ = true;
  scroller_ = nullptr;
  // The listener is made here if touches were never switched on for this view.
  EventDispatcher::getInstance().claimTouch(id, &touchListener());
  return true;
}

void Widget::raise(TouchPhase phase) {
  touchHandler_(this, phase);
}

void Widget::click() {
  // Keeps the sender alive to the end, as an onClicked further up may remove it before its own
  // click handler runs.
  const RefPtr<Widget> self(this);
  for (RefPtr<Node> node(this); node; node = node->getParent())
    if (auto* widget = dynamic_cast<Widget*>(node.get())) widget->onClicked(this);
  clickHandler_(this);
}

// Reaches the texts at any depth below the node, but not the node itself.
static void runTexts(const Node* node, bool running) {
  for (const auto& child : node->getChildren()) {
    if (auto* text = dynamic_cast<Text*>(child.get())) text->setRunning(running);
    runTexts(child.get(), running);
  }
}

void Widget::setHighlighted(bool highlighted) {
  if (highlighted != highlighted_) runTexts(this, highlighted);
  highlighted_ = highlighted;
  updateLook();
}

void Widget::setBright(bool bright) {
  bright_ = bright;
  updateLook();
}

void Widget::setPressed(bool pressed) {
  pressed_ = pressed;
  updateLook();
}

void Widget::updateLook() {
  // Disabled wins over pressed: a highlighted widget that is not bright looks disabled.
  const Look look = !enabled_ || !bright_ ? Look::disabled : pressed_ || highlighted_ ? Look::pressed : Look::normal;
  if (look == look_) return;
  // Stored before the callback, so that a change of state made inside it is compared with the new
  // look.
  look_ = look;
  switch (look) {
    case Look::normal:
      return onPressStateChangedToNormal();
    case Look::pressed:
      return onPressStateChangedToPressed();
    case Look::disabled:
      return onPressStateChangedToDisabled();
  }
}

void Widget::adaptSize() {
  const auto size = contentAdaptation_ ? naturalSize() : std::nullopt;
  if (!size) return;
  setContentSize(*size);
  // setContentSize takes the size for the caller's own and switches adaptation off, so it is
  // switched on again.
  contentAdaptation_ = true;
}

void Widget::visit(Canvas& canvas, const Transform& parent, uint32_t flags) {
  if (!isVisible()) return;
  if (!clipping_) return Node::visit(canvas, parent, flags);
  const Rect box = (parent * parentTransform()).apply(Rect({}, getContentSize()));
  // Leaves before pushClip, so that each push keeps its pop.
  if (canvas.isHidden(box)) return;
  canvas.pushClip(box);
  Node::visit(canvas, parent, flags);
  canvas.popClip();
}

void Widget::setFocused(bool focused) {
  focused_ = focused;
  onFocusStateChanged(focused);
}

void Widget::requestFocus() {
  const RefPtr<Widget> lost(getFocusHolder()), gained(this);
  if (lost == gained) return;
  focusHolder_ = this;
  for (const auto& widget : {lost, gained}) {
    // Copied, so that a callback may replace itself while it runs. When nobody held the focus,
    // lost is null and only the gaining widget is called.
    const auto callback = widget ? widget->focusChanged_ : nullptr;
    if (callback) callback(lost.get(), this);
  }
  FocusEvent event(lost.get(), this);
  EventDispatcher::getInstance().dispatch(event);
}

Widget* Widget::getFocusHolder() {
  return focusHolder_.get();
}

void Widget::clearFocusHolder() {
  focusHolder_ = nullptr;
}

Widget* Widget::clone() const {
  Widget* copy = createCloneInstance();
  if (copy) copy->copyProperties(*this);
  return copy;
}

// The state of the moment stays behind: the finger, the pressed and highlighted flags, the focus,
// its neighbours and its callback.
void Widget::copyProperties(const Widget& from) {
  setName(from.getName());
  setTag(from.getTag());
  setLocalZOrder(from.getLocalZOrder());
  setAnchorPoint(from.getAnchorPoint());
  setPosition(from.getPosition());
  setScale(from.getScaleX(), from.getScaleY());
  setRotation(from.getRotation());
  setContentSize(from.getContentSize());
  // Must follow setContentSize, which has just cleared the flag.
  contentAdaptation_ = from.contentAdaptation_;
  setClippingEnabled(from.clipping_);
  setVisible(from.isVisible());
  setOpacity(from.getOpacity());
  setColor(from.getColor());

  setTouchEnabled(from.touchEnabled_);
  setSwallowTouches(from.swallowTouches_);
  focusEnabled_ = from.focusEnabled_;
  clickHandler_ = from.clickHandler_;
  touchHandler_ = from.touchHandler_;
  // Needs no setter, because setEnabled runs updateLook, which reads both flags.
  bright_ = from.bright_;
  setEnabled(from.enabled_);
}

}  // namespace engine
