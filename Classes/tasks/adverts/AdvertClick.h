#pragma once

#include "core/Base.h"

/// Tells the maker of an advert in a list, which knows it by its picture, of a click on its cell, and where the finger
/// was if it was one. `list` is the list's number for the statistics.
void reportAdvertClick(const std::string& picture, const Widget* cell, int list);
