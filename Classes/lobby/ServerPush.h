#pragma once

#include "streaming/LobbyRecords.h"

/// What the service tells this account of its own accord. Main thread.
void takeServerPush(const DiriziDara::NlsNotify& push);
