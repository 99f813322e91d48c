/*
 * Describes the regions to the client, each with a speed test server that runs on this machine.
 * `regionOf` joins the fixed site, the user's last measurement and an average made up from the id.
 */
#include "demo/world/Regions.h"

#include "protocol/WebProtocol1.h"

namespace demo {

using namespace std::chrono_literals;

// The place in this list is the id minus 1, and the members' regions are the first ones, so the
// order matters.
std::span<const RegionSite> regionSites() {
  static const RegionSite sites[] = {
      {"华北", {8ms, 24576}},
      {"华东", {16ms, 12288}},
      {"华南", {24ms, 8192}},
      {"西部", {32ms, 6144}},
      {"西南", {.isDown = true}, RegionSite::kNew},
      {"东北", {.isDown = true}, RegionSite::kClosed},
  };
  return sites;
}

// The id must be from 1 to 6. The server is kept in the state, so later calls name the same port.
ptc::Region regionOf(int id, const State& state) {
  const RegionSite& site = regionSites()[id - 1];
  Measurements& measurements = state.part<Measurements>();
  auto& server = measurements.servers[id];
  if (!server) server = std::make_shared<SpeedServer>(site.line);

  ptc::Region region;
  region.set_id(id);
  region.set_name(site.name);
  region.set_status(site.kind != RegionSite::kClosed);
  if (site.kind == RegionSite::kKnown) region.get_fight_game_list() = {kFightingGame, kNinjaGame};
  region.set_speed_test_addr("127.0.0.1");
  region.set_speed_test_ws_port(server->port());
  region.set_is_selected(id == state.region);

  // -1 means never measured. A known site starts with its line's own values, and a reported result
  // replaces either.
  Measurements::Result last{-1, -1};
  if (site.kind == RegionSite::kKnown) last = {site.line.kbps, static_cast<int>(site.line.delay.count())};
  if (measurements.reported.contains(id)) last = measurements.reported.at(id);
  ptc::Region::last_speed_test measured;
  measured.set_region_id(id);
  measured.set_kbps(last.kbps);
  measured.set_ping(last.ping);
  region.set_last_speed_test(measured);

  ptc::Region::avg_speed_test average;
  average.set_norva_region_id(id);
  // Region 2 gets 10240 kbps and 20 ms.
  average.set_avg_kbps(20480 / id);
  average.set_avg_ping(10 * id);
  region.set_avg_speed_test(average);
  return region;
}

}  // namespace demo
