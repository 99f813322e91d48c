#pragma once

#include "core/Base.h"
#include "protocol/WebProtocol1.h"
#include "protocol/WebProtocol7.h"

enum CouponKind {
  COUPON_FOR_GOODS = 1,
  COUPON_FOR_GAME = 2,
  COUPON_OFF_MEMBERSHIP = 3,
  COUPON_OFF_GAME = 4,
  COUPON_FOR_MOD = 5,
  COUPON_OFF_ANYTHING = 6,
};

/// Leads to where the coupon is of use. One that is exchanged on the spot, or is good for any purchase, is left to the
/// caller.
void followCoupon(Node* owner, const ptc::CardTickEntity& coupon, const std::function<void()>& exchange,
                  const std::function<void()>& explain);
/// Once. "exchange_success_action" tells of it, and the user's memberships follow.
void exchangeCoupon(const ptc::UseCouponExchangetGame& request, std::function<void()> onExchanged);
