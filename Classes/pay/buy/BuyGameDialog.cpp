/*
 * Lets the user pick an offer and a currency, then hands both to the opener's callback and closes.
 * The offers are sorted into a gold page and a coin page, and turning the page switches the
 * balance shown above. Leaving for another screen, such as the one for recharging or for gifts,
 * closes the dialog too.
 */
#include "pay/buy/BuyGameDialog.h"

#include "core/Global.h"
#include "core/entries/Pay.h"
#include "core/entries/Social.h"
#include "core/events/Core.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "pay/Look.h"
#include "pay/LowBalance.h"
#include "pay/OfferPages.h"
#include "pay/buy/BuyChargePointItemLayout.h"
#include "pay/buy/FirestShowBuyGameDialog.h"
#include "ui/Spending.h"
#include "ui/focus/PressRules.h"

bool BuyGameDialog::init() {
  if (!Dialog::init()) return false;
  closeIfOutdated(this);
  Layout* panel = addFrame(this, {1147, 786});
  addTitleBar(panel, tr(fluxerTitle_ ? "buy_fluxer_dialog_title" : "buy_gametime_lab"), 685, 40);
  balance_ = add(panel, RichText::create(), {0, 540, anchor::left});
  recharge_ = addButton(panel, {"gameing_to_recharge_normal.png", "gameing_to_recharge_select.png", ""}, "",
                        {0, 540, anchor::left}, [this] {
                          leaveGameAndRecharge(
                              aboveAll(this), [] { screens::openRecharge(); }, [this] { dismiss(); });
                        });
  const Rect rate = addRateLine(panel, {78, 72, anchor::left})->getBoundingBox();
  vip_ = addButton(panel, {}, "", {rate.right() + 16, 72, anchor::left}, [this] {
    screens::showGameBuySVIP(true);
    dismiss();
  });
  Button* gift = addButton(panel, giftButton, "", {1093, 72, anchor::right}, [this] {
    screens::giveToFriend(offers_, false);
    dismiss();
  });

  auto* pages = add(panel, OfferPages::create({573.5, 104, anchor::bottom, {1059, 410}}), {});
  const std::vector<Widget*> gold = makeCells(Currency::gold), coin = makeCells(Currency::coin);
  // A currency without offers gets no page. Gold, if there, is therefore page 0, and coin is page
  // 1 behind it or page 0 alone.
  if (!gold.empty()) pages->addPage(tr("buy_with_gold_lab"), gold);
  if (!coin.empty()) pages->addPage(tr("buy_with_coin_lab"), coin);
  if (!gold.empty()) {
    // The last child of a cell is its coupon button, or the offer itself if it has none. From
    // there "right" leads to the first coin offer, or nowhere without a coin page.
    auto* lastCoupon = static_cast<Widget*>(gold.back()->getChildren().back().get());
    lastCoupon->setRightFocusWidget(coin.empty() ? Widget::INVALIDP : pages->offersOf(1).front());
  }
  gift->setVisible(giftAllowed_ && !gold.empty());
  showBalance(Currency::gold);
  // With no gold page the number is -1, which matches no page, so a turn shows the coin balance.
  pages->setOnTurn([this, goldPage = gold.empty() ? -1 : 0](int page) {
    showBalance(page == goldPage ? Currency::gold : Currency::coin);
  });
  on(this, events::MyUser_EventCuscomName, [this] { showBalance(shown_); });
  pages->finish();
  pages->focusTab(0);
  return true;
}

std::vector<Widget*> BuyGameDialog::makeCells(Currency currency) {
  const bool gold = currency == Currency::gold;
  std::vector<Widget*> cells;
  for (const ChargePoint& offer : offers_) {
    // An offer with both prices gets a cell on each page; one with 60 gold and 0 coins is on the
    // gold page only.
    if ((gold ? offer.get_gold() : offer.get_coin()) <= 0) continue;
    Layout* cell = makeOfferCell(340, offer, currency, [=, this] { choose(offer, currency); });
    cells.push_back(cell);
    if (!gold || offer.get_coupon().empty()) continue;
    Button* coupon = addButton(cell, couponButton, "", {170, 70, anchor::bottom},
                               [this, offer] { screens::showCouponChoice(nullptr, offer, this); });
    offerIn(cell)->setDownFocusWidget(coupon);
  }
  return cells;
}

// Centres the balance and the recharge button as one group on 573.5, the middle of the panel. With
// a text 200 wide and a button 184 wide, the text starts at 373.5 and the button spans 589.5 to
// 773.5. For coins the button is hidden and counts as 0.
void BuyGameDialog::showBalance(Currency currency) {
  shown_ = currency;
  const bool gold = currency == Currency::gold;
  writeAmount(balance_, tr("blance_lab"), gold ? MyUser::getGold() : MyUser::getCoin(), 36, currency);
  const float button = gold ? recharge_->getContentSize().width + 16 : 0;
  balance_->setPositionX(573.5f - (balance_->getContentSize().width + button) / 2);
  recharge_->setPositionX(balance_->getBoundingBox().right() + 16);
  recharge_->setVisible(gold);
}

void BuyGameDialog::choose(const ChargePoint& offer, Currency currency) {
  if (!isShowing() || !spending::hasPaused()) return;  // a second finger, or an early one
  // The callback may drop the last other reference to this dialog, and dismiss() still needs it.
  const RefPtr<Dialog> self(this);
  onChoice_(saleOf(offer, SoldAt::inGame), currency);
  dismiss();
}

void BuyGameDialog::onEnter() {
  Dialog::onEnter();
  dressVipButton(vip_);
  explainOnce();
}

void BuyGameDialog::explainOnce() {
  // The flag is cleared on dismissal, not on showing, so an explanation that was cut off comes
  // again.
  if (!UserProfile::isFirestShowBuyGameDialog() || fluxerTitle_ || Global::getChannelName() == "tibrexo") return;
  auto* explainer = make<FirestShowBuyGameDialog>();
  explainer->setOnDismissListener([](Dialog*) {
    UserProfile::setFirestShowBuyGameDialog(false);
    noteNewPrices();  // one more tap would buy
    return true;
  });
  explainer->ownedBy(this)->show();
}
