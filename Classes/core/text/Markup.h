#pragma once

#include <string>

/// A text that the service keeps in simple markup, such as a game's description, as the user reads it. Paragraphs begin
/// with the indent.
std::string withoutMarkup(std::string text, const char* indent = "    ");
