#pragma once

#include "pay/recharge/RechargePayBaseScene.h"

/// The look of an order page: the order and its QR picture on the left, two large buttons on the right.
class RechargePayBaseLayer : public Layer {
 public:
  bool init() override;

  const RechargePayBaseScene::Widgets& getWidgets() const { return widgets_; }
  AnyImageView* getQrCodeImg() const { return qrCode_; }

 private:
  RechargePayBaseScene::Widgets widgets_{};
  AnyImageView* qrCode_ = nullptr;
};
