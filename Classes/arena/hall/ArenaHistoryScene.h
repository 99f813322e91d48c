/*
 * Declares the screen of past fights and its row. The scene keeps the fights; a row keeps just the
 * opponent's id and puts the rest into its views.
 */
#pragma once

#include "core/screen/NorvaScene.h"
#include "protocol/WebProtocol6.h"
#include "ui/controls/Tile.h"

class Avatar;
class LoadState;
class NameRow;
class PagedGrid;

using FightHistoryEntity = ptc::GetArenaHistory::response::FightHistoryEntity;

/// One fight. A click slides in the way to the opponent's page.
class ArenaHistoryItemLayout : public Tile {
 public:
  static ArenaHistoryItemLayout* create() { return make<ArenaHistoryItemLayout>(); }
  bool init() override;
  void setData(const FightHistoryEntity& fight, bool isLast);

 private:
  class Popup;

  int opponent_ = 0;
  ImageView* result_ = nullptr;
  Avatar* avatar_ = nullptr;
  NameRow* name_ = nullptr;
  Text *theirScore_ = nullptr, *ownScore_ = nullptr, *date_ = nullptr;
  ImageView* separator_ = nullptr;
};

/// The user's past fights in one arena.
class ArenaHistoryScene : public NorvaScene {
 public:
  // The arena comes before the game; both are plain ints, so swapped arguments would still
  // compile.
  ArenaHistoryScene(int arena, int game) : arena_(arena), game_(game) {}
  bool init() override;

 private:
  void getData();

  const int arena_, game_;
  // Rows are filled from references into this list, so replace it together with a reload.
  std::vector<FightHistoryEntity> fights_;
  Node *titles_ = nullptr, *panel_ = nullptr;
  LoadState* emptyHint_ = nullptr;
  PagedGrid* table_ = nullptr;
};
