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
  };

  void takeBatch();
  void PushQueue();
  /// What waits, and what shows.
  void forgetAll();

  int openChats_ = 0;
  std::vector<QueueItem> pending_;  // until their senders' records are there
  std::deque<QueueItem> queue_;
};

/// What the notice says of a message.
std::string previewOf(const ptc::ChatMessageEntity& message);
