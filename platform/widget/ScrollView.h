#pragma once

#include <functional>
#include <vector>

#include "widget/ScrollContainer.h"

namespace engine {

/// A window onto a larger container. Children that are added, and look-ups, are the container's.
///
/// A drag along its axis scrolls it from any child, swallowing or not; of two nested views the inner takes it. The
/// container keeps its distance from the top left when sizes change.
class ScrollView : public Layout {
 public:
  enum class Axis { none, vertical, horizontal };
  using ScrollHandler = std::function<void(ScrollView*)>;

  static ScrollView* create() { return make<ScrollView>(); }
  ~ScrollView() override;
  bool init() override;

  /// Vertical unless set.
  void setDirection(Axis axis) { axis_ = axis; }
  Axis getDirection() const { return axis_; }

  /// The container: code may move and animate it. Never smaller than the view. Vertical: its y goes from view height -
  /// inner height at the top to 0 at the end.
  Layout* getInnerContainer() const { return inner_; }
  void setInnerContainerSize(Size size);
  Size getInnerContainerSize() const { return inner_->getContentSize(); }

  void jumpToTop() { jumpToPercent(0); }
  void jumpToBottom() { jumpToPercent(100); }
  /// Along the axis, 0 is the top or left; limited to 0 to 100.
  void jumpToPercent(float percent) { scrollToPercent(percent, 0); }
  void scrollToTop(float seconds) { scrollToPercent(0, seconds); }
  void scrollToBottom(float seconds) { scrollToPercent(100, seconds); }
  /// Fast at first, slow at the end. Off stage it jumps.
  void scrollToPercent(float percent, float seconds);
  float getScrolledPercent() const;
  void stopScrolling();

  // All on from the start.
  void setInertiaEnabled(bool enabled) { inertia_ = enabled; }
  void setBounceEnabled(bool enabled) { bounce_ = enabled; }
  void setScrollBarEnabled(bool enabled) { bar_ = enabled; }
  void setWheelEnabled(bool enabled) { wheel_ = enabled; }
  /// On every change of the container's position.
  void addScrollListener(ScrollHandler handler) { scrollHandlers_.emplace_back(std::move(handler)); }

  void addChild(Node* child, int zOrder = 0) override;
  using Layout::addChild;
  void removeChild(Node* child, bool cleanup = true) override { inner_->removeChild(child, cleanup); }
  void removeAllChildren(bool cleanup = true) override { inner_->removeAllChildren(cleanup); }
  const std::vector<RefPtr<Node>>& getChildren() const override { return inner_->getChildren(); }

  void onEnter() override;
  void update(float seconds) override;
  void visit(Canvas& canvas, const Transform& parent, uint32_t flags) override;

 protected:
  void onSizeChanged() override { fitContainer(); }
  bool interceptTouch(TouchPhase phase, const Touch& touch, Widget* sender) override;
  Widget* createCloneInstance() const override { return create(); }
  void copyProperties(const Widget& from) override;

  /// Where the container may lie: at the end of each axis, and at its start.
  Point lowestOffset() const;
  Point highestOffset() const;
  Point limited(Point offset) const;
  /// With a time of 0 it jumps. Limited to the range.
  void scrollTo(Point offset, float seconds);
  /// With another container; the one before goes, with what it holds.
  void setInnerContainer(ScrollContainer* container);
  /// For views whose container may be smaller than themselves; it then lies at the top left.
  void letContainerBeSmaller() { fillsView_ = false; }

  /// After every move.
  virtual void onScrolled() {}
  /// The finger lifted, at this speed along the axis: by default the view glides on.
  virtual void onReleased(float speed);
  /// Turns of the mouse wheel over the view, above 0 towards the end.
  virtual void onWheel(float turns);
  virtual void onChildrenRemoved() {}
  /// For views that know which children show: draws them, or returns false to have all drawn.
  virtual bool visitShown(Canvas& /*canvas*/, const Transform& /*inner*/, uint32_t /*flags*/) { return false; }

  bool isVertical() const { return axis_ == Axis::vertical; }
  float along(Point point) const { return isVertical() ? point.y : point.x; }
  float along(Size size) const { return isVertical() ? size.height : size.width; }
  /// A finger or a call moves the view, or it still glides.
  bool isScrolling() const { return motion_ != Motion::rest; }
  bool isDragging() const { return motion_ == Motion::drag; }
  /// How far the view would glide on from here if nothing were in its way.
  float glideDistance() const;

 private:
  friend class ScrollContainer;
  enum class Motion { rest, drag, glide, travel };

  void fitContainer();
  void onContainerTaken(Point position);
  void onContainerMoved();
  void place(float offset);
  void startDrag();
  void drag(Point moved);
  void measureSpeed(float seconds);
  /// An offset beyond an end, nearer to it or further away.
  float stretched(float offset, float factor) const;
  void glide(float seconds);
  void fadeCutRows(Canvas& canvas, const Rect& box, bool holdsFocus) const;
  void drawBar(Canvas& canvas, const Transform& world);

  ScrollContainer* inner_ = nullptr;
  Size wantedSize_;  // of the container
  float top_ = 0;    // y of the container when its top shows
  std::vector<Handler<ScrollView*>> scrollHandlers_;
  Axis axis_ = Axis::vertical;

  // All along the axis.
  Motion motion_ = Motion::rest;
  float speed_ = 0;
  float lastOffset_ = 0;  // speed is measured from here
  float frameSeconds_ = 1.f / 60;
  float from_ = 0, to_ = 0;
  float elapsed_ = 0, duration_ = 0;
  int finger_ = -1;
  Point press_;
  float pressOffset_ = 0;

  bool fillsView_ = true;
  bool inertia_ = true;
  bool bounce_ = true;
  bool bar_ = true;
  bool wheel_ = true;
};

}  // namespace engine
