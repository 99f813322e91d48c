#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/dialog/Dialog.h"

/// Buys a head frame, and puts it on unless the user says no.
class ShopDialog : public Dialog {
 public:
  static ShopDialog* create(Node* screen, const ptc::GoodsType& goods) { return make<ShopDialog>(screen, goods); }
  ShopDialog(Node* screen, ptc::GoodsType goods) : Dialog(screen), goods_(std::move(goods)) {}
  bool init() override;

 private:
  void buy(bool use);

  const ptc::GoodsType goods_;
};
