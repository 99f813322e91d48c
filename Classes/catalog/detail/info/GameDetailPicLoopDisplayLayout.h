#pragma once

#include "catalog/detail/GameRecord.h"
#include "core/Base.h"

/// A game's promotions, trailer and screenshots: one of them large, all of them small below it. Invisible when the game
/// has none.
class GameDetailPicLoopDisplayLayout : public Layout {
 public:
  static GameDetailPicLoopDisplayLayout* create(const GameRecord& game) {
    return make<GameDetailPicLoopDisplayLayout>(game);
  }
  explicit GameDetailPicLoopDisplayLayout(const GameRecord& game);
  bool init() override;

  /// The frame, then the thumbnails.
  const std::vector<Widget*>& GetAllWidget() const { return widgets_; }
  /// Of the thumbnails, for the focus.
  void setNeighbours(Widget* left, Widget* right, Widget* below);
  /// Whether it goes on to the next entry by itself, as it does from the start. Never for a game with promotions.
  void setAutoLoop(bool on);
  int getShownIndex() const { return pages_->getCurrentPageIndex(); }
  // Beyond either end comes the other.
  void toRight() { turn(1); }
  void toLeft() { turn(-1); }

 private:
  void addEntry(int index, ListView* strip);
  void turn(int pages);
  void pageViewEvent();
  void openShown();

  std::vector<GameRecord::pic> entries_;
  const std::vector<GameRecord::pic> screenshots_;  // the last of the entries
  const bool hasPromotions_;
  PageView* pages_ = nullptr;
  std::vector<Widget*> widgets_;
};
