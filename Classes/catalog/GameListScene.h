#pragma once

#include "core/NorvaScene.h"
#include "protocol/WebProtocol2.h"

class GameListGridView;
class TabColumn;

/// All games: the categories on the left, the games of the chosen one beside them.
class GameListScene : public NorvaScene {
 public:
  /// Opens with this category, or with the first.
  explicit GameListScene(int category = -1) : category_(category) {}
  bool init() override;
  void onEnter() override;

 private:
  void GetGameCat();
  void showCategories(const ptc::gamecat_list::response& reply);
  void openCategory(int index, bool entered);
  void goBack();

  const int category_;
  bool loaded_ = false;
  TabColumn* column_ = nullptr;
  std::vector<ptc::gamecat_list::response::gamecat> categories_;
  std::vector<GameListGridView*> grids_;  // by category, made when it is first shown
  GameListGridView* shown_ = nullptr;
};

/// Makes the games known to messages, banners and web pages. Once, at start-up.
void registerGameList();
