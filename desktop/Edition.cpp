/*
 * Tells the client which edition it runs in and answers the payment and WeChat calls that such an
 * edition's Java side would take. Construction names the channel, describes the device and fills
 * the Java table; destruction repeats the first two with plain values and takes the handlers out.
 * A payment shows a toast, waits, and then settles the order either through the client or straight
 * in the service's state.
 */
#include "desktop/Edition.h"

#include "Android/Payments.h"
#include "Android/Toast.h"
#include "app_activity_AppActivity.h"
#include "cn_norva_client_pay_PayPalUtils.h"
#include "cn_norva_client_wxapi_WXEntryActivity.h"
#include "core/Global.h"
#include "core/text/ResourceXml.h"
#include "demo/WebService.h"
#include "demo/world/Orders.h"
#include "desktop/TellClient.h"

namespace {

// --- Before the start

void nameChannel(const std::string& channel) {
  // Only googleplay counts as international; any other channel clears the setting, also one left
  // by an earlier kit.
  Global::setBuildSetting("InternationalChannel", channel == "googleplay" ? channel : "");
  // Has to come before the read, which looks for version.xml below res. If it can't be read, an
  // empty tree gives code 0 and empty texts.
  files::addSearchPath("res");
  const auto build = readResourceXml("version/version.xml").value_or(boost::property_tree::ptree());
  tellClient(Java_app_activity_AppActivity_ConfigVersionInfo, build.get("versioncode", 0),
             JavaText(build.get("versionname", "")), JavaText(channel), JavaText(build.get("buildtime", "")));
}

void describeDevice(const Edition& edition) {
  // -1 stands for no partner; the account's name and id are then sent empty.
  const bool ofPartner = edition.game != -1;
  tellClient(Java_app_activity_AppActivity_HasCamera, edition.phone);
  tellClient(Java_app_activity_AppActivity_StartSingleGame, edition.game, JavaText(ofPartner ? "合作方玩家" : ""),
             JavaText(ofPartner ? "partner-1" : ""));
}

// --- Payment

struct PaymentKit {
  const char *owner, *method;
  std::string_view types;  ///< as in a signature, but S for a text
  int orderAt;             ///< the argument that names the order
};

// Positions count from 0 and include the numbers: in SSISSSSSS, 3 is the text right after the I.
constexpr PaymentKit paymentKits[] = {
    {java::activity, "AliPay", "SSISSSSSS", 3},
    {java::activity, "WeiXinPay", "SSSSSSS", 4},
    {java::activity, "QQPay", "SSSSSSS", 2},
    {java::payPal, "BuyWithPaypal", "SSSS", 3},
    {java::googlePay, "ToBuyGooglepay", "SSSSSS", 1},
    {"app/activity/VemuroPayUtils", "VemuroPay", "SSSF", 2},
    {"app/activity/QuorvanePayUtils", "QuorvanePay", "SSF", 1},
    {"app/activity/KelMoraStudinPayUtils", "KelMoraStudinPay", "SSSSI", 1},
    {"app/activity/MeruxPayUtils", "MeruxInit", "SSSSSS", 5},
};

// For example, SSF becomes (Ljava/lang/String;Ljava/lang/String;F)V.
std::string signatureOf(const PaymentKit& kit) {
  std::string signature = "(";
  for (const char type : kit.types) signature += type == 'S' ? "Ljava/lang/String;" : std::string(1, type);
  return signature + ")V";
}

void pay(const PaymentKit& kit, const std::string& order, demo::WebService& web) {
  constexpr float seconds = 3;  // to read the order's page
  // Runs after the call has ended, so the order is copied; the kit lies in the static table, and
  // the service has to outlive the wait.
  const auto finish = [&kit, order, &web] {
    // PayPal alone tells the client, which has the service check it. The others tell the service.
    if (kit.owner == java::payPal)
      tellClient(Java_cn_norva_client_pay_PayPalUtils_PayPalSdkPaySuccessCallback, JavaText("PAY-" + order),
                 JavaText(order));
    else
      web.withState([&](demo::State& state) { demo::pay(order, state); });
  };
  PopToast("演示付款，不会扣费");
  Director::getInstance().getRunningScene()->runAction(
      action::sequence({action::delay(seconds), action::call(finish)}));
}

// --- WeChat

constexpr char weChatLogin[] = "loginWithWeixin";

/// The call doesn't say whether it is for a login or a binding. The client hears the one that it waits for.
jvalue authorise(const JavaHost::Call&) {
  tellClient(Java_cn_norva_client_wxapi_WXEntryActivity_wechatAppLoginCallback, JavaText("demo-code"));
  tellClient(Java_cn_norva_client_wxapi_WXEntryActivity_wechatCallback, JavaText("demo-code"));
  return JavaHost::none();
}

}  // namespace

EditionKit::EditionKit(const Edition& edition, demo::WebService& web) {
  nameChannel(edition.channel);
  describeDevice(edition);
  JavaHost& java = JavaHost::getInstance();
  for (const PaymentKit& kit : paymentKits)
    java.set(kit.owner, kit.method, signatureOf(kit), [&kit, &web](const JavaHost::Call& call) {
      pay(kit, call.text(kit.orderAt), web);
      return JavaHost::none();
    });
  if (edition.phone) java.set(java::activity, weChatLogin, "(Z)V", authorise);
}

EditionKit::~EditionKit() {
  nameChannel("");
  describeDevice({});
  // The handlers hold a reference to the web service, so they must not stay in the table after it
  // has gone.
  for (const PaymentKit& kit : paymentKits) JavaHost::getInstance().remove(kit.owner, kit.method);
  JavaHost::getInstance().remove(java::activity, weChatLogin);
}
