#pragma once

#include "core/Base.h"
#include "protocol/WebProtocol3.h"

class LoadState;

using SystemMessage = ptc::get_messagelist::response::messagelist::message_entity;

class MessageDetail;
class MessageListItemLayout;

/// What the service tells the user: a page of titles, and one message beside them.
class MessageListLayer : public Layer {
 public:
  bool init() override;

 private:
  void getMessageList(int page);
  void showPage(const ptc::get_messagelist::response::messagelist& list);
  void ReadMessage(MessageListItemLayout* row);

  int page_ = 1, pageCount_ = 1;
  Layout *content_ = nullptr, *rows_ = nullptr;
  LoadState* empty_ = nullptr;
  Text* pageLabel_ = nullptr;
  MessageDetail* detail_ = nullptr;
  MessageListItemLayout* selected_ = nullptr;
};
