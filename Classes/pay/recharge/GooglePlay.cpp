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
  if (isPaymentOpening()) return;
  ptc::Get_Order_Data request = partnerOrder();
  request.set_code(UrlEncode(goodsCode));
  const auto pay = [goodsCode](const ptc::Get_Order_Data::response& reply) {
    if (Global::getChannelName().find("googleplay") == std::string::npos) return;
    const std::string order = reply.get_pay_data().get_pay_config().get_googleplay().get_order_id();
    openingOnce([=] {
      PayGooglePay(goodsCode, order, verificationAddress(), UserProfile::getLoginToken(), UserProfile::getDeviceID(),
                   language());
    })();
    // The store's page lies above the client, which may miss the lobby's news meanwhile.
    Node* screen = topScreen();
    on(screen->lifetime(), events::GLOBAL_APPLICATION_ENTER_FOREGROUND,
       [=] { whenShown(screen, "paid order", [order] { closeIfPaid(order, ""); }); });
  };
  askForOrder<hasOrder>(Director::getInstance().getRunningScene(), request, pay, FAILURE_TOAST);
}

ptc::Get_Order_Data partnerOrder() {
  ptc::Get_Order_Data request;
  request.set_account_id(MyUser::getAccountID());
  request.set_pay_channel(Global::getChannelName());
  request.set_odditional_info(actionScene());
  return request;
}
