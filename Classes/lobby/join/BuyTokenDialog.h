#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/Build.h"
#include "ui/dialog/Dialog.h"

/// Offers one token or ten, as far as they are sold. A click alone doesn't close it.
class BuyTokenDialog : public Dialog {
 public:
  using Buy = std::function<void(const ptc::chargepoint_entity& offer, int tokens)>;
  /// Shows it, unless neither is sold, and closes it after the choice.
  static void offer(Node* parent, const ptc::chargepoint_entity& one, const ptc::chargepoint_entity& ten, Buy buy);

  static BuyTokenDialog* create(Node* parent = nullptr) { return make<BuyTokenDialog>(parent); }
  explicit BuyTokenDialog(Node* parent) : Dialog(parent) {}
  bool init() override;

  void addBuyOneTokenClickCallback(OnClick onClick, const ptc::chargepoint_entity& offer) {
    one_.show(std::move(onClick), offer);
  }
  void addBuyTenTokenClickCallback(OnClick onClick, const ptc::chargepoint_entity& offer) {
    ten_.show(std::move(onClick), offer);
  }

 private:
  struct Offer {
    static Offer addTo(Node* panel, const std::string& title, float left);
    void show(OnClick onClick, const ptc::chargepoint_entity& offer) const;

    Button* button;
    RichText* price;
    Text* listPrice;
    Layout* strike;
  };
  Offer one_{}, ten_{};
};
