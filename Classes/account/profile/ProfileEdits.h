#pragma once

#include "core/Base.h"

/// While the page shows, it sends what the edit dialogs announce to the service, and keeps the result in the user's
/// record. A visitor is invited to register after each change.
void hearProfileEdits(Node* page);
