#pragma once

#include "core/Base.h"
#include "protocol/WebProtocol1.h"

enum CouponKind {
  COUPON_FOR_GOODS = 1,
  COUPON_FOR_GAME = 2,
  COUPON_OFF_MEMBERSHIP = 3,
  COUPON_OFF_GAME = 4,
  COUPON_FOR_MOD = 5,
  COUPON_OFF_ANYTHING = 6,
};

/// Leads to where the coupon is of use, or exchanges it; "exchange_success_action" tells of that. Questions and
/// requests end with the owner.
void useCoupon(Node* owner, const ptc::CardTickEntity& coupon);
