#pragma once

#include "core/Base.h"
#include "protocol/WebProtocol1.h"

/// Where using a coupon leads.
enum class CouponUse { none, disabled, used, expired, chooseGame, exchange, gamePage, memberships, chooseMod, explain };
CouponUse useOf(const ptc::CardTickEntity& coupon);
