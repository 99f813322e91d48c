/*
 * Fills the screen with a SaveMarketLayer for one game; made from two numbers, the game carries
 * just those two ids.
 */
#include "saves/market/SaveMarketScene.h"

#include "core/Analytics.h"
#include "saves/market/SaveMarketLayer.h"

SaveMarketScene::SaveMarketScene(int game, int chargePoint) {
  game_.set_game_id(game);
  game_.set_chargepoint_id(chargePoint);
}

bool SaveMarketScene::init() {
  if (!NorvaScene::init()) return false;
  setBackEnable(true);
  NorvaAnalytics(34);
  addChild(make<SaveMarketLayer>(game_));
  return true;
}
