#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/controls/Tile.h"

class Avatar;
class NameRow;

/// A player in a list of friends, with what they are doing.
class FriendChatItem : public Tile {
 public:
  static FriendChatItem* create() { return make<FriendChatItem>(); }
  bool init() override;

  void setData(const ptc::userinfo& user);
  /// For the black list.
  void setGray();

 private:
  void showState();

  ptc::userinfo user_;
  Avatar* avatar_ = nullptr;
  NameRow* name_ = nullptr;
  Text* state_ = nullptr;
};
