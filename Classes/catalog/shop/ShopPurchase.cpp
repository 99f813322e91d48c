#include "catalog/shop/ShopPurchase.h"

#include "core/entries/Pay.h"

void buyGoods(Node* screen, const ptc::GoodsType& goods, std::function<void()> onBought) {
  const auto answered = [onBought = std::move(onBought)](const Purchase& purchase) {
    if (purchase.succeeded()) onBought();
  };
  screens::BuyChargePointUtils(plainSaleOf(goods.get_chargepoint(), SoldAt::balance), screen, Currency::gold, answered);
}
