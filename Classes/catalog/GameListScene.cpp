/*
 * Puts the game list layer on a screen and registers action 19, which opens it at the category
 * given in the parameters. Back first tries to move the focus to the tabs, and otherwise leaves
 * the screen.
 */
#include "catalog/GameListScene.h"

#include "catalog/GameListLayer.h"
#include "core/Analytics.h"
#include "core/GoAnyWhere.h"

bool GameListScene::init() {
  if (!NorvaScene::init()) return false;
  stackMode = reuse;
  setBackEnable(true);
  auto* layer = GameListLayer::create(category_);
  addChild(layer);
  setOnBackFunc([layer] {
    if (!layer->takeFocusBack()) Director::getInstance().popScene();
  });
  NorvaAnalytics(27);
  return true;
}

void registerGameList() {
  clientActions().add<ActionParams>(
      19, [](const ActionParams& parameters) { openScreen<GameListScene>(parameters.get_category()); });
}
