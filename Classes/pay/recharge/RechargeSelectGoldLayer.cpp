/*
 * Offers gold in a grid of packages and hands the chosen one to the channel that takes the money.
 * The constructor settles the channel and the list, which init() then builds the grid over. A
 * click goes through choose(), either straight to the channel's open() or first to a dialog for an
 * amount of the user's own. Both ways end in an order with price, label, currency and goods code.
 */
#include "pay/recharge/RechargeSelectGoldLayer.h"

#include "Android/Toast.h"
#include "core/text/NorvaLanguage.h"
#include "pay/recharge/CustomGoldDialog.h"
#include "pay/recharge/GooglePlay.h"
#include "pay/recharge/OrderStatus.h"
#include "pay/recharge/RechargeListItemLayout.h"
#include "ui/list/PagedGrid.h"

namespace {
// Carries over from the type what the dialog reads later: the rate, the unit and the explanation.
// The -1 stands where other packages have their price.
ptc::PaymentGoldEntity customPackage(const ptc::PaymentGoldWithTypeEntity& type) {
  ptc::PaymentGoldEntity package;
  package.set_currency_value(-1);
  package.set_currency_gold_rate(type.get_currency_gold_rate());
  package.set_bg_url(type.get_custom_pay_bg_url());
  package.set_payment_unit(type.get_payment_unit());
  package.set_payment_explanation(type.get_payment_explanation());
  return package;
}
}  // namespace

RechargeSelectGoldLayer::RechargeSelectGoldLayer(ptc::PaymentGoldWithTypeEntity type)
    : type_(std::move(type)), channel_(findChannel(type_.get_payment_method())) {
  // choose() and askForAmount() use channel_ unchecked, so a method that findChannel() doesn't
  // know has to get a channel here.
  if (!channel_) channel_ = findChannel(PAYTYPE_ALIPAY);
  if (type_.get_custom_pay() == 1) type_.get_num_list().push_back(customPackage(type_));
}

bool RechargeSelectGoldLayer::init() {
  if (!RechargePage::init()) return false;
  const auto fill = [this](RechargeListItemLayout* tile, const ptc::PaymentGoldEntity& package) {
    tile->DisplayData(package);
    // The click holds a reference to the package, so the list must not change once the tiles are
    // filled.
    tile->addClickEventListener([this, &package](Widget*) { choose(package); });
  };
  const GridShape shape{.view = {1356, 900}, .columns = 3, .cell = RechargeListItemLayout::size};
  grid_ = add(this, PagedGrid::create(shape, gridItems<RechargeListItemLayout>(type_.get_num_list(), fill)), {0, 24});
  grid_->reload();
  if (!type_.get_pem().empty()) {
    setUpGooglePlay(type_.get_pem());
    RegisterEventListener(this);
  }
  return true;
}

void RechargeSelectGoldLayer::RegisterFirestFocuse() {
  grid_->focusItem(0);
}

void RechargeSelectGoldLayer::setTab(Widget* tab) {
  grid_->setNeighbours(tab);
}

void RechargeSelectGoldLayer::choose(const ptc::PaymentGoldEntity& package) {
  if (isCustomAmount(package)) return askForAmount(package);
  channel_->open({.price = moneyText(package.get_currency_value()),
                  .label = package.get_currency_string(),
                  .currencyCode = type_.get_currency_code(),
                  .goodsCode = package.get_code()});
}

void RechargeSelectGoldLayer::askForAmount(const ptc::PaymentGoldEntity& package) {
  auto* dialog = make<CustomGoldDialog>(nullptr, package.get_payment_explanation());
  // Unlike the tile's click, this captures the package by value, so the dialog doesn't depend on
  // the list.
  dialog->RechargeBtnCallBack([=, this](const std::string& text) {
    const int unit = package.get_payment_unit();
    const CustomAmount amount = readCustomAmount(text, unit, package.get_currency_gold_rate());
    // Returns before dismiss(), so the dialog stays open for another try; the other verdicts close
    // it.
    if (amount.verdict == CustomAmount::offUnit) return PopToast(sf(tr("custom_recharge_gold_tips"), unit));
    if (amount.verdict == CustomAmount::accepted) {
      const std::string price = moneyText(amount.money), label = price + " " + type_.get_currency_code();
      // A partner's kit takes the label for the code of goods that have none.
      channel_->open({.price = price,
                      .label = label,
                      .currencyCode = type_.get_currency_code(),
                      .goodsCode = channel_->type == PAYTYPE_PARTNER ? label : ""});
    } else {
      PopToast(tr("custom_recharge_gold_error_tips"));
    }
    dialog->dismiss();
  });
  dialog->ownedBy(this)->show();
}
