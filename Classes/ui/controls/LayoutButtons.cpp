/*
 * Spreads the buttons anew after each size it is given, and on entering sets the current focus
 * once more.
 */
#include "ui/controls/LayoutButtons.h"

void LayoutButtons::setContentSize(Size size) {
  if (size.height <= 0) size.height = 128;
  Layout::setContentSize(size);
  DoLayout();
}

void LayoutButtons::onEnter() {
  Layout::onEnter();
  FocusManager::ChangeFocus(FocusManager::GetFocusWidget());
}
