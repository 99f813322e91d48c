#pragma once

#include "lobby/speed/SpeedTestDialog.h"

/// The fast test: finds the best of the first five regions, and makes it the user's.
class SpeedIntelligentDialog : public SpeedTestDialog {
 public:
  /// Without regions of its own it tests those of the list.
  static SpeedIntelligentDialog* create(Node* parent, SPEED_ALL_TEST_SCENE scene, Server::Regions regions = {}) {
    return make<SpeedIntelligentDialog>(parent, scene, std::move(regions));
  }
  SpeedIntelligentDialog(Node* parent, SPEED_ALL_TEST_SCENE scene, Server::Regions regions)
      : SpeedTestDialog(parent), scene_(scene), regions_(std::move(regions)) {}
  bool init() override;

  /// Runs when the user has seen a good result.
  void setOnCompleteFunc(RegionFunc onComplete) { onComplete_ = std::move(onComplete); }

 private:
  void finish(const std::optional<ptc::Region>& best) const;
  void showSuccess(const ptc::Region& best) const;
  void showStopped(const ptc::Region& best) const;
  std::function<void()> completion(const ptc::Region& best) const;

  const SPEED_ALL_TEST_SCENE scene_;
  const Server::Regions regions_;
  RegionFunc onComplete_;
};

/// Is the line good enough for the Fluxer mode? Asks before it stops.
void showFluxerSpeedTest();
