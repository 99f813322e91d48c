// What the messaging kit hands over, through the intake into the store.

#include <cstdlib>

#include "core/ChatLists.h"
#include "core/screen/ChatIntake.h"
#include "social/chat/ChatNewMessageLayer.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  FLAGS_minloglevel = google::GLOG_FATAL;
  const std::string json(reinterpret_cast<const char*>(data), size);
  ChatLists::forgetAccount();
  ImChatMessageByJson(json);
  size_t filed = 0;
  for (const auto& [partner, messages] : ChatLists::ChatMessageMap) {
    if (partner < 1) std::abort();
    filed += messages.size();
  }
  if (filed > ChatLists::TempChatMessageList.size()) std::abort();  // of long conversations the end stays
  for (const auto& message : ChatLists::TempChatMessageList) previewOf(message);
  ImChaConverstationAndHistoryJsonV2(json, json, false);
  ImChatMessageByJson(json);
  return 0;
}
