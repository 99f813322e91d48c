/*
 * Looks up and grades the measured speeds of regions, and passes each new result to the service,
 * the list and the caller's region. Names, colours and pictures all follow from NetQualityLevel,
 * which picks the row in the tables here. Results come in through SendTestResult, which
 * forgetSpeeds uses too, with -1 for both figures.
 */
#include "lobby/speed/RegionSpeed.h"

#include <algorithm>

#include "core/Analytics.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/StreamParameters.h"
#include "core/user/UserProfile.h"

int speedOfRegion(int id) {
  const auto region = Server::getInstance()->GetRegionByID(id);
  return region ? speedOf(*region) : -1;
}

std::string nameOfRegion(int id) {
  const auto region = Server::getInstance()->GetRegionByID(id);
  return region ? region->get_name() : "";
}

std::vector<int> fastRegions() {
  std::vector<int> ids;
  for (const ptc::Region& region : Server::getInstance()->GetRegionArray())
    if (speedOf(region) >= goodSpeed) ids.push_back(region.get_id());
  return ids;
}

// Counts the regions with an average above 0: five of them give false, six give true, however long
// the list is.
bool allowsFastTest(const Server::Regions& regions) {
  return std::ranges::count_if(regions,
                               [](const auto& region) { return region.get_avg_speed_test().get_avg_kbps() > 0; }) >= 6;
}

namespace {
struct Quality {
  const char* name;
  Color color;
  const char* picture;
};

const Quality& qualityOf(int kbps) {
  static constexpr Quality levels[] = {
      {"speed_level_1", {39, 188, 61, 255}, "server_quality_0.jpg"},
      {"speed_level_2", {29, 141, 193, 255}, "server_quality_1.jpg"},
      {"speed_level_3", {232, 168, 15, 255}, "server_quality_2.jpg"},
      {"speed_level_4", {255, 0, 0, 255}, "server_quality_3.jpg"},
  };
  // Levels count from 1 and rows from 0, so level 1 takes the first row; a level outside 1 to 4
  // would read outside the table.
  return levels[NetQualityLevel(kbps) - 1];
}
}  // namespace

std::string GetQualName(int kbps) {
  return tr(qualityOf(kbps).name);
}

Color GetQualColor(int kbps) {
  return qualityOf(kbps).color;
}

Color speedColor(int kbps) {
  constexpr Color byLevel[] = {{39, 188, 58, 255}, {38, 138, 200, 255}, {232, 170, 23, 255}, {222, 93, 9, 255}};
  return byLevel[NetQualityLevel(kbps) - 1];
}

std::string GetNetLevelImg(int kbps) {
  return qualityOf(kbps).picture;
}

std::string megabitsText(int kbps) {
  // 5120 kbit/s gives 5.00, and -1 gives 0.00 rather than a negative figure.
  return sf("%.2f", std::max(kbps, 0) / 1024.0);
}

static void report(const ptc::Region& region, int ping, int kbps) {
  // Captures copies, so the caller's region may change or go before the main thread runs this.
  if (!isMainThread()) return postToMainThread([=] { report(region, ping, kbps); });
  const int pretended = UserProfile::getHackTestSpeed();
  ptc::report_region_speed request;
  request.set_region_id(region.get_id());
  // A pretended speed above 0 replaces the measured one in the report alone; SendTestResult still
  // stores the figure it was given.
  request.set_kbps(pretended > 0 ? pretended : kbps);
  request.set_ping(ping);
  request.set_stsip(region.get_speed_test_addr());
  request.set_stsport(region.get_speed_test_ws_port());
  request.set_type("nettest");
  request.set_province_id(UserProfile::getRegionID());
  request.set_isp_id(UserProfile::getISPID());
  sendReport(request);
}

void SendTestResult(ptc::Region& region, int ping, int kbps) {
  report(region, ping, kbps);
  Server::getInstance()->SetRegionSpeedTest(region.get_id(), kbps, ping);
  // The caller's region may be a copy, which the update of the list doesn't reach.
  auto test = region.get_last_speed_test();
  test.set_kbps(kbps);
  test.set_ping(ping);
  region.set_last_speed_test(test);
}

void reportRegionChoice(int region, int kbps) {
  NorvaAnalytics(64, sf("ServerId=%d_Speed=%d", region, kbps));
}

void forgetSpeeds() {
  for (ptc::Region& region : Server::getInstance()->GetRegionArray()) SendTestResult(region, -1, -1);
  UserProfile::setSelectServer(-1, true);  // as when the list brings it without a speed: the next start tests first
}
