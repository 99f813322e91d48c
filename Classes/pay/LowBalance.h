#pragma once

// What there is to do when something isn't sold: the same wherever it was tried.

#include "core/Base.h"
#include "core/Purchase.h"
#include "core/Sale.h"
#include "ui/dialog/DialogMessage.h"

/// After a refusal of the service, whose message the user has read, or where the balance can't reach. For purchases
/// that have requests of their own; BuyChargePointUtils does it by itself. `onDone` hears of what is bought with gold
/// in place of coins.
void answerRefusal(Refusal refusal, const std::string& message, const Sale& sale, Currency currency,
                   std::function<void(const Purchase&)> onDone = nullptr);
/// The gold doesn't reach for it.
void BlanceLess(const Sale& sale);

/// Asks whether to recharge gold for it.
void askToRecharge(const Sale& sale);
/// The recharge screen, set to buy it where this edition can do that. `isShort`: the balance is still the
/// one that didn't reach.
void openRechargeFor(const Sale& sale, bool isShort);
/// Ends a running game for it, if the user agrees. `then` may be empty.
void leaveGameAndRecharge(DialogPlace place, std::function<void()> open, std::function<void()> then = nullptr);
