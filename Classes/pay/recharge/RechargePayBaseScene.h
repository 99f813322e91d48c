#pragma once

#include "core/screen/NorvaScene.h"
#include "pay/recharge/MoneyChannel.h"
#include "ui/Build.h"

/// A page that makes an order, shows it and waits. Once it is paid the result page takes its place.
class RechargePayBaseScene : public NorvaScene {
 public:
  /// What a page shows of its order.
  struct Widgets {
    Text *goodName, *price, *orderId;
    Button *pay, *refresh;
    Widget* firstFocus;
  };

  bool init() override;
  void onEnter() override;

 protected:
  explicit RechargePayBaseScene(Bill bill) : bill_(std::move(bill)) {}

  virtual Widgets build() = 0;
  virtual void loadOrderData() = 0;

  void setGoodName(const std::string& name) { widgets_.goodName->setString(name); }
  void setPrice(const std::string& price) { widgets_.price->setString(price); }
  void setOrderId(const std::string& order) { widgets_.orderId->setString(order); }
  void PhonePay(const OnClick& pay) { widgets_.pay->addClickEventListener(pay); }
  /// The refresh button asks for this order from now on, and for the kit's, if it has its own.
  void RefreshOrderStatus(const std::string& order, const std::string& kitOrder = "") {
    order_ = order;
    kitOrder_ = kitOrder;
  }

  const Bill bill_;

 private:
  Widgets widgets_{};
  std::string order_, kitOrder_;
};
