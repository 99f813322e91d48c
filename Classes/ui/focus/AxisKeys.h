#pragma once

#include "core/Base.h"

/// While the widget has the focus, the two direction keys of this axis call `step` instead of moving the focus: with -1
/// for left and down, with 1 for right and up. Keyboard, remote and gamepad alike.
void takeAxisKeys(Widget* widget, ScrollView::Axis axis, std::function<void(int direction)> step);
