#pragma once

#include "social/messages/MessageListLayer.h"

class AnyImageView;
class ScrollingText;

/// A system message in full: a text or a picture, and the button of its action. Tells the service that it was read.
class MessageDetail : public Layout {
 public:
  bool init() override;
  void show(const SystemMessage& message);

 private:
  Text *title_ = nullptr, *sender_ = nullptr, *time_ = nullptr;
  ScrollingText* text_ = nullptr;
  AnyImageView* picture_ = nullptr;
  Button* action_ = nullptr;
};
