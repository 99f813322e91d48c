#pragma once

#include "lobby/speed/SpeedTestDialog.h"

/// Tests all the regions that it is given, and then offers the best of them.
class SpeedAllTestDialog : public SpeedTestDialog {
 public:
  /// The game is the arena's.
  static SpeedAllTestDialog* create(Server::Regions regions, SPEED_ALL_TEST_SCENE scene, Node* parent = nullptr,
                                    ptc::gameentity game = {}) {
    return make<SpeedAllTestDialog>(std::move(regions), scene, parent, std::move(game));
  }
  SpeedAllTestDialog(Server::Regions regions, SPEED_ALL_TEST_SCENE scene, Node* parent, ptc::gameentity game)
      : SpeedTestDialog(parent), regions_(std::move(regions)), scene_(scene), game_(std::move(game)) {}
  bool init() override;

  /// Gets the region that the user picks. Without it the choice is stored.
  void setOnCompleteFunc(RegionFunc onComplete) { onComplete_ = std::move(onComplete); }

 private:
  void finish(const std::vector<TestedRegion>& tested) const;

  const Server::Regions regions_;
  const SPEED_ALL_TEST_SCENE scene_;
  const ptc::gameentity game_;
  RegionFunc onComplete_;
};

/// It takes a while, so the user is asked first.
void offerTestOfAllRegions(const Server::Regions& regions, SPEED_ALL_TEST_SCENE scene, RegionFunc onComplete = nullptr);
