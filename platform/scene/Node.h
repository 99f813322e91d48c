#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <typeinfo>
#include <vector>

#include "base/Geometry.h"
#include "base/Lifetime.h"
#include "base/Ref.h"

namespace engine {

class Action;
class Canvas;

/// Everything on the screen is a tree of nodes. A node is on stage while its topmost parent is the root scene.
///
/// A child's position counts from its parent's lower left corner, whatever the parent's anchor. All measures are
/// right at once after any change, on stage or not, drawn or not. Main thread only.
class Node : public Ref {
 public:
  static Node* create() { return make<Node>(); }
  Node();
  ~Node() override;
  virtual bool init() { return true; }

  // --- Tree

  /// On a parent on stage, onEnter runs inside the call. A node that has a parent stays there, with one log line.
  virtual void addChild(Node* child, int zOrder = 0);
  void addChild(Node* child, int zOrder, int tag);
  void addChild(Node* child, int zOrder, const std::string& name);
  /// With clean-up the child's actions and timers end; without it they rest. Listeners rest either way.
  virtual void removeChild(Node* child, bool cleanup = true);
  virtual void removeAllChildren(bool cleanup = true);
  /// Without a parent nothing happens.
  void removeFromParent(bool cleanup = true);

  Node* getParent() const { return parent_; }
  /// In the order in which they were added.
  virtual const std::vector<RefPtr<Node>>& getChildren() const { return children_; }
  /// The first that was added with this tag or name.
  Node* getChildByTag(int tag) const;
  Node* getChildByName(const std::string& name) const;

  int getTag() const { return tag_; }
  void setTag(int tag) { tag_ = tag; }
  const std::string& getName() const { return name_; }
  void setName(const std::string& name) { name_ = name; }

  /// Changes the drawing order only; equals are drawn in the order of adding.
  void setLocalZOrder(int zOrder);
  int getLocalZOrder() const { return zOrder_; }
  /// All that is drawn below this node, also what a subclass hides from getChildren(). Valid until the next change.
  const std::vector<Node*>& childrenInDrawingOrder() const;

  // --- Place and look

  virtual void setPosition(Point position);
  void setPosition(float x, float y) { setPosition(Point{x, y}); }
  Point getPosition() const { return position_; }
  void setPositionX(float x) { setPosition(Point{x, position_.y}); }
  void setPositionY(float y) { setPosition(Point{position_.x, y}); }
  /// A fraction of the size: (0, 0) is the lower left corner.
  void setAnchorPoint(Point anchor);
  void setAnchorPoint(float x, float y) { setAnchorPoint(Point{x, y}); }
  Point getAnchorPoint() const { return anchor_; }
  Point getAnchorPointInPoints() const { return {anchor_.x * size_.width, anchor_.y * size_.height}; }
  void setScale(float scale) { setScale(scale, scale); }
  void setScale(float x, float y);
  float getScaleX() const { return scale_.x; }
  float getScaleY() const { return scale_.y; }
  void setRotation(float clockwiseDegrees);
  float getRotation() const { return rotation_; }

  virtual void setContentSize(Size size);
  void setContentSize(float width, float height) { setContentSize(Size{width, height}); }
  Size getContentSize() const { return size_; }

  virtual void setVisible(bool visible);
  bool isVisible() const { return visible_; }
  virtual void setOpacity(uint8_t opacity);
  uint8_t getOpacity() const { return color_.a; }
  /// The tint; its alpha is ignored.
  virtual void setColor(Color color);
  Color getColor() const { return {color_.r, color_.g, color_.b, 255}; }
  /// Whether opacity and tint reach the children.
  void setCascadeOpacityEnabled(bool enabled) { cascadeOpacity_ = enabled; }
  void setCascadeColorEnabled(bool enabled) { cascadeColor_ = enabled; }
  /// With what the parents pass down.
  Color getDisplayedColor() const;

  // --- Measures

  Rect getBoundingBox() const;        ///< in the parent's space
  Rect getWorldBoundingBox() const;   ///< through all parents
  Rect getWindowBoundingBox() const;  ///< in pixels of the window, y down
  Point convertToWorldSpace(Point inNode) const { return worldTransform().apply(inNode); }
  Point convertToNodeSpace(Point inWorld) const { return worldTransform().inverse().apply(inWorld); }
  const Transform& parentTransform() const;  ///< from this node's space to its parent's
  Transform worldTransform() const;
  /// This node and all above it are visible.
  bool isVisibleInTree() const;

  // --- On stage

  bool isRunning() const { return running_; }
  /// Runs each time the node comes on stage. The base enters the children before it returns.
  virtual void onEnter();
  virtual void onExit();
  virtual void update(float /*seconds*/) {}

  // --- Timers: they count only while the node is on stage. The first call comes after one interval; after a long
  // --- frame there is one for each interval that passed. The callback gets the seconds since its last call.
  // --- Scheduling again never doubles: it sets the interval and keeps the rhythm.

  static constexpr unsigned forever = ~0u;
  /// update() each frame, or every `interval` seconds.
  void scheduleUpdate(float interval = 0);
  void unscheduleUpdate();
  using Timer = std::function<void(float seconds)>;
  void schedule(const std::string& key, Timer timer, float interval = 0);
  /// `repeats` calls after the first; `delay` before the first in place of one interval.
  void schedule(const std::string& key, Timer timer, float interval, unsigned repeats, float delay);
  void scheduleOnce(const std::string& key, float delay, Timer timer) { schedule(key, std::move(timer), 0, 0, delay); }
  void unschedule(const std::string& key);
  bool isScheduled(const std::string& key) const;
  void unscheduleAll();

  // --- Actions

  Action* runAction(Action* action);
  void stopAction(Action* action);
  void stopAllActions();
  bool isRunningAction() const;
  /// Those of this node and of all below it: what being covered by another screen does.
  void stopAllActionsInTree();

  // --- Drawing

  /// Draws the node and its children.
  virtual void visit(Canvas& canvas, const Transform& parent, uint32_t flags);
  /// Draws the node alone, under its children.
  virtual void draw(Canvas& /*canvas*/, const Transform& /*world*/, uint32_t /*flags*/) {}
  /// Moved since the last frame, or first frame.
  static constexpr uint32_t movedFlag = 1;
  /// Drawn for a picture, beside the frames.
  static constexpr uint32_t captureFlag = 2;

  // --- Life

  /// One function that gets the node while it is being destroyed.
  void setDestructionHook(std::function<void(Node*)> hook) { destructionHook_ = std::move(hook); }
  bool hasDestructionHook() const { return static_cast<bool>(destructionHook_); }

  /// Becomes false when the node ends: for work that comes back to the main thread later.
  std::shared_ptr<const bool> aliveFlag() const;
  /// What ends with the node: requests, downloads.
  Lifetime& lifetime();

 protected:
  /// The widgets' way to lay out again; the base does nothing.
  virtual void onSizeChanged() {}
  /// Full-screen layers lie by their lower left corner whatever their anchor.
  bool placedByCorner_ = false;
  /// Draws the children in drawing order; for nodes whose visit() wraps them. A long list draws only those that show.
  virtual void visitChildren(Canvas& canvas, const Transform& world, uint32_t flags);
  /// Gives a node that is drawn apart from the children, as a stencil is, its place below this one; null takes it away.
  static void setOwner(Node* part, Node* owner) { part->parent_ = owner; }

 private:
  friend class Stage;
  struct Schedule;  // timers and actions; most nodes have none

  void detach(Node* child, bool cleanup);
  void cleanUp();
  void transformChanged();
  Schedule& ownSchedule();
  void serveSchedule();
  bool dropIdleSchedule();

  Node* parent_ = nullptr;
  std::vector<RefPtr<Node>> children_;
  mutable std::vector<Node*> drawOrder_;
  mutable bool drawOrderDirty_ = false;
  std::unique_ptr<Schedule> schedule_;
  std::function<void(Node*)> destructionHook_;
  mutable std::shared_ptr<bool> alive_;
  std::unique_ptr<Lifetime> lifetime_;

  std::string name_;
  int tag_ = -1;
  int zOrder_ = 0;
  Point position_;
  Point anchor_;
  Point scale_{1, 1};
  float rotation_ = 0;
  Size size_;
  Color color_;
  mutable Transform transform_;
  mutable bool transformDirty_ = true;
  bool cascadeOpacity_ = false;
  bool cascadeColor_ = false;
  bool visible_ = true;
  bool running_ = false;
  bool leaving_ = false;
  bool moved_ = true;
};

/// The name of the object's exact run-time type, as it stands in the code.
std::string typeName(const Node& node);

}  // namespace engine
