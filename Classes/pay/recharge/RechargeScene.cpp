/*
 * Shows the recharge screen, with a tab for each way to get gold, and can also carry out one sale
 * given to the constructor. The service's list of ways builds tabs and pages in step, so one index
 * serves both. The sale runs beside this: onEnter() asks how the offer can be paid, pay() weighs
 * gold against money through paymentFor(), and then a dialog spends gold or an order opens.
 * isPending_ holds until the sale has had its answer, so that a return to the screen doesn't start
 * it again.
 */
#include "pay/recharge/RechargeScene.h"

#include "Android/Apps.h"
#include "core/Analytics.h"
#include "core/Utils.h"
#include "core/events/Core.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "pay/Buy.h"
#include "pay/Look.h"
#include "pay/recharge/ExchangeLayer.h"
#include "pay/recharge/PayPalProofs.h"
#include "pay/recharge/RechargeSelectGoldLayer.h"
#include "pay/recharge/RechargeSuccessScene.h"
#include "pay/recharge/phonecard/RechargeUsePhoneCardLayout.h"
#include "protocol/AllProtocols.h"
#include "ui/WhenShown.h"
#include "ui/controls/LoadState.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/PressRules.h"
#include "ui/picture/AnyImageView.h"
#include "ui/tabs/TabColumn.h"

namespace {

RechargeScene::Preset presetOf(const ptc::PaymentGoldWithTypeEntity& type) {
  const std::string& method = type.get_payment_method();
  // Packages decide before the method's name does: a type that lists some gets the page of
  // packages, and no preset.
  if (!type.get_num_list().empty()) return RechargeScene::NO_PRESET;
  return method == "mobile_recharge_card"  ? RechargeScene::PHONE_CARD_TAB
         : method == "norva_taobao"        ? RechargeScene::SHOP_TAB
         : method == "norva_recharge_card" ? RechargeScene::REDEEM_TAB
                                           : RechargeScene::NO_PRESET;
}

/// The edition takes money through the service's own channels, not through a partner's kit.
bool ChannelPayUseSelf() {
  return !UseChannelPay();
}

}  // namespace

// Chooses between gold and an amount of money. Take a sale of 100 gold or 600 cents under
// goldFirst: a balance of 120 pays with gold, while a balance of 80 pays the cents that the
// service asked for, say 450. If it asked for nothing, goldFirst and rest give 0 cents, and the
// other methods fall back to the full 600.
Payment paymentFor(const Sale& sale, GoldMethod method, int balance, int asked) {
  const bool takesGold = method == GoldMethod::goldFirst || method == GoldMethod::goldIfEnough;
  if (takesGold && sale.gold > 0 && balance >= sale.gold) return {.withGold = true};
  const bool isRest = method == GoldMethod::goldFirst || method == GoldMethod::rest;
  return {.cents = asked > 0 || isRest ? asked : sale.cents};
}

// The parameter has been moved from by the time isPending_ is set, so that reads the member, which
// must be declared before it.
RechargeScene::RechargeScene(int payType, GoldMethod method, Sale sale)
    : payType_(payType), sale_(std::move(sale)), method_(method), isPending_(sale_.offer > 0) {}

bool RechargeScene::init() {
  if (!NorvaScene::init()) return false;
  column_ = addTabbedFrame(this, tr("recharge_scene_title"), [this](int tab, bool in) { SelectRechargeType(tab, in); });
  column_->getTabs()->setOnEnter([this] { SelectRechargeType(column_->getTabs()->getShown(), true); });
  column_->setListArea(220, 732.5);
  addText(this, sf(tr("account_id_lab"), MyUser::getAccountID()), 26, {230, 170, anchor::bottom}, colors::grey);
  balance_ = addColumnBalance(this, 123);
  on(this, events::MyUser_EventCuscomName, [this] { showBalance(); });
  GetPayListConfig();
  NorvaAnalytics(6);
  return true;
}

void RechargeScene::onEnter() {
  AnalyticsEvent("RechargeScene");
  NorvaScene::onEnter();
  sendPayPalProofsNow();
  showBalance();
  focusUnlessTaken(column_->getTabs()->getShownTab());
  // This also runs on each return to the screen, so a sale that got no answer is asked about
  // again.
  if (isPending_ && !isScheduled("pay")) askHowToPay();  // unless the answer has waited for the return
}

void RechargeScene::showBalance() {
  writeColumnBalance(balance_, tr("blance_lab") + std::to_string(MyUser::getGold()), 24, Currency::gold);
}

// --- Tabs

void RechargeScene::GetPayListConfig() {
  askServer(
      this, ptc::GetPaymentListConfig(),
      [this](const ptc::GetPaymentListConfig::response& reply) { addPages(reply.get_data().get_paymend_methods()); },
      FAILURE_ON_PAGE);
}

void RechargeScene::addPages(std::vector<ptc::PaymentGoldWithTypeEntity> types) {
  // A later way to pay would be an empty page.
  std::erase_if(types, [](const auto& type) { return type.get_num_list().empty() && presetOf(type) == NO_PRESET; });
  if (types.empty()) return LoadState::of(this)->setEmpty(true);
  std::vector<std::string> titles;
  for (const auto& type : types) titles.push_back(type.get_payment_name());
  column_->setTitles(titles);
  Tabs* tabs = column_->getTabs();
  int first = 0;
  for (int i = 0; i < tabs->getCount(); ++i) {
    // Pages are added in the order of the tabs, because SelectRechargeType() uses the tab's number
    // as an index into pages_. All of them must be there before a tab is opened.
    pages_.push_back(addPage(types[i]));
    pages_.back()->setTab(tabs->getTab(i));
    // Here payType_ is compared with a tab's preset, while pay() compares it with a channel's
    // type. If several tabs match, the last one is opened; if none does, the first.
    if (payType_ != NO_PRESET && presetOf(types[i]) == payType_) first = i;
  }
  // An order page may lie above by now, with a focus of its own. By the stack: a quick reply comes before onEnter().
  const auto& stack = Director::getInstance().getSceneStack();
  tabs->open(first, !stack.empty() && stack.back().get() == this);
}

RechargePage* RechargeScene::addPage(const ptc::PaymentGoldWithTypeEntity& type) {
  if (!type.get_num_list().empty()) return add(this, make<RechargeSelectGoldLayer>(type), {515, 66});
  switch (presetOf(type)) {
    case PHONE_CARD_TAB:
      return add(this, make<RechargeUsePhoneCardLayout>(), {516, 131});
    case REDEEM_TAB:
      return add(this, make<ExchangeLayer>(redeemCode_), {461, 165});
    case SHOP_TAB:
      return addShopPage();
    case NO_PRESET:
      break;
  }
  // addPages() has already removed the types that would end here. The empty page would still keep
  // pages_ in step with the tabs.
  return add(this, make<RechargePage>(), {});
}

RechargePage* RechargeScene::addShopPage() {
  auto* page = add(this, make<RechargePage>(), {460, 122});
  auto* picture = add(page, AnyImageView::create(false), {0, 0, anchor::bottomLeft, {1371, 898}});
  picture->loadTexture("image/recharge_taobao_qrcode.png");
  picture->setTouchEnabled(true);
  picture->addClickEventListener([](Widget*) { OpenNorvaTaobao(); });
  // Until the service names a picture, and also if the request fails, the built-in one stays. The
  // request is tied to the picture's lifetime because the callback holds a bare pointer to it.
  ptc::send(picture->lifetime(), ptc::get_recharge_taobao_icon(),
            [picture](int, const std::string&, const ptc::get_recharge_taobao_icon::response* reply) {
              if (reply && reply->get_ret() == 0) picture->setImageURL(reply->get_tb_url());
            });
  return page;
}

// `tab` must be the index of a page that exists. The focus moves into the page only on entering,
// not when a tab is merely shown.
void RechargeScene::SelectRechargeType(int tab, bool entered) {
  for (RechargePage* page : pages_) page->setVisible(page == pages_[tab]);
  if (entered) pages_[tab]->RegisterFirestFocuse();
}

// --- The sale

void RechargeScene::askHowToPay() {
  ptc::GetPaymentConfigWithBlance request;
  request.set_chargepoint_id(sale_.offer);
  // Set for the two methods under which paymentFor() takes the service's amount as it is, even
  // when that is 0.
  request.set_use_balance(method_ == GoldMethod::goldFirst || method_ == GoldMethod::rest ? 1 : 0);
  const auto go = [this](const ptc::GetPaymentConfigWithBlance::response& reply) {
    whenShown(this, "pay", [this, methods = reply.get_data().get_paymend_methods()] {
      // Cleared before pay(), which may open another screen: the return from there runs onEnter(),
      // and that would ask again. A second reply finds it false and does nothing.
      if (std::exchange(isPending_, false)) pay(methods);
    });
  };
  // rechargeInstead ends the sale but not the screen, where the user can still buy gold. Other
  // failures offer a retry and leave the sale pending.
  const auto failed = [this](const ServerFailure& failure) {
    if (failure.ret != rechargeInstead)
      return serverRequest::report(failure, FAILURE_RETRY, this, Director::getInstance().getRunningScene(),
                                   [this] { askHowToPay(); });
    isPending_ = false;  // the packages are there
    whenShown(this, "pay", [=, this] { tellUser(aboveAll(this), failureText(failure)); });
  };
  askServer(this, request, go, FAILURE_SILENT, failed);
}

void RechargeScene::pay(const std::vector<ptc::PaymentInfoWithBlances>& methods) {
  const auto found = std::ranges::find_if(methods, [this](const ptc::PaymentInfoWithBlances& method) {
    const MoneyChannel* channel = findChannel(method.get_payment_method());
    return channel && channel->order && channel->type == payType_;
  });
  // Where the service lists no usable method of this type, an empty entry stands in, and the bill
  // gets no label or currency from it.
  const ptc::PaymentInfoWithBlances method = found == methods.end() ? ptc::PaymentInfoWithBlances() : *found;
  const int asked = centsOf(method.get_currency_value());
  const auto billOf = [&](const Payment& payment) {
    Bill bill{.sale = sale_, .label = method.get_currency_string(), .currencyCode = method.get_currency_code()};
    bill.sale.cents = payment.cents;
    return bill;
  };
  const Payment payment = paymentFor(sale_, method_, MyUser::getGold(), asked);
  // The second call passes a balance of 0, which rules gold out, and so works out the bill in
  // money. It is kept at hand in case the purchase with gold is refused.
  payment.withGold ? askToPayWithGold(billOf(paymentFor(sale_, method_, 0, asked))) : BuyChargepoint(billOf(payment));
}

void RechargeScene::BuyChargepoint(const Bill& bill) const {
  const MoneyChannel* channel = findChannel(payType_);
  // A type without an `order` function opens nothing. An edition that pays through a partner opens
  // the partner's channel, whichever type was chosen.
  if (channel && channel->order) (ChannelPayUseSelf() ? channel : findChannel(PAYTYPE_PARTNER))->open(bill);
}

void RechargeScene::askToPayWithGold(const Bill& otherwise) {
  // The dismiss listener runs after a purchase as well as after a cancel, and this flag tells them
  // apart. It is shared by both callbacks and set before dismiss().
  const auto agreed = std::make_shared<bool>(false);
  DialogMessage* question = DialogMessage::create(this);
  question->setMessage(sf(tr("buygame_scene_dialog_title"), sale_.name, sale_.gold) + couponNote(sale_));
  question->setButton(tr("common_cancel"), true);
  question->setButton(tr("gameinfo_buy_lab"), [=, this] {
    *agreed = true;
    question->dismiss();
    BuyChargepointWithGold(otherwise);
  });
  // A cancel closes the whole screen, not just the question. The removal is posted so that the
  // dialog can finish its dismissal first, and `alive` covers a scene that has gone by then.
  question->setOnDismissListener([=, this, alive = aliveFlag()](Dialog*) {
    if (!*agreed)
      postToMainThread([=, this] {
        if (*alive) Director::getInstance().removeScene(this);
      });
    return true;
  });
  question->show();
  noteUnaskedOffer();  // a web page may have asked for it, and time it so that a tap buys
}

void RechargeScene::BuyChargepointWithGold(const Bill& otherwise) {
  Sale sale = sale_;
  sale.at = SoldAt::payment;
  BuyChargePointUtils(sale, this, Currency::gold, [=, this](const Purchase& purchase) {
    // The balance known here may be out of date. If the service finds too little gold, the bill
    // prepared by pay() is paid with money instead.
    if (purchase.refusal() == Refusal::balanceTooLow) BuyChargepoint(otherwise);
    // replaceScene() acts on whichever scene is running, so the result page is opened only while
    // this one is. A purchase with gold has no order number to pass on.
    if (purchase.succeeded() && isRunning())
      Director::getInstance().replaceScene(RechargeSuccessScene::create(sale.name, ""));
  });
}
