#pragma once

#include "core/screen/NorvaScene.h"

struct CardPointLayout;
class TabColumn;

/// The user's point cards: those that can be used, and those that were.
class MyPointCardManagerScene : public NorvaScene {
 public:
  bool init() override;
  void onEnter() override;

 private:
  void getData(std::function<void()> then = nullptr);
  void setList(int tab);

  std::string lastReply_;
  std::vector<ptc::CardTickEntity> usable_, used_;
  TabColumn* column_ = nullptr;
  CardPointLayout* list_ = nullptr;
};
