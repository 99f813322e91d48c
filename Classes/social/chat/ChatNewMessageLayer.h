#pragma once

#include <deque>

#include "core/Base.h"
#include "protocol/WebProtocol1.h"

/// Lies above all screens and tells of messages that arrive while the chat is closed.
class ChatNewMessageLayer : public Layout {
 public:
  static ChatNewMessageLayer* create() { return make<ChatNewMessageLayer>(); }
  bool init() override;
  void onEnter() override;
  void update(float seconds) override;

 private:
  struct QueueItem {
    int sender;
    std::string preview;
    bool hasRecord;  ///< the sender's; at least it was asked for
  };

  void takeBatch();
  /// Those of whose senders all is known, if the user wants to hear of them.
  void PushQueue();
  /// What waits, and what shows.
  void forgetAll();

  int openChats_ = 0;
  std::vector<QueueItem> pending_;  // until their senders' records and relations are there
  std::deque<QueueItem> queue_;
};

/// What the notice says of a message.
std::string previewOf(const ptc::ChatMessageEntity& message);
