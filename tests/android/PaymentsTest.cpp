/*
 * Feeds the service's payment answers to the three payment calls and checks that each field
 * reaches Java at its place in the argument list. The arguments are nearly all texts, so two that
 * were swapped would still fit the signature and only the values can show it.
 */
#include "Android/Payments.h"

#include <gmock/gmock.h>

#include "JavaSide.h"
#include "core/Global.h"
#include "core/user/UserProfile.h"

using testing::ElementsAre;

TEST(PaymentsTest, HandOnWhatTheServiceAnswered) {
  JavaSide side;
  const std::string text = "Ljava/lang/String;", seven = "(" + text + text + text + text + text + text + text + ")V";
  side.has("app/activity/AppActivity", "AliPay",
           "(" + text + text + "I" + text + text + text + text + text + text + ")V");
  side.has("app/activity/AppActivity", "WeiXinPay", seven);
  side.has("app/activity/AppActivity", "QQPay", seven);
  UserProfile::setWebURL("https://web");

  ptc::get_alipay_json::response alipay;
  // The web address and the device's ID don't come from this answer: the call adds them in front.
  alipay.from_json(R"({"alipay": {"out_trade_no": "no", "notify_url": "notify", "subject": "s", "body": "b",
                       "total_fee": "1.00", "signed_request_url": "signed"}})");
  AliPhonePay(alipay);
  ptc::get_wxpay::response wechat;
  wechat.from_json(R"({"wxpay": {"app_pay": {"appid": "1", "noncestr": "2", "package": "3", "partnerid": "4",
                       "prepayid": "5", "sign": "6", "timestamp": "7"}}})");
  WxPhonePay(wechat);
  ptc::getQQpayOrderInfo::response qq;
  // The values are numbered by their place in the Java call, not in the JSON: the order's ID
  // stands outside "app_pay" and yet goes third.
  qq.from_json(R"({"QPay": {"order_id": "3", "app_pay": {"appid": "1", "bargainorId": "2", "tokenId": "4",
                   "sign": "5", "signType": "6", "nonce": "7"}}})");
  QQPay(qq);
  EXPECT_THAT(side.calls, ElementsAre("AliPay https://web " + Global::getDeviceID() + " -999 no notify s b 1.00 signed",
                                      "WeiXinPay 1 2 3 4 5 6 7", "QQPay 1 2 3 4 5 6 7"));
}
