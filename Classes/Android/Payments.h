#pragma once

#include "Android/JavaCall.h"
#include "core/Base.h"
#include "protocol/WebProtocol2.h"

// Payment apps and the partners' payment kits. PayPal's success comes back to the client, the others' reaches it
// through the service.

// --- Orders of the service, as it answered

void AliPhonePay(const ptc::get_alipay_json::response& order);
void WxPhonePay(const ptc::get_wxpay::response& order);
void QQPay(const ptc::getQQpayOrderInfo::response& order);

// --- Kits with settings of their own. The texts are handed on in their order.

namespace java {
inline constexpr char payPal[] = "cn/norva/client/pay/PayPalUtils";
inline constexpr char googlePay[] = "cn/norva/client/pay/GooglePayUutil";
}  // namespace java

inline constexpr java::TextMethod<5> InitPayPal(java::payPal, "init");
inline constexpr java::TextMethod<4> BuyWithPayPal(java::payPal, "BuyWithPaypal");
inline constexpr java::TextMethod<5> initGooglePay(java::googlePay, "initGooglePlay");
inline constexpr java::TextMethod<6> PayGooglePay(java::googlePay, "ToBuyGooglepay");

inline constexpr java::Method<void(std::string, std::string, std::string, float price)> VemuroPay(
    "app/activity/VemuroPayUtils", "VemuroPay");
void InitQuorvanePay(const std::string& key, const std::string& secret);
inline constexpr java::Method<void(std::string, std::string, float price)> QuorvanePay("app/activity/QuorvanePayUtils",
                                                                                       "QuorvanePay");
inline constexpr java::Method<void()> InitKelMoraStudinPay("app/activity/KelMoraStudinPayUtils",
                                                           "KelMoraStudinPayInit");
inline constexpr java::Method<void(std::string, std::string, std::string, std::string, int)> KelMoraStudinPay(
    "app/activity/KelMoraStudinPayUtils", "KelMoraStudinPay");
inline constexpr java::TextMethod<6> InitMeruxPay("app/activity/MeruxPayUtils", "MeruxInit");
