#pragma once

#include "ui/controls/Tile.h"

/// A row of the safety page: what it is about, how it stands, and what a click or the right key does.
class SafetyItem : public Tile {
 public:
  static constexpr Size size{1400, 122};

  static SafetyItem* create() { return make<SafetyItem>(); }
  bool init() override;

  void setTitle(const std::string& title) { title_->setString(title); }
  void setTip(const std::string& tip) { tip_->setString(tip); }
  void setStateString(const std::string& state) { state_->setString(state); }
  void showArrow(bool show) { arrow_->setVisible(show); }

 private:
  Text* title_ = nullptr;
  Text* tip_ = nullptr;
  Text* state_ = nullptr;
  ImageView* arrow_ = nullptr;
};
