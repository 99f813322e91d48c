#pragma once

#include "protocol/WebProtocol1.h"

/// Makes the device known to the service, and brings what that knows of it and of the account that it belongs to.
ptc::get_device_info deviceRequest();
/// It also names the lobby, for its next connection.
void takeLobbyAddress(const ptc::get_device_info::response::user_info& info);
