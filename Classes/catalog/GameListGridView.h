#pragma once

#include "protocol/WebProtocol2.h"
#include "ui/PagedGrid.h"

/// The games of one category. What the service said last shows at once, until it has answered anew.
class GameListGridView : public Layer {
 public:
  static constexpr int ownGames = 8;  ///< the category of the games that the user has

  static GameListGridView* create() { return make<GameListGridView>(); }
  bool init() override;
  void onEnter() override;

  /// `tab` is the category's button, left of the grid.
  void GetGameList(int category, bool focusFirst, Button* tab);
  /// Back to the game that had the focus last.
  void SelectLastFocuse() { grid_->focusLast(); }

  /// The user's own games have changed: they are asked for again when they show.
  inline static bool ownGamesOutdated = false;

 private:
  void fill(class GameListItemLayout* item, const ptc::gameentity& game);
  void show(const ptc::get_gamelist::response& reply);
  void open(const ptc::gameentity& game);

  PagedGrid* grid_ = nullptr;
  Button* tab_ = nullptr;
  int category_ = -1;
  std::vector<ptc::gameentity> games_;
};
