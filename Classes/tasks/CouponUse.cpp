/*
 * Sorts a coupon into one way of use: its status can block it first, then the number of its games
 * decides, and then its sub type.
 */
#include "tasks/CouponUse.h"

CouponUse useOf(const ptc::CardTickEntity& coupon) {
  using enum CouponUse;
  if (coupon.get_status() > 0) return disabled;
  if (coupon.has_coupon_status() && coupon.get_coupon_status() != 0)
    return coupon.get_coupon_status() == 1 ? used : expired;
  const int kind = coupon.get_sub_type();
  // With several games the user has to pick one, so the sub type isn't looked at.
  if (coupon.get_games().size() > 1) return chooseGame;
  if (coupon.get_games().size() == 1) return kind == 2 ? exchange : kind == 4 ? gamePage : none;
  return kind == 1 ? exchange : kind == 3 ? memberships : kind == 5 ? chooseMod : kind == 6 ? explain : none;
}
