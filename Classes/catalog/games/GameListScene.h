#pragma once

#include "core/screen/NorvaScene.h"

class GameListLayer;

/// The screen of all games, by category. There is one at most.
class GameListScene : public NorvaScene {
 public:
  /// -1: begins with the first category.
  explicit GameListScene(int category = -1) : category_(category) {}
  bool init() override;
  /// Shows this category, on the screen that is there already or on a new one. -1 leaves the former as it is.
  static void open(int category);

 private:
  const int category_;
  GameListLayer* layer_ = nullptr;
};

/// Makes the screen known to messages, web pages and the home page. Once, at start-up.
void registerGameList();
