#pragma once

#include "widget/Layout.h"

namespace engine {

class ScrollView;

/// What a scroll view scrolls. Tells its view of every change, whoever makes it.
class ScrollContainer : public Layout {
 public:
  static ScrollContainer* create() { return make<ScrollContainer>(); }

  void setPosition(Point position) override;
  using Layout::setPosition;
  void setContentSize(Size size) override;
  using Layout::setContentSize;
  void removeChild(Node* child, bool cleanup = true) override;
  void removeAllChildren(bool cleanup = true) override;

 protected:
  void visitChildren(Canvas& canvas, const Transform& world, uint32_t flags) override;

 private:
  friend class ScrollView;
  /// The view's own moves.
  void place(Point position);

  ScrollView* view_ = nullptr;
};

}  // namespace engine
