#pragma once

#include "core/Purchase.h"
#include "pay/Price.h"
#include "ui/controls/Tile.h"

class DialogMessage;

/// What a panel of the buy-game screen sells, and for what.
enum class BuyGameType { gold = 0, pointCard = 1, coin = 2, fluxer = 3 };

/// A row of the buy-game screen: an offer with its price, its coupons and the button that buys it.
class BuyGameSceneChargepointItem : public Tile {
 public:
  static constexpr Size size{1324, 118};

  /// What is the same for all rows of a panel.
  struct Terms {
    BuyGameType type = BuyGameType::gold;
    std::string bundleLabel = {};
    bool hasRestOfBundle = false;  ///< the Fluxer mode's rows then don't propose the game with it
    bool freeFluxerAllowed = false;
  };

  static BuyGameSceneChargepointItem* create() { return make<BuyGameSceneChargepointItem>(); }
  bool init() override;
  void onEnter() override;

  /// `bundle`: the game together with the Fluxer mode for the same time; empty when there is none.
  void setData(const ChargePoint& item, const ChargePoint& bundle, const Terms& terms);
  void setBootomLineVisible(bool visible) { line_->setVisible(visible); }
  Button* getBuyButton() const { return buy_; }
  void UsePointCard(int card);

 private:
  Currency currency() const { return terms_.type == BuyGameType::coin ? Currency::coin : Currency::gold; }
  bool needsRecharge() const;
  void showBuyTitle();
  void showPrice();

  void pressBuy();
  void offerFreeFluxer(std::function<void()> buy);
  void confirm();
  void addBundleBox(DialogMessage* question, std::function<void(bool ticked)> choose);
  void bought(const Sale& sale, const Purchase& purchase);

  ChargePoint item_, bundle_;
  Terms terms_;
  Text* name_ = nullptr;
  Text* duration_ = nullptr;
  ImageView* couponMark_ = nullptr;
  ImageView* line_ = nullptr;
  Layout* price_ = nullptr;
  Button* coupon_ = nullptr;
  Button* buy_ = nullptr;
};
