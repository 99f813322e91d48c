#pragma once

#include <map>

#include "core/Screens.h"
#include "protocol/WebProtocol1.h"

/// What the chat has received, for the dialog that shows it. Main thread.
struct ChatLists {
  inline static std::vector<ptc::userinfo> ConverstationEntityList;       ///< the partners, the latest first
  inline static std::vector<ptc::ChatMessageEntity> ChatMessageList;      ///< of the open conversation
  inline static std::vector<ptc::ChatMessageEntity> TempChatMessageList;  ///< the last that arrived, not shown yet
  inline static std::map<int, std::vector<ptc::ChatMessageEntity>> ChatMessageMap;  ///< by partner
  inline static std::map<int, ChatMessageStatus> UserOnlineStatusMap;               ///< by account
  inline static std::map<std::string, ChatMessageStatus> RequestTimeMap;  ///< by the accounts that were asked for
  inline static ptc::NLSType11 _NlsType11;  ///< the last change of a relation, for the friends page
  inline static int64_t s_StartTime = 0;    ///< when the notice of new messages began to count, in seconds

  /// Forgets the conversations and their messages, when an account begins or ends.
  static void clear() {
    ConverstationEntityList.clear();
    ChatMessageList.clear();
    TempChatMessageList.clear();
    ChatMessageMap.clear();
  }
};
