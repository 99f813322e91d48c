/*
 * Gathers the start-up registration of the catalog's screens, home tiles and shop in one function,
 * so that start-up code needs to call only this.
 */
#include "catalog/Register.h"

#include "catalog/detail/GameDetailScene.h"
#include "catalog/games/GameListScene.h"
#include "catalog/home/HomePageScene.h"
#include "catalog/home/HomeTiles.h"
#include "catalog/played/PlayedScene.h"
#include "catalog/search/SearchScene.h"
#include "catalog/shop/GameShopListScene.h"

void registerCatalog() {
  registerHomePage();
  registerHomeTiles();
  registerGameList();
  registerPlayedGames();
  registerSearch();
  registerGoodsShop();
  registerGamePage();
}
