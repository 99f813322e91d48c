#include <cmath>

#include "demo/Actions.h"
#include "demo/world/Installation.h"
#include "demo/world/Orders.h"
#include "protocol/AllProtocols.h"

namespace demo {

namespace {

constexpr char kRedeemCode[] = "NORVADEMO2020888";
constexpr int kRedeemedGold = 500;
constexpr char kCardNumber[] = "12345678901234567", kCardSecret[] = "123456789012345678";

constexpr std::pair<const char*, const char*> kChannels[] = {
    {"alipay", "支付宝"}, {"wxpay", "微信支付"}, {"qqpay", "QQ 钱包"}, {"paypal", "PayPal"}};

std::string yuan(int cents) {
  char text[32];
  std::snprintf(text, sizeof(text), "%.2f", cents / 100.0);
  return text;
}

// --- Ways to pay

/// Editions that have one way alone, by the word in their channel's name.
constexpr struct {
  const char *word, *method, *name;
} kOwnChannels[] = {{"vemuro", "vemuro_pay", "Vemuro 支付"},
                    {"quorvane", "quorvane_pay", "Quorvane 支付"},
                    {"kelmorastudin", "kelmora_studin_pay", "话费支付"},
                    {"merux", "merux_pay", "Merux 支付"},
                    {"googleplay", "google_pay", "Google Play"},
                    {"zoruzaz", "paypal", "PayPal"},
                    {"tibrexo", "paypal", "PayPal"}};

/// They mustn't point to the official shop.
constexpr const char* kWithoutShop[] = {"palvotrenix", "zimor", "wembral", "dravelontikusa", "holbrek"};

ptc::PaymentGoldWithTypeEntity paymentType(const char* method, const char* name) {
  ptc::PaymentGoldWithTypeEntity type;
  type.set_payment_method(method);
  type.set_payment_name(name);
  return type;
}

ptc::PaymentGoldWithTypeEntity goldPackages(const char* method, const char* name) {
  ptc::PaymentGoldWithTypeEntity type = paymentType(method, name);
  const bool atStore = type.get_payment_method() == "google_pay";
  if (atStore) type.set_pem("demo-store-key");
  type.set_currency_code("CNY");
  type.set_custom_pay(!atStore);
  type.set_currency_gold_rate(kGoldPerYuan);
  type.set_payment_unit(100);
  type.set_payment_explanation("100 金币 = 1 元，须是 100 的整数倍");
  for (const int price : {6, 18, 30, 68, 128}) {
    ptc::PaymentGoldEntity& package = type.get_num_list().emplace_back();
    package.set_code(yuan(price * 100));
    package.set_currency_value(price);
    package.set_currency_string(yuan(price * 100) + " 元");
    package.set_gold_value(price * kGoldPerYuan);
    package.set_gold_string(std::to_string(price * kGoldPerYuan));
  }
  return type;
}

void listPaymentTypes(const Query&, State& state, ptc::GetPaymentListConfig::response& reply) {
  ptc::GetPaymentListConfig::response::Data data;
  auto& types = data.get_paymend_methods();
  const auto isOf = [&](const char* word) { return state.part<Installation>().isOf(word); };
  for (const auto& [word, method, name] : kOwnChannels)
    if (isOf(word)) types.push_back(goldPackages(method, name));
  if (types.empty()) {
    for (const auto& [method, name] : kChannels) types.push_back(goldPackages(method, name));
    types.push_back(paymentType("mobile_recharge_card", "手机充值卡"));
    if (std::ranges::none_of(kWithoutShop, isOf)) types.push_back(paymentType("norva_taobao", "官方商店"));
  }
  types.push_back(paymentType("norva_recharge_card", "兑换码"));
  reply.set_data(data);
}

void listMethodsForOffer(const Query& query, State& state, ptc::GetPaymentConfigWithBlance::response& reply) {
  const std::optional<Goods> goods = findGoods(query.number("chargepoint_id"), state);
  if (!goods) return refuse(reply, 102301004, "请先充值");
  const int gold = std::max(0, goods->offer.get_gold() - (query.number("use_balance") == 1 ? state.gold : 0));
  const int cents = gold * 100 / kGoldPerYuan;
  ptc::GetPaymentConfigWithBlance::response::Data data;
  for (const auto& [key, name] : kChannels) {
    ptc::PaymentInfoWithBlances& method = data.get_paymend_methods().emplace_back();
    method.set_payment_method(key);
    method.set_payment_name(name);
    method.set_currency_name("人民币");
    method.set_currency_code("CNY");
    method.set_currency_value(cents / 100.0);
    method.set_currency_string(yuan(cents) + " 元");
  }
  reply.set_data(data);
}

// --- Orders

Order orderOf(const Query& query, State& state, const char* channel) {
  Order order;
  order.channel = channel;
  order.sale = {query.number("chargepoint_id"), false, query.number("user_coupon_id"), query.number("to_account_id")};
  const std::string price = query.text(query.fields.contains("code") ? "code" : "price");  // a code is its price
  order.cents = static_cast<int>(std::lround(std::clamp(std::atof(price.c_str()), 0.0, 1e5) * 100));
  if (const auto goods = findGoods(order.sale.goods, state); goods && order.cents == 0)
    order.cents = goods->offer.get_rmb();
  return place(order, state);
}

template <class Info>
Info qrOrder(const Order& order, State& state) {
  Info info;
  info.set_code_url(qrPicture(state));
  info.set_subject(order.name);
  info.set_body(order.name);
  info.set_allow_skip(0);
  if constexpr (requires { info.set_order_id(""); }) {
    typename Info::appinfo app;
    app.set_appid("demo");
    app.set_sign("signature-of-" + order.id);
    if constexpr (requires { app.set_prepayid(""); }) app.set_prepayid(order.id);
    info.set_app_pay(app);
    info.set_order_id(order.id);
    info.set_rmb(order.cents);
  } else {
    info.set_signed_request_url("signature-of-" + order.id);
    info.set_out_trade_no(order.id);
    info.set_total_fee(yuan(order.cents));
  }
  return info;
}

void orderAlipay(const Query& query, State& state, ptc::get_alipay_json::response& reply) {
  reply.set_alipay(qrOrder<ptc::get_alipay_json::response::alipay>(orderOf(query, state, "支付宝"), state));
}

void orderWeChat(const Query& query, State& state, ptc::get_wxpay::response& reply) {
  reply.set_wxpay(qrOrder<ptc::get_wxpay::response::weixinpay>(orderOf(query, state, "微信支付"), state));
}

void orderQQ(const Query& query, State& state, ptc::getQQpayOrderInfo::response& reply) {
  reply.set_QPay(qrOrder<ptc::getQQpayOrderInfo::response::QQpayInfo>(orderOf(query, state, "QQ 钱包"), state));
}

ptc::OrderInfo infoOf(const Order& order, const State& state) {
  ptc::OrderInfo info;
  info.set_order_id(order.id);
  info.set_out_trade_no(order.id);
  info.set_good_name(order.name);
  info.set_rmb(order.cents);
  info.set_total_fee(yuan(order.cents));
  info.set_currency("CNY");
  info.set_notify_url(state.url + "/paid");
  info.set_approval_url("Norva demo: nothing to pay.");
  return info;
}

void orderPayPal(const Query& query, State& state, ptc::Get_PayPal_Order_Data::response& reply) {
  ptc::Get_PayPal_Order_Data::response::PayInfo data;
  data.set_web_order(infoOf(orderOf(query, state, "PayPal"), state));
  data.set_sdk_order(data.get_web_order());
  ptc::PayPalConfig shop;
  shop.set_merchant_name("Norva");
  shop.set_currency("CNY");
  data.set_paypal_config(shop);
  reply.set_pay_data(data);
}

void verifyPayPal(const Query& query, State& state) {
  pay(query.text("norva_order_id"), state);
}

void orderAtPartner(const Query& query, State& state, ptc::Get_Order_Data::response& reply) {
  using Data = ptc::Get_Order_Data::response::payconfig;
  const ptc::OrderInfo info = infoOf(orderOf(query, state, "渠道支付"), state);
  Data::payChannelConfig orders;
  orders.set_vemuro(info);
  orders.set_quorvane(info);
  orders.set_kelmorastudin(info);
  orders.set_googleplay(info);
  orders.set_merux(info);
  Data data;
  data.set_pay_config(orders);
  reply.set_pay_data(data);
}

std::string partnerKeys(const Query&, State&) {
  return R"({"ret":0,"msg":"","quorvane_config":{"appkey":"partner-key","appserret":"partner-secret"},
             "merux_config":{"appkey":"partner-key","appsecret":"partner-secret","notify_url":"paid"}})";
}

void showOrder(const Query& query, State& state, ptc::get_order_data::response& reply) {
  const auto& orders = state.part<Orders>().all;
  const auto order = std::ranges::find(orders, query.text("order_id"), &Order::id);
  if (order == orders.end()) return refuse(reply, 1, "没有这个订单");
  ptc::get_order_data::response::orderinfo info;
  info.set_good_name(order->name);
  info.set_rmb(order->cents);
  info.set_status(order->paidAt > 0);
  info.set_payment_type(1);
  info.set_pay_channel(order->channel);
  info.set_gold(state.gold);
  info.set_coin(state.coin);
  reply.set_order(info);
}

// --- Cards and codes

void listPhoneCards(const Query&, State&, ptc::get_phonecard_paytype_list::response& reply) {
  for (const int type : {13, 14, 15}) {
    auto& channel = reply.get_channel_list().emplace_back();
    channel.set_pay_channel_id(type);
    for (const int value : {10, 20, 30, 50, 100}) {
      auto& card = channel.get_rmb_list().emplace_back();
      card.set_rmb(value);
      card.set_gold(value * kGoldPerYuan);
    }
  }
}

void takePhoneCard(const Query& query, State& state, ptc::usephonecard_recharge::response& reply) {
  if (query.text("card_num") != kCardNumber || query.text("card_sec") != kCardSecret)
    return refuse(reply, 1, "卡号或密码错误");
  orderOf(query, state, "手机充值卡");
}

void redeem(const Query& query, State& state, ptc::use_norva_card::response& reply) {
  int64_t& redeemedAt = state.part<Orders>().codeRedeemedAt;
  if (query.text("card") != kRedeemCode || redeemedAt > 0) return refuse(reply, 1, "兑换码无效或已被使用");
  redeemedAt = std::time(nullptr);
  state.gold += kRedeemedGold;
  pushUser(state);
  reply.set_msg(std::to_string(kRedeemedGold) + " 金币");
}

// --- Records

/// The page that was asked for, of records that lie oldest first.
template <class Result, class Entry>
Result pageOf(const Query& query, std::vector<Entry> entries) {
  const int rows = std::clamp(query.number("rows"), 1, 100), page = std::clamp(query.number("page"), 1, 1000);
  const int count = static_cast<int>(entries.size());
  std::ranges::reverse(entries);
  Result result;
  result.set_count(count);
  result.set_page(page);
  result.set_rows(rows);
  entries = {entries.begin() + std::min(count, (page - 1) * rows), entries.begin() + std::min(count, page * rows)};
  if constexpr (requires { result.get_payments(); })
    result.get_payments() = entries;
  else
    result.get_record() = entries;
  return result;
}

void listPurchases(const Query& query, State& state, ptc::get_coin_payment_list::response& reply) {
  using Result = ptc::get_coin_payment_list::response::payhistorydata;
  std::vector<Result::coinpayment> entries;
  for (const Purse::Purchase& purchase : state.part<Purse>().purchases) {
    auto& entry = entries.emplace_back();
    entry.set_chargepoint_type(purchase.kind);
    entry.set_chargepoint_name(purchase.name);
    entry.set_gold(purchase.gold);
    entry.set_coin(purchase.coin);
    entry.set_bean(0);
    entry.set_create_time(purchase.time);
  }
  reply.set_result(pageOf<Result>(query, entries));
}

void listCodes(const Query& query, State& state, ptc::get_card_payment_list::response& reply) {
  using Result = ptc::get_card_payment_list::response::payhistorydata;
  std::vector<Result::cardpayment> entries;
  if (const int64_t time = state.part<Orders>().codeRedeemedAt) {
    auto& entry = entries.emplace_back();
    entry.set_card_id(kRedeemCode);
    entry.set_chargepoint_name(std::to_string(kRedeemedGold) + " 金币");
    entry.set_chargepoint_type("金币");
    entry.set_charge_time(time);
  }
  reply.set_result(pageOf<Result>(query, entries));
}

void listRecharges(const Query& query, State& state, ptc::get_rmb_payment_list::response& reply) {
  using Result = ptc::get_rmb_payment_list::response::payhistorydata;
  std::vector<Result::rmbpayment> entries;
  for (const Order& order : state.part<Orders>().all) {
    if (order.paidAt == 0) continue;
    auto& entry = entries.emplace_back();
    entry.set_order_id(order.id);
    entry.set_good_name(order.name);
    entry.set_pay_channel(order.channel);
    entry.set_gold(order.gold());
    entry.set_payment_time(order.paidAt);
  }
  reply.set_result(pageOf<Result>(query, entries));
}

void listRewards(const Query& query, State&, ptc::GetActivityHistoryList::response& reply) {
  using Result = ptc::GetActivityHistoryList::response::activityhistory;
  std::vector<Result::ActivityHistoryEntity> entries;
  for (int days = 15; days > 0; --days) {
    auto& entry = entries.emplace_back();
    entry.set_activity_name("每日签到");
    entry.set_payment("无");
    entry.set_income("50 云币");
    entry.set_create_time(std::time(nullptr) - days * kDay);
  }
  reply.set_result(pageOf<Result>(query, entries));
}

}  // namespace

void addRechargeActions(Actions& actions) {
  actions.add("payment/get_payment_methods", replying(listPaymentTypes));
  actions.add("payment/get_payment_methods_for_cp", replying(listMethodsForOffer));
  actions.add("payment/get_alipay_json_v2", replying(orderAlipay));
  actions.add("WxPay/get_pay_qrcode", replying(orderWeChat));
  actions.add("QPay/get_pay_qrcode", replying(orderQQ));
  actions.add("PayPal/create_sdk_and_web_orders", replying(orderPayPal));
  actions.add("PayPal/sdk_verify_payment", doing(verifyPayPal));
  actions.add("payment/get_order_data", replying(orderAtPartner));
  actions.add("Quorvane/get_wxapp_info", partnerKeys);
  actions.add("Merux/get_meruxapp_info", partnerKeys);
  actions.add("payment/get_order_status", replying(showOrder));
  actions.add("payment/get_payment_info_ex_for20", replying(listPhoneCards));
  actions.add("HeePay/requesthee", replying(takePhoneCard));
  actions.add("money/use_card", replying(redeem));
  actions.acknowledge({"User/get_bonus_taobao"});
  actions.add("money/coin_payment_list", replying(listPurchases));
  actions.add("money/card_payment_list", replying(listCodes));
  actions.add("money/rmb_payment_list", replying(listRecharges));
  actions.add("record/activity_record", replying(listRewards));
}

}  // namespace demo
