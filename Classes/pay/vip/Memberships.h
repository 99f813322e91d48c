#pragma once

#include "core/Base.h"
#include "pay/Price.h"

class Dialog;

struct MembershipOffers {
  ChargePoints svip, vip;
  ChargePoints upgrades = {};  ///< empty unless the user's VIP is in force
  std::string text = {};       ///< differs when anything does
};
/// The dialog shows that they load, or why they haven't come. None reach the function once it has ended.
void askForMemberships(Dialog* dialog, std::function<void(const MembershipOffers&)> onOffers);

/// False when they are the same, which leaves page, coupon and finger alone. New ones come unasked: what is pressed in
/// that moment buys none of them.
bool takeNewOffers(Dialog* dialog, MembershipOffers& shown, const MembershipOffers& read);

/// The editions that sell no memberships say so and close the screen on show.
void leaveIfNoMemberships();
