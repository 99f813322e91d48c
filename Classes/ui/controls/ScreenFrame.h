#pragma once

#include "ui/Build.h"

class LoadState;

// What screens have in common: a title with the back icon, and what stands in place of an empty list. (The gamepad's
// hints at the foot are ui/hints/JoystickTipsWidget's.)

/// The icon is a picture only: the back key leaves the screen.
Text* addScreenTitle(Node* screen, const std::string& title, float fontSize = 40, Color color = colors::title,
                     float y = 994);

/// In the middle of a list: a picture with a text below it when the list turns out to be empty, and why when it hasn't
/// come.
LoadState* addEmptyHint(Node* parent, const std::string& text, Point center);
