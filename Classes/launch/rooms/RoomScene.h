#pragma once

#include "core/Screens.h"
#include "core/screen/NorvaScene.h"
#include "launch/rooms/RoomItem.h"

/// The rooms of a region and a game; 0 stands for all.
class RoomLayer : public Layer {
 public:
  RoomLayer(int region, int game) : region_(region), game_(game) {}
  bool init() override;
  void onEnter() override;

 private:
  void show(const DiriziDara::NlsRoomList& answer);

  const int region_, game_;
  bool entered_ = false, focusFirst_ = true;
  LobbyRefresh* refresh_ = nullptr;
  CellRows<RoomListItem>* list_ = nullptr;
  Node* nothing_ = nullptr;
};

class RoomScene : public NorvaScene, public ScreenOfKind {
 public:
  /// Of several regions only the first counts.
  explicit RoomScene(const std::vector<int>& regions = {}, int game = -1)
      : ScreenOfKind(ScreenKind::rooms), region_(regions.empty() ? 0 : regions.front()), game_(std::max(game, 0)) {}
  bool init() override;

 private:
  const int region_, game_;
};
