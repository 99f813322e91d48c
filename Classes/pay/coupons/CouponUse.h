#pragma once

#include "tasks/CouponWays.h"

/// Leads to where the coupon is of use, or exchanges it; "exchange_success_action" tells of that. Questions end with
/// the owner; an exchange goes on.
void useCoupon(Node* owner, const ptc::CardTickEntity& coupon);
