/*
 * Connects the rest of the program to the screens of saves. It assigns the functions by which
 * other code opens them, and adds two numbered actions that lead to the same screens.
 */
#include "saves/Register.h"

#include "core/entries/Launch.h"
#include "core/entries/Saves.h"
#include "core/screen/GoAnyWhere.h"
#include "saves/manager/SaveScene.h"
#include "saves/market/SaveMarketScene.h"
#include "ui/WhenShown.h"
#include "ui/WhileAlive.h"

void registerSaves() {
  // Without a serial the screen gets -1.
  screens::openSaves = [](int game, std::optional<int> serial) { openScreen<SaveScene>(game, serial.value_or(-1)); };
  screens::openSaveMarket = [](const SaveMarketScene::Game& game) { openScreen<SaveMarketScene>(game); };
  screens::openSaveMarketAt = [](int game, int chargePoint) { openScreen<SaveMarketScene>(game, chargePoint); };

  // The saves open only after the game's info has come with a ret of 0, and on behalf of the
  // screen that was on top when the action began.
  clientActions().add<ActionParams>({3, "saves", {takes::number("game_id")}}, [](const ActionParams& saves) {
    Node* screen = topScreen();
    const auto open = [screen, game = saves.get_game_id()](const ptc::get_gameinfo::response& reply) {
      if (reply.get_ret() == 0) whenShown(screen, "saves", [game] { openScreen<SaveScene>(game); });
    };
    screens::getGameInfo(saves.get_game_id(), nullptr, whileAlive(screen, open));
  });
  // Without a charge point the market gets -1.
  clientActions().add<ActionParams>(
      {49, "save market", {takes::number("game_id"), takes::number("chargepoint_id").orElse(-1)}},
      [](const ActionParams& offer) { openScreen<SaveMarketScene>(offer.get_game_id(), offer.get_chargepoint_id()); });
}
