/*
 * Fills JavaHost's table with lambdas, so that the client's calls into Java get an answer on a
 * desktop. Questions about the device return their value at once, as a Java text or number.
 * Requests that a device answers later post a task to the main thread, which calls one of the
 * client's own native functions and passes the result there. Toasts are posted too, since they
 * change the running scene. The entries have to be set before the client looks a method up,
 * because a lookup that finds nothing fails.
 */
#include "host/DesktopJava.h"

#include <arpa/inet.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <sys/utsname.h>

#include <climits>
#include <cmath>
#include <memory>
#include <random>

#include "base/MainThread.h"
#include "graphics/Image.h"
#include "host/Application.h"
#include "host/FlyingComments.h"
#include "host/View.h"
#include "java/JavaHost.h"
#include "scene/Action.h"
#include "scene/Director.h"
#include "storage/Files.h"
#include "storage/KeyValueStore.h"
#include "widget/Layout.h"
#include "widget/Text.h"

// The client's functions that the Java side reports to. A program without the client has none of them.
extern "C" {
// Weak symbols: without a definition the address is null and the program still links. So each use
// has to test the address before the call.
[[gnu::weak]] void Java_app_activity_Util_SetNetworkState(JNIEnv*, jclass, jint state);
[[gnu::weak]] void Java_app_activity_AppActivity_SavePath(JNIEnv*, jclass, jstring path);
[[gnu::weak]] void Java_app_activity_AppActivity_ShowSpotAdResult(JNIEnv*, jclass, jint result);
[[gnu::weak]] void Java_cn_norva_client_ad_InfoListAd_SetInfoListAdJson(JNIEnv*, jclass, jstring json);
[[gnu::weak]] void Java_cn_norva_client_ad_VideoAd_NoVideoAd(JNIEnv*, jclass);
[[gnu::weak]] void Java_cn_norva_client_ad_AdMobVideo_VideoLoadFaile(JNIEnv*, jclass);
}

namespace engine {

namespace {

constexpr jint wiredNetwork = 1;

/// The same on every start; made on the first.
std::string deviceId(const std::string& key) {
  // The file is shared by all keys, and each key has an id of its own that is made when it is
  // first asked for.
  KeyValueStore store(files::writablePath() + "device.json");
  std::string id = store.getString(key);
  if (!id.empty()) return id;
  std::random_device random;
  // 32 hexadecimal digits. 16 divides the range of the random numbers evenly, so the remainder
  // favours no digit.
  for (int i = 0; i < 32; ++i) id += "0123456789abcdef"[random() % 16];
  store.setString(key, id);
  store.flush();
  return id;
}

// The first IPv4 address that isn't loopback, in dotted form. Empty when the interfaces can't be
// listed or none has such an address.
std::string localAddress() {
  ifaddrs* all = nullptr;
  if (getifaddrs(&all) != 0) return "";
  // The owner frees the whole list on every way out, also on the return from inside the loop.
  const std::unique_ptr<ifaddrs, decltype(&freeifaddrs)> owner(all, freeifaddrs);
  for (const ifaddrs* one = all; one; one = one->ifa_next) {
    // An interface may have no address at all, so the null test has to come before the family is
    // read.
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
  // The name marks the toast within its scene, so a new message replaces the one still showing
  // instead of covering it.
  if (Node* old = root->getChildByName(name)) old->removeFromParent();

  Text* text = Text::create(message, 32);
  // Has to precede the measuring below: a wrapped text is narrower and taller. The panel adds 60
  // and 30 to it, so a text of 400 by 40 gets a panel of 460 by 70 and sits at 230, 35.
  text->setMaxLineWidth(1200);
  const Size size{text->getContentSize().width + 60, text->getContentSize().height + 30};
  text->setPosition(size.width / 2, size.height / 2);
  Layout* toast = Layout::create();
  toast->setBackgroundColor({0, 0, 0, 200});
  toast->setContentSize(size);
  // Hangs the panel by the middle of its top edge, so a message of more lines grows downwards from
  // the fixed height.
  toast->setAnchorPoint(0.5f, 1);
  toast->setPosition(Director::designSize.width / 2, 1060);  // away from the buttons that it speaks of
  // Lets the fade of the panel reach the text, which is its child.
  toast->setCascadeOpacityEnabled(true);
  toast->addChild(text);
  root->addChild(toast, INT_MAX, name);
  // Visible for 2.5 seconds, fading for another 0.5, then gone from the scene without anyone
  // keeping a pointer to it.
  toast->runAction(action::sequence({action::delay(2.5f), action::fadeOut(0.5f), action::removeSelf()}));
}

/// Lets the client hear an answer as a device gives it: later.
template <class... Arguments>
jvalue answer(void (*native)(JNIEnv*, jclass, Arguments...), std::type_identity_t<Arguments>... arguments) {
  // Nothing is posted when the client lacks the function. The arguments are copied into the task,
  // which outlives this call, and their types come from the function pointer alone, so a plain 0
  // passes as a jint.
  if (native) postToMainThread([=] { native(JavaHost::getInstance().env(), nullptr, arguments...); });
  return JavaHost::none();
}

/// The one photo that a desktop's picker has: the sun over a hill. Empty when it can't be written.
std::string pickPhoto() {
  constexpr int side = 512;
  std::vector<uint8_t> pixels;
  for (int y = 0; y < side; ++y)
    for (int x = 0; x < side; ++x) {
      // From 0 to 127 down the picture, so 110 + shade is at most 237 and fits into a byte.
      const auto shade = static_cast<uint8_t>(y / 4);
      // The hill is tested first and so hides the foot of the sun. At x = 290 its edge is near y =
      // 316, while the disc would reach down to 340.
      const Color color = y > 350 + 40 * std::sin(x / 70.0) ? Color{24, 52, 70, 255}
                          : std::hypot(x - 290, y - 250) < 90
                              ? Color{255, 226, 150, 255}
                              : Color{static_cast<uint8_t>(110 + shade), shade, 130, 255};
      pixels.insert(pixels.end(), {color.r, color.g, color.b, color.a});
    }
  const std::string path = files::writablePath() + "photo.png";
  return Image::fromPixels(std::move(pixels), side, side)->savePng(path, false) ? path : "";
}

// Doesn't use answer(), because the text must be made inside the task: a local handle belongs to
// the thread that makes it. The arguments of the call are ignored.
jvalue answerWithPhoto(const JavaHost::Call&) {
  postToMainThread([] {
    if (!Java_app_activity_AppActivity_SavePath) return;
    const auto path = static_cast<jstring>(JavaHost::newString(pickPhoto()).l);
    JNIEnv* env = JavaHost::getInstance().env();
    Java_app_activity_AppActivity_SavePath(env, nullptr, path);
    // The main thread lives on after the task, so without this the handle would stay in its list.
    env->DeleteLocalRef(path);
  });
  return JavaHost::none();
}

}  // namespace

void installDesktopJava() {
  JavaHost& java = JavaHost::getInstance();
  using Call = JavaHost::Call;
  const std::string util = "app/activity/Util", activity = "app/activity/AppActivity", ads = "cn/norva/client/ad/";

  // Zeroed first, so the fields read as empty texts should uname() fail.
  utsname system{};
  uname(&system);
  const std::string machine = std::string(system.sysname) + " " + system.machine;
  // With the system name "Linux" and the machine "x86_64", the model is "Linux x86_64" and the
  // user agent "Norva (Linux x86_64)".
  const std::pair<const char*, std::string> texts[] = {
      {"GetDeviceModel", machine},    {"GetDeviceProduct", "desktop"}, {"getManu", "PC"},
      {"getDisplay", system.release}, {"getHardWare", system.machine}, {"getUserAgent", "Norva (" + machine + ")"},
  };
  // Each lambda keeps its own copy of the text, since the array ends with this function.
  for (const auto& [method, text] : texts)
    java.set(util, method, "()Ljava/lang/String;", [text = text](const Call&) { return JavaHost::newString(text); });
  java.set(util, "GenerateDeviceID", "()Ljava/lang/String;",
           [](const Call&) { return JavaHost::newString(deviceId("id")); });
  java.set(util, "GenerateNewDeviceID", "()Ljava/lang/String;",
           [](const Call&) { return JavaHost::newString(deviceId("new_id")); });
  java.set(util, "getLocalAddressIP", "()Ljava/lang/String;",
           [](const Call&) { return JavaHost::newString(localAddress()); });

  // One answer for both height methods. The cast drops any fraction of a pixel.
  const auto height = [](const Call&) { return JavaHost::number(static_cast<jint>(View::displaySize().height)); };
  java.set(util, "getDisplayWidth", "()I",
           [](const Call&) { return JavaHost::number(static_cast<jint>(View::displaySize().width)); });
  java.set(util, "getDisplayHeight", "()I", height);
  java.set(util, "getDisplayModeHeight", "()I", height);

  java.set(util, "PopToast", "(Ljava/lang/String;)V", [](const Call& call) {
    // Copies the text out of the call, which is gone by the time the task runs.
    postToMainThread([text = call.text(0)] { showToast(text); });
    return JavaHost::none();
  });
  java.set(util, "OpenURL", "(Ljava/lang/String;)V",
           [](const Call& call) { return JavaHost::flag(Application::openURL(call.text(0))); });

  // The signature is part of the table's key, so each overload needs an entry of its own.
  for (const char* signature : {"(Z)V", "(ZZ)V"}) java.set(activity, "SeleteLocationPhoto", signature, answerWithPhoto);

  // Both methods give one report for each call; registering a listener brings no further ones from
  // here.
  const auto network = [](const Call&) { return answer(Java_app_activity_Util_SetNetworkState, wiredNetwork); };
  java.set(util, "RegistNetworkStateListener", "()V", network);
  java.set(activity, "setNetWorkStatus", "()V", network);

  installFlyingComments();

  const auto noSpot = [](const Call&) { return answer(Java_app_activity_AppActivity_ShowSpotAdResult, 0); };
  java.set(activity, "ShowSpotAd", "()V", noSpot);
  java.set(ads + "AdMobSpotAd", "ShowInterstitialAd", "()V", noSpot);
  java.set(ads + "InfoListAd", "GetInfoListAd", "()V", [](const Call&) {
    // The text is made in the task for the same reason as the photo's path. An empty JSON array is
    // a list without adverts.
    postToMainThread([] {
      const auto json = static_cast<jstring>(JavaHost::newString("[]").l);
      JNIEnv* env = JavaHost::getInstance().env();
      if (Java_cn_norva_client_ad_InfoListAd_SetInfoListAdJson)
        Java_cn_norva_client_ad_InfoListAd_SetInfoListAdJson(env, nullptr, json);
      env->DeleteLocalRef(json);
    });
    return JavaHost::none();
  });
  // The two ShowVideoAd methods differ in class, and each reports to its own native function.
  java.set(ads + "VideoAd", "ShowVideoAd", "()V",
           [](const Call&) { return answer(Java_cn_norva_client_ad_VideoAd_NoVideoAd); });
  java.set(ads + "AdMobVideo", "ShowVideoAd", "()V",
           [](const Call&) { return answer(Java_cn_norva_client_ad_AdMobVideo_VideoLoadFaile); });
}

}  // namespace engine
