#pragma once

#include "core/Base.h"

/// Moves the focus to the next widget below `root` in this direction, as its neighbours say or else the nearest that
/// can be seen. A scrolling view that has the focus scrolls first.
void moveFocus(Node* root, Widget::Direction direction);
/// Clicks what has the focus.
void clickFocused();
