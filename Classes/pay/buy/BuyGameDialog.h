/*
 * Declares the dialog that sells play time during a game; it keeps its own copies of what it was
 * opened with, so the opener's data may go while it shows.
 */
#pragma once

#include "core/Purchase.h"
#include "pay/Price.h"
#include "ui/dialog/Dialog.h"

/// The choice of play time and of the currency to pay it with. Whoever opens it buys.
class BuyGameDialog : public Dialog {
 public:
  using OnChoice = std::function<void(const Sale&, Currency)>;

  static BuyGameDialog* create(Node* parent, const ChargePoints& offers, OnChoice onChoice, bool giftAllowed,
                               bool fluxerTitle = false) {
    return make<BuyGameDialog>(parent, offers, std::move(onChoice), giftAllowed, fluxerTitle);
  }
  // Takes the offers by value and moves them in; init reads them and the two flags, so they have
  // to be set before it runs.
  BuyGameDialog(Node* parent, ChargePoints offers, OnChoice onChoice, bool giftAllowed, bool fluxerTitle)
      : Dialog(parent),
        offers_(std::move(offers)),
        onChoice_(std::move(onChoice)),
        giftAllowed_(giftAllowed),
        fluxerTitle_(fluxerTitle) {}
  bool init() override;
  void onEnter() override;

 private:
  std::vector<Widget*> makeCells(Currency currency);
  void showBalance(Currency currency);
  void choose(const ChargePoint& offer, Currency currency);
  void explainOnce();

  const ChargePoints offers_;
  const OnChoice onChoice_;
  const bool giftAllowed_, fluxerTitle_;
  RichText* balance_ = nullptr;
  // The currency of the page in view, so that a change of the user's balance redraws the right
  // one.
  Currency shown_ = Currency::gold;
  Button* recharge_ = nullptr;
  Button* vip_ = nullptr;
};
