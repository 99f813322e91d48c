/*
 * Words the offer and runs the gold purchase for the shop's dialogs, calling them back only when
 * it has succeeded.
 */
#include "catalog/shop/ShopPurchase.h"

#include "core/entries/Pay.h"
#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"

std::string offerText(const std::string& name, const ptc::GoodsType& goods) {
  return sf(tr("gameshop_head_money"), CutStringWithEnd(name, 30), goods.get_chargepoint().get_gold());
}

void buyGoods(Node* screen, const ptc::GoodsType& goods, std::function<void()> onBought) {
  // Any other outcome ends here without a word to the caller.
  const auto answered = [onBought = std::move(onBought)](const Purchase& purchase) {
    if (purchase.succeeded()) onBought();
  };
  screens::BuyChargePointUtils(plainSaleOf(goods.get_chargepoint(), SoldAt::balance), screen, Currency::gold, answered);
}
