#pragma once

#include <mutex>
#include <optional>

#include "core/Base.h"
#include "protocol/WebProtocol3.h"

struct ServerFailure;

/// The regions where the service's game servers stand, with what this client has measured of each. From any thread
/// unless said otherwise; what is given out are copies.
///
/// The exclusive regions serve some games only. The region that the user has chosen is a setting of UserProfile.
class Server {
 public:
  using Regions = std::vector<ptc::Region>;

  /// Valid for good, as other threads may still ask while the process ends.
  static Server* getInstance();
  static void Destroy();

  Regions GetRegionArray() const;
  Regions GetTestedRegions() const { return GetRegionArray(); }
  Regions GetExclusiveRegionArray() const;
  /// An exclusive region only when no other has this id.
  std::optional<ptc::Region> GetRegionByID(int id) const;
  std::optional<ptc::Region> GetExclusiveRegionByID(int id) const;

  /// Also chooses the region that the service does, and none when the chosen one is gone or out of reach. Main thread.
  void SetRegionArray(Regions regions);
  void SetExclusiveRegionArray(Regions regions);
  /// Replaces the region with the same id, or adds this one.
  void ModifyRegion(const ptc::Region& region);
  void SetRegionSpeedTest(int id, int kbps, int ping);

  /// Calls `done` at once when there are regions; else, while the user waits, asks the service for them first, and
  /// calls it when they have come. Main thread.
  void update(std::function<void()> done);
  /// After a login: asks the service for the regions unnoticed. Main thread.
  void load();
  /// Asks the service anew while the user waits. `done` runs in any case while the owner lives, and tells the user of a
  /// failure. Main thread.
  void reload(Node* owner, std::function<void(const ServerFailure&)> done);

 private:
  void take(const ptc::region_list::response& reply);

  mutable std::mutex mutex_;  // nothing is called while it is held
  Regions regions_, exclusiveRegions_;
};
