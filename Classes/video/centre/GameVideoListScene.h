#pragma once

#include "core/Screens.h"
#include "core/screen/NorvaScene.h"

class GameVideoListGridView;
class TabColumn;

/// The categories in a column, and the grid of the one that is open. A grid is made when it is first shown, and kept.
class GameVideoListLayer : public Layer {
 public:
  static GameVideoListLayer* create(const std::string& firstType) { return make<GameVideoListLayer>(firstType); }
  explicit GameVideoListLayer(std::string firstType) : firstType_(std::move(firstType)) {}
  bool init() override;
  void onEnter() override;

  /// From the grid to its category; false when the focus isn't in a grid.
  bool takeFocusBack();

 private:
  struct Category {
    std::string type;
    GameVideoListGridView* grid = nullptr;
  };
  void getCategories();
  void SelectCat(int index, bool entered);

  const std::string firstType_;
  std::vector<Category> categories_;
  TabColumn* column_ = nullptr;
  bool asked_ = false;
};

/// The video centre.
class GameVideoListScene : public NorvaScene, public ScreenOfKind {
 public:
  explicit GameVideoListScene(std::string categoryType = "")
      : ScreenOfKind(ScreenKind::video), categoryType_(std::move(categoryType)) {}
  bool init() override;

 private:
  const std::string categoryType_;
};
