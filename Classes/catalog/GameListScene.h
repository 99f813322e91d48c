#pragma once

#include "core/NorvaScene.h"

/// The screen of all games, by category.
class GameListScene : public NorvaScene {
 public:
  /// -1: begins with the first category.
  explicit GameListScene(int category = -1) : category_(category) {}
  bool init() override;

 private:
  const int category_;
};

/// Makes the screen known to messages, web pages and the home page. Once, at start-up.
void registerGameList();
