#pragma once

#include "core/Base.h"
#include "java/Share.h"

/// Sharing to other apps, set up with the client's accounts there.
Share* getUmSocialSdk();
