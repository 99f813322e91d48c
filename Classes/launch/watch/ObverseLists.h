#pragma once

#include "launch/LobbyList.h"
#include "launch/watch/ObverseCells.h"

using ObverseGameListItem = CellRow<ObverseGameItem, 3, 454>;
using ObverseGameCateListItem = CellRow<ObverseGameCateItem, 3, 454>;

/// The running games of a series; on phones with its adverts among them.
class ObverseGameList : public CellRows<ObverseGameListItem> {
 public:
  void updateGames(const std::vector<ObservableGame>& games, bool toTop, AdEntity& adverts);
};

/// Their titles.
class ObverseGameCateList : public CellRows<ObverseGameCateListItem> {
 public:
  void updateGames(const std::vector<ObservableGame>& games, bool toTop);
};
