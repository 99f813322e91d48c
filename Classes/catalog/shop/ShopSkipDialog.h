#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/dialog/Dialog.h"

/// Tries a skin on the user's own page, or buys it and uses it unless the user says no.
class ShopSkipDialog : public Dialog {
 public:
  static ShopSkipDialog* create(Node* screen, const ptc::GoodsType& goods) {
    return make<ShopSkipDialog>(screen, goods);
  }
  ShopSkipDialog(Node* screen, ptc::GoodsType goods) : Dialog(screen), goods_(std::move(goods)) {}
  bool init() override;

 private:
  void trySkin();
  void buy(bool use);

  const ptc::GoodsType goods_;
};
