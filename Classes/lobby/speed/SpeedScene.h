#pragma once

#include <set>

#include "core/screen/NorvaScene.h"
#include "lobby/Server.h"

/// The order of the rows: new regions, then the fastest.
void sortRegions(Server::Regions& regions, const std::set<int>& newOnes);

/// The regions with their speeds and queues, to test them and to choose one.
class SpeedLayer : public Layer {
 public:
  explicit SpeedLayer(Server::Regions regions) : regions_(std::move(regions)) {}
  bool init() override;

 private:
  void LoadRegionList();
  void loadRedDots();
  void showRegions();

  const Server::Regions regions_;
  std::set<int> announced_;  // as new, by the service
  ListView* list_ = nullptr;
};

class SpeedScene : public NorvaScene {
 public:
  /// Without regions of its own it shows those of the list.
  explicit SpeedScene(Server::Regions regions = {}) : regions_(std::move(regions)) {}
  bool init() override;

 private:
  const Server::Regions regions_;
};
