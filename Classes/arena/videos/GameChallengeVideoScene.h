/*
 * Declares a card, a grid and a screen for the recorded runs of one stage. The screen creates the
 * grid with its type and stage, and the grid fills its cards from a list that it shares by pointer
 * with the player screen.
 */
#pragma once

#include "core/entries/Video.h"
#include "core/screen/NorvaScene.h"
#include "protocol/WebProtocol1.h"
#include "video/VideoCard.h"
#include "video/VideoCardGrid.h"

class Avatar;
class LabelFadeout;
class NameRow;

/// A run of a stage: who, how fast, which place.
class GameChallengeVideoListItem : public VideoCard {
 public:
  static GameChallengeVideoListItem* create() { return make<GameChallengeVideoListItem>(); }
  bool init() override;
  void setData(const ptc::GameShortVideoEntity& video, int index);

 private:
  Avatar* avatar_ = nullptr;
  ImageView* rank_ = nullptr;
  NameRow* name_ = nullptr;
  LabelFadeout* length_ = nullptr;
  Counts counts_;
};

class GameChallengeVideoGridView : public VideoCardGrid {
 public:
  static GameChallengeVideoGridView* create(const std::string& type, int stage) {
    return make<GameChallengeVideoGridView>(type, stage);
  }
  GameChallengeVideoGridView(std::string type, int stage);
  bool init() override;

 private:
  void getChallengeVideoList(int page);

  const std::string type_;
  const int stage_;
  // The pointer is const but the list is not: pages are added in place, so whoever holds a copy of
  // the pointer sees the same runs.
  const ShortVideos videos_ = std::make_shared<ShortVideos::element_type>();
};

/// The runs that players have recorded of one stage of a game, the best first.
class GameChallengeVideoScene : public NorvaScene {
 public:
  GameChallengeVideoScene(std::string type, int stage, std::string title)
      : type_(std::move(type)), stage_(stage), title_(std::move(title)) {}
  bool init() override;

 private:
  const std::string type_;
  const int stage_;
  const std::string title_;
};
