/*
 * Buys goods through Google Play in two steps: the service makes an order, then the store's
 * purchase starts with that order's id. The store side also gets the address and the login data
 * for verifying the purchase. As the result may not reach the client by itself, the order is
 * looked up when the user returns.
 */
#include "pay/recharge/GooglePlay.h"

#include "Android/Payments.h"
#include "core/Global.h"
#include "core/Utils.h"
#include "core/events/Core.h"
#include "core/text/Encoding.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "pay/Buy.h"
#include "pay/recharge/Order.h"
#include "pay/recharge/OrderStatus.h"
#include "ui/Listen.h"
#include "ui/WhenShown.h"

namespace {
std::string verificationAddress() {
  return UserProfile::getWebURL() + "/api.php?m=GooglePay&a=verify_payment";
}

std::string language() {
  return IsEnglishClient() ? "en" : "zh";
}
}  // namespace

void setUpGooglePlay(const std::string& pem) {
  initGooglePay(pem, verificationAddress(), UserProfile::getLoginToken(), UserProfile::getDeviceID(), language());
}

void LoadOrderData(const std::string& goodsCode) {
  // A second press while a payment is opening makes no second order.
  if (isPaymentOpening()) return;
  ptc::Get_Order_Data request = partnerOrder();
  request.set_code(UrlEncode(goodsCode));
  Node* screen = topScreen();
  const auto pay = [=](const ptc::Get_Order_Data::response& reply) {
    // Checked only when the reply is there: in a build whose channel name lacks "googleplay", the
    // order is made but no purchase starts.
    if (Global::getChannelName().find("googleplay") == std::string::npos) return;
    const std::string order = reply.get_pay_data().get_pay_config().get_googleplay().get_order_id();
    openingOnce([=] {
      PayGooglePay(goodsCode, order, verificationAddress(), UserProfile::getLoginToken(), UserProfile::getDeviceID(),
                   language());
    })();
    // The lobby's news may be lost, with the store's page above the client or in an outage.
    const auto check = [=] { whenShown(screen, "paid order", [order] { closeIfPaid(order, ""); }); };
    // Both listeners belong to the screen the purchase was started from and end with it. The
    // lookup waits until that screen is shown.
    on(screen->lifetime(), events::GLOBAL_APPLICATION_ENTER_FOREGROUND, check);
    on<I_NlsNotify::kRunningGames>(screen->lifetime(), check);
  };
  askForOrder<hasOrder>(screen, request, pay, FAILURE_PLAIN_TOAST);
}

// The caller has to add the goods, as LoadOrderData does with set_code.
ptc::Get_Order_Data partnerOrder() {
  ptc::Get_Order_Data request;
  request.set_account_id(MyUser::getAccountID());
  request.set_pay_channel(Global::getChannelName());
  request.set_odditional_info(actionScene());
  return request;
}
