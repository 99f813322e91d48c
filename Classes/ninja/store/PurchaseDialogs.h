#pragma once

#include <array>

#include "ninja/store/StoreRecords.h"
#include "ui/dialog/Dialog.h"

class NinjaStroeCoinLayout;

/// Sells a ninja's souls, by one or by ten. Stays open for more.
class NinjaStroeBuyChipDialog : public Dialog {
 public:
  NinjaStroeBuyChipDialog(const SoulOffer& offer, int goldOne, int goldTen, int coinOne, int coinTen)
      : offer_(offer), chargePoints_{goldOne, goldTen, coinOne, coinTen} {}
  bool init() override;
  void setGameid(int gameId) { gameId_ = gameId; }

 private:
  NinjaStroeCoinLayout* addColumn(Node* panel, float x, int souls, const std::string& caption);
  void showPrices();
  void buy(int souls);

  SoulOffer offer_;
  const std::array<int, 4> chargePoints_;  // in the order of the request's types, from 1
  int gameId_ = 16;
  NinjaStroeCoinLayout *priceOfOne_ = nullptr, *priceOfTen_ = nullptr;
  Node* screen_ = nullptr;  ///< the store's: another may have come below the dialog
};

/// Sells a scroll, which is opened at once.
class NinjaStroeBuyScrollDialog : public Dialog {
 public:
  NinjaStroeBuyScrollDialog(const ScrollOffer& offer, int gameId) : offer_(offer), gameId_(gameId) {}
  bool init() override;
  void BuyByCoin();
  void BuyByGold();

 private:
  const ScrollOffer offer_;
  const int gameId_;
  Node* screen_ = nullptr;
};

class NinjaStroeOpenMyScrollDialog : public Dialog {
 public:
  NinjaStroeOpenMyScrollDialog(const OwnScroll& scroll, int index, int gameId)
      : scroll_(scroll), index_(index), gameId_(gameId) {}
  bool init() override;

 private:
  void open();

  const OwnScroll scroll_;
  const int index_, gameId_;
  Node* screen_ = nullptr;
};

/// The prices that hold after a purchase.
void takeNewPrices(SoulOffer& offer, const ptc::NinjaStoreBuySoul::response& reply);
