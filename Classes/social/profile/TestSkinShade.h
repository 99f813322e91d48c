#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/dialog/Dialog.h"

/// Lies over a page on which a skin is tried: any click offers to buy it, and back leads to the shop.
class TestSkinShade : public Dialog {
 public:
  TestSkinShade(Node* page, ptc::chargepoint_entity offer, ptc::skin skin)
      : Dialog(page), offer_(std::move(offer)), skin_(std::move(skin)) {}
  bool init() override;

  /// As the user chose when they bought it.
  bool wearAfterBuying = false;
  std::optional<ptc::skin> bought;  ///< and not worn yet

 private:
  void offer();

  const ptc::chargepoint_entity offer_;
  const ptc::skin skin_;
};
