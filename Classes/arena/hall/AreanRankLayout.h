#pragma once

#include "arena/PagedList.h"
#include "protocol/WebProtocol6.h"
#include "ui/controls/Tile.h"

using ArenaRankEntity = ptc::GetArenaRankList::response::ArenaRankData::ArenaRankEntity;

/// An empty plate until it gets its player, once.
class ArenaRankItem : public Tile {
 public:
  static ArenaRankItem* create() { return make<ArenaRankItem>(); }
  bool init() override;
  /// The best has index 0.
  void setData(int index, const ArenaRankEntity& player);
};

/// The arena's second page.
class AreanRankLayout : public PagedList {
 public:
  /// The screen's tabs from the left, which are the rows' neighbours.
  using Tabs = std::array<Button*, 3>;
  static AreanRankLayout* create(const ptc::gameentity& game, const Tabs& tabs) {
    return make<AreanRankLayout>(game, tabs);
  }
  AreanRankLayout(const ptc::gameentity& game, const Tabs& tabs)
      : PagedList(20), game_(game.get_game_id()), arena_(game.get_fight_game_id()), tabs_(tabs) {}
  bool init() override;

  /// The next page.
  void getRankData();

 private:
  void setData(const std::vector<ArenaRankEntity>& players);

  const int game_, arena_;
  const Tabs tabs_;
  int filled_ = 0;
};
