/*
 * Declares the page of phone cards, where tabs_, icons_ and pages_ are matched by index; the first
 * two are filled in init(), the pages once the reply arrives.
 */
#pragma once

#include "pay/recharge/RechargePage.h"
#include "protocol/WebProtocol3.h"

class Tabs;

/// The phone cards that buy gold, a tab for each operator.
class RechargeUsePhoneCardLayout : public RechargePage {
 public:
  bool init() override;
  void RegisterFirestFocuse() override;
  void setTab(Widget* tab) override;

 private:
  using Channel = ptc::get_phonecard_paytype_list::response::phonecardpay;

  void addGrids(const std::vector<Channel>& channels);
  void DispayTabStatus(int tab);

  Widget* pageTab_ = nullptr;
  Tabs* tabs_ = nullptr;
  std::vector<ImageView*> icons_;
  PageView* pages_ = nullptr;
};
