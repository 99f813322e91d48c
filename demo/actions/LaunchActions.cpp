#include "demo/Actions.h"
#include "demo/Regions.h"
#include "protocol/WebProtocol3.h"

namespace demo {

namespace {

constexpr int kRegions = kRegionNames.size();

void listRegions(const Query&, State& state, ptc::region_list::response& reply) {
  for (int id = 1; id <= kRegions; ++id) reply.get_regions().push_back(regionOf(id, state));
}

std::string selectRegion(const Query& query, State& state) {
  const int region = query.number("region_ids");
  if (region >= 1 && region <= kRegions) state.region = region;
  return kDone;
}

}  // namespace

ptc::Region regionOf(int id, const State& state) {
  ptc::Region region;
  region.set_id(id);
  region.set_name(kRegionNames[id - 1]);
  region.set_status(1);
  region.get_fight_game_list() = {kFightingGame, kNinjaGame};
  region.set_speed_test_addr("127.0.0.1");
  region.set_is_selected(id == state.region);
  ptc::Region::last_speed_test measured;
  measured.set_region_id(id);
  measured.set_kbps(24576 / id);
  measured.set_ping(8 * id);
  region.set_last_speed_test(measured);
  ptc::Region::avg_speed_test average;
  average.set_norva_region_id(id);
  average.set_avg_kbps(20480 / id);
  average.set_avg_ping(10 * id);
  region.set_avg_speed_test(average);
  return region;
}

void addLaunchActions(Actions& actions) {
  actions.add("Client/region_list", replying(listRegions));
  actions.add("Anony/accept_select_area", selectRegion);
}

}  // namespace demo
