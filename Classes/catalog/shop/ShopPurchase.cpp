#include "catalog/shop/ShopPurchase.h"

#include "core/entries/Pay.h"
#include "pay/LowBalance.h"

void buyGoods(Node* screen, const ptc::GoodsType& goods, std::function<void()> onBought) {
  const ptc::chargepoint_entity& offer = goods.get_chargepoint();
  const auto answered = [screen, price = offer.get_gold(), onBought = std::move(onBought)](const Purchase& purchase) {
    if (purchase.succeeded()) onBought();
    if (purchase.refusal() == Refusal::balanceTooLow) askToRecharge(screen, price, [] { screens::openRecharge(); });
  };
  screens::BuyChargePointUtils(offer, screen, Currency::gold, answered);
}
