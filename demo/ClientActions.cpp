#include <fstream>
#include <iterator>

#include "demo/Actions.h"
#include "protocol/WebProtocol3.h"
#include "protocol/WebProtocol6.h"
#include "protocol/WebProtocol7.h"

// What the client needs for itself: regions, settings, adverts.

namespace demo {

namespace {

constexpr const char* kRegionNames[] = {"华北", "华东", "华南", "西部"};
constexpr int kRegions = std::size(kRegionNames);

void listRegions(const Query&, State& state, ptc::region_list::response& reply) {
  for (int id = 1; id <= kRegions; ++id) reply.get_regions().push_back(regionOf(id, state));
}

std::string selectRegion(const Query& query, State& state) {
  const int region = query.number("region_ids");
  if (region >= 1 && region <= kRegions) state.region = region;
  return R"({"ret":0,"msg":""})";
}

void showLayouts(const Query&, State& state, ptc::GetHandleSetting::response& reply) {
  if (state.controllerLayouts.empty()) return;
  ptc::GetHandleSetting::response::HandleSetting setting;
  setting.set_account_id(state.accountId);
  setting.set_setting(state.controllerLayouts);
  reply.set_setting(setting);
}

std::string keepLayouts(const Query& query, State& state) {
  state.controllerLayouts = query.text("setting");
  return R"({"ret":0,"msg":""})";
}

void showDefaultLayout(const Query&, State&, ptc::GetDefaultHandleSetting::response& reply) {
  std::ifstream file(DEMO_CONTROLLER_LAYOUT);
  if (!file) return refuse(reply, 1, "没有默认布局");
  reply.set_data({std::istreambuf_iterator<char>(file), {}});
}

void showSettings(const Query&, State&, ptc::RequestRemoteConfig::response& reply) {
  reply.set_data("{}");
}

void showNoAdvert(const Query&, State&, ptc::CheckAdShow::response& reply) {
  reply.set_show_ad(0);
}

}  // namespace

ptc::Region regionOf(int id, const State& state) {
  ptc::Region region;
  region.set_id(id);
  region.set_name(kRegionNames[id - 1]);
  region.set_status(1);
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

void addClientActions(Actions& actions) {
  actions["Client/region_list"] = replying(listRegions);
  actions["Anony/accept_select_area"] = selectRegion;
  actions["setting/get_handle_setting"] = replying(showLayouts);
  actions["setting/set_handle_setting"] = keepLayouts;
  actions["setting/get_default_handle_setting"] = replying(showDefaultLayout);
  actions["setting/get_client_setting"] = replying(showSettings);
  actions["Ad/ad_show"] = replying(showNoAdvert);
}

}  // namespace demo
