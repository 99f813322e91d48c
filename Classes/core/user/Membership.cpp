/*
 * Tests the higher membership first, so a valid SVIP hides the VIP.
 */
#include "core/user/Membership.h"

#include "core/user/MyUser.h"

Membership ownMembership() {
  if (MyUser::getSVIPValid()) return Membership::svip;
  return MyUser::getVIPValid() ? Membership::vip : Membership::none;
}
