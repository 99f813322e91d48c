/*
 * Shows the user's memberships beside two panels of privileges, one for SVIP and one for VIP, of
 * which one is visible at a time. Each panel has an entry button; focusing it by keys or clicking
 * it leads to openPanel, which shows the panel and asks the server for its content if it has none
 * yet. The reply also brings a promotion, which goBack may show instead of leaving. The buy button
 * opens the purchase dialog.
 */
#include "pay/vip/BuyVipScene.h"

#include "Android/Apps.h"
#include "core/Analytics.h"
#include "core/Global.h"
#include "core/NodeTools.h"
#include "core/Utils.h"
#include "core/entries/Tasks.h"
#include "core/events/Core.h"
#include "core/text/Dates.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "pay/Look.h"
#include "pay/vip/BuyVipDetailLayer.h"
#include "pay/vip/BuyVipDialog.h"
#include "protocol/AllProtocols.h"
#include "ui/ServerRequest.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/focus/FocusManager.h"

namespace {

constexpr Color golden{217, 189, 136, 255};

void writeLine(RichText* line, const std::string& label, const std::string& value, Color color) {
  line->clear();
  line->append(RichText::text(label, 28, colors::grey));
  line->append(RichText::text(value, 28, color));
}

// Writes the end date in gold, or in white that the membership was not bought. A date of 0 counts
// as not bought, even for a member.
void writeMembership(RichText* line, const char* name, bool isMember, int until) {
  const bool held = isMember && until > 0;  // an SVIP may never have had VIP
  writeLine(line, tr(name) + ":",
            held ? sf(tr("vip_expiration_time_lab"), LongTime2YMD(until)) : tr("non_purchased_vip_lab"),
            held ? golden : Color::white);
}

}  // namespace

bool BuyVipScene::init() {
  if (!NorvaScene::init()) return false;
  AnalyticsEvent("EnterBuyVipScene");
  NorvaAnalytics(7);
  setBackEnable(true);
  setOnBackFunc([this] { goBack(); });
  addPicture(this, "image/buyvip_scene_bk.webp", {0, 0, anchor::bottomLeft, Director::designSize});
  addScreenTitle(this, tr("buyvip_scene_title1"));
  addUsualHints(this);
  detailGround_ = addPicture(this, "image/buyvip_scene_svip_detail_bk.png", {480, 123, anchor::bottomLeft});
  buy_ = addButton(this, {"buyvip_scene_buyvip_normal.png", "buyvip_scene_buyvip_select.png", ""}, "",
                   {54, 810, anchor::bottomLeft}, [this] { make<BuyVipDialog>(this)->show(); });
  writeLine(add(this, RichText::create(), {90, 763, anchor::bottomLeft}), tr("buy_vip_user_id_lab"),
            std::to_string(MyUser::getAccountID()), golden);
  svipLine_ = add(this, RichText::create(), {90, 703, anchor::bottomLeft});
  vipLine_ = add(this, RichText::create(), {90, 642, anchor::bottomLeft});
  svipPanel_ = addPanel(true, addButton(this, {"buyvip_scene_svip_normal.png", "buyvip_scene_svip_select.png", ""}, "",
                                        {54, 270, anchor::bottomLeft}));
  vipPanel_ = addPanel(false, addButton(this, {"buyvip_scene_vip_normal.png", "buyvip_scene_vip_select.png", ""}, "",
                                        {54, 93, anchor::bottomLeft}));
  on(this, events::MyUser_EventCuscomName, [this] { UpdateUserInfo(); });
  // Loads the SVIP panel, the one visible at the start, without moving the focus into it. The VIP
  // panel is loaded when it is first opened.
  if (hasMembershipScreens()) getVipBanelInfo(true, false);
  return true;
}

// Ties a panel to its button. A click also moves the focus to the panel's first tile, while
// reaching the button by keys only shows the panel, so the user can go on to the next button.
BuyVipDetailLayer* BuyVipScene::addPanel(bool svip, Button* entry) {
  entry->addClickEventListener([this, svip](Widget*) { openPanel(svip, true); });
  entry->setFocusChangedCallback([this, svip, entry](Widget* lost, Widget* gained) {
    // A finger's click is still to come. And the focus returns whenever a spinner goes, also after a failure.
    const bool byKeys = FocusManager::getFocusMode() == FocusManager::FOCUS_MODE_KEY;
    if (gained == entry && lost && byKeys) openPanel(svip, false);
  });
  BuyVipDetailLayer* panel = add(this, BuyVipDetailLayer::create(entry), {511, 123});
  // Matches the SVIP background that init puts behind the panels.
  panel->setVisible(svip);
  return panel;
}

// Leaves the focus alone if something else already has it, and reads the membership dates anew on
// each entry.
void BuyVipScene::onEnter() {
  NorvaScene::onEnter();
  leaveIfNoMemberships();
  focusUnlessTaken(buy_);
  UpdateUserInfo();
}

void BuyVipScene::UpdateUserInfo() {
  const bool svip = MyUser::getSVIPValid();
  writeMembership(svipLine_, "svip_lab", svip, MyUser::getSVIPValidTime());
  // SVIP counts as holding VIP too, so the VIP line keeps its own end date while SVIP is valid.
  writeMembership(vipLine_, "vip_lab", svip || MyUser::getVIPValid(), MyUser::getVIPValidTime());
}

// Shows the panel at once, even when it is still empty. In that case selecting the first tile has
// no effect yet, and getVipBanelInfo repeats it when the content arrives. A panel whose request
// failed or came back empty is still not loaded, so opening it again asks again.
void BuyVipScene::openPanel(bool svip, bool selectFirst) {
  detailGround_->loadTexture(svip ? "image/buyvip_scene_svip_detail_bk.png" : "image/buyvip_scene_vip_detail_bk.png");
  const bool loaded = (svip ? svipPanel_ : vipPanel_)->isLoaded();
  showVipDetail(svip, selectFirst);
  if (!loaded) getVipBanelInfo(svip, selectFirst);
}

void BuyVipScene::getVipBanelInfo(bool svip, bool selectFirst) {
  ptc::GetVipPermissionBanelList request;
  request.set_type(svip ? 2 : 1);
  request.set_ver(Global::getVersionCode());
  BuyVipDetailLayer* panel = svip ? svipPanel_ : vipPanel_;
  const auto show = [=, this](const ptc::GetVipPermissionBanelList::response& reply) {
    // Each reply replaces the promotion, whichever panel it was for.
    promotion_ = reply.get_popup();
    // Must come before showVipDetail, which focuses the first tile that this call creates.
    panel->UpdateData(reply.get_content());
    showVipDetail(svip, selectFirst);
  };
  askServer(panel, request, show, FAILURE_ON_PAGE);
}

void BuyVipScene::showVipDetail(bool svip, bool selectFirst) {
  svipPanel_->setVisible(svip);
  vipPanel_->setVisible(!svip);
  if (selectFirst) (svip ? svipPanel_ : vipPanel_)->SelectList1StItem();
}

// Goes back in two steps for key users: from inside a panel the focus first returns to that
// panel's button, and only the next press leaves. By touch the first step is skipped. The scene is
// popped if the user has SVIP or the promotion is not enabled; otherwise the promotion is shown.
void BuyVipScene::goBack() {
  const bool byKeys = FocusManager::getFocusMode() == FocusManager::FOCUS_MODE_KEY;
  for (const BuyVipDetailLayer* panel : {svipPanel_, vipPanel_})
    if (byKeys && ContainChild(panel, FocusManager::GetFocusWidget()))
      return FocusManager::ChangeFocus(panel->getEntry());
  if (MyUser::getSVIPValid() || promotion_.get_enable() != 1)
    Director::getInstance().popScene();
  else
    screens::showPromotion(promotion_);
}
