#pragma once

#include "launch/LobbyList.h"
#include "launch/rooms/Rooms.h"
#include "ui/controls/Tile.h"

class AnyImageView;
class LabelFadeout;

/// A room in the list: its game, its seats and its region. A click joins it.
class RoomItem : public LongListItem<Tile> {
 public:
  static constexpr Size size{840, 195};
  bool init() override;
  void Reset(const LobbyRoom& room);
  bool shows(const LobbyRoom& room) const { return room.roomId == room_.roomId; }

 private:
  void build(Node* content) override;
  void fill() override;
  void showQuality();

  LobbyRoom room_;
  AnyImageView* picture_ = nullptr;
  Text *name_ = nullptr, *region_ = nullptr, *time_ = nullptr;
  LabelFadeout* game_ = nullptr;
  ImageView *lock_ = nullptr, *full_ = nullptr, *quality_ = nullptr;
  Node* seats_ = nullptr;
};

using RoomListItem = CellRow<RoomItem, 2, 900>;
