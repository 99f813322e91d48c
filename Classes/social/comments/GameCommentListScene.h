#pragma once

#include "core/screen/NorvaScene.h"

/// The screen with all comments on a game.
class GameCommentListScene : public NorvaScene {
 public:
  GameCommentListScene(std::string gameName, int game) : gameName_(std::move(gameName)), game_(game) {}
  bool init() override;

 private:
  const std::string gameName_;
  const int game_;
};
