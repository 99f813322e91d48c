/*
 * Lays out a price in gold, coins or both as one row of texts and icons, with the struck former
 * price in front where there is one.
 */
#include "ninja/store/NinjaStroeCoinLayout.h"

#include "core/text/NorvaLanguage.h"
#include "pay/Look.h"
#include "pay/Price.h"

void NinjaStroeCoinLayout::Reset(int coin, int gold, int formerCoin, int formerGold) {
  setVisible(coin > 0 || gold > 0);
  removeAllChildren();
  constexpr float fontSize = 26;
  const Place place{0, fontSize / 2, anchor::left};
  float x = 0;
  const auto append = [&x](Node* part, float gap = 5) {
    part->setPositionX(x);
    // The gap is added after the last part too, so the final width of the row includes it.
    x += part->getContentSize().width + gap;
  };
  const auto appendPrice = [&](int amount, const char* icon) {
    append(addText(this, std::to_string(amount), fontSize, place));
    append(addPicture(this, icon, place));
  };

  // With both currencies they appear as alternatives, "gold / coin", and no former price is shown.
  // With one, the former price is that of the currency in use.
  const bool both = coin > 0 && gold > 0;
  const int former = gold > 0 ? formerPrice(formerGold, gold) : formerPrice(formerCoin, coin);
  if (!both && former > 0) {
    append(addText(this, tr("ninja_store_orign_money"), fontSize, place, colors::grey), 2);
    append(addStruckText(this, std::to_string(former), fontSize, place), 14);
  }
  if (gold > 0) appendPrice(gold, "image/norva_kcoin.png");
  if (both) append(addText(this, "/", fontSize, place));
  if (coin > 0) appendPrice(coin, "image/norva_yuncoin.png");
  setContentSize(Size{x, fontSize});
}
