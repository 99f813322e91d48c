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
  static constexpr java::Method<void(bool, bool)> select(java::activity, "SeleteLocationPhoto");
  photoEvent = event;
  select(false, false);
}

void openWechat(const EventOf<std::string>& event) {
  static constexpr java::Method<void(bool)> login(java::activity, "loginWithWeixin");
  wechatEvent = event;
  login(false);
}

void photoSelected(const std::string& path) {
  postToMainThread([path] { emit(photoEvent, path); });
}

void wechatAuthorised(const std::string& code) {
  postToMainThread([code] { emit(wechatEvent, code); });
}

void JmDNSStart() {
  static constexpr java::Method<void(std::string token, int account)> setInfo(java::util, "JsetPhoneHelperInfo");
  static constexpr java::Method<void()> start(java::util, "JmDNSStart");
  setInfo(UserProfile::getLoginToken(), MyUser::getAccountID());
  start();
}
