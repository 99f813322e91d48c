#pragma once

#include "core/Base.h"

/// A question mark behind a title. Its bubble shows while it has the focus, and from a tap on it to the next touch.
Button* addQuestionTips(Node* screen, const Text* title, const std::string& tips);
/// The same anywhere, with its bubble below or above it.
Button* addQuestionTips(Node* screen, Point left, const std::string& tips, bool below);
