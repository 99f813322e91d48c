/*
 * Registers handlers in the Java table for what the client asks of its device, and supplies the
 * answers from the system, the display or fixed texts. Getters return their value in the call
 * itself. Where Java would report back, the handler returns nothing and posts the native call to
 * the main thread, so the client hears it after its own call has returned. Toasts are posted the
 * same way and drawn on the running scene.
 */
#include "desktop/DesktopJava.h"

#include <arpa/inet.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <sys/utsname.h>

#include <climits>
#include <cmath>
#include <memory>
#include <random>

#include "Android/Advertisements.h"
#include "app_activity_AppActivity.h"
#include "app_activity_Util.h"
#include "cn_norva_client_ad_AdMobVideo.h"
#include "cn_norva_client_ad_InfoListAd.h"
#include "cn_norva_client_ad_VideoAd.h"
#include "desktop/FlyingComments.h"
#include "desktop/TellClient.h"
#include "host/Application.h"
#include "host/View.h"

namespace {

constexpr jint wiredNetwork = 1;

/// The same on every start; made on the first.
std::string deviceId(const std::string& key) {
  // Each key has an id of its own, 32 hexadecimal digits drawn separately for "id" and for
  // "new_id".
  KeyValueStore store(files::writablePath() + "device.json");
  std::string id = store.getString(key);
  if (!id.empty()) return id;
  std::random_device random;
  for (int i = 0; i < 32; ++i) id += "0123456789abcdef"[random() % 16];
  store.setString(key, id);
  store.flush();
  return id;
}

// The first IPv4 address of an interface that isn't loopback, or an empty text if there is none or
// the list can't be had.
std::string localAddress() {
  ifaddrs* all = nullptr;
  if (getifaddrs(&all) != 0) return "";
  // Frees the list on each way out, also the return from within the loop.
  const std::unique_ptr<ifaddrs, decltype(&freeifaddrs)> owner(all, freeifaddrs);
  for (const ifaddrs* one = all; one; one = one->ifa_next) {
    // An interface may come without an address, so the pointer is tested before the family, and
    // the family before the cast below.
    if (!one->ifa_addr || one->ifa_addr->sa_family != AF_INET || one->ifa_flags & IFF_LOOPBACK) continue;
    char text[INET_ADDRSTRLEN] = "";
    inet_ntop(AF_INET, &reinterpret_cast<const sockaddr_in*>(one->ifa_addr)->sin_addr, text, sizeof text);
    return text;
  }
  return "";
}

void showToast(const std::string& message) {
  Node* root = Director::getInstance().getRunningScene();
  if (!root) return;
  const std::string name = "NORVA_TOAST";
  // One toast at a time: a new one replaces the old instead of covering it.
  if (Node* old = root->getChildByName(name)) old->removeFromParent();

  Text* text = Text::create(message, 32);
  text->setMaxLineWidth(1200);
  // Leaves 30 at the sides and 15 above and below: a text of 400 by 40 gets a box of 460 by 70
  // with its centre at 230, 35.
  const Size size{text->getContentSize().width + 60, text->getContentSize().height + 30};
  text->setPosition(size.width / 2, size.height / 2);
  Layout* toast = Layout::create();
  toast->setBackgroundColor({0, 0, 0, 200});
  toast->setContentSize(size);
  toast->setAnchorPoint(0.5f, 1);
  toast->setPosition(Director::designSize.width / 2, 1060);  // away from the buttons that it speaks of
  // Without this the fade would reach only the background and leave the text.
  toast->setCascadeOpacityEnabled(true);
  toast->addChild(text);
  root->addChild(toast, INT_MAX, name);
  toast->runAction(action::sequence({action::delay(2.5f), action::fadeOut(0.5f), action::removeSelf()}));
}

/// Lets the client hear an answer as a device gives it: later.
template <class... Arguments>
jvalue answer(void (*native)(JNIEnv*, jclass, Arguments...), std::type_identity_t<Arguments>... arguments) {
  // The types come from the native function alone, since type_identity_t keeps the arguments out
  // of the deduction; a plain 0 then converts to what the function takes.
  postToMainThread([=] { tellClient(native, arguments...); });
  return JavaHost::none();
}

/// The one photo that a desktop's picker has: the sun over a hill. Empty when it can't be written.
std::string pickPhoto() {
  constexpr int side = 512;
  std::vector<uint8_t> pixels;
  for (int y = 0; y < side; ++y)
    for (int x = 0; x < side; ++x) {
      // Runs from 0 at the top to 127 in the last row, so that 110 + shade is at most 237 and fits
      // a byte.
      const auto shade = static_cast<uint8_t>(y / 4);
      // The hill is tested before the sun and so hides its lower edge: at x = 290 the hill begins
      // near y = 316, while the sun would reach 340.
      const Color color = y > 350 + 40 * std::sin(x / 70.0) ? Color{24, 52, 70, 255}
                          : std::hypot(x - 290, y - 250) < 90
                              ? Color{255, 226, 150, 255}
                              : Color{static_cast<uint8_t>(110 + shade), shade, 130, 255};
      pixels.insert(pixels.end(), {color.r, color.g, color.b, color.a});
    }
  const std::string path = files::writablePath() + "photo.png";
  return Image::fromPixels(std::move(pixels), side, side)->savePng(path, false) ? path : "";
}

jvalue answerWithPhoto(const JavaHost::Call&) {
  postToMainThread([] { tellClient(Java_app_activity_AppActivity_SavePath, JavaText(pickPhoto())); });
  return JavaHost::none();
}

}  // namespace

void installDesktopJava() {
  JavaHost& host = JavaHost::getInstance();
  using Call = JavaHost::Call;

  // Zeroed, so that the texts are empty rather than random if uname fails.
  utsname system{};
  uname(&system);
  const std::string machine = std::string(system.sysname) + " " + system.machine;
  const std::pair<const char*, std::string> texts[] = {
      {"GetDeviceModel", machine},    {"GetDeviceProduct", "desktop"}, {"getManu", "PC"},
      {"getDisplay", system.release}, {"getHardWare", system.machine}, {"getUserAgent", "Norva (" + machine + ")"},
  };
  for (const auto& [method, text] : texts)
    host.set(java::util, method, "()Ljava/lang/String;",
             [text = text](const Call&) { return JavaHost::newString(text); });
  host.set(java::util, "GenerateDeviceID", "()Ljava/lang/String;",
           [](const Call&) { return JavaHost::newString(deviceId("id")); });
  host.set(java::util, "GenerateNewDeviceID", "()Ljava/lang/String;",
           [](const Call&) { return JavaHost::newString(deviceId("new_id")); });
  host.set(java::util, "getLocalAddressIP", "()Ljava/lang/String;",
           [](const Call&) { return JavaHost::newString(localAddress()); });

  const auto height = [](const Call&) { return JavaHost::number(static_cast<jint>(View::displaySize().height)); };
  host.set(java::util, "getDisplayWidth", "()I",
           [](const Call&) { return JavaHost::number(static_cast<jint>(View::displaySize().width)); });
  host.set(java::util, "getDisplayHeight", "()I", height);
  host.set(java::util, "getDisplayModeHeight", "()I", height);

  host.set(java::util, "PopToast", "(Ljava/lang/String;)V", [](const Call& call) {
    // The text is copied out first, because the call is over when the toast is shown.
    postToMainThread([text = call.text(0)] { showToast(text); });
    return JavaHost::none();
  });
  const auto openInBrowser = [](const Call& call) { return JavaHost::flag(Application::openURL(call.text(0))); };
  host.set(java::util, "OpenURL", "(Ljava/lang/String;)V", openInBrowser);
  host.set(java::activity, "NativeDownFunction", "(Ljava/lang/String;)V", openInBrowser);
  const auto isMissing = [](const Call&) {
    postToMainThread([] { showToast("桌面版没有这项功能"); });
    return JavaHost::none();
  };
  host.set(java::util, "OpenTaoBao", "()V", isMissing);
  host.set(java::activity, "ShowYouMiAd", "()V", isMissing);
  host.set(java::activity, "installLocationApk", "(Ljava/lang/String;)V", isMissing);

  for (const char* signature : {"(Z)V", "(ZZ)V"})
    host.set(java::activity, "SeleteLocationPhoto", signature, answerWithPhoto);

  // Each call is answered once with the wired network; later changes aren't reported.
  const auto network = [](const Call&) { return answer(Java_app_activity_Util_SetNetworkState, wiredNetwork); };
  host.set(java::util, "RegistNetworkStateListener", "()V", network);
  host.set(java::activity, "setNetWorkStatus", "()V", network);

  installFlyingComments();

  const auto noSpot = [](const Call&) { return answer(Java_app_activity_AppActivity_ShowSpotAdResult, 0); };
  host.set(java::activity, "ShowSpotAd", "()V", noSpot);
  host.set(java::adMobSpot, "ShowInterstitialAd", "()V", noSpot);
  host.set(java::infoList, "GetInfoListAd", "()V", [](const Call&) {
    postToMainThread([] { tellClient(Java_cn_norva_client_ad_InfoListAd_SetInfoListAdJson, JavaText("[]")); });
    return JavaHost::none();
  });
  host.set(java::videoAd, "ShowVideoAd", "()V", [](const Call&) {
    postToMainThread([] { showToast("桌面版没有广告"); });  // for some of these videos the client has no word
    return answer(Java_cn_norva_client_ad_VideoAd_NoVideoAd);
  });
  // Unlike the one above, this shows no toast: the failure callback is its whole answer.
  host.set(java::adMobVideo, "ShowVideoAd", "()V",
           [](const Call&) { return answer(Java_cn_norva_client_ad_AdMobVideo_VideoLoadFaile); });
}
