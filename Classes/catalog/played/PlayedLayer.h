#pragma once

#include "catalog/played/TimeLine.h"

class LoadState;

/// The time line of played games and the row of recommendations, each from a request of its own.
class PlayedLayer : public Layer {
 public:
  bool init() override;

 private:
  void getRecommended();
  void showRecommended(const std::vector<RecommendGameItemLayout::Game>& games);

  TimeLine* timeLine_ = nullptr;
  ListView* recommended_ = nullptr;
  LoadState* emptyHint_ = nullptr;
  bool lacksRecommended_ = false;  // a request for them has failed
};
