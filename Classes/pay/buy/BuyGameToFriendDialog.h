#pragma once

#include "pay/Price.h"
#include "ui/dialog/Dialog.h"

/// The choice of the play time that a friend gets. Gifts are paid in gold, and without a coupon.
class BuyGameToFriendDialog : public Dialog {
 public:
  BuyGameToFriendDialog(Node* parent, ChargePoints offers, ptc::userinfo receiver)
      : Dialog(parent), offers_(std::move(offers)), receiver_(std::move(receiver)) {}
  bool init() override;

  void setCallBack(std::function<void(const ChargePoint&)> onChoice) { onChoice_ = std::move(onChoice); }
  const ChargePoints& getChangepointList() const { return offers_; }

 private:
  const ChargePoints offers_;
  const ptc::userinfo receiver_;
  std::function<void(const ChargePoint&)> onChoice_;
};
