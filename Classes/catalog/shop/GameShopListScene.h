#pragma once

#include "core/screen/NorvaScene.h"

/// The shop of head frames, skins and other goods. There is one at most.
class GameShopListScene : public NorvaScene {
 public:
  /// Begins with the tab of this id, or else with the first.
  explicit GameShopListScene(int category = -1) : category_(category) {}
  bool init() override;
  void onEnter() override;

 private:
  const int category_;
  RefPtr<Widget> focusOnReturn_;
};

/// Makes the screen known to lower code, messages and web pages. Once, at start-up.
void registerGoodsShop();
