#pragma once

#include "core/Base.h"

/// One of a game's tips in a bubble. Hidden with what it lies on, it stays hidden until it is shown itself.
class GameTip : public Layout {
 public:
  static GameTip* create(const std::string& text) { return make<GameTip>(text); }
  explicit GameTip(std::string text) : text_(std::move(text)) {}
  bool init() override;
  void update(float seconds) override;

 private:
  const std::string text_;
};
