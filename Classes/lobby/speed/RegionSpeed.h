#pragma once

#include "core/Base.h"
#include "lobby/Server.h"

// What a region's measured speed means. Speeds are in kbit/s, and below 0 where there is none.

/// Below this a region can't be chosen.
constexpr int usableSpeed = 1024;
/// What watching, battles, a change of server and a game's own regions need.
constexpr int goodSpeed = 3072;

inline int speedOf(const ptc::Region& region) {
  return region.get_last_speed_test().get_kbps();
}
inline int pingOf(const ptc::Region& region) {
  return region.get_last_speed_test().get_ping();
}
/// -1 for a region that isn't in the list.
int speedOfRegion(int id);
/// Empty for such a region.
std::string nameOfRegion(int id);
/// The ids of the regions with a good speed, in the list's order.
std::vector<int> fastRegions();
/// The service knows enough of these regions for the fast test to try the first few only.
bool allowsFastTest(const Server::Regions& regions);

std::string GetQualName(int kbps);
Color GetQualColor(int kbps);
/// Of the figure in a table of regions.
Color speedColor(int kbps);
std::string GetNetLevelImg(int kbps);
/// In Mbit/s: "5.00".
std::string megabitsText(int kbps);

/// Reports a result, and stores it in the region and in the list. From any thread.
void SendTestResult(ptc::Region& region, int ping, int kbps);
/// Every region counts as not measured, here and for the service.
void forgetSpeeds();
/// Tells the statistics which region the user has chosen.
void reportRegionChoice(int region, int kbps);
