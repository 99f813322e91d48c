#include "demo/Lobby.h"

#include "demo/Catalogue.h"
#include "demo/Regions.h"
#include "streaming/demo/DemoService.h"

namespace demo {

std::shared_ptr<DiriziDara::DemoService> openLobby(State& state) {
  DiriziDara::demo::Scenery scenery{.games = {}, .regions = {kRegionNames.begin(), kRegionNames.end()}};
  for (const Game& game : games())
    scenery.games.push_back({game.id, game.name, game.picture, state.picture(std::string("covers/") + game.picture),
                             game.players, game.membership > 0, game.membership > 1, game.category == ARCADE ? 2 : 1});
  return state.lobby = std::make_shared<DiriziDara::DemoService>(std::move(scenery));
}

}  // namespace demo
