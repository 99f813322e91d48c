#include "ui/focus/FocusMoves.h"

#include "ui/focus/FocusManager.h"

void focusUnlessTaken(Widget* widget) {
  if (!widget || !GetParentWithType<NorvaVirtualScene>(widget) || !findFocusedBeside(widget).empty()) return;
  // A screen that isn't on show yet, or is covered, shows it when it enters.
  widget->isRunning() ? FocusManager::ChangeFocus(widget) : widget->setFocused(true);
}
