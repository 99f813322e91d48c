#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/controls/Tile.h"

/// A region's row: its last result, its queue and its state. A click offers to test it or to choose it.
class SpeedRegionItem : public Tile {
 public:
  static SpeedRegionItem* create(const ptc::Region& region, bool isNew, bool hasSeparator) {
    return make<SpeedRegionItem>(region, isNew, hasSeparator);
  }
  SpeedRegionItem(ptc::Region region, bool isNew, bool hasSeparator)
      : region_(std::move(region)), isNew_(isNew), hasSeparator_(hasSeparator) {}
  bool init() override;

  int getRegionId() const { return region_.get_id(); }

 private:
  class Popup;
  void showResult();
  void clicked();

  ptc::Region region_;
  const bool isNew_, hasSeparator_;
  Text *speed_ = nullptr, *ping_ = nullptr;
  ImageView *quality_ = nullptr, *state_ = nullptr, *dot_ = nullptr;
};
