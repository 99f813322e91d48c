#include "saves/Register.h"

#include "core/entries/Launch.h"
#include "core/entries/Saves.h"
#include "core/screen/GoAnyWhere.h"
#include "saves/manager/SaveScene.h"
#include "saves/market/SaveMarketScene.h"

void registerSaves() {
  screens::openSaves = [](int game, const auto&, std::optional<int> serial) {
    openScreen<SaveScene>(game, serial.value_or(-1));
  };
  screens::openSaveMarket = [](const SaveMarketScene::Game& game) { openScreen<SaveMarketScene>(game); };
  screens::openSaveMarketAt = [](int game, int chargePoint) { openScreen<SaveMarketScene>(game, chargePoint); };
}
