#pragma once

#include "pay/recharge/RechargePayBaseScene.h"
#include "protocol/WebProtocol5.h"

/// The order page of editions that take money through their partner's kit.
class ChannelRechargeScene : public RechargePayBaseScene {
 public:
  explicit ChannelRechargeScene(Bill bill) : RechargePayBaseScene(std::move(bill)) {}

 private:
  Widgets build() override;
  void loadOrderData() override;
  void takeOrder(const ptc::Get_Order_Data::response::payconfig::payChannelConfig& orders);
  void showOrder(const ptc::OrderInfo& order, const OnClick& pay);
  /// And pays then, unless that is empty.
  void GetQuorvaneInitConfig(std::function<void()> pay);
  void GetMeruxInitConfig(const ptc::OrderInfo& order);
  template <class Request>
  Request configRequest() const;

  bool isKitReady_ = false;
};
