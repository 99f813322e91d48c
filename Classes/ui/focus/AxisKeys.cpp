#include "ui/focus/AxisKeys.h"

#include "ui/Keys.h"
#include "ui/focus/FocusManager.h"

void takeAxisKeys(Widget* widget, ScrollView::Axis axis, std::function<void(int direction)> step) {
  const bool vertical = axis == ScrollView::Axis::vertical;
  // As its own neighbour it keeps the focus, and the keys need not be kept from anybody.
  if (vertical) {
    widget->setUpFocusWidget(widget);
    widget->setDownFocusWidget(widget);
  } else {
    widget->setLeftFocusWidget(widget);
    widget->setRightFocusWidget(widget);
  }
  const KeySet less = vertical ? keys::down : keys::left, more = vertical ? keys::up : keys::right;
  onFocusedKey(widget, less | more, [widget, more, step = std::move(step)](int key) {
    step(more.contains(key) ? 1 : -1);
    return FocusManager::GetFocusWidget() != widget;  // the key moves none that has come with a dialog
  });
}
