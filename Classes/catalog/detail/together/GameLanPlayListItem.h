#pragma once

#include "protocol/WebProtocol8.h"
#include "ui/controls/Tile.h"

class Avatar;
class NameRow;

/// A player who can be invited, with their region and what they do.
class GameLanPlayListItem : public Tile {
 public:
  using Account = ptc::GetLanGameAccountList::response::Data::InviteUserInfo;
  static constexpr float regionX = 827, statusX = 1155;

  static GameLanPlayListItem* create() { return make<GameLanPlayListItem>(); }
  bool init() override;

  void setData(const Account& account, bool isLast);

 private:
  void showStatus();

  int account_ = -1;
  Avatar* avatar_ = nullptr;
  NameRow* name_ = nullptr;
  Text *region_ = nullptr, *status_ = nullptr;
  Node* rule_ = nullptr;
};
