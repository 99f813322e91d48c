/*
 * Declares the membership scene, which switches between two privilege panels and fills each one on
 * demand.
 */
#pragma once

#include "core/screen/NorvaScene.h"

class BuyVipDetailLayer;

/// The user's memberships, what they bring, and the way to buy them.
class BuyVipScene : public NorvaScene {
 public:
  static BuyVipScene* create() { return make<BuyVipScene>(); }
  bool init() override;
  void onEnter() override;

 private:
  BuyVipDetailLayer* addPanel(bool svip, Button* entry);
  void openPanel(bool svip, bool selectFirst);
  void getVipBanelInfo(bool svip, bool selectFirst);
  // Only switches the panels and, if asked, the focus; openPanel is the one that also requests
  // content.
  void showVipDetail(bool svip, bool selectFirst);
  void UpdateUserInfo();
  void goBack();

  // Comes with the panels' content and is read when the user goes back.
  ptc::BalanceAction promotion_;
  ImageView* detailGround_ = nullptr;
  Button* buy_ = nullptr;
  RichText *svipLine_ = nullptr, *vipLine_ = nullptr;
  BuyVipDetailLayer *svipPanel_ = nullptr, *vipPanel_ = nullptr;
};
