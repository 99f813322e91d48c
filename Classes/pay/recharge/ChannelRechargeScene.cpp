/*
 * Shows an order and pays it through the kit of the partner whose channel this is. loadOrderData
 * requests the order, takeOrder picks the partner's part of the reply, and showOrder fills in the
 * texts and passes on what the pay button does. The partners differ in when their kit is set up:
 * at once, ahead of the press by a request for its configuration, or only on the press.
 */
#include "pay/recharge/ChannelRechargeScene.h"

#include "Android/Payments.h"
#include "core/Global.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "pay/Buy.h"
#include "pay/Look.h"
#include "pay/recharge/GooglePlay.h"
#include "pay/recharge/Order.h"
#include "protocol/AllProtocols.h"
#include "ui/controls/LoadState.h"
#include "ui/controls/ScreenFrame.h"

namespace {
// The word may stand anywhere in the channel name, so the first match in takeOrder's order
// decides.
bool isPartner(const char* word) {
  return Global::getChannelName().find(word) != std::string::npos;
}

// The order's amount is in hundredths: 1250 becomes 12.5.
float yuanOf(const ptc::OrderInfo& order) {
  return static_cast<float>(order.get_rmb()) / 100;
}
}  // namespace

RechargePayBaseScene::Widgets ChannelRechargeScene::build() {
  addScreenTitle(this, tr("order_info_lab"));
  Layout* order = addLayout(this, {});
  // The load state takes the place of the whole order layout, which is why all rows and buttons go
  // into that layout and not straight into the scene.
  add(this, LoadState::create(), {960, 600})->standFor(order);
  const auto addRow = [order](const char* label, float y, const std::string& value = "") {
    addText(order, tr(label) + ":", 36, {629, y, anchor::bottomLeft}, colors::grey);
    return addText(order, value, 36, {857, y, anchor::bottomLeft})->setOneLine(980);
  };
  addRow("buyer_id", 583, sf("%d(%s)", MyUser::getAccountID(), MyUser::getNickname()));
  // The button is made ahead of the result because it is used there twice, also as the first
  // focus.
  Button* pay = addButton(order, smallTitleButton, tr("recharge_lab"), {960, 407, anchor::bottom});
  return {
      .goodName = addRow("good_name_tv", 838),
      .price = addRow("price_lab", 753),
      .orderId = addRow("order_no_lab", 668),
      .pay = pay,
      .refresh = addButton(order, {"refresh_order_status_btn_normal.png", "refresh_order_status_btn_select.png", ""},
                           "", {960, 319, anchor::bottom}),
      .firstFocus = pay};
}

void ChannelRechargeScene::loadOrderData() {
  const OrderTerms terms = termsOf(bill_);
  ptc::Get_Order_Data request = partnerOrder();
  // Price and charge point are sent only if the terms have them, and a coupon only if its id is
  // positive.
  if (terms.price) request.set_price(*terms.price);
  if (terms.chargePoint) request.set_chargepoint_id(*terms.chargePoint);
  if (terms.coupon > 0) request.set_user_coupon_id(terms.coupon);
  const auto take = [this](const ptc::Get_Order_Data::response& reply) {
    takeOrder(reply.get_pay_data().get_pay_config());
  };
  askForOrder<hasOrder>(this, request, take, FAILURE_ON_PAGE);
}

// The lambdas copy the partner's order, since they run on a later press, when the reply may be
// gone. If no partner matches, nothing is shown and the button gets no action from here.
void ChannelRechargeScene::takeOrder(const ptc::Get_Order_Data::response::payconfig::payChannelConfig& orders) {
  if (isPartner("vemuro")) {
    const auto pay = openingOnce([order = orders.get_vemuro()] {
      VemuroPay(order.get_good_name(), order.get_notify_url(), order.get_order_id(), yuanOf(order));
    });
    showOrder(orders.get_vemuro(), pay);
    // For this partner payment opens without a press; the button gets the same action for another
    // try.
    pay();
  } else if (isPartner("quorvane")) {
    // Fetches the kit's configuration early, with no payment attached. If the press comes before
    // the answer, it sends a request of its own that pays once the kit is ready.
    GetQuorvaneInitConfig(nullptr);
    const auto pay = openingOnce(
        [order = orders.get_quorvane()] { QuorvanePay(order.get_good_name(), order.get_order_id(), yuanOf(order)); });
    showOrder(orders.get_quorvane(), [this, pay] { isKitReady_ ? pay() : GetQuorvaneInitConfig(pay); });
  } else if (isPartner("kelmorastudin")) {
    InitKelMoraStudinPay();
    const auto pay = openingOnce([this, order = orders.get_kelmorastudin()] {
      // This kit gets the amount in hundredths, unconverted, unlike the two above, which get it
      // from yuanOf.
      KelMoraStudinPay(order.get_good_name(), order.get_order_id(), order.get_notify_url(), bill_.goodsCode,
                       order.get_rmb());
    });
    showOrder(orders.get_kelmorastudin(), pay);
  } else if (isPartner("merux")) {
    showOrder(orders.get_merux(), [this, order = orders.get_merux()] {
      // Each press requests the configuration again, unless a payment is already opening.
      if (!isPaymentOpening()) GetMeruxInitConfig(order);
    });
  }
}

void ChannelRechargeScene::showOrder(const ptc::OrderInfo& order, const OnClick& pay) {
  setGoodName(order.get_good_name());
  setPrice(sf(tr("rmb_lab"), order.get_rmb() / 100.0));
  setOrderId(order.get_order_id());
  PhonePay(pay);
  RefreshOrderStatus(order.get_order_id());
}

template <class Request>
Request ChannelRechargeScene::configRequest() const {
  // The channel name identifies the partner to the server; the coupon is added only if the sale
  // has one.
  Request request;
  request.set_pid(Global::getChannelName());
  if (bill_.sale.coupon > 0) request.set_user_coupon_id(bill_.sale.coupon);
  return request;
}

void ChannelRechargeScene::GetQuorvaneInitConfig(std::function<void()> pay) {
  const auto start = [=, this](const ptc::GetQuorvaneInfo::response& reply) {
    InitQuorvanePay(reply.get_quorvane_config().get_appkey(), reply.get_quorvane_config().get_appserret());
    isKitReady_ = true;
    // The kit is set up as soon as the answer comes, but the payment goes through whenShown, as
    // the user may have left the screen by then.
    if (pay) whenShown(this, "pay", pay);
  };
  // Ahead of the press it isn't missed yet.
  askServer(this, configRequest<ptc::GetQuorvaneInfo>(), start, pay ? FAILURE_TOAST : FAILURE_SILENT);
}

void ChannelRechargeScene::GetMeruxInitConfig(const ptc::OrderInfo& order) {
  const auto start = [=, this](const ptc::GetMeruxInfo::response& reply) {
    // Setup and payment are a single call for this kit, so it needs the order and the
    // configuration together. The amount goes in as text in hundredths, for instance "1250".
    const auto pay = openingOnce([order, config = reply.get_merux_config()] {
      InitMeruxPay(config.get_appkey(), config.get_appsecret(), config.get_notify_url(), order.get_good_name(),
                   std::to_string(order.get_rmb()), order.get_order_id());
    });
    whenShown(this, "pay", pay);
  };
  askServer(this, configRequest<ptc::GetMeruxInfo>(), start);
}
