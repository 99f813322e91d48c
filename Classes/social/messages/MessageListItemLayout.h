#pragma once

#include "social/messages/MessageListLayer.h"
#include "ui/controls/Tile.h"

/// A system message's title and date, with a dot until it has been read.
class MessageListItemLayout : public Tile {
 public:
  explicit MessageListItemLayout(SystemMessage message) : message(std::move(message)) {}
  bool init() override;
  void setSelect(bool selected);

  const SystemMessage message;

 private:
  void LayoutZoomIn();
  void LayoutZoomOut();
  void showUnread(bool unread);

  ImageView *frame_ = nullptr, *mark_ = nullptr, *dot_ = nullptr;
  Text* title_ = nullptr;
};
