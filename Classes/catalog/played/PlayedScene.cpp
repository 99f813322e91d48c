/*
 * Puts the played-games layer on a scene with going back enabled, and registers that scene under
 * number 25.
 */
#include "catalog/played/PlayedScene.h"

#include "catalog/played/PlayedLayer.h"
#include "core/Analytics.h"
#include "core/NumberedActions.h"

bool PlayedScene::init() {
  if (!NorvaScene::init()) return false;
  addChild(make<PlayedLayer>());
  setBackEnable(true);
  NorvaAnalytics(4);
  return true;
}

void registerPlayedGames() {
  clientActions().addScreen<PlayedScene>({25, "played games"});
}
