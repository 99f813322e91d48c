#pragma once

#include "core/Base.h"

/// The loading animation with a line of text below it.
struct Spinner {
  Widget* widget;
  Text* label;
};
Spinner makeSpinner(const std::string& text);
