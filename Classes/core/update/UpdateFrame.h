#pragma once

// What the dialogs about updates have in common.

#include "core/Base.h"

class Dialog;

Layout* addUpdateFrame(Dialog* dialog, const std::string& title);
Text* addReleaseNotes(Layout* panel);
/// Without the few HTML marks that the service writes.
std::string plainReleaseNotes(std::string notes);
