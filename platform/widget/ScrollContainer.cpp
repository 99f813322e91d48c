#include "widget/ScrollContainer.h"

#include "widget/ScrollView.h"

namespace engine {

void ScrollContainer::setPosition(Point position) {
  if (view_) view_->onContainerTaken(position);
  place(position);
}

void ScrollContainer::place(Point position) {
  if (position == getPosition()) return;
  Layout::setPosition(position);
  if (view_) view_->onContainerMoved();
}

void ScrollContainer::setContentSize(Size size) {
  if (view_)
    view_->setInnerContainerSize(size);
  else
    Layout::setContentSize(size);
}

void ScrollContainer::removeChild(Node* child, bool cleanup) {
  const RefPtr<Node> keep = child, self = this;
  Layout::removeChild(child, cleanup);
  if (view_) view_->onChildrenRemoved();
}

void ScrollContainer::removeAllChildren(bool cleanup) {
  const auto keep = getChildren();
  const RefPtr<Node> self = this;
  Layout::removeAllChildren(cleanup);
  if (view_) view_->onChildrenRemoved();
}

void ScrollContainer::visitChildren(Canvas& canvas, const Transform& world, uint32_t flags) {
  if (!view_ || !view_->visitShown(canvas, world, flags)) Layout::visitChildren(canvas, world, flags);
}

}  // namespace engine
