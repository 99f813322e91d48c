#pragma once

#include "core/Base.h"
#include "protocol/WebProtocol4.h"

class AnyImageView;
class GameListItemLayout;
class PagedGrid;

/// A pack's name, summary and games, and the button that buys it. A few games stand in a strip; many in a grid, for
/// which the summary makes room.
class PackageLayer : public Layer {
 public:
  explicit PackageLayer(int pack) : packId_(pack) {}
  bool init() override;

 private:
  void getPackageInfo(std::function<void()> then = nullptr);
  void showPackInfo();
  void showDiscount();
  void addStrip();
  void addGrid();
  void fill(GameListItemLayout* item, const ptc::gameentity& game) const;
  void followFinger(const Widget* item, TouchPhase phase);
  /// From 0, with the summary, to 1, with the grid in its place.
  void setFold(float fold, float seconds = 0);

  const int packId_;
  ptc::getPackInfo::response::package pack_;
  AnyImageView* background_ = nullptr;
  Text* name_ = nullptr;
  Text* summary_ = nullptr;
  Layout* buyRow_ = nullptr;  // the button and the discount
  Layout* badge_ = nullptr;
  Button* buy_ = nullptr;
  PagedGrid* grid_ = nullptr;
  float baseY_ = 591;
  float fold_ = 0;
};
