/*
 * Keeps the last reply's text beside the categories taken from it, so that tabs and list are
 * rebuilt only when the server's answer differs.
 */
#pragma once

#include "core/screen/NorvaScene.h"

struct CardTickLayout;
class TabColumn;

/// The user's coupons by category. A click uses one.
class CardTickManagerScene : public NorvaScene {
 public:
  bool init() override;
  void onEnter() override;

 private:
  void getData(std::function<void()> then = nullptr);
  void showCategories();
  void setList(int category);

  std::string lastReply_;
  std::vector<ptc::CardTickTypeEntity> categories_;
  TabColumn* column_ = nullptr;
  CardTickLayout* list_ = nullptr;
};
