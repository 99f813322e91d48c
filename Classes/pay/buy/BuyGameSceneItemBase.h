#pragma once

#include "core/Purchase.h"
#include "pay/Price.h"
#include "ui/controls/Tile.h"

/// What a panel of the buy-game screen sells, and for what.
enum class BuyGameType { gold = 0, pointCard = 1, coin = 2, fluxer = 3 };

/// The steps of a purchase that the items of the buy-game screen share.
class BuyGameSceneItemBase : public Tile {
 public:
  void BuyCheckPoint(const ChargePoint& item, Currency currency);
  /// Buys if the balance covers it, and leads to a recharge if not.
  void UseGoldBuyGame(const ChargePoint& item);

 protected:
  /// What follows on a refusal besides its message.
  void answerRefusal(const Purchase& purchase, const ChargePoint& item, Currency currency);

 private:
  void answerLowBalance(const ChargePoint& item, Currency currency);
  void offerGoldInstead(const ChargePoint& priced);
};
