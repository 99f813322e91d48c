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
  void open();

  bool isKnown_ = false;  // whether there is one
  std::optional<Game> game_;
  Node *standIn_ = nullptr, *titleBar_ = nullptr;
  Text* title_ = nullptr;
};
