#pragma once

#include "core/entries/Pay.h"
#include "pay/Price.h"
#include "ui/dialog/Dialog.h"

struct MoneyChannel;

/// Says how much gold is missing for an offer, and lets the user pay it with money at once.
class GameNoEnoughMoneyDialog : public Dialog {
 public:
  static GameNoEnoughMoneyDialog* create(PayPlace place, const ChargePoint& item, Node* parent,
                                         bool useBalance = true) {
    return make<GameNoEnoughMoneyDialog>(place, item, parent, useBalance);
  }
  GameNoEnoughMoneyDialog(PayPlace place, ChargePoint item, Node* parent, bool useBalance)
      : Dialog(parent), place_(place), item_(std::move(item)), useBalance_(useBalance) {}
  bool init() override;
  void onEnter() override;

 private:
  void GetPayConfig();
  void showMethods(const std::vector<ptc::PaymentInfoWithBlances>& methods);
  void offerRechargeInstead();
  void payOnPage(const MoneyChannel& channel, const ptc::PaymentInfoWithBlances& method);
  void payInGame(const MoneyChannel& channel, const ptc::PaymentInfoWithBlances& method);

  void addPromotion();
  void seePromotion();
  void openPromotion();

  const PayPlace place_;
  const ChargePoint item_;
  const bool useBalance_;
  Layout* panel_ = nullptr;
  bool hasAsked_ = false;
  bool isGivingUpGame_ = false;
};
