#include "catalog/Register.h"

#include "catalog/games/GameListScene.h"
#include "catalog/home/HomePageScene.h"

void registerCatalog() {
  registerHomePage();
  registerGameList();
}
