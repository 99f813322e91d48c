/*
 * Unpacks payment orders from the service's responses into the flat arguments of the Java payment
 * methods. Apart from the set-up of Quorvane, each function takes one response, picks out its
 * fields and makes one call. No result comes back through these functions.
 */
#include "Android/Payments.h"

#include "core/Global.h"
#include "core/user/UserProfile.h"

void AliPhonePay(const ptc::get_alipay_json::response& order) {
  static constexpr java::Method<void(std::string url, std::string device, int, std::string, std::string, std::string,
                                     std::string, std::string, std::string)>
      pay(java::activity, "AliPay");
  const auto& alipay = order.get_alipay();
  pay(UserProfile::getWebURL(), Global::getDeviceID(), -999, alipay.get_out_trade_no(), alipay.get_notify_url(),
      alipay.get_subject(), alipay.get_body(), alipay.get_total_fee(), alipay.get_signed_request_url());
}

void WxPhonePay(const ptc::get_wxpay::response& order) {
  // All seven arguments are texts, so the compiler can't notice two that are swapped: their order
  // has to match the Java method.
  static constexpr java::TextMethod<7> pay(java::activity, "WeiXinPay");
  const auto& app = order.get_wxpay().get_app_pay();
  pay(app.get_appid(), app.get_noncestr(), app.get_package(), app.get_partnerid(), app.get_prepayid(), app.get_sign(),
      app.get_timestamp());
}

void QQPay(const ptc::getQQpayOrderInfo::response& order) {
  static constexpr java::TextMethod<7> pay(java::activity, "QQPay");
  LOG(INFO) << "QQPAY";
  // For the log alone: the call below is made either way, and does nothing if the method is
  // lacking.
  LOG(INFO) << "EXIST--" << (pay.exists() ? "true" : "false");
  const auto& app = order.get_QPay().get_app_pay();
  // The order number comes from the outer object, the other six from its app part.
  pay(app.get_appid(), app.get_bargainorId(), order.get_QPay().get_order_id(), app.get_tokenId(), app.get_sign(),
      app.get_signType(), app.get_nonce());
}

void InitQuorvanePay(const std::string& key, const std::string& secret) {
  // This method belongs to a class of its own, not to the activity as the others do.
  static constexpr java::TextMethod<2> init("app/activity/QuorvanePayUtils", "InitQuorvanePay");
  if (init.exists())
    init(key, secret);
  else
    LOG(WARNING) << "初始化方法不存在。。。。。。。。。";
}
