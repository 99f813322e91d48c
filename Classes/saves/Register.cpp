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

  clientActions().add<ActionParams>({3, "saves", {takes::number("game_id")}}, [](const ActionParams& saves) {
    const auto open = [game = saves.get_game_id()](const ptc::get_gameinfo::response& reply) {
      if (reply.get_ret() == 0) openScreen<SaveScene>(game);
    };
    screens::getGameInfo(saves.get_game_id(), nullptr, open);
  });
  clientActions().add<ActionParams>(
      {49, "save market", {takes::number("game_id"), takes::number("chargepoint_id").orElse(-1)}},
      [](const ActionParams& offer) { openScreen<SaveMarketScene>(offer.get_game_id(), offer.get_chargepoint_id()); });
}
