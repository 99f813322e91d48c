#pragma once

#include "core/Base.h"

/// Does what a web page asks for. An action that spends, redeems, installs, downloads or shares asks the user first,
/// save what the client's own web page on show may do. While the last action's screen is still on its way the next one
/// waits, and of those that wait only the newest is done. Main thread.
void doForPage(int action, const std::string& parameters);
