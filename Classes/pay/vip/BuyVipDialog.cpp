/*
 * Lets the user pick a membership and then buys it or hands it over as a gift. Offers come from
 * the constructor for a gift and from a request otherwise, and DisplayLayout turns them into pages
 * of cells. Focusing or clicking a cell goes through select, which copies its offer into current_
 * and refreshes the bubble and the prices. The buy button acts on current_, not on the cell, so a
 * coupon chosen later counts too.
 */
#include "pay/vip/BuyVipDialog.h"

#include "Android/Apps.h"
#include "core/Analytics.h"
#include "core/entries/Account.h"
#include "core/entries/Social.h"
#include "core/events/Pay.h"
#include "core/text/Dates.h"
#include "core/text/NorvaLanguage.h"
#include "pay/Buy.h"
#include "pay/Look.h"
#include "pay/OfferPages.h"
#include "pay/coupons/DiscountCouponDialog.h"
#include "pay/vip/BuyVipDialogItem.h"
#include "pay/vip/DialogInfoBk.h"
#include "ui/Spending.h"
#include "ui/controls/LoadState.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/PressRules.h"

// Fills only the SVIP and VIP lists. The upgrades stay empty, so DisplayLayout makes no page of
// them for a gift.
BuyVipDialog::BuyVipDialog(Node* parent, const ChargePoints& svip, const ChargePoints& vip, ptc::userinfo receiver)
    : Dialog(parent), receiver_(std::move(receiver)) {
  std::ranges::transform(svip, std::back_inserter(offers_.svip), asGift);
  std::ranges::transform(vip, std::back_inserter(offers_.vip), asGift);
}

bool BuyVipDialog::init() {
  if (!Dialog::init()) return false;
  // Gift offers were handed in by the caller, so this dialog does not fetch them anew and closes
  // once they are outdated. In the other mode it asks again.
  if (receiver_)
    closeIfOutdated(this);
  else
    whenOutdated(this, [this](std::function<void()> known) { getVipInfoList(std::move(known)); });
  const std::string title =
      receiver_ ? sf(tr("buy_vip_dialog_gift_friend_title"), receiver_->get_nickname()) : tr("buy_vip_dialot_title");
  Layout* panel = addFrame(this, {1149, 786}, title, 685);
  inner_ = addLayout(panel, {});
  // Stays hidden until DisplayLayout has at least one offer to show.
  inner_->setVisible(false);
  addSummary();
  addButtons();
  // Replaces the offer but not the cell. Since select returns early for the same cell, focusing it
  // again does not undo the choice.
  on(this, events::update_buyvip_dialog_coupon, [this](const ChargePoint& chosen) {
    current_ = chosen;
    UpdateChargepointInfo();
  });
  // Comes after addSummary and addButtons, because showing offers leads to select, which uses the
  // bubble, the price texts and the buy button.
  receiver_ ? DisplayLayout() : getVipInfoList();
  NorvaAnalytics(124);
  return true;
}

void BuyVipDialog::addSummary() {
  couponPanel_ = add(inner_, DialogInfoBk::create(), {89, 167, anchor::bottomLeft});
  couponPanel_->addClickEventListener([this](Widget*) {
    make<DiscountCouponDialog>(nullptr, current_, DiscountCouponDialog::changeOnly)->ownedBy(this)->show();
  });
  const auto addRow = [this](const char* label, float y) {
    addText(inner_, tr(label), 36, {132, y, anchor::left});
    addPicture(inner_, "image/norva_small_kcoin.png", {981, y, anchor::left});
    return addText(inner_, "", 36, {972, y, anchor::right}, colors::price);
  };
  // Each row returns its number, still empty, for UpdateChargepointInfo to fill.
  fullPrice_ = addRow("buy_vip_orign_lab", 326);
  discount_ = addRow("buy_vip_disconver_lab", 272);
  toPay_ = addRow("buy_vip_need_pay_lab", 204);
  addPicture(inner_, "image/buy_vip_dialog_line.png", {573.5, 235, anchor::bottom, {907, 5}});
  couponLine_ = addText(inner_, "", 26, {972, 272, anchor::right}, colors::grey)->setOneLine(480);
}

void BuyVipDialog::addButtons() {
  const std::string gift = tr("buy_vip_gift_friend_lab");
  if (receiver_) {
    buy_ = addButton(inner_, smallTitleButton, gift, {574.5, 39, anchor::bottom}, [this] {
      if (give_) give_(current_, *receiver_);
      dismiss();
    });
    return;
  }
  addButton(inner_, smallTitleButton, gift, {349, 39, anchor::bottom}, [this] {
    NorvaAnalytics(125);
    screens::giveMembershipToFriend(offers_.svip, offers_.vip);
    dismiss();
  });
  buy_ = addButton<NorvaButton>(inner_, smallTitleButton, tr("buy_now_lab"), {801, 39, anchor::bottom},
                                [this] { BuyChargepoint(); });
}

// Calls known after the offers have been dealt with, also when they brought nothing new and the
// pages were left alone.
void BuyVipDialog::getVipInfoList(std::function<void()> known) {
  askForMemberships(this, [this, known](const MembershipOffers& offers) {
    if (takeNewOffers(this, offers_, offers)) DisplayLayout();
    if (known) known();
  });
}

// Rebuilds the pages and returns to the offer that was chosen before, if it is still there.
// Clearing cell_ first drops the pointer to a cell about to be removed and lets select accept a
// new one. On the first call cell_ is null, so chosen is 0 and the search at the end is skipped.
void BuyVipDialog::DisplayLayout() {
  const int chosen = std::exchange(cell_, nullptr) ? idToBuy(current_) : 0;
  // The bubble follows its cell in update, so it must let go of the old one before the pages are
  // removed.
  couponPanel_->UpdateInfoBk(nullptr);
  if (pages_) pages_->removeFromParent();
  OfferPages* pages = pages_ = add(inner_, OfferPages::create({574.5, 387.5, anchor::bottom, {1092, 193}}), {});
  if (!offers_.svip.empty()) pages->addPage(tr("game_menu_move_game_buy_svip"), makeCells(offers_.svip));
  if (!offers_.upgrades.empty()) pages->addPage(tr("game_menu_upto_svip"), makeCells(offers_.upgrades));
  if (!offers_.vip.empty()) pages->addPage(tr("buy_vip_lab"), makeCells(offers_.vip));
  const bool isEmpty = pages->getPageCount() == 0;
  LoadState::of(this)->setEmpty(isEmpty);
  inner_->setVisible(!isEmpty);
  if (isEmpty) return;
  pages->setTabsLeadIn(true);
  pages->setOnTurn([this, pages](int page) {
    // The focus may have come to another of the page's offers first.
    const auto& cells = pages->offersOf(page);
    if (std::ranges::count(cells, cell_) == 0) select(static_cast<BuyVipDialogItem*>(cells.front()));
  });
  pages->finish();
  // VIP is added last, so its page has the highest index: with SVIP, upgrade and VIP pages that is
  // 2. It opens first only if the caller did not want SVIP first and there are VIP offers.
  pages->focusTab(!svipFirst_ && !offers_.vip.empty() ? pages->getPageCount() - 1 : 0);
  for (int page = 0; chosen > 0 && page < pages->getPageCount(); ++page)
    for (Widget* cell : pages->offersOf(page))
      if (idToBuy(static_cast<BuyVipDialogItem*>(cell)->getData()) == chosen) FocusManager::ChangeFocus(cell);
}

std::vector<Widget*> BuyVipDialog::makeCells(const ChargePoints& offers) {
  std::vector<Widget*> cells;
  for (const ChargePoint& offer : offers) {
    auto* cell = make<BuyVipDialogItem>(offer);
    // Moving the focus onto a cell is enough to choose it, so the prices follow the focus.
    cell->setFocusChangedCallback([this, cell](Widget*, Widget* gained) {
      if (gained == cell) select(cell);
    });
    // A click does not buy yet. It chooses the cell and moves the focus to the buy button.
    cell->addClickEventListener([this, cell](Widget*) {
      select(cell);
      FocusManager::ChangeFocus(buy_);
      noteQuestion();  // the next press pays
    });
    cells.push_back(cell);
  }
  return cells;
}

void BuyVipDialog::select(BuyVipDialogItem* cell) {
  if (cell == cell_) return;  // the coupon that was chosen for it stays
  buy_->dropFinger();         // or it would buy another one than it was put there for
  cell_ = cell;
  current_ = cell->getData();
  couponPanel_->setEnabled(usesCoupon());
  couponPanel_->UpdateInfoBk(cell);
  UpdateChargepointInfo();
}

bool BuyVipDialog::usesCoupon() const {
  return current_.get_buy_way() == "coupon" && !current_.get_coupon().empty();
}

// Writes the three amounts so that the full price less the discount is the price to pay. The
// former price is raised to at least the price, so the discount is never negative. With a price of
// 80 and a former one of 100 the rows read 100, 20 and 80; if formerPrice gives 0, they read 80, 0
// and 80.
void BuyVipDialog::UpdateChargepointInfo() {
  const int price = priceToPay(current_);
  const int former = std::max(formerPrice(current_.get_origin_gold(), price), price);
  fullPrice_->setString(std::to_string(former));
  discount_->setString(std::to_string(price - former));
  toPay_->setString(std::to_string(price));
  const ptc::CouponEntity* coupon = usesCoupon() ? couponInPrice(current_) : nullptr;
  couponLine_->setString(coupon ? sf(tr("buy_vip_dialog_coupon_lab"), coupon->get_title()) : "");
  // The discount is aligned to the right and grows leftwards with its digits, so the coupon's line
  // is moved after the number is set.
  couponLine_->setPositionX(discount_->getBoundingBox().x - 30);
}

void BuyVipDialog::BuyChargepoint() {
  // Keeps a copy of the offer, so the success message names what was bought even if current_ has
  // changed by then. Refusals other than a low balance leave the dialog open for another try.
  BuyChargePointUtils(saleOf(current_), this, Currency::gold, [this, offer = current_](const Purchase& purchase) {
    if (purchase.succeeded()) tellOfSuccess(offer, purchase);
    if (purchase.succeeded() || purchase.refusal() == Refusal::balanceTooLow) dismiss();
  });
}

void BuyVipDialog::tellOfSuccess(const ChargePoint& offer, const Purchase& purchase) {
  constexpr int vipType = 6;
  AnalyticsEvent("BuySvipSuccessWithGameScene");
  AnalyticsEvent("BuyVipSuccess");
  // The purchase carries both end dates. Only type 6 reads the VIP one; other types, the upgrade
  // included, read the SVIP one.
  const int until = offer.get_type() == vipType ? purchase.vipValidTime : purchase.svipValidTime;
  tellUser(aboveAll(), sf(tr("buyvip_success_tips"), offer.get_name(), LongTime2YMD(until)))
      ->setOnDismissListener([](Dialog*) {
        screens::inviteVisitor();
        return true;
      });
}
