#pragma once

#include "core/Base.h"

/// Remembers what has the focus as a key goes down, and which entry of its list that is. The keyboard is no pad.
void notePress(const Controller* pad, int key);
/// Asked once, at the key's release. Meanwhile the list may have been filled anew.
bool isStillMeant(const Controller* pad, int key);

/// The user has something else before them.
void noteNewAims();
/// Whether the latest press is the second of two quick ones, and so was meant for what showed before.
bool isForLastAims();
