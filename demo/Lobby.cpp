#include "demo/Lobby.h"

#include "demo/world/Account.h"
#include "demo/world/Catalogue.h"
#include "demo/world/Players.h"
#include "demo/world/Regions.h"
#include "streaming/demo/DemoService.h"

namespace demo {

using DiriziDara::demo::Scenery;

static Scenery::Player describe(const Player& player, const std::string& url) {
  const int mode = player.doing == Doing::inRoom     ? DiriziDara::kModeRoom
                   : player.doing == Doing::fighting ? DiriziDara::kModeBattle
                                                     : DiriziDara::kModeSingle;
  return {player.id,
          player.nickname,
          player.avatar(url),
          player.motto,
          player.level,
          player.vip,
          player.svip,
          player.doing == Doing::online ? -1 : player.game,
          mode,
          player.doing == Doing::watching};
}

Scenery sceneryOf(const State& state) {
  constexpr int kCrowdedGame = 2;
  Scenery scenery;
  scenery.games.clear();
  for (const Game& game : games())
    scenery.games.push_back({game.id, game.name, state.picture(std::string("stills/") + game.picture), game.players,
                             game.membership > 0, game.membership > 1, game.category == ARCADE ? 2 : 1,
                             game.id == kCrowdedGame ? 20 : 0});
  for (const RegionSite& site : regionSites())
    if (site.kind == RegionSite::kKnown) scenery.regions.push_back(site.name);
  for (const Player& player : players())
    if (player.doing != Doing::offline) scenery.players.push_back(describe(player, state.url));
  scenery.stranger = [url = state.url](int id) { return describe(anyPlayer(id), url); };
  // Of arcade games, for which nobody needs play time.
  scenery.rooms = {{36, "一起挖矿", "", 1}, {15, "密码是 ABXY", "ABXY", 1}, {40, "满员乐队", "", 2}};
  return scenery;
}

std::shared_ptr<DiriziDara::DemoService> openLobby(State& state) {
  return state.lobby = std::make_shared<DiriziDara::DemoService>(sceneryOf(state));
}

void introduceUser(const State& state) {
  if (!state.lobby) return;
  ptc::userinfo user;
  describeUser(state, user);
  const Scenery::Player now{.id = user.get_id(),
                            .nickname = user.get_nickname(),
                            .avatar = user.get_avatar(),
                            .motto = user.get_motto(),
                            .level = user.get_level(),
                            .vipLevel = user.get_is_vip_expire() ? 0 : user.get_vip_level(),
                            .svipLevel = user.get_is_svip_expire() ? 0 : user.get_svip_level()};
  struct Introduced {
    Scenery::Player user{};
  };
  if (now != std::exchange(state.part<Introduced>().user, now)) state.lobby->introduce(now);
}

}  // namespace demo
