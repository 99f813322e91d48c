#pragma once

#include "ui/Build.h"
#include "ui/controls/Tile.h"

/// A line of a menu with an arrow at its end, as wide as the large dialog's list.
Tile* addMenuRow(Node* list, const std::string& title, Size size, OnClick onClick);
