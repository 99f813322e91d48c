#pragma once

#include <string>

/// A text that the service keeps in simple markup, such as a game's description, as the user reads it.
/// Its kinds of text differ in how they write the end of a line.
std::string withoutMarkup(std::string text, const char* lineBreak = "<br />");
