#pragma once

// Buying with the user's balance.

#include "core/Base.h"
#include "core/Purchase.h"
#include "pay/Price.h"
#include "ui/ServerRequest.h"

using OnPurchase = std::function<void(const Purchase&)>;

/// Buys behind a waiting dialog and tells the user how it went. `onDone` (may be empty) hears every answer of the
/// service first; it isn't called when none came, nor once the parent (may be null) has ended. The balances in MyUser
/// follow with the lobby's push.
void BuyChargePointUtils(const ChargePoint& item, Node* parent, Currency currency, OnPurchase onDone);

/// Buys a membership at `priced`'s gold and coupon. Tells of a success and of every refusal but the balance's, which is
/// the caller's.
void buyMembership(Node* owner, const ChargePoint& priced, OnPurchase onDone);

/// Asks the user, then buys it with gold for the friend.
void GiftChargepoint(const ChargePoint& item, const ptc::userinfo& receiver);

/// Asks what the offer costs in money, and what it is called. Only a good answer reaches the function.
void GetChargePointInfo(int chargePoint, std::function<void(int cents, const std::string& name)> onAnswer);

/// Redeems one of the user's point cards and shows what the service says.
void usePointCard(Node* owner, int card, std::function<void()> onUsed = nullptr);

void reportGoldPurchase(const ChargePoint& item);
/// The user's games have changed, and one that runs may go on.
void tellGameOfPurchase();
/// The service's own words as a toast. A transfer that failed has none.
void showRefusal(const ServerFailure& failure);
/// Where the user is, for the service's statistics; ready for a query.
std::string actionScene();
