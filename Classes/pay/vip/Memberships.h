#pragma once

#include "core/Base.h"
#include "pay/Price.h"

struct MembershipOffers {
  ChargePoints svip, vip;
  ChargePoints upgrades = {};  ///< empty unless the user's VIP is in force
};
/// Asks the service unnoticed. Only a good answer reaches the function, and none once the owner has ended.
void askForMemberships(Node* owner, std::function<void(const MembershipOffers&)> onOffers);

/// The editions that sell no memberships say so and close the screen on show.
void leaveIfNoMemberships();
bool hasMemberships();
