#pragma once

#include "core/Base.h"

/// Which of the two memberships a player has. It decides how the player is shown everywhere.
enum class Membership { none, vip, svip };

/// From the levels in a player's record; 0 and below are none.
Membership membershipOf(int vipLevel, int svipLevel);
/// From the validity of the user's own.
Membership ownMembership();

/// The ring around the avatar.
std::string headFrameOf(Membership membership);
/// The mark before the name; empty without a membership.
std::string markOf(Membership membership);
Color nameColorOf(Membership membership);
