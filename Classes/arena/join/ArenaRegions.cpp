#include "arena/join/ArenaRegions.h"

#include "core/text/Texts.h"
#include "core/user/UserProfile.h"

namespace {

constexpr int battleKbps = 3072;

int speedOf(int id, const Regions& all) {
  const auto region = std::ranges::find(all, id, &ptc::Region::get_id);
  return region == all.end() ? -1 : region->get_last_speed_test().get_kbps();
}

}  // namespace

std::vector<int> idsIn(const std::string& list) {
  std::vector<std::string> parts;
  splitString(list, ",", parts);
  std::vector<int> ids;
  for (const std::string& part : parts) ids.push_back(std::atoi(part.c_str()));
  return ids;
}

std::string listOf(const std::vector<int>& ids) {
  std::string list;
  for (const int id : ids) list += (list.empty() ? "" : ",") + std::to_string(id);
  return list;
}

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
  std::ranges::stable_sort(ids, std::greater(), [&all](int id) { return speedOf(id, all); });
}

std::vector<int> candidateRegions(const Regions& all, int game) {
  std::vector<int> ids;
  for (const ptc::Region& region : regionsHosting(all, game))
    if (region.get_last_speed_test().get_kbps() >= battleKbps) ids.push_back(region.get_id());
  sortFastestFirst(ids, all);
  return ids;
}

bool CheckRegion(const std::vector<int>& chosen, const Regions& all) {
  return std::ranges::any_of(chosen, [&all](int id) { return speedOf(id, all) < 0; });
}

void renewArenaRegions(const Regions& all, int game) {
  const std::vector<int> unwanted = leftOutArenaRegions();
  std::vector<int> chosen, leftOut;
  for (const int id : candidateRegions(all, game)) (std::ranges::count(unwanted, id) ? leftOut : chosen).push_back(id);
  UserProfile::setSelectArenaServer(listOf(chosen));
  UserProfile::setUnSelectArenaServer(listOf(leftOut));
}
