/*
 * Keeps a tree of nodes in which a parent holds references to its children and a child points back
 * with a plain pointer. Setters store a value and mark the matrix, the drawing order or the moved
 * flag as stale; the measures and visit() work from these later, so a chain of changes costs one
 * computation. Going on and off stage runs down the tree through onEnter and onExit, which also
 * wake or rest the timers and tell the event dispatcher. Handlers may change the tree during such
 * a walk, so these two go over copies and check each child again.
 */
#include "scene/Node.h"

#include <cxxabi.h>
#include <glog/logging.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <numbers>

#include "base/MainThread.h"
#include "event/EventDispatcher.h"
#include "host/View.h"
#include "scene/Action.h"
#include "scene/Director.h"
#include "scene/Schedule.h"
#include "scene/Stage.h"

namespace engine {

Node::Node() = default;

Node::~Node() {
  DCHECK(isMainThread()) << "A node ends on another thread, which changes the dispatcher meanwhile";
  // The hook comes first, while the flag, the actions and the children are still there. Parts of a
  // subclass are gone by then, as the base destructor runs last.
  if (destructionHook_) destructionHook_(this);
  if (alive_) *alive_ = false;
  lifetime_.reset();
  stopAllActions();
  // A child that someone else holds outlives this node and must not keep a dangling parent.
  for (const auto& child : children_) child->parent_ = nullptr;
  EventDispatcher::getInstance().nodeDestroyed(this);
}

std::shared_ptr<const bool> Node::aliveFlag() const {
  // Made on the first request. The holder shares the flag, so it can still be read after the node
  // is gone.
  if (!alive_) alive_ = std::make_shared<bool>(true);
  return alive_;
}

Lifetime& Node::lifetime() {
  if (!lifetime_) lifetime_ = std::make_unique<Lifetime>();
  return *lifetime_;
}

// --- Tree

void Node::addChild(Node* child, int zOrder) {
  if (!child) return;
  if (child->parent_ || child == this) {
    LOG(ERROR) << typeName(*child) << " \"" << child->name_ << "\" has a parent already";
    return;
  }
  // Set before onEnter, which asks the parent whether it is running.
  child->parent_ = this;
  child->zOrder_ = zOrder;
  children_.emplace_back(child);
  drawOrderDirty_ = true;
  if (!running_) return;
  const RefPtr<Node> hold = child;  // it may leave again at once
  child->onEnter();
}

void Node::addChild(Node* child, int zOrder, int tag) {
  // Set before the child is added, so that its onEnter can see the tag already.
  if (child) child->tag_ = tag;
  addChild(child, zOrder);
}

void Node::addChild(Node* child, int zOrder, const std::string& name) {
  if (child) child->name_ = name;
  addChild(child, zOrder);
}

void Node::removeChild(Node* child, bool cleanup) {
  if (child && child->parent_ == this) detach(child, cleanup);
}

void Node::removeAllChildren(bool cleanup) {
  // A copy, since an onExit may remove siblings; those have another parent or none by their turn
  // and are skipped.
  const auto children = children_;
  for (const auto& child : children)
    if (child->parent_ == this) detach(child.get(), cleanup);
}

void Node::removeFromParent(bool cleanup) {
  if (parent_) parent_->removeChild(this, cleanup);
}

// The order matters: the child still has its parent during onExit, then its timers and actions
// end, and only then do the links go. The last reference may fall with the final erase, hence the
// hold.
void Node::detach(Node* child, bool cleanup) {
  if (child->leaving_) return;                   // its onExit asks for what is happening anyway
  const RefPtr<Node> hold = child, self = this;  // either may be removed by an onExit
  child->leaving_ = true;
  if (child->running_) child->onExit();
  if (cleanup) child->cleanUp();
  child->leaving_ = false;
  child->parent_ = nullptr;
  // Taking one out leaves the rest sorted, so the order needn't be marked stale.
  std::erase(drawOrder_, child);
  std::erase(children_, child);
}

void Node::cleanUp() {
  stopAllActions();
  unscheduleAll();
  for (const auto& child : children_) child->cleanUp();
}

Node* Node::getChildByTag(int tag) const {
  // Looks at direct children only, and through the virtual getChildren(), so what a subclass hides
  // there isn't found.
  for (const auto& child : getChildren())
    if (child->tag_ == tag) return child.get();
  return nullptr;
}

Node* Node::getChildByName(const std::string& name) const {
  for (const auto& child : getChildren())
    if (child->name_ == name) return child.get();
  return nullptr;
}

void Node::setLocalZOrder(int zOrder) {
  if (zOrder == zOrder_) return;
  zOrder_ = zOrder;
  if (parent_) parent_->drawOrderDirty_ = true;
  if (running_) EventDispatcher::getInstance().orderChanged();
}

const std::vector<Node*>& Node::childrenInDrawingOrder() const {
  if (drawOrderDirty_) {
    drawOrderDirty_ = false;
    drawOrder_.clear();
    for (const auto& child : children_) drawOrder_.push_back(child.get());
    // Stable, so equals keep the order of adding: a(1), b(0), c(1) become b, a, c.
    std::stable_sort(drawOrder_.begin(), drawOrder_.end(), [](Node* a, Node* b) { return a->zOrder_ < b->zOrder_; });
  }
  return drawOrder_;
}

// --- Place and look

void Node::transformChanged() {
  // Two flags, as they are cleared apart: this one by parentTransform(), the other by visit().
  // Children need no mark, because their matrices are relative to this node.
  transformDirty_ = true;
  moved_ = true;
}

void Node::setPosition(Point position) {
  if (position == position_) return;
  position_ = position;
  transformChanged();
}

void Node::setAnchorPoint(Point anchor) {
  anchor_ = anchor;
  transformChanged();
}

void Node::setScale(float x, float y) {
  scale_ = {x, y};
  transformChanged();
}

void Node::setRotation(float clockwiseDegrees) {
  rotation_ = clockwiseDegrees;
  transformChanged();
}

void Node::setContentSize(Size size) {
  if (size == size_) return;
  size_ = size;
  transformChanged();
  onSizeChanged();
}

void Node::setVisible(bool visible) {
  if (visible && !visible_) moved_ = true;  // what moved meanwhile was not told
  visible_ = visible;
}

void Node::setOpacity(uint8_t opacity) {
  color_.a = opacity;
}

void Node::setColor(Color color) {
  // The alpha in color_ is the opacity, so it stays.
  color_ = {color.r, color.g, color.b, color_.a};
}

Color Node::getDisplayedColor() const {
  // Rounds to the nearest: 255 leaves the other value as it is, and 128 through 128 gives 16511 /
  // 255 = 64.
  const auto through = [](uint8_t a, uint8_t b) { return static_cast<uint8_t>((a * b + 127) / 255); };
  Color shown = color_;
  bool opacity = true, tint = true;
  for (const Node* node = parent_; node; node = node->parent_) {
    // Each of the two stops for good at the first ancestor that doesn't pass it on; that
    // ancestor's own value and those above it no longer count.
    opacity = opacity && node->cascadeOpacity_;
    tint = tint && node->cascadeColor_;
    if (!opacity && !tint) break;
    const Color& color = node->color_;
    if (opacity) shown.a = through(shown.a, color.a);
    if (tint) shown = {through(shown.r, color.r), through(shown.g, color.g), through(shown.b, color.b), shown.a};
  }
  return shown;
}

// --- Measures

const Transform& Node::parentTransform() const {
  if (transformDirty_) {
    transformDirty_ = false;
    const Point anchor = getAnchorPointInPoints();
    const Point at = placedByCorner_ ? position_ + anchor : position_;
    const float angle = rotation_ * std::numbers::pi_v<float> / 180;
    const float cosine = rotation_ == 0 ? 1 : std::cos(angle), sine = rotation_ == 0 ? 0 : std::sin(angle);
    transform_ = {cosine * scale_.x, -sine * scale_.x, sine * scale_.y, cosine * scale_.y, at.x, at.y};
    // Scale and rotation turn about the anchor, so the offset is where the lower left corner
    // lands. With size 100 x 50, anchor (0.5, 0.5), position (200, 100) and scale 2, the corner
    // (-50, -25) goes to (100, 50).
    const Point corner = transform_.apply(-anchor);
    transform_.tx = corner.x;
    transform_.ty = corner.y;
  }
  return transform_;
}

Transform Node::worldTransform() const {
  // Computed anew on each call, from the node up to the top; no world matrix is stored that a
  // moving parent would have to mark stale.
  Transform world = parentTransform();
  for (const Node* node = parent_; node; node = node->parent_) world = node->parentTransform() * world;
  return world;
}

Rect Node::getBoundingBox() const {
  return parentTransform().apply(Rect({}, size_));
}

Rect Node::getWorldBoundingBox() const {
  return worldTransform().apply(Rect({}, size_));
}

Rect Node::getWindowBoundingBox() const {
  const Rect box = getWorldBoundingBox();
  const View* view = View::getInstance();
  const auto toWindow = [view](float x, float y) {
    return view ? view->toWindow({x, y})
                : Point{x, Director::designSize.height - y};  // without a window as if it were as large as the design
  };
  // The y axis flips, so the top edge gives the smaller y. In a design 640 high without a window,
  // a box from 100 to 150 starts at 490 and is 50 high.
  const Point topLeft = toWindow(box.x, box.top()), bottomRight = toWindow(box.right(), box.y);
  return {topLeft.x, topLeft.y, bottomRight.x - topLeft.x, bottomRight.y - topLeft.y};
}

bool Node::isVisibleInTree() const {
  for (const Node* node = this; node; node = node->parent_)
    if (!node->visible_) return false;
  return true;
}

// --- On stage

void Node::onEnter() {
  // A handler that ran before may have taken the node away again.
  const bool belongs = parent_ ? parent_->running_ : Stage::getInstance().root() == this;
  if (running_ || !belongs) return;
  // Set before the children enter, since each of them checks it. The loop checks it again because
  // a child's handler may take this node off stage.
  running_ = true;
  moved_ = true;
  if (schedule_) schedule_->resume(this);
  EventDispatcher::getInstance().orderChanged();
  const auto children = children_;
  for (const auto& child : children)
    if (running_ && child->parent_ == this && !child->running_) child->onEnter();
}

void Node::onExit() {
  if (!running_) return;
  running_ = false;
  if (schedule_) schedule_->rest(this);
  EventDispatcher::getInstance().orderChanged();
  // A child that is leaving is inside detach(), which calls its onExit already; a second call here
  // would run a subclass's handler twice.
  const auto children = children_;
  for (const auto& child : children)
    if (child->running_ && !child->leaving_) child->onExit();
}

// --- Drawing

void Node::visit(Canvas& canvas, const Transform& parent, uint32_t flags) {
  if (!visible_) return;
  // The flag goes down with the call, so whatever is below a moved node counts as moved too. A
  // capture leaves moved_ set for the next real frame, and so does a hidden node, which returns
  // before this.
  if (moved_) flags |= movedFlag;
  if (!(flags & captureFlag)) moved_ = false;
  const Transform world = parent * parentTransform();
  draw(canvas, world, flags);
  visitChildren(canvas, world, flags);
}

void Node::visitChildren(Canvas& canvas, const Transform& world, uint32_t flags) {
  // By index: a list may change its rows while it is drawn.
  for (size_t i = 0; i < childrenInDrawingOrder().size(); ++i) drawOrder_[i]->visit(canvas, world, flags);
}

std::string typeName(const Node& node) {
  int status = 0;
  // The demangled name comes from malloc, hence free as the deleter. If demangling fails it is
  // null and the raw name is returned.
  const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(typeid(node).name(), nullptr, nullptr, &status),
                                                    std::free);
  return name ? name.get() : typeid(node).name();
}

}  // namespace engine
