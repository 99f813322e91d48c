#pragma once

#include <functional>
#include <optional>
#include <string>

#include "base/Handler.h"
#include "event/Event.h"
#include "scene/Node.h"

namespace engine {

/// A node that can be touched, clicked and focused.
///
/// A touch hits only inside all clipping ancestors and stays with its widget until the finger lifts: inside it ends as
/// "ended" with a click, outside as "cancelled". After 40 points, or once it scrolls a view, it is a drag: the pressed
/// look goes, "moved" goes on, and lifting gives "cancelled" without a click. A widget follows one finger at a time.
/// One that leaves the stage lets go of it without a word to its handlers. "Dropped" comes when something else takes
/// the finger away, as a dialog does that opens above: it finishes neither click nor drag.
class Widget : public Node {
 public:
  using TouchPhase = engine::TouchPhase;
  using ClickHandler = std::function<void(Widget*)>;
  using TouchHandler = std::function<void(Widget*, TouchPhase)>;

  static Widget* create() { return make<Widget>(); }
  Widget();
  ~Widget() override;
  bool init() override;
  void onExit() override;

  // --- Touch

  /// A widget that is not enabled has the disabled look and takes no touches.
  void setEnabled(bool enabled);
  bool isEnabled() const { return enabled_; }
  /// On from the start for buttons, text fields and scrolling views.
  void setTouchEnabled(bool enabled);
  bool isTouchEnabled() const { return touchEnabled_; }
  /// On from the start: what lies below does not get the widget's touches.
  void setSwallowTouches(bool swallow);

  /// Runs after "ended". Replaces the handler set before; anybody may call it.
  virtual void addClickEventListener(ClickHandler handler) { clickHandler_ = std::move(handler); }
  const ClickHandler& getClickEventListener() const { return clickHandler_.get(); }
  virtual void addTouchEventListener(TouchHandler handler) { touchHandler_ = std::move(handler); }
  const TouchHandler& getTouchEventListener() const { return touchHandler_.get(); }
  /// What Enter and a gamepad's A do.
  void click();
  /// For a widget that means something else now: the finger that holds it was meant for what it was before. Its
  /// handlers hear "dropped".
  void dropFinger();

  Point getTouchBeganPosition() const { return touchBegan_; }
  Point getTouchMovePosition() const { return touchMoved_; }
  Point getTouchEndPosition() const { return touchEnded_; }
  /// Whether the point hits the widget and all clipping ancestors.
  virtual bool hitTest(Point world) const;

  // --- Look

  /// The pressed look without a press: the focus uses it.
  void setHighlighted(bool highlighted);
  bool isHighlighted() const { return highlighted_; }
  /// Not bright is the disabled look; touches still arrive.
  void setBright(bool bright);

  /// Whether the size follows the content. On from the start; a size of the caller's switches it off and holds.
  virtual void setContentAdaptation(bool adapt) {
    contentAdaptation_ = adapt;
    adaptSize();
  }
  bool isContentAdaptation() const { return contentAdaptation_; }
  void setContentSize(Size size) override {
    contentAdaptation_ = false;
    Node::setContentSize(size);
  }
  using Node::setContentSize;
  /// Cuts the widget and its children, and their touches, at its box.
  void setClippingEnabled(bool enabled) { clipping_ = enabled; }
  bool isClippingEnabled() const { return clipping_; }
  void visit(Canvas& canvas, const Transform& parent, uint32_t flags) override;

  // --- Focus. Finding the next widget is the client's own work.

  enum class Direction { left, right, up, down };
  /// As a neighbour: nothing lies this way.
  static Widget* const INVALIDP;

  void setFocusEnabled(bool enabled) { focusEnabled_ = enabled; }
  bool isFocusEnabled() const { return focusEnabled_; }
  void setFocused(bool focused);
  bool isFocused() const { return focused_; }
  // Null: none is set; the widget itself: stay; INVALIDP: blocked. Held weakly.
  void setLeftFocusWidget(Widget* widget) { neighbour(Direction::left) = widget; }
  void setRightFocusWidget(Widget* widget) { neighbour(Direction::right) = widget; }
  void setUpFocusWidget(Widget* widget) { neighbour(Direction::up) = widget; }
  void setDownFocusWidget(Widget* widget) { neighbour(Direction::down) = widget; }
  Widget* getNextFocus(Direction direction) const { return neighbours_[static_cast<int>(direction)].get(); }
  /// Makes this the holder: the focus-change callback of both, then the focus event. Nothing when it holds it.
  void requestFocus();
  static Widget* getFocusHolder();
  static void clearFocusHolder();
  void setFocusChangedCallback(std::function<void(Widget* lost, Widget* gained)> callback) {
    focusChanged_ = std::move(callback);
  }

  // --- Copies

  /// With handlers, without the children that were added.
  Widget* clone() const;

  // --- Called when the look changes, and by whoever wants to show another one. The first also runs inside init().

  virtual void onPressStateChangedToNormal() {}
  virtual void onPressStateChangedToPressed() {}
  virtual void onPressStateChangedToDisabled() {}

 protected:
  // The finger itself, beneath the handlers. onTouchBegan may refuse it; onTouchEnded comes at every lifting, after a
  // drag too.
  virtual bool onTouchBegan(const Touch& /*touch*/, Event& /*event*/) { return true; }
  virtual void onTouchMoved(const Touch& /*touch*/, Event& /*event*/) {}
  virtual void onTouchEnded(const Touch& /*touch*/, Event& /*event*/) {}
  virtual void onTouchCancelled(const Touch& /*touch*/, Event& /*event*/) {}

  /// On every setting of the flag, the same value included.
  virtual void onFocusStateChanged(bool /*focused*/) {}

  /// What the content needs; nothing for widgets without content of their own.
  virtual std::optional<Size> naturalSize() const { return std::nullopt; }
  /// After every change of the content: takes the natural size while adaptation is on.
  void adaptSize();

  /// An empty widget of the same class; copyProperties then fills it.
  virtual Widget* createCloneInstance() const { return Widget::create(); }
  virtual void copyProperties(const Widget& from);

  /// The finger is a drag by now: no click will follow.
  bool isDragged() const { return dragging_; }
  /// A click on this widget or on one inside it, by a finger or a key; runs before the click handler.
  virtual void onClicked(Widget* /*sender*/) {}

  /// How views scroll from any child. Each event of a finger that a widget (the sender) holds is offered from the
  /// inside out: first to the sender itself, then to all widgets above it. A landing or a move ends at the first that
  /// says true, which means that it scrolls with the finger: for the sender the finger is a drag from then on. Lifting
  /// reaches them all. A view hears each event once, also when several widgets hold the finger, and goes on to hear it
  /// when the sender leaves the stage.
  virtual bool interceptTouch(TouchPhase /*phase*/, const Touch& /*touch*/, Widget* /*sender*/) { return false; }

 private:
  enum class Look { normal, pressed, disabled };
  void updateLook();
  void setPressed(bool pressed);

  bool fingerBegan(const Touch& touch, Event& event);
  void fingerMoved(const Touch& touch, Event& event);
  void fingerLifted(const Touch& touch, Event& event, TouchPhase phase);
  bool offerFinger(const Touch& touch, Event& event, TouchPhase phase);
  void letGoOfFinger();
  bool takeOverFinger(int id);
  void raise(TouchPhase phase);
  TouchListener& touchListener();

  /// A widget that may end meanwhile.
  class Weak {
   public:
    Weak& operator=(Widget* widget) {
      widget_ = widget;
      alive_ = widget && widget != INVALIDP ? widget->aliveFlag() : nullptr;
      return *this;
    }
    Widget* get() const { return !alive_ || *alive_ ? widget_ : nullptr; }

   private:
    Widget* widget_ = nullptr;
    std::shared_ptr<const bool> alive_;
  };
  Weak& neighbour(Direction direction) { return neighbours_[static_cast<int>(direction)]; }
  static Weak focusHolder_;

  Handler<Widget*> clickHandler_;
  Handler<Widget*, TouchPhase> touchHandler_;
  std::function<void(Widget*, Widget*)> focusChanged_;
  Weak neighbours_[4];

  RefPtr<TouchListener> touchListener_;  // made when touches are first switched on
  std::optional<int> finger_;            // the one that the widget holds
  Weak scroller_;                        // the view that scrolls with it
  Point touchBegan_, touchMoved_, touchEnded_;
  bool dragging_ = false;
  bool offering_ = false;
  bool tookOver_ = false;  // the finger landed on a widget that has gone; only views hear it

  bool enabled_ = true;
  bool touchEnabled_ = false;
  bool swallowTouches_ = true;
  bool bright_ = true;
  bool pressed_ = false;
  bool highlighted_ = false;
  bool focusEnabled_ = false;
  bool focused_ = false;
  bool contentAdaptation_ = true;
  bool clipping_ = false;
  Look look_ = Look::normal;
};

}  // namespace engine
