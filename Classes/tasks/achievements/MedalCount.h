#pragma once

#include "core/Base.h"

/// A medal and how many of its grade there are, by its left middle. Grade 0 is the highest.
void addMedalCount(Node* parent, size_t grade, int count, Point left);
