#pragma once

#include "catalog/home/HomepageTabItem.h"

/// The game that the user played last.
class HomepageLastGameTabItem : public HomepageTabItem {
 public:
  using HomepageTabItem::HomepageTabItem;
  void onEnter() override;

 protected:
  void onInit() override;

 private:
  using Game = ptc::get_played_list::response::playedgame;
  void showLast(const std::vector<Game>& played);

  std::optional<Game> game_;
  Node *standIn_ = nullptr, *titleBar_ = nullptr;
};
