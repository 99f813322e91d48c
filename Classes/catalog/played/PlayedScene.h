#pragma once

#include "core/screen/NorvaScene.h"

/// The games that the user has played, day by day, above others that they might like.
class PlayedScene : public NorvaScene {
 public:
  bool init() override;
};

/// Makes the screen known to messages, web pages and the home page. Once, at start-up.
void registerPlayedGames();
