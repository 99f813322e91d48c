#pragma once

#include "pay/vip/Memberships.h"
#include "ui/dialog/Dialog.h"

/// Memberships while a game runs: SVIP, and VIP or the upgrade. A click buys.
class GameBuySVIPDialog : public Dialog {
 public:
  static GameBuySVIPDialog* create(Node* parent, bool svipOnly) { return make<GameBuySVIPDialog>(parent, svipOnly); }
  GameBuySVIPDialog(Node* parent, bool svipOnly) : Dialog(parent), svipOnly_(svipOnly) {}
  bool init() override;
  void onEnter() override;

  void BuyChargepoint(const ChargePoint& offer);

 private:
  void getOffers(std::function<void()> known = nullptr);
  void showOffers();
  std::vector<Widget*> makeCells(const ChargePoints& offers);

  const bool svipOnly_;
  MembershipOffers offers_;
  Layout* content_ = nullptr;
};
