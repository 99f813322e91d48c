#pragma once

#include "catalog/played/PlayedCells.h"

class LoadState;

/// The time line of played games and the row of recommendations, each from a request of its own.
class PlayedLayer : public Layer {
 public:
  bool init() override;

 private:
  ListView* addRow(float y, float height);
  void getRecommended();
  void showPlayed(const std::vector<PlayListItemLayout::Game>& games);
  void showRecommended(const std::vector<RecommendGameItemLayout::Game>& games);
  void selectDay(const std::string& day);

  ListView *timeLine_ = nullptr, *recommended_ = nullptr;
  LoadState* emptyHint_ = nullptr;
  bool lacksRecommended_ = false;  // a request for them has failed
  std::map<std::string, PlayListItemLayout*> firstOfDay_;
};
