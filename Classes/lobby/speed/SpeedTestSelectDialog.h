#pragma once

#include "lobby/speed/SpeedJob.h"
#include "ui/dialog/Dialog.h"

/// Asks whether to make the fast test or to test all regions.
class SpeedTestSelectDialog : public Dialog {
 public:
  /// Without regions of its own those of the list count.
  static SpeedTestSelectDialog* create(SPEED_ALL_TEST_SCENE scene, Server::Regions regions = {}) {
    return make<SpeedTestSelectDialog>(scene, std::move(regions));
  }
  SpeedTestSelectDialog(SPEED_ALL_TEST_SCENE scene, Server::Regions regions)
      : scene_(scene), regions_(std::move(regions)) {}
  bool init() override;

 private:
  const SPEED_ALL_TEST_SCENE scene_;
  Server::Regions regions_;
};
