#pragma once

#include "core/Events.h"

/// When the screen comes back on show, the widget that had the focus last has it again.
void addFocusKeeper(Node* screen);
/// A finger gives no focus: the event names a widget that was clicked, which counts as well.
void addFocusKeeper(Node* screen, const EventOf<Widget*>& clicked);
