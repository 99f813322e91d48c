#pragma once

#include "core/Base.h"

/// A question mark behind a title. Its bubble shows while it has the focus, and from a tap on it to the next touch.
Button* addQuestionTips(Node* screen, const Text* title, const std::string& tips);
