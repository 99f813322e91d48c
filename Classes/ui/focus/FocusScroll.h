#pragma once

// Lists follow the focus.

#include "ui/focus/FocusSearch.h"

/// Scrolls the lists that a widget lies in until it shows. Whoever wants it elsewhere does so when the focus arrives.
void scrollIntoView(const Widget* widget);
/// Whether its list was moved on, by the wheel or a finger, until nothing of it shows.
bool isScrolledAway(const Widget* widget);
/// A row that is higher than its list shows its next part before the focus leaves it. False when there is none.
bool scrollWithin(const Widget* row, FocusMoveAction action);
