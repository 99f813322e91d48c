#pragma once

#include "core/screen/NorvaScene.h"

class PayHistoryBaseLayer;
class TabColumn;

/// What the user has bought, redeemed, recharged and won.
class PayHistoryScene : public NorvaScene {
 public:
  bool init() override;
  void onEnter() override;

 private:
  void SelectType(int tab, bool takeFocus);

  TabColumn* column_ = nullptr;
  std::vector<PayHistoryBaseLayer*> pages_;  // each made when it is first shown
};
