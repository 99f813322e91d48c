/*
 * Puts the list of games on a screen of its own and registers the ways to it. Back leads from the
 * games to their category first and closes the screen only from there. open prefers the screen
 * that exists, so its grids and focus survive.
 */
#include "catalog/games/GameListScene.h"

#include "catalog/games/GameListGridView.h"
#include "catalog/games/GameListLayer.h"
#include "core/Analytics.h"
#include "core/entries/Catalog.h"
#include "core/screen/GoAnyWhere.h"

bool GameListScene::init() {
  if (!NorvaScene::init()) return false;
  stackMode = reuse;
  setBackEnable(true);
  layer_ = GameListLayer::create(category_);
  addChild(layer_);
  setOnBackFunc([this] {
    if (!layer_->takeFocusBack()) Director::getInstance().popScene();
  });
  NorvaAnalytics(27);
  return true;
}

void GameListScene::open(int category) {
  auto* list = findScreen<GameListScene>();
  if (!list) return openScreen<GameListScene>(category);
  // Must precede pushScene: the layer reads it when it enters.
  if (category != -1) list->layer_->setCategory(category);
  Director::getInstance().pushScene(list);
}

void registerGameList() {
  screens::openGameList = [] { GameListScene::open(-1); };
  // Asks for nothing yet; the grid sees the mark when it next enters.
  screens::forgetMyGames = [] { GameListLayer::_DataMap[GameListGridView::ownGames] = false; };
  clientActions().add<ActionParams>(
      {19, "game list", {takes::number("category").optional()}},
      [](const ActionParams& parameters) { GameListScene::open(parameters.get_category()); });
}
