/*
 * Keeps the stored choice of battle regions in step with the regions that can be used now. The
 * user profile holds two lists of ids, the chosen and the left-out ones. Candidates are regions
 * that host the game and reach goodSpeed, and renewing the choice splits them between the two
 * lists.
 */
#include "arena/join/ArenaRegions.h"

#include "core/text/IdLists.h"
#include "core/user/UserProfile.h"
#include "lobby/speed/RegionSpeed.h"

namespace {

int speedAmong(int id, const Regions& all) {
  const auto region = std::ranges::find(all, id, &ptc::Region::get_id);
  // The -1 puts a missing region behind the measured ones and lets CheckRegion() report it.
  return region == all.end() ? -1 : speedOf(*region);
}

}  // namespace

std::vector<int> chosenArenaRegions() {
  return idsIn(UserProfile::getSelectArenaServer());
}

std::vector<int> leftOutArenaRegions() {
  return idsIn(UserProfile::getUnSelectArenaServer());
}

Regions regionsHosting(Regions all, int game) {
  std::erase_if(all,
                [game](const ptc::Region& region) { return !std::ranges::count(region.get_fight_game_list(), game); });
  std::ranges::sort(all, {}, &ptc::Region::get_id);
  return all;
}

void sortFastestFirst(std::vector<int>& ids, const Regions& all) {
  // The sort is stable, so regions of equal speed keep their order; for candidates that is the
  // order of ids.
  std::ranges::stable_sort(ids, std::greater(), [&all](int id) { return speedAmong(id, all); });
}

std::vector<int> candidateRegions(const Regions& all, int game) {
  std::vector<int> ids;
  for (const ptc::Region& region : regionsHosting(all, game))
    if (speedOf(region) >= goodSpeed) ids.push_back(region.get_id());
  sortFastestFirst(ids, all);
  return ids;
}

bool CheckRegion(const std::vector<int>& chosen, const Regions& all) {
  return std::ranges::any_of(chosen, [&all](int id) { return speedAmong(id, all) < 0; });
}

void renewArenaRegions(const Regions& all, int game) {
  const std::vector<int> unwanted = leftOutArenaRegions();
  std::vector<int> chosen, leftOut;
  // With candidates 4, 7, 9 and the left-out ids 7 and 2, this stores 4, 9 as chosen and 7 as left
  // out. The 2 is forgotten, so it counts as chosen once it is a candidate again.
  for (const int id : candidateRegions(all, game)) (std::ranges::count(unwanted, id) ? leftOut : chosen).push_back(id);
  UserProfile::setSelectArenaServer(listOf(chosen));
  UserProfile::setUnSelectArenaServer(listOf(leftOut));
}
