#pragma once

#include "core/Base.h"
#include "core/user/Membership.h"

// How a player's membership shows, everywhere.

/// From the levels in a player's record; 0 and below are none.
Membership membershipOf(int vipLevel, int svipLevel);
/// The same from a record of the lobby or of a game server, which may name an SVIP without a level of VIP.
Membership membershipInLobby(int vipLevel, int svipLevel);

/// The ring around the avatar.
std::string headFrameOf(Membership membership);
/// The mark before the name; empty without a membership.
std::string markOf(Membership membership);
Color nameColorOf(Membership membership);
