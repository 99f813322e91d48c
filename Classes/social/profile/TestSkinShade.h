#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/dialog/Dialog.h"

/// A skin of the shop, tried on the user's own page. Lies over that: any click offers to buy the skin, and back leads
/// to the shop.
class TestSkinShade : public Dialog {
 public:
  struct Trial {
    ptc::skin skin;
    ptc::chargepoint_entity offer;
  };
  /// What the page does once the skin is bought.
  struct Page {
    std::function<void(const ptc::skin& bought)> wear;  ///< if the user has asked for that
    std::function<void()> endTrial;                     ///< if they stay
  };

  TestSkinShade(Node* page, Trial trial, Page functions)
      : Dialog(page), trial_(std::move(trial)), page_(std::move(functions)) {}
  bool init() override;

 private:
  void nameKeys();
  void offer();
  void takePurchase(const ptc::skin& bought);

  const Trial trial_;
  const Page page_;
  bool wearAfterBuying_ = false;  // as the user chose when they bought it
  bool isBought_ = false;
  RichText* tip_ = nullptr;
};
