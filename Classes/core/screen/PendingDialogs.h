#pragma once

#include "core/screen/NorvaScene.h"
#include "core/screen/Pending.h"

/// Shows on the screen what the rest of the client left for it; see Pending.
void showPending(NorvaScene* screen);

/// The same for the dialogs and videos that somebody has just left there. None can lie over a web page: when one is on
/// top it closes, and the screen below it shows them.
void showPendingDialogs();
/// By the stack: a page that was closed in this frame still shows, and what lies below it must stay.
bool isWebPageOnTop();
