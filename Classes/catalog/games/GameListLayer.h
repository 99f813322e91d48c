#pragma once

#include <map>
#include <optional>

#include "core/Base.h"
#include "protocol/WebProtocol2.h"

class GameListGridView;
class TabColumn;

/// All games: the categories on the left, the games of one on the right. Each category keeps its list while others
/// show.
class GameListLayer : public Layer {
 public:
  /// By category: false when its list has changed, as by a purchase, and is to be asked for again.
  inline static std::map<int, bool> _DataMap;

  static GameListLayer* create(int category = -1) { return make<GameListLayer>(category); }
  /// -1: begins with the first category.
  explicit GameListLayer(int category = -1) : category_(category) {}
  bool init() override;
  void onEnter() override;

  /// Shows the categories of last time, and asks for them anew.
  void GetGameCat();
  /// Nothing when this category shows already, or there is none such.
  void GetGameList(int category, bool focusIntoGrid);
  /// Opens it when the screen enters next.
  void setCategory(int category) { asked_ = category; }
  /// From the games to their category. False when the focus isn't there.
  bool takeFocusBack();

 private:
  void showCategories(const std::string& body);
  void guardCategories();
  void focusCategory(int index);
  void openCategory();
  void showGames(int index, bool focusIntoGrid);
  int indexOf(int category) const;
  void updateArrows();

  std::vector<ptc::gamecat_list::response::gamecat> categories_;
  std::string shownBody_;
  bool loaded_ = false;
  int category_;  ///< the shown one, or the one to begin with
  std::optional<int> asked_;
  Button* search_ = nullptr;
  TabColumn* column_ = nullptr;
  ImageView* upArrow_ = nullptr;
  ImageView* downArrow_ = nullptr;
  std::map<int, GameListGridView*> grids_;  // by category
  GameListGridView* grid_ = nullptr;        // the one on show
};
