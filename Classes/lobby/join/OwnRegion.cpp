/*
 * Handles games that run only in certain regions: it checks the user's stored choice against the
 * game's list, has them test and choose when it doesn't fit, and then joins.
 */
#include "lobby/join/OwnRegion.h"

#include <algorithm>

#include "Android/Toast.h"
#include "core/entries/Lobby.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "lobby/speed/RegionSpeed.h"

bool hasRegionFor(const ptc::get_gameinfo::response::game& game) {
  const auto& regions = game.get_region_list();
  // A stored choice that belongs to another game isn't in this list and so doesn't count.
  return regions.empty() || std::ranges::count(regions, UserProfile::getSelectExclusiveServer(), &ptc::Region::get_id);
}

void chooseOwnRegion(Node* owner, const ptc::get_gameinfo::response::game& game, std::function<void()> then) {
  if (game.get_region_list().empty()) return then();
  screens::testGameRegions(owner, game.get_region_list(), [then = std::move(then)](const ptc::Region& region) {
    // A slow region is neither stored nor joined.
    if (speedOf(region) < goodSpeed) return PopToast(tr("nls_low_speed_tips1"));
    UserProfile::setSelectExclusiveServer(region.get_id());
    then();
  });
}

void joinWhereItRuns(Node* owner, const ptc::get_gameinfo::response::game& game, const NLS::Join& join) {
  const auto joinThere = [join, isOwn = !game.get_region_list().empty()] {
    // The region is read when the join starts, not when this is made, so a choice made in between
    // is used.
    NLS::getInstance()->JoinQueue(isOwn ? UserProfile::getSelectExclusiveServer() : UserProfile::getSelectServer(),
                                  join);
  };
  hasRegionFor(game) ? joinThere() : chooseOwnRegion(owner, game, joinThere);
}
