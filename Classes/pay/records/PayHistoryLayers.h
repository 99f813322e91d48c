#pragma once

// The four kinds of records: the columns of each, and how it is asked for.

#include "pay/records/PayHistoryBaseLayer.h"

/// Purchases with the balance.
class PayCoinHistoryLayer : public PayHistoryBaseLayer {
 public:
  explicit PayCoinHistoryLayer(Widget* tab);

 private:
  void ask(int page) override;
};

/// Codes that were redeemed.
class PayCardHistoryLayer : public PayHistoryBaseLayer {
 public:
  explicit PayCardHistoryLayer(Widget* tab);

 private:
  void ask(int page) override;
};

/// Recharges with money.
class PayRmbHistoryLayer : public PayHistoryBaseLayer {
 public:
  explicit PayRmbHistoryLayer(Widget* tab);

 private:
  void ask(int page) override;
};

/// Rewards.
class PayActivityHistory : public PayHistoryBaseLayer {
 public:
  explicit PayActivityHistory(Widget* tab);

 private:
  void ask(int page) override;
};
