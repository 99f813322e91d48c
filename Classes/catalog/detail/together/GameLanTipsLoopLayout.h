#pragma once

#include "ui/controls/Tile.h"

/// Pictures one below the other, of which one shows. While it has the focus, up and down turn them.
class GameLanTipsLoopLayout : public Tile {
 public:
  static GameLanTipsLoopLayout* create(const std::vector<std::string>& pictures) {
    return make<GameLanTipsLoopLayout>(pictures);
  }
  explicit GameLanTipsLoopLayout(std::vector<std::string> pictures) : pictures_(std::move(pictures)) {}
  bool init() override;

  // Beyond either end comes the other.
  void toUp() { turn(-1); }
  void toDown() { turn(1); }

 private:
  void turn(int pages);

  const std::vector<std::string> pictures_;
  PageView* pages_ = nullptr;
};
