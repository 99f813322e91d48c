#pragma once

#include "core/Base.h"
#include "core/Purchase.h"
#include "protocol/WebProtocol1.h"
#include "ui/dialog/Dialog.h"

/// Asks before it buys a skin, a playground or a substitute with gold.
class BuyPlaygroudOrSubstituteDialog : public Dialog {
 public:
  static BuyPlaygroudOrSubstituteDialog* create(Node* parent, const ptc::chargepoint_entity& offer) {
    return make<BuyPlaygroudOrSubstituteDialog>(parent, offer);
  }
  BuyPlaygroudOrSubstituteDialog(Node* parent, ptc::chargepoint_entity offer)
      : Dialog(parent), offer_(std::move(offer)) {}
  bool init() override;

  /// The dialog stays open unless the function dismisses it.
  void setSuccessCallback(std::function<void()> callback) { onSuccess_ = std::move(callback); }
  /// After a refusal that leads nowhere the dialog goes: the offer may hold no more.
  void setRefusedCallback(std::function<void()> callback) { onRefused_ = std::move(callback); }

 private:
  void buy();

  const ptc::chargepoint_entity offer_;
  std::function<void()> onSuccess_, onRefused_;
};

/// Asks whether to recharge for an offer that the gold didn't suffice for.
void offerRechargeFor(const ptc::chargepoint_entity& offer);
