/*
 * Keeps the user's account data in step with the service's records and tells listeners of changes.
 * A record changes just the fields it carries, so a partial one leaves the rest alone. EndSet
 * emits the general event, which update leaves to its caller, while the background has an event of
 * its own.
 */
#include "core/user/MyUser.h"

#include "Android/Im.h"
#include "core/ChatLists.h"
#include "core/NodeTools.h"
#include "core/events/Core.h"
#include "core/text/Figures.h"
#include "core/text/Texts.h"
#include "core/user/MembershipRecord.h"

void MyUser::EndSet() {
  emit(events::MyUser_EventCuscomName);
}

void MyUser::update(const ptc::userinfo& user) {
// TAKE(gender, setGender) becomes: if the record has gender, setGender gets it. Both macros end
// with this method.
#define TAKE(field, setter) \
  if (user.has_##field()) setter(user.get_##field())
#define TAKE_COUNT(field, setter) \
  if (user.has_##field()) setter(countOf(user.get_##field()))
  // An id of 0 or less names no account, so the known one stays.
  if (user.get_id() > 0) setAccountID(user.get_id());
  TAKE(nickname, setNickname);
  TAKE(gender, setGender);
  TAKE(birthday, setBirthday);
  TAKE(motto, setMotto);
  TAKE(avatar, setAvatar);
  TAKE(background_img, setBackgroud);
  TAKE_COUNT(coin, setCoin);
  TAKE_COUNT(gold, setGold);
  TAKE(bind_email, setBindEmail);
  TAKE(bind_phone, setBindPhone);
  TAKE(wechat_unionid, setBindWechat);
  TAKE(wechat_nickname, setWeChatNick);
  TAKE(safe_question, setSafetyQuestion);
  TAKE_COUNT(level, setLevel);
  TAKE_COUNT(exp, setExp);
  TAKE_COUNT(curr_lvl_exp, setCurrentLevelExp);
  TAKE_COUNT(next_lvl_exp, setNextLevelExp);
  takeMemberships(user);
  // Either image is enough, but both are passed on.
  if (user.has_account_title_image() || user.has_account_title_gif_image())
    setTitleImg(GetUserTitleImage(user.get_account_title_image(), user.get_account_title_gif_image()));
  TAKE(forbidden_speak, setChatDisEnable);
  TAKE(forbidden_reason, setBanReason);
  TAKE(faith_icon, setFaithIcon);
  TAKE_COUNT(faith_level, setFaithLevel);
  TAKE_COUNT(faith_exp, setFaithExp);
  TAKE_COUNT(faith_level_exp, setCurrentFaithLevelExp);
  TAKE_COUNT(faith_next_exp, setNextFaithLevelExp);
  TAKE_COUNT(fluxer_level, setFluxerLevel);
  if (user.get_device_info().has_last_login_time()) setLastLoginTime(user.get_device_info().get_last_login_time());
#undef TAKE
#undef TAKE_COUNT
}

void MyUser::Reset() {
  BeginSet();
  // The account goes back to its defaults; the session isn't touched here.
  write(account, UserAccount());
  // Called for its event too, as the write above doesn't emit it.
  setBackgroud("");
  ChatLists::announceFrom(0);
  ChatLists::forgetAccount();
  ImLogout();
  EndSet();
}

std::pair<UserAccount, UserSession> MyUser::known() {
  // Both are copied under one lock, so they belong to the same moment.
  std::lock_guard lock(mutex);
  auto known = std::pair(account, session);
  // Cleared in the copy alone, so two copies don't differ merely by a login time.
  known.first.lastLoginTime = 0;
  return known;
}

void MyUser::setNickname(const std::string& nickname) {
  // Cut at the first NUL, then to 12 units. Without a NUL find gives npos and the whole name is
  // taken.
  write(account.nickname, firstUnits(nickname.substr(0, nickname.find('\0')), 12));
}

void MyUser::setBackgroud(const std::string& url) {
  write(account.background, url);
  // After the write, so that listeners read the new address.
  emit(events::norva_custom_backgroud_action);
}

// Four strings of one type: the compiler won't notice a swapped pair, so mind the order of index
// and file.
void MyUser::setVideoTestUrl(const std::string& h264Index, const std::string& h264File, const std::string& h265Index,
                             const std::string& h265File) {
  setH264Idx(h264Index);
  setH264File(h264File);
  setH265Idx(h265Index);
  setH265File(h265File);
}

void MyUser::setFrameCount(int h264, int h265) {
  setH264FrameCount(h264);
  setH265FrameCount(h265);
}
