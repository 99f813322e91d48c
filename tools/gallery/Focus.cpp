/*
 * Moves the focus through a tree of widgets by direction. moveFocus first lets the holder scroll,
 * then follows the neighbour set on it, and only then searches the tree for the nearest widget by
 * geometry. The first of these that applies ends the move.
 */
#include "Focus.h"

namespace {

// Indexed by the enum's value, so the order must stay left, right, up, down. Up is positive y.
constexpr Point steps[] = {{-1, 0}, {1, 0}, {0, 1}, {0, -1}};  // by Widget::Direction

void findFocusable(Node* node, std::vector<Widget*>& found) {
  for (const auto& child : node->getChildren()) {
    // Skips the whole branch, as children of a hidden node can't be seen either.
    if (!child->isVisible()) continue;
    auto* widget = dynamic_cast<Widget*>(child.get());
    if (widget && widget->isFocusEnabled() && widget->isEnabled() &&
        widget->hitTest(widget->getWorldBoundingBox().center()))
      found.push_back(widget);
    findFocusable(child.get(), found);
  }
}

/// How far away a widget is; what lies aside counts as further. Negative behind.
float distance(Point from, Point to, Point step) {
  const Point way = to - from;
  // A widget 100 ahead and 30 aside scores 100 + 2 * 30 = 160 and loses to one straight ahead at
  // 150.
  const float along = way.x * step.x + way.y * step.y, aside = std::abs(way.x * step.y) + std::abs(way.y * step.x);
  return along < 1 ? -1 : along + 2 * aside;
}

Widget* nearest(Node* root, const Widget* holder, Point step) {
  std::vector<Widget*> widgets;
  findFocusable(root, widgets);
  // With no holder there is nothing to measure from, so the first in tree order wins.
  if (!holder) return widgets.empty() ? nullptr : widgets.front();
  Widget* best = nullptr;
  float shortest = 0;
  for (Widget* widget : widgets) {
    const float way = distance(holder->getWorldBoundingBox().center(), widget->getWorldBoundingBox().center(), step);
    if (widget == holder || way < 0 || (best && way >= shortest)) continue;
    best = widget;
    shortest = way;
  }
  return best;
}

/// By a turn of the wheel, which every view understands; false at its end.
bool scroll(Widget* widget, Point step) {
  const auto* view = dynamic_cast<ScrollView*>(widget);
  if (!view) return false;
  // Down in a vertical view gives 1, left in a horizontal one -1. A step across the axis gives 0
  // and leaves the focus to move.
  const float forward = view->getDirection() == ScrollView::Axis::vertical ? -step.y : step.x;
  if (forward == 0 || view->getScrolledPercent() == (forward > 0 ? 100.f : 0.f)) return false;
  MouseEvent wheel(MouseEvent::Kind::scroll, view->getWorldBoundingBox().center());
  wheel.scrollY = forward;
  EventDispatcher::getInstance().dispatch(wheel);
  return true;
}

}  // namespace

void moveFocus(Node* root, Widget::Direction direction) {
  const Point step = steps[static_cast<int>(direction)];
  Widget* holder = Widget::getFocusHolder();
  // A holder that has left the running scene counts as none.
  if (holder && !holder->isRunning()) holder = nullptr;
  if (holder && scroll(holder, step)) return;
  Widget* next = holder ? holder->getNextFocus(direction) : nullptr;
  // INVALIDP closes this direction and must be told apart from null, which starts the search.
  if (next == Widget::INVALIDP) return;
  if (!next) next = nearest(root, holder, step);
  if (next) next->requestFocus();
}

void clickFocused() {
  if (Widget* holder = Widget::getFocusHolder()) holder->click();
}
