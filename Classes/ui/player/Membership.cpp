/*
 * Derives the membership from two levels and maps it to the ring, mark and name colour that show
 * it.
 */
#include "ui/player/Membership.h"

#include "ui/Build.h"

Membership membershipOf(int vipLevel, int svipLevel) {
  // Without a VIP level the SVIP level doesn't count: 0 and 3 give none.
  if (vipLevel < 1) return Membership::none;
  return svipLevel < 1 ? Membership::vip : Membership::svip;
}

Membership membershipInLobby(int vipLevel, int svipLevel) {
  // The larger level stands in for VIP, so here 0 and 3 give SVIP.
  return membershipOf(std::max(vipLevel, svipLevel), svipLevel);
}

std::string headFrameOf(Membership membership) {
  switch (membership) {
    case Membership::vip:
      return "vip_headimage_background.png";
    case Membership::svip:
      return "svip_headimage_background.png";
    default:
      return "user_general_headimage_background.png";
  }
}

std::string markOf(Membership membership) {
  switch (membership) {
    case Membership::vip:
      return "vip_icon.png";
    case Membership::svip:
      return "svip_icon.png";
    default:
      // There is no picture to load for this, so callers check for a membership first.
      return "";
  }
}

Color nameColorOf(Membership membership) {
  return membership == Membership::none ? Color::white : colors::yellow;
}
