#pragma once

/// Which of the two memberships a player has; the higher one covers all that the lower one does.
enum class Membership { none, vip, svip };

/// From the validity of the user's own.
Membership ownMembership();
/// Whether the user may have what is for members, also when a VIP has run out below an SVIP.
inline bool isMember(Membership needed) {
  return ownMembership() >= needed;
}
