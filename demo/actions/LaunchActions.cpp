/*
 * Tells the client which regions and series of games there are, and takes in its choice of region
 * and its speed measurements. Region ids run from 1 to the number of sites, and one check serves
 * both as the loop's end and as the guard on ids sent by the client. The choice and the
 * measurements stay in the State, which is passed along whenever a region is described.
 */
#include "demo/Actions.h"
#include "demo/world/Catalogue.h"
#include "demo/world/Regions.h"
#include "protocol/WebProtocol3.h"
#include "protocol/WebProtocol9.h"

// Regions and their speeds, and the series of games to watch.

namespace demo {

namespace {

bool isRegion(int id) {
  return id >= 1 && id <= std::ssize(regionSites());
}

void listRegions(const Query&, State& state, ptc::region_list::response& reply) {
  for (int id = 1; isRegion(id); ++id) reply.get_regions().push_back(regionOf(id, state));
  for (int id = 1; id <= kMembersRegions; ++id) reply.get_engross_region().push_back(regionOf(id, state));
}

void showRegion(const Query& query, State& state, ptc::GetRegionInfo::response& reply) {
  const int id = query.number("regionid");
  if (!isRegion(id)) return refuse(reply, 1, "没有这个区域");
  reply.set_data(regionOf(id, state));
}

void selectRegion(const Query& query, State& state) {
  // An unknown id leaves the earlier choice in place, without a refusal.
  if (isRegion(query.number("region_ids"))) state.region = query.number("region_ids");
}

void takeReport(const Query& query, State& state) {
  // Reports of other types are dropped; a later measurement of a region replaces the earlier one.
  if (query.text("type") == "nettest")
    state.part<Measurements>().reported[query.number("region_id")] = {query.number("kbps"), query.number("ping")};
}

void listSeries(const Query&, State&, ptc::get_observe_series::response& reply) {
  for (const CategoryName& category : categories()) {
    // Only these four categories become series; a game that is in two of them is listed under
    // both.
    if (category.id != ALL && category.id != ROLE && category.id != RACING && category.id != TOGETHER) continue;
    auto& series = reply.get_peeksetting().emplace_back();
    series.set_id(std::to_string(category.id));
    series.set_title(category.name);
    series.set_is_include(1);
    for (const Game& game : games())
      if (isIn(game, category.id)) series.get_id_list().push_back(game.id);
  }
}

}  // namespace

void addLaunchActions(Actions& actions) {
  actions.add("Client/region_list", replying(listRegions));
  actions.add("Client/query_region_info", replying(showRegion));
  actions.add("Anony/accept_select_area", doing(selectRegion));
  actions.add("Anony/report", doing(takeReport));
  actions.add("setting/peek_setting", replying(listSeries));
  actions.acknowledge({"GameList/playing_ad"});  // no adverts
}

}  // namespace demo
