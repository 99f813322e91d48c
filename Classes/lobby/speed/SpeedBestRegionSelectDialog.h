#pragma once

#include "lobby/speed/SpeedTestDialog.h"

/// The three fastest of these regions as cards, to pick one.
class SpeedBestRegionSelectDialog : public Dialog {
 public:
  /// Without a function the choice is stored.
  static SpeedBestRegionSelectDialog* create(Server::Regions regions, SPEED_ALL_TEST_SCENE scene, RegionFunc onChoice,
                                             bool startsGame) {
    return make<SpeedBestRegionSelectDialog>(std::move(regions), scene, std::move(onChoice), startsGame);
  }
  SpeedBestRegionSelectDialog(Server::Regions regions, SPEED_ALL_TEST_SCENE scene, RegionFunc onChoice, bool startsGame)
      : regions_(std::move(regions)), scene_(scene), onChoice_(std::move(onChoice)), startsGame_(startsGame) {}
  bool init() override;

 private:
  Button* addCard(Node* panel, const ptc::Region& region, float x);
  void choose(const ptc::Region& region);

  Server::Regions regions_;
  const SPEED_ALL_TEST_SCENE scene_;
  const RegionFunc onChoice_;
  const bool startsGame_;
};
