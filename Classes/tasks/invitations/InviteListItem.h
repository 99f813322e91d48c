#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/controls/Tile.h"

class Avatar;
class NameRow;

/// An invited player with the states of their tasks.
class InviteListItem : public Tile {
 public:
  static InviteListItem* create() { return make<InviteListItem>(); }
  bool init() override;
  void setData(const ptc::InviteAccountInfo& account);

 private:
  Avatar* avatar_ = nullptr;
  NameRow* name_ = nullptr;
  std::array<ImageView*, 4> tasks_{};
  Text* action_ = nullptr;
};
