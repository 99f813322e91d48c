#pragma once

#include <functional>
#include <vector>

#include "widget/Layout.h"

namespace engine {

/// A window onto a larger container. Children that are added, and look-ups, are the container's.
///
/// A drag along its axis scrolls it from any child, swallowing or not; of two nested views the inner takes it.
class ScrollView : public Layout {
 public:
  enum class Axis { none, vertical, horizontal, both };
  /// `true` in the second argument: by the user.
  using ScrollHandler = std::function<void(ScrollView*)>;

  static ScrollView* create() { return make<ScrollView>(); }
  ScrollView();
  bool init() override;

  void setDirection(Axis axis);
  Axis getDirection() const { return axis_; }

  /// The container: code may move and animate it. Never smaller than the view. Vertical: its y goes from view height -
  /// inner height at the top to 0 at the end.
  Layout* getInnerContainer() const { return inner_; }
  void setInnerContainerSize(Size size);
  Size getInnerContainerSize() const { return inner_->getContentSize(); }

  void jumpToTop() { jumpToPercent(0); }
  void jumpToBottom() { jumpToPercent(100); }
  /// Along the axis, 0 is the top or left; limited to 0 to 100.
  void jumpToPercent(float percent);
  void scrollToTop(float seconds) { scrollToPercent(0, seconds); }
  void scrollToBottom(float seconds) { scrollToPercent(100, seconds); }
  void scrollToPercent(float percent, float seconds);
  float getScrolledPercent() const;
  void stopScrolling();

  // All on from the start.
  void setInertiaEnabled(bool enabled) { inertia_ = enabled; }
  void setBounceEnabled(bool enabled) { bounce_ = enabled; }
  void setScrollBarEnabled(bool enabled) { bar_ = enabled; }
  void setWheelEnabled(bool enabled) { wheel_ = enabled; }
  /// Whether dragging scrolls at all; code still can.
  void setDragEnabled(bool enabled) { drag_ = enabled; }
  void addScrollListener(ScrollHandler handler) { scrollHandlers_.push_back(std::move(handler)); }

  void addChild(Node* child, int zOrder = 0) override;
  using Node::addChild;
  void removeChild(Node* child, bool cleanup = true) override;
  void removeAllChildren(bool cleanup = true) override;
  const std::vector<RefPtr<Node>>& getChildren() const override;

  void onEnter() override;
  void update(float seconds) override;
  void visit(Canvas& canvas, const Transform& parent, uint32_t flags) override;

 protected:
  void onSizeChanged() override;
  bool onTouchBegan(const Touch& touch, Event& event) override;
  void onTouchMoved(const Touch& touch, Event& event) override;
  void onTouchEnded(const Touch& touch, Event& event) override;
  void onTouchCancelled(const Touch& touch, Event& event) override;
  bool interceptTouch(TouchPhase phase, const Touch& touch, Widget* sender) override;
  Widget* createCloneInstance() const override { return create(); }
  void copyProperties(const Widget& from) override;

  /// Where the container may lie: from the end to the start of each axis.
  virtual Point lowestOffset() const;
  virtual Point highestOffset() const;
  /// Moves the container; past the ends only while dragging or bouncing. Tells the listeners when it moved.
  void moveTo(Point offset);
  /// Along the axis only, limited to the range.
  Point limited(Point offset) const;
  /// After every move.
  virtual void onScrolled();
  /// The finger lifted: by default the view glides on. Page views go to a page instead.
  virtual void onReleased(Point velocity);

  bool isDragging() const { return dragging_; }

 private:
  Layout* inner_ = nullptr;
  std::vector<ScrollHandler> scrollHandlers_;
  Axis axis_ = Axis::vertical;
  Point velocity_;
  Point target_;
  float targetSeconds_ = 0;  // left of an animated scroll
  bool dragging_ = false;
  bool inertia_ = true;
  bool bounce_ = true;
  bool bar_ = true;
  bool wheel_ = true;
  bool drag_ = true;
};

}  // namespace engine
