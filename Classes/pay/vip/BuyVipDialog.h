/*
 * Declares a dialog with two modes, set by the constructor: with a receiver it passes the chosen
 * offer to a callback, and without one it fetches offers and sells them.
 */
#pragma once

#include "core/Purchase.h"
#include "pay/vip/Memberships.h"
#include "ui/dialog/Dialog.h"

class BuyVipDialogItem;
class OfferPages;
class DialogInfoBk;

/// Sells SVIP, the upgrade to it and VIP; or lets the user choose one of them for a friend.
class BuyVipDialog : public Dialog {
 public:
  explicit BuyVipDialog(Node* parent, bool svipFirst = true) : Dialog(parent), svipFirst_(svipFirst) {}
  /// For a gift. Whoever opens it buys.
  BuyVipDialog(Node* parent, const ChargePoints& svip, const ChargePoints& vip, ptc::userinfo receiver);
  bool init() override;

  using BuyCallback = std::function<void(const ChargePoint&, const ptc::userinfo&)>;
  // Used only in gift mode. If it is not set, the button just closes the dialog.
  void setBuyCallback(BuyCallback give) { give_ = std::move(give); }

 private:
  void addSummary();
  void addButtons();
  void getVipInfoList(std::function<void()> known = nullptr);
  void DisplayLayout();
  std::vector<Widget*> makeCells(const ChargePoints& offers);
  void select(BuyVipDialogItem* cell);
  void UpdateChargepointInfo();
  bool usesCoupon() const;
  void BuyChargepoint();
  void tellOfSuccess(const ChargePoint& offer, const Purchase& purchase);

  const bool svipFirst_ = true;
  // Its presence is what marks a gift.
  const std::optional<ptc::userinfo> receiver_;
  BuyCallback give_;
  MembershipOffers offers_;
  // The chosen cell, owned by the pages; null while they are being rebuilt.
  BuyVipDialogItem* cell_ = nullptr;
  // A copy of the chosen cell's offer, which can differ from the cell's own after another coupon
  // is picked.
  ChargePoint current_;

  Layout* inner_ = nullptr;
  OfferPages* pages_ = nullptr;
  DialogInfoBk* couponPanel_ = nullptr;
  Text *fullPrice_ = nullptr, *discount_ = nullptr, *toPay_ = nullptr, *couponLine_ = nullptr;
  Button* buy_ = nullptr;
};
