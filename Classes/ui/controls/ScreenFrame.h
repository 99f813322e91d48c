#pragma once

#include "ui/Build.h"

// What screens have in common: a title with the back icon, and what stands in place of an empty list. (The gamepad's
// hints at the foot are ui/hints/JoystickTipsWidget's.)

/// The icon is a picture only: the back key leaves the screen.
Text* addScreenTitle(Node* screen, const std::string& title, float fontSize = 40, Color color = colors::title,
                     float y = 994);

/// A picture in the middle of an empty list with a text below it. Hidden until the list turns out to be empty.
Layout* addEmptyHint(Node* parent, const std::string& text, Point center);
