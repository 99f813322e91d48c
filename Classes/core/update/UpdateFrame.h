#pragma once

// What the dialogs about updates have in common.

#include "core/Base.h"

Text* addReleaseNotes(Layout* panel);
/// Without the few HTML marks that the service writes.
std::string plainReleaseNotes(std::string notes);
