#pragma once

#include "core/Base.h"

/// Tells of every move of the focus, wherever it is, while the node is on stage. Null: nothing has it now.
inline void onFocusMoved(Node* node, std::function<void(Widget* gained)> function) {
  auto* listener = FocusListener::create();
  listener->onFocusChanged = [function = std::move(function)](Widget*, Widget* gained) { function(gained); };
  EventDispatcher::getInstance().addListener(listener, node);
}

/// Gives the focus to a widget of a screen, unless that has one already, as one has to which the user returns.
void focusUnlessTaken(Widget* widget);
