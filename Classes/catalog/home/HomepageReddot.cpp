/*
 * Fetches the list of what is new, stores its type1 games and type3 game-and-chargepoint pairs in
 * ReddotManager, then signals the tiles and the tabs. Without a reply, or with a nonzero ret,
 * nothing is marked and no event goes out, so the dots stay as they were.
 */
#include "catalog/home/HomepageReddot.h"

#include "core/events/Catalog.h"
#include "core/user/SignOut.h"
#include "protocol/Send.h"
#include "protocol/WebProtocol5.h"
#include "tasks/ReddotManager.h"

void HomepageUpdateReddot() {
  const auto update = [](int, const std::string&, const ptc::get_reddot_list::response* reply) {
    if (!reply || reply->get_ret() != 0) return;
    ReddotManager* seen = ReddotManager::getInstance();
    const auto& news = reply->get_red_dot_list();
    for (const auto& game : news.get_type1()) seen->markNewGame(game.get_game_id());
    for (const auto& save : news.get_type3()) seen->markNewSerial(save.get_game_id(), save.get_chargepoint_id());
    // The tabs count the tiles' dots, so the tiles come first.
    emit(events::HOMEPAGE_REDDOT_UPDATE, *reply);
    emit(events::HOMEPAGE_TAB_REDDOT_UPDATE);
  };
  ptc::send(loginRequests(), ptc::get_reddot_list(), update, "home page's red dots");
}
