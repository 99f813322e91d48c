#pragma once

#include "tasks/CouponWays.h"

/// Leads to where the coupon is of use, or exchanges it; "exchange_success_action" tells of that. Questions and
/// requests end with the owner.
void useCoupon(Node* owner, const ptc::CardTickEntity& coupon);
