#pragma once

// Buying with the user's balance.

#include "core/Base.h"
#include "core/Purchase.h"
#include "core/Sale.h"
#include "pay/Price.h"
#include "ui/ServerRequest.h"

using OnPurchase = std::function<void(const Purchase&)>;

/// Buys behind a waiting dialog, tells the user how it went, and after a refusal offers what there is to do. `onDone`
/// (may be empty) hears every answer of the service first; it isn't called when none came, nor once the parent (may be
/// null) has ended. By then MyUser has the balances of the answer, unless it was a gift.
void BuyChargePointUtils(const Sale& sale, Node* parent, Currency currency, OnPurchase onDone);
/// The same if the gold reaches; if not, nothing is asked of the service.
void buyWithGold(const Sale& sale, Node* parent, OnPurchase onDone);

/// Asks the user, then buys it with gold for the friend.
void GiftChargepoint(const ChargePoint& offer, const ptc::userinfo& receiver);

/// Asks what the service sells under this number, and for how much. Only a good answer reaches the function.
void GetChargePointInfo(int chargePoint, std::function<void(const Sale&)> onAnswer);

/// Redeems one of the user's point cards and shows what the service says. "USER_POINT_CARD_SUCCESS_ACTION" tells of it.
void usePointCard(int card);

/// The user's games have changed, and one that runs may go on.
void tellGameOfPurchase();
/// Where the user is, for the service's statistics; ready for a query.
std::string actionScene();
