/*
 * Carries out the profile edits that dialogs announce as events. hearProfileEdits ties the
 * handlers to the page; a handler checks the input where needed, sends the request and, on
 * success, writes the new value into MyUser and emits or shows that it worked. Both ways of
 * choosing an avatar meet in sendAvatar and avatarTaker, which share one request slot. Nickname
 * and motto go through the general request helpers, with readAnewIfLost as their failure handler.
 */
#include "account/profile/ProfileEdits.h"

#include "Android/Toast.h"
#include "account/AccountRequests.h"
#include "account/profile/UserInfoTextDialogs.h"
#include "account/register/VisitorRegisterTipsDialog.h"
#include "core/Analytics.h"
#include "core/Utils.h"
#include "core/entries/Pay.h"
#include "core/events/Account.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "net/http/HeadFileUpload.h"
#include "protocol/WebProtocol3.h"
#include "ui/UploadEnd.h"
#include "ui/dialog/DialogMessage.h"

namespace {

// The setter has to run between BeginSet and EndSet. It is a plain function pointer, so it fits
// the static setters of MyUser but no lambda with captures.
void store(void (*setter)(const std::string&), const std::string& value) {
  MyUser::BeginSet();
  setter(value);
  MyUser::EndSet();
}

// --- The avatar

constexpr char avatarSlot[] = "avatar";

std::string avatarUrl() {
  // The address already has a query, so callers append further parameters with an ampersand.
  return UserProfile::getWebURL() + "/api.php?m=User&a=set_headimage";
}

HttpText::CompleteFunc avatarTaker(Node* page) {
  // The login token is taken when the request is built, not when the answer arrives, and
  // endOfUpload gets that earlier one. The alive flag is copied because the page may be gone by
  // then.
  return [page, alive = page->aliveFlag(), token = UserProfile::getLoginToken()](int code, const std::string& body) {
    constexpr int avatarChanged = 56;
    loginRequests().stop(avatarSlot);
    ptc::headuploadresult result;
    const ServerFailure failure = endOfUpload(token, code, body, result);
    // Either a transport code or a service result other than 0 counts as failure, and the stored
    // avatar then stays as it was.
    if (failure.code != 0 || failure.ret != 0) {
      readAnewIfLost(failure);
      return toastFailure(failure);
    }
    emit(events::userinfoscene_event_changeheadok);
    const std::string& picture = result.get_headimg_url();
    // When the service names no picture, the whole record is read again in place of storing an
    // empty address.
    picture.empty() ? screens::readOwnRecord(nullptr) : store(MyUser::setAvatar, picture);
    NorvaAnalytics(avatarChanged);
    PopToast(tr("userinfo_change_avatar_success_tips"));
    // The flag must be tested first: only while it is true may the page pointer be used. Storing
    // and the toast above need no page, so they happen even after the user has left it.
    if (*alive && page->isRunning()) inviteVisitor();
  };
}

/// Of two choices the second counts: a device may report its photo twice.
void sendAvatar(Node* page, const RefPtr<Http>& transfer) {
  const auto finish = serverRequest::wait(page, Director::getInstance().getRunningScene());
  const auto end = [transfer, finish] {
    transfer->stop();
    finish();
  };
  // Registered before the transfer starts, because avatarTaker stops this slot as its first act
  // and the entry has to exist by then.
  loginRequests().atEnd(end, avatarSlot);
  transfer->async();
}

void chooseAvatar(Node* page, const OfferedAvatar& avatar) {
  // An address from WeChat takes precedence over an id. With id 7 and no such address the choice
  // is "avatar_id=7".
  const std::string choice =
      avatar.weChatUrl.empty() ? "avatar_id=" + UrlEncode(avatar.id) : "headurl=" + UrlEncode(avatar.weChatUrl);
  const std::string url = avatarUrl() + "&deviceid=" + UserProfile::getDeviceID() +
                          "&logintoken=" + UserProfile::getLoginToken() + "&" + choice;
  sendAvatar(page, HttpGet::create(url, avatarTaker(page), ptc::REQUEST_TIMEOUT).get());
}

void uploadAvatar(Node* page, const std::string& path) {
  // The English client is tested first, so Tibrexo in English sends "en" and only its other
  // clients send "en-4wq".
  const char* language = IsEnglishClient() ? "en" : IsTibrexo() ? "en-4wq" : "zh";
  sendAvatar(page, HeadFileUpload::create(avatarUrl() + "&language=" + language, path, avatarTaker(page)).get());
}

// --- Nickname and motto

void changeNickname(const std::string& name) {
  // A blank or unchanged name is turned away here, before any request is made.
  if (isBlank(name)) return PopToast(tr("userinfo_userinfochangenicknamedialog_nicknameempty"));
  if (name == MyUser::getNickname()) return PopToast(tr("userinfo_changenick_tips"));
  ptc::changenickname request;
  request.set_nick_name(UrlEncode(firstUnits(name, UserInfoChangeNicknameDialog::longest)));
  const auto changed = [name](const auto&) {
    constexpr int nicknameChanged = 57;
    store(MyUser::setNickname, name);
    NorvaAnalytics(nicknameChanged);
    emit(events::userinfoscene_event_changenicknameok);
  };
  askInBackground(loginRequests(), request, changed, readAnewIfLost);
}

void offerVipForNickname(Node* page) {
  offerMembership(page, tr("userinfo_vipchangenicknamenolimit_message"),
                  {tr("userinfo_vipchangenicknamenolimit_buyvip"), [] { screens::openBuyVip(); }});
}

void changeMotto(Node* page, const std::string& motto) {
  ptc::changemotto request;
  request.set_motto(UrlEncode(motto));
  // The motto is captured by value, since the event's string need not last until the reply.
  const auto changed = [motto](const ptc::changemotto::response&) {
    constexpr int mottoChanged = 58;
    PopToast(tr("userinfo_change_motto_success_tips"));
    store(MyUser::setMotto, motto);
    NorvaAnalytics(mottoChanged);
    emit(events::userinfoscene_event_changemottook);
  };
  askServer(page, request, changed, readAnewIfLost);
}

}  // namespace

void hearProfileEdits(Node* page) {
  using namespace events;
  // The first two events bring a picked avatar or the path of a photo. The next two carry the
  // verdict of the profile menu: the nickname dialog opens, or a membership is offered.
  on(page, userinfoscene_event_choosedefaulthead, [page](const OfferedAvatar& avatar) { chooseAvatar(page, avatar); });
  on(page, userinfoscene_event_choosecustomhead, [page](const std::string& path) { uploadAvatar(page, path); });
  on(page, userinfoscene_event_canchangenickname, [page] { make<UserInfoChangeNicknameDialog>(page)->show(); });
  on(page, userinfoscene_event_cantchangenickname, [page] { offerVipForNickname(page); });
  on(page, userinfoscene_event_changenickname, [](const std::string& name) { changeNickname(name); });
  on(page, userinfoscene_event_changemotto, [page](const std::string& motto) { changeMotto(page, motto); });
  // The avatar is not in this list because avatarTaker invites the visitor itself. Gender and
  // birthday are not sent from here; only their success is heard.
  for (const auto& changed : {userinfoscene_event_changenicknameok, userinfoscene_event_changemottook,
                              userinfochangegenderbirthday_event_changeok})
    on(page, changed, [] { inviteVisitor(); });
}
