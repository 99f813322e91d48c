#pragma once

// Where the user is led when the service won't sell.

#include "core/Base.h"
#include "pay/Price.h"
#include "ui/dialog/DialogMessage.h"

/// Offers to pay with money, or asks whether to recharge: whichever this edition can.
void BlanceLess(const ChargePoint& item);
inline constexpr auto& BlanceLessMethod = BlanceLess;
/// The same while a game runs.
void GameBuyKCoinDialog(const ChargePoint& item);
void BlanceLessToRechargeBuy(const ChargePoint& item);

/// Offers to pay with money, or opens the recharge screen without asking.
void payOrRecharge(const ChargePoint& item, Node* parent, bool useBalance);
/// The recharge screen, set to buy the offer where this edition can do that.
void openRechargeFor(const ChargePoint& item);

/// Says how much is missing of the price.
DialogMessage* askToRecharge(DialogPlace place, int price, std::function<void()> recharge);
/// Says only that the gold isn't enough.
void offerRecharge(DialogPlace place, std::function<void()> recharge);
/// Has the game scene end its game and then run `open`. `then` may be empty.
void askToLeaveGameAndRecharge(DialogPlace place, std::function<void()> open, std::function<void()> then = nullptr);
/// The service's message with a way to the memberships; without `open` that is their screen.
DialogMessage* offerMembership(DialogPlace place, const std::string& message, std::function<void()> open = nullptr);

/// The screen on show.
Node* currentScreen();
