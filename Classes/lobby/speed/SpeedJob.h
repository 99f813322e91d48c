#pragma once

#include "lobby/Server.h"
#include "lobby/speed/SpeedTest.h"

/// Where a speed test was opened from.
enum SPEED_ALL_TEST_SCENE : int {
  SPEED_FOR_REGIONS = 0,    ///< the region that is chosen becomes the user's
  SPEED_FOR_ARENA = 1,      ///< the arena's choice of regions follows
  SPEED_FOR_START = 2,      ///< a game starts afterwards, also when the test is stopped
  SPEED_FOR_WATCHING = 3,   ///< nothing follows
  SPEED_FOR_EXCLUSIVE = 4,  ///< of a game's own regions
  SPEED_FOR_FLUXER = 5,     ///< asks more of the line, and stores nothing
};

/// The best of the regions tested so far.
struct BestRegion {
  void consider(int region, int kbps, SPEED_ALL_TEST_SCENE scene);

  int id = -1;
  int kbps = -1;
};

/// A region that has answered the ping, with what its test has left in it.
struct TestedRegion {
  ptc::Region region;
  SpeedTest::SpeedTestResult result;
};
/// The up to three to choose from, the fastest first. None when the test has failed.
Server::Regions regionsToOffer(std::vector<TestedRegion> tested, SPEED_ALL_TEST_SCENE scene);

/// The work behind a speed test's dialog. Each test blocks, reports and stores what it measures, and tells the screens;
/// what was interrupted is neither reported nor stored.
class SpeedJob {
 public:
  // Both are called on the measuring threads.
  std::function<void(float)> onProgress = [](float) {};
  std::function<void(const std::string&)> onStatus = [](const std::string&) {};

  SpeedTest::SpeedTestResult testOne(ptc::Region& region);
  /// The id of the best of the first five; -1 when none will do.
  int findBest(Server::Regions& regions, SPEED_ALL_TEST_SCENE scene);
  /// Pings all, then measures those that have answered, the nearest first.
  std::vector<TestedRegion> testAll(const Server::Regions& regions);

  /// From any thread.
  void stop();
  bool isStopped() const { return stopped_; }

 private:
  std::vector<TestedRegion> pingAll(const Server::Regions& regions);
  SpeedTest::SpeedTestResult measure(const ptc::Region& region, SpeedTest::DoType type,
                                     const SpeedTest::Progress& progress);
  /// Says that the region's turn has come, and gives the way to tell of its share of the progress.
  SpeedTest::Progress beginTurn(const ptc::Region& region, size_t index, size_t count, float doneBefore);

  SpeedTest test_;
  std::atomic<bool> stopped_ = false;
};
