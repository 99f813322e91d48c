#pragma once

#include "protocol/AllProtocols.h"

class AnyImageView;

/// An order that the service has made.
struct Order {
  std::string id, goodName;
  std::string kitId;  ///< of the order that `payHere` pays, where that is another one
  std::string price;  ///< as the service has it, if it says
  std::string qrPicture;
  std::string qrText;  ///< where the service sends no picture
  std::function<void()> payHere;
  bool payAtOnce = false;
};

/// The payment's own screen comes a moment after it was asked for: until then nothing opens it again.
std::function<void()> openingOnce(std::function<void()> open);

Order orderOf(const ptc::get_alipay_json::response& reply);
Order orderOf(const ptc::get_wxpay::response& reply);
Order orderOf(const ptc::getQQpayOrderInfo::response& reply);
/// Also sets PayPal's kit up for it.
Order orderOf(const ptc::Get_PayPal_Order_Data::response& reply);

void showQrCode(AnyImageView* view, const Order& order);
