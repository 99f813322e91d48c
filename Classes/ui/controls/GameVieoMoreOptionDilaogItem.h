#pragma once

#include "ui/controls/Tile.h"

/// A row of a dialog's options. The right key does what a click does, unless the row has values: then the left and
/// right keys go through them.
class GameVieoMoreOptionDilaogItem : public Tile {
 public:
  static GameVieoMoreOptionDilaogItem* create(const std::string& text, Size size = {1006, 100}) {
    return make<GameVieoMoreOptionDilaogItem>(text, size);
  }
  GameVieoMoreOptionDilaogItem(std::string text, Size size) : text_(std::move(text)), size_(size) {}
  bool init() override;

  /// The function hears of each turn.
  void setPageViewData(const std::vector<std::string>& values, int shown, std::function<void(int)> onTurn);
  int getShownValue() const { return pages_ ? pages_->getCurrentPageIndex() : -1; }
  void left() { turn(-1); }
  void right() { turn(1); }

 private:
  void turn(int pages);
  /// Dims the arrow behind which no value lies.
  void GoneLeftOrRithBtn();

  const std::string text_;
  const Size size_;
  ImageView* leftArrow_ = nullptr;
  ImageView* rightArrow_ = nullptr;
  PageView* pages_ = nullptr;
};
