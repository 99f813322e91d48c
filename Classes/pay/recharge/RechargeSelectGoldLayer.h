#pragma once

#include "pay/recharge/MoneyChannel.h"
#include "pay/recharge/RechargePage.h"

class PagedGrid;

/// The packages of gold that one way to pay has. A click leads to the order.
class RechargeSelectGoldLayer : public RechargePage {
 public:
  explicit RechargeSelectGoldLayer(ptc::PaymentGoldWithTypeEntity type);
  bool init() override;
  void RegisterFirestFocuse() override;
  void setTab(Widget* tab) override;

 private:
  void choose(const ptc::PaymentGoldEntity& package);
  void askForAmount(const ptc::PaymentGoldEntity& package);

  ptc::PaymentGoldWithTypeEntity type_;
  const MoneyChannel* channel_;
  PagedGrid* grid_ = nullptr;
};
