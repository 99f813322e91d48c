/*
 * Asks the Java side for a picture or a WeChat login and brings the answer back to the asker's
 * event. Each request stores its event before it calls Java; the answer arrives later and is
 * posted to the main thread. The picture requests share one stored event, so a newer one replaces
 * an older one.
 */
#include "Android/Apps.h"

#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"

namespace {

EventOf<std::string> photoEvent{""}, wechatEvent{""};

constexpr java::Method<void(bool head)> selectPhoto(java::activity, "SeleteLocationPhoto");

}  // namespace

void selectCustomHead(const EventOf<std::string>& event) {
  photoEvent = event;
  selectPhoto(true);
}

void selectCustomBackGroud(const EventOf<std::string>& event) {
  photoEvent = event;
  selectPhoto(false);
}

void SelectFeedBackPic(const EventOf<std::string>& event) {
  // Two flags make another JNI signature than one, so this looks for a different Java overload
  // than selectPhoto does.
  static constexpr java::Method<void(bool, bool)> select(java::activity, "SeleteLocationPhoto");
  photoEvent = event;
  select(false, false);
}

void openWechat(const EventOf<std::string>& event) {
  static constexpr java::Method<void(bool)> login(java::activity, "loginWithWeixin");
  wechatEvent = event;
  login(false);
}

/// An empty answer comes from a user who has changed their mind.
static void tell(const EventOf<std::string>& whoeverAsked, const std::string& answer) {
  if (answer.empty()) return;
  // The reference outlives the wait because both callers pass an event of namespace scope; the
  // answer is copied.
  postToMainThread([&whoeverAsked, answer] { emit(whoeverAsked, answer); });
}

void photoSelected(const std::string& path) {
  tell(photoEvent, path);
}

void wechatAuthorised(const std::string& code) {
  tell(wechatEvent, code);
}

void JmDNSStart() {
  static constexpr java::Method<void(std::string token, int account)> setInfo(java::util, "JsetPhoneHelperInfo");
  static constexpr java::Method<void()> start(java::util, "JmDNSStart");
  // The start carries no data itself, so token and account go over before it.
  setInfo(UserProfile::getLoginToken(), MyUser::getAccountID());
  start();
}
