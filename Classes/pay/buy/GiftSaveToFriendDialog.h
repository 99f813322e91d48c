#pragma once

#include "pay/Price.h"
#include "ui/dialog/Dialog.h"

/// Asks whether a friend is to get a save slot. Whoever opens it buys.
class GiftSaveToFriendDialog : public Dialog {
 public:
  GiftSaveToFriendDialog(Node* parent, ChargePoint item, ptc::userinfo receiver)
      : Dialog(parent), item_(std::move(item)), receiver_(std::move(receiver)) {}
  bool init() override;

  void setBuyCallback(std::function<void(const ChargePoint&, const ptc::userinfo&)> buy) { buy_ = std::move(buy); }

 private:
  const ChargePoint item_;
  const ptc::userinfo receiver_;
  std::function<void(const ChargePoint&, const ptc::userinfo&)> buy_;
};
