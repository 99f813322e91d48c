/*
 * Changes the user's record through write() and setters, and announces changes as custom events.
 * Reset() wraps its writes in BeginSet() and EndSet(), and also empties the chat lists, which are
 * statics outside the record.
 */
#include "core/MyUser.h"

#include "Android/Im.h"
#include "core/ChatLists.h"
#include "core/Texts.h"

void MyUser::EndSet() {
  dispatchCustomEvent(EventCuscomName);
}

void MyUser::Reset() {
  BeginSet();
  write(account, UserAccount());
  setBackgroud("");
  ChatLists::s_StartTime = 0;
  ChatLists::ConverstationEntityList.clear();
  ChatLists::ChatMessageList.clear();
  ChatLists::TempChatMessageList.clear();
  ChatLists::ChatMessageMap.clear();
  ChatLists::UserOnlineStatusMap.clear();
  ImLogout();
  // Comes last, so that this event finds the chat lists empty; the one from setBackgroud() above
  // is sent before that.
  EndSet();
}

void MyUser::setNickname(const std::string& nickname) {
  // Without a NUL, find() gives npos and substr() keeps the whole name.
  write(account.nickname, firstUnits(nickname.substr(0, nickname.find('\0')), 12));
}

void MyUser::setBackgroud(const std::string& url) {
  write(account.background, url);
  dispatchCustomEvent("norva_custom_backgroud_action");
}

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
