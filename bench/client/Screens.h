#pragma once

#include <string>
#include <vector>

#include "support/ActionRows.h"

/// The numbered actions that open a screen or a dialog.
std::vector<ActionRow> numberedScreens();

/// From the home page: opens each, lets it load, and closes it. Gives each one's longest frame in milliseconds.
std::vector<double> visitNumberedScreens(const std::string& webAddress);
