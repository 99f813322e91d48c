/*
 * Keeps buttons in a row, laid out anew after each addition or change of size.
 */
#include "ui/LayoutButtons.h"

#include <algorithm>

void LayoutButtons::addToRow(Button* button, bool takeFocus) {
  // A button of this row that already has the focus keeps it, even if takeFocus is set.
  const bool hasFocus = std::any_of(buttons_.begin(), buttons_.end(), [](Button* b) { return b->isFocused(); });
  addChild(button);
  buttons_.push_back(button);
  DoLayout();
  if (takeFocus && !hasFocus) FocusManager::ChangeFocus(button);
}

void LayoutButtons::setContentSize(Size size) {
  if (size.height <= 0) size.height = 128;
  Layout::setContentSize(size);
  DoLayout();
}

void LayoutButtons::onEnter() {
  Layout::onEnter();
  FocusManager::ChangeFocus(FocusManager::GetFocusWidget());
}
