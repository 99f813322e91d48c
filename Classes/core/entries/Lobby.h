#pragma once

// What others ask of the lobby, the regions and the speed tests.

#include "core/Screens.h"

namespace DiriziDara {
struct NlsConnectGSInfo;
struct NlsRunningGames;
}  // namespace DiriziDara
namespace ptc {
class Region;
class gameentity;
}  // namespace ptc

namespace screens {

inline Entry<int()> requestRunningGame("requestRunningGame");
inline Entry<void(std::function<void()> done)> updateRegions("updateRegions");
/// The last measured speed in kbit/s; nothing for a region that isn't in the list.
inline Entry<std::optional<int>(int region)> regionSpeed("regionSpeed");
/// Asks what the account plays, watches and waits for.
inline Entry<void(std::function<void(const DiriziDara::NlsRunningGames&)> answer)> whetherAtQueue("whetherAtQueue");
/// Asks what these accounts play.
inline Entry<void(const std::vector<int>& accounts)> queryAccountStatus("queryAccountStatus");
/// The game server that was last held for the user.
inline Entry<DiriziDara::NlsConnectGSInfo()> lastConnectGSInfo("lastConnectGSInfo");
/// Tells the user why they don't wait for the game now, and what can be done.
inline Entry<void(const DiriziDara::NlsRunningGames& games, int code, const std::string& message)> joinQueueFailed(
    "joinQueueFailed");
/// Tells above every screen what the account plays.
inline Entry<Node*()> createAccountStatus("createAccountStatus");

// --- Speed tests. Their dialogs lie above all screens.

/// `SpeedScene`
inline Entry<void()> openRegions("openRegions");
/// Tests the regions that a game has to itself, and lets the user pick one. `onChoice` ends with the owner.
inline Entry<void(Node* owner, const std::vector<ptc::Region>& regions,
                  std::function<void(const ptc::Region&)> onChoice)>
    testGameRegions("testGameRegions");
/// Tests the regions that host a battle game; the arena's choice of regions follows.
inline Entry<void(const std::vector<ptc::Region>& regions, const ptc::gameentity& game)> testArenaRegions(
    "testArenaRegions");
/// Is the line good enough for the Fluxer mode? Asks before it stops.
inline Entry<void()> showFluxerSpeedTest("showFluxerSpeedTest");

}  // namespace screens
