/*
 * Offers memberships over a running game and buys the one that is clicked. Offers are requested on
 * each entry and again when they become outdated, and showOffers rebuilds the content if
 * takeNewOffers accepts them. Each cell joins an offer's tile with a button for choosing a coupon.
 * Both keep their own copy of the offer, so there is no current choice to track.
 */
#include "pay/vip/GameBuySVIPDialog.h"

#include "Android/Apps.h"
#include "core/entries/Pay.h"
#include "core/text/NorvaLanguage.h"
#include "pay/Buy.h"
#include "pay/Look.h"
#include "pay/OfferPages.h"
#include "pay/vip/BuyVipChargePointItemLayout.h"
#include "ui/Spending.h"
#include "ui/controls/LoadState.h"
#include "ui/dialog/DialogFrame.h"

bool GameBuySVIPDialog::init() {
  if (!Dialog::init()) return false;
  content_ = addLayout(addFrame(this, {1147, 786}, tr("game_menu_move_game_buy_svip"), 685), {});
  setBackgroundType(BACKGROUND_NONE);
  whenOutdated(this, [this](std::function<void()> known) { getOffers(std::move(known)); });
  return true;
}

void GameBuySVIPDialog::onEnter() {
  Dialog::onEnter();
  getOffers();
}

// Runs known in either case, so whoever waits for the answer can go on even if the content was not
// rebuilt.
void GameBuySVIPDialog::getOffers(std::function<void()> known) {
  askForMemberships(this, [this, known](const MembershipOffers& offers) {
    if (takeNewOffers(this, offers_, offers)) showOffers();
    if (known) known();
  });
}

void GameBuySVIPDialog::showOffers() {
  // Removes the old balance and pages first, since both are added anew below.
  content_->removeAllChildren();
  addBalance(content_, tr("game_menu_buy_svip_mymoney"), 36, {573.5, 535});
  auto* pages = add(content_, OfferPages::create({573.5, 148, anchor::bottom, {1059, 330}}), {});
  if (!offers_.svip.empty()) pages->addPage(tr("game_menu_move_game_buy_svip"), makeCells(offers_.svip));
  // VIP and the upgrade share the second place. The upgrade appears if VIP is ruled out by
  // svipOnly_ or has no offers, so there are at most two pages.
  if (!offers_.vip.empty() && !svipOnly_)
    pages->addPage(tr("game_menu_buy_vip"), makeCells(offers_.vip));
  else if (!offers_.upgrades.empty())
    pages->addPage(tr("game_menu_upto_svip"), makeCells(offers_.upgrades));
  pages->finish();
  pages->focusTab(0);
  LoadState::of(this)->setEmpty(pages->getPageCount() == 0);
}

std::vector<Widget*> GameBuySVIPDialog::makeCells(const ChargePoints& offers) {
  std::vector<Widget*> cells;
  for (const ChargePoint& offer : offers) {
    // The holder is taller than the tile, which leaves space for the coupon button at the bottom.
    Layout* cell = addLayout(nullptr, {0, 0, {}, {254, 320}});
    // Captures the offer by value, because the loop's reference points into a list that a later
    // answer can replace.
    add(cell, make<BuyVipChargePointItemLayout>(offer), {127, 194, anchor::center})
        ->addClickEventListener([this, offer](Widget*) { BuyChargepoint(offer); });
    // Offers without coupons get no button, and the space below their tile stays empty.
    if (!offer.get_coupon().empty())
      addButton(cell, couponButton, "", {127, 10, anchor::bottom},
                [this, offer] { screens::showCouponChoice(nullptr, offer, this); });
    cells.push_back(cell);
  }
  return cells;
}

void GameBuySVIPDialog::BuyChargepoint(const ChargePoint& offer) {
  BuyChargePointUtils(saleOf(offer, SoldAt::inGame), this, Currency::gold, [this](const Purchase& purchase) {
    if (purchase.succeeded()) AnalyticsEvent("BuySvipSuccessWithGameScene");
    // A low balance closes the dialog just as success does. After any other refusal it stays open
    // and the user can choose again.
    if (purchase.succeeded() || purchase.refusal() == Refusal::balanceTooLow) dismiss();
  });
}
