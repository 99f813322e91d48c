/*
 * Measures regions on the calling thread, and pings those of a full test on five threads more.
 * Results go through SendTestResult, save in the Fluxer scene or after a stop, and events tell the
 * screens to refresh. findBest keeps a running best over at most five regions, while testAll
 * narrows the list with pingAll and measures the rest one by one. Set onProgress and onStatus
 * before the work starts, as the threads read them without a lock.
 */
#include "lobby/speed/SpeedJob.h"

#include <algorithm>
#include <thread>

#include "core/Global.h"
#include "core/events/Lobby.h"
#include "core/text/NorvaLanguage.h"
#include "lobby/speed/RegionSpeed.h"

static constexpr float pingShare = 0.1f;  // of the progress

void BestRegion::consider(int region, int measured, SPEED_ALL_TEST_SCENE scene) {
  // Exactly 1024 is too slow here, and a tie keeps the earlier region.
  if (measured <= usableSpeed || (id != -1 && measured <= kbps)) return;
  kbps = measured;
  // For Fluxer 9000 kbit/s is enough with HEVC support; without it id stays -1, and a later region
  // still gets its chance.
  if (scene != SPEED_FOR_FLUXER || measured > (Global::IsSupportHevc() ? 6500 : 13500)) id = region;
}

Server::Regions regionsToOffer(std::vector<TestedRegion> tested, SPEED_ALL_TEST_SCENE scene) {
  std::ranges::stable_sort(tested, std::greater(), [](const TestedRegion& one) { return one.result.kbps; });
  // The fastest decides whether the test has failed; the others need only usableSpeed. Among a
  // game's own regions 5000, 2000 and 500 offer the first two, while 2500 and 2000 offer none.
  if (tested.empty() || tested.front().result.kbps < (scene == SPEED_FOR_EXCLUSIVE ? goodSpeed : usableSpeed))
    return {};
  Server::Regions best;
  for (const TestedRegion& one : tested)
    if (best.size() < 3 && speedOf(one.region) >= usableSpeed) best.push_back(one.region);
  return best;
}

void SpeedJob::stop() {
  // Set before Stop, so a measurement that Stop breaks off finds the flag when it returns, and its
  // result is dropped.
  stopped_ = true;
  test_.Stop();
}

SpeedTest::SpeedTestResult SpeedJob::measure(const ptc::Region& region, SpeedTest::DoType type,
                                             const SpeedTest::Progress& progress) {
  return test_.Do(region.get_speed_test_addr(), region.get_speed_test_addr_backup(), region.get_speed_test_ws_port(),
                  type, progress);
}

SpeedTest::Progress SpeedJob::beginTurn(const ptc::Region& region, size_t index, size_t count, float doneBefore) {
  onStatus(sf(tr("speed_test_bandwidth_status"), region.get_name()));
  return [this, index, count, doneBefore](float part) {
    // The second of four regions, half done after the pings, gives 0.1 + 0.9 * 1.5 / 4 = 0.4375.
    onProgress(doneBefore + (1 - doneBefore) * (static_cast<float>(index) + part) / static_cast<float>(count));
  };
}

SpeedTest::SpeedTestResult SpeedJob::testOne(ptc::Region& region) {
  const auto result = measure(region, SpeedTest::PING_AND_BANDWIDTH, onProgress);
  if (!stopped_) SendTestResult(region, result.ping, result.kbps);
  emit(events::SPEEDSCENE_UPDATE_LIST);
  return result;
}

int SpeedJob::findBest(Server::Regions& regions, SPEED_ALL_TEST_SCENE scene) {
  const int width = scene == SPEED_FOR_FLUXER ? Global::FLUXER_BAND_TEST_WIDTH : Global::NORMAL_BAND_TEST_WIDTH;
  const size_t count = std::min<size_t>(regions.size(), 5);
  BestRegion best;
  for (size_t i = 0; i < count && !stopped_; ++i) {
    ptc::Region& region = regions[i];
    const auto [ping, kbps] =
        test_.Do(width, SpeedTest::bytesOf(width), region.get_speed_test_addr(), region.get_speed_test_addr_backup(),
                 region.get_speed_test_ws_port(), SpeedTest::PING_AND_BANDWIDTH, beginTurn(region, i, count, 0));
    if (stopped_) break;
    if (scene != SPEED_FOR_FLUXER) SendTestResult(region, ping, kbps);
    best.consider(region.get_id(), kbps, scene);
  }
  emit(events::SPEEDSCENE_UPDATE_LIST);
  return best.id;
}

std::vector<TestedRegion> SpeedJob::pingAll(const Server::Regions& regions) {
  onStatus(tr("speed_ping_status"));
  std::vector<TestedRegion> answered;
  std::atomic<size_t> next = 0;
  std::mutex mutex;  // of the list and the count
  float done = 0;
  const auto work = [&] {
    // Each thread takes an index that no other has had, so no region is pinged twice.
    for (size_t i; !stopped_ && (i = next++) < regions.size();) {
      ptc::Region region = regions[i];
      const auto result = measure(region, SpeedTest::PING_ONLY, [](float) {});
      if (stopped_) return;
      // Also keeps the threads from calling onProgress and SendTestResult at the same time.
      const std::lock_guard lock(mutex);
      onProgress(++done / static_cast<float>(regions.size()) * pingShare);
      // A region without an answer is stored here, as testAll won't reach it.
      if (result.ping < 0)
        SendTestResult(region, result.ping, result.kbps);
      else
        answered.push_back({region, result});
    }
  };
  std::thread threads[5];
  for (std::thread& thread : threads) thread = std::thread(work);
  // The threads use this function's locals by reference, so it can't return before they end.
  for (std::thread& thread : threads) thread.join();
  std::ranges::sort(answered, {}, [](const TestedRegion& one) { return one.result.ping; });
  return answered;
}

std::vector<TestedRegion> SpeedJob::testAll(const Server::Regions& regions) {
  std::vector<TestedRegion> tested = pingAll(regions);
  for (size_t i = 0; i < tested.size() && !stopped_; ++i) {
    auto& [region, result] = tested[i];
    const auto [ping, kbps] = measure(region, SpeedTest::AFTER_PING, beginTurn(region, i, tested.size(), pingShare));
    // The regions left stay in the list with the result of their ping, so a stopped test still
    // returns them.
    if (stopped_) break;
    result.kbps = kbps;
    SendTestResult(region, result.ping, kbps);
    if (ping >= 0 && kbps >= 0) emit(events::SPEEDSCENE_SPEEDEVENTNAME, {region.get_id(), ping, kbps});
  }
  emit(events::SPEEDSCENE_UPDATE_LIST);
  return tested;
}
