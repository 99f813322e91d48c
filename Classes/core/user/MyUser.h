#pragma once

#include <mutex>

#include "core/Base.h"

namespace ptc {
class userinfo;
}

/// What a log-out forgets ...
struct UserAccount {
  int id = -1;
  std::string nickname, birthday, motto, avatar, background, titleImage;
  int gender = 0;
  int coin = 0, gold = 0;
  std::string email, phone, wechat, wechatNickname, safetyQuestion;
  int level = 0, exp = 0, levelExp = 0, nextLevelExp = 0;
  int vipLevel = 0, vipValidTime = 0, svipLevel = 0, svipValidTime = 0;
  bool vipValid = false, svipValid = false;
  std::string lastDevice, lastDeviceModel;
  int lastLoginTime = 0;
  int faithLevel = 0;
  std::string faithIcon;

  bool operator==(const UserAccount&) const = default;
};
/// ... and what the next login overwrites, or the start alone tells.
struct UserSession {
  std::string imLoginSign;
  int chatBanned = 0;
  std::string banReason;
  int faithExp = 0, faithLevelExp = 0, nextFaithLevelExp = 0;
  int fluxerLevel = 0;
  std::string h264Index, h264File, h265Index, h265File;
  int h264Frames = 0, h265Frames = 0;
  int decodeTimeMax = 20;

  bool operator==(const UserSession&) const = default;
};

// A field of the record below with its getter and setter.
#define USER_FIELD(field, getter, setter)            \
  static decltype(field) getter() {                  \
    return read(field);                              \
  }                                                  \
  static void setter(const decltype(field)& value) { \
    write(field, value);                             \
  }

/// The account that is logged in. Written on the main thread between BeginSet and EndSet, read from any thread; nothing
/// of it outlives the process.
class MyUser {
  inline static UserAccount account;
  inline static UserSession session;
  inline static std::mutex mutex;

  template <class T>
  static T read(const T& field) {
    std::lock_guard lock(mutex);
    return field;
  }
  template <class T>
  static void write(T& field, T value) {
    std::lock_guard lock(mutex);
    std::swap(field, value);
  }

 public:
  static void init() {}
  /// Between the two only the values change; EndSet tells the listeners.
  static void BeginSet() {}
  static void EndSet();
  /// Takes over what the service says of the account; what it leaves out stays. Between the two.
  static void update(const ptc::userinfo& user);
  /// Nobody is logged in any more.
  static void Reset();
  /// All of it, to tell later whether something has changed. Without the time of the last login: asking is one.
  static std::pair<UserAccount, UserSession> known();

  USER_FIELD(account.id, getAccountID, setAccountID);  ///< below 1 nobody is logged in
  static std::string getNickname() { return read(account.nickname); }
  static void setNickname(const std::string& nickname);  ///< keeps the first 12 UTF-16 units
  USER_FIELD(account.gender, getGender, setGender);
  USER_FIELD(account.birthday, getBirthday, setBirthday);
  USER_FIELD(account.motto, getMotto, setMotto);
  USER_FIELD(account.avatar, getAvatar, setAvatar);
  static std::string getBackgroud() { return read(account.background); }
  static void setBackgroud(const std::string& url);  ///< tells the screens at once
  USER_FIELD(account.titleImage, getTitleImg, setTitleImg);
  USER_FIELD(account.coin, getCoin, setCoin);
  USER_FIELD(account.gold, getGold, setGold);
  USER_FIELD(account.email, getBindEmail, setBindEmail);
  USER_FIELD(account.phone, getBindPhone, setBindPhone);
  USER_FIELD(account.wechat, getBindWechat, setBindWechat);
  USER_FIELD(account.wechatNickname, getWeChatNick, setWeChatNick);
  USER_FIELD(account.safetyQuestion, getSafetyQuestion, setSafetyQuestion);
  USER_FIELD(account.level, getLevel, setLevel);
  USER_FIELD(account.vipLevel, getVIPLevel, setVIPLevel);
  USER_FIELD(account.vipValidTime, getVIPValidTime, setVIPValidTime);
  USER_FIELD(account.vipValid, getVIPValid, setVIPValid);
  USER_FIELD(account.svipLevel, getSVIPLevel, setSVIPLevel);
  USER_FIELD(account.svipValidTime, getSVIPValidTime, setSVIPValidTime);
  USER_FIELD(account.svipValid, getSVIPValid, setSVIPValid);
  USER_FIELD(account.exp, getExp, setExp);
  USER_FIELD(account.levelExp, getCurrentLevelExp, setCurrentLevelExp);  ///< where the present level began
  USER_FIELD(account.nextLevelExp, getNextLevelExp, setNextLevelExp);
  USER_FIELD(account.lastDevice, getLastLoginDevice, setLastLoginDevice);
  USER_FIELD(account.lastDeviceModel, getLastLoginDeviceModel, setLastLoginDeviceModel);
  USER_FIELD(account.lastLoginTime, getLastLoginTime, setLastLoginTime);
  USER_FIELD(account.faithLevel, getFaithLevel, setFaithLevel);
  USER_FIELD(account.faithIcon, getFaithIcon, setFaithIcon);

  USER_FIELD(session.imLoginSign, getImLoginSign, setImLoginSign);
  USER_FIELD(session.chatBanned, getChatDisEnable, setChatDisEnable);
  USER_FIELD(session.banReason, getBanReason, setBanReason);
  USER_FIELD(session.faithExp, getFaithExp, setFaithExp);
  USER_FIELD(session.faithLevelExp, getCurrentFaithLevelExp, setCurrentFaithLevelExp);
  USER_FIELD(session.nextFaithLevelExp, getNextFaithLevelExp, setNextFaithLevelExp);
  USER_FIELD(session.fluxerLevel, getFluxerLevel, setFluxerLevel);  ///< of the premium streaming mode; 0: none
  // The streams that test the device's decoders.
  USER_FIELD(session.h264Index, getH264Idx, setH264Idx);
  USER_FIELD(session.h264File, getH264File, setH264File);
  USER_FIELD(session.h265Index, getH265Idx, setH265Idx);
  USER_FIELD(session.h265File, getH265File, setH265File);
  static void setVideoTestUrl(const std::string& h264Index, const std::string& h264File, const std::string& h265Index,
                              const std::string& h265File);
  USER_FIELD(session.h264Frames, getH264FrameCount, setH264FrameCount);
  USER_FIELD(session.h265Frames, getH265FrameCount, setH265FrameCount);
  static void setFrameCount(int h264, int h265);
  USER_FIELD(session.decodeTimeMax, getDecodeTimeMax, setDecodeTimeMax);
};

#undef USER_FIELD
