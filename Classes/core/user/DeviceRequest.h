#pragma once

#include "protocol/WebProtocol1.h"

/// Makes the device known to the service, and brings what that knows of it and of the account that it belongs to.
ptc::get_device_info deviceRequest();
