#pragma once

#include <memory>

#include "base/Lifetime.h"
#include "core/Base.h"

namespace Json {
class Value;
}

/// Settings that the service can change without a new client. The last ones are kept in a file. Nothing asks for them
/// so far: see lobby/speed/RegionSpeed.h. Main thread.
class RemoteConfig {
 public:
  static RemoteConfig* getInstance();
  static void Destroy();
  ~RemoteConfig();

  /// Reads what was kept.
  void Start();
  /// Asks the service. Calls `done` whatever comes of it.
  void Update(std::function<void()> done);

  /// In kbit/s: what a region must have measured to be selected, and to fight a battle.
  int GetMinSpeedSelectServer() const { return number("min_speed_select_server", 1024); }
  int GetMinSpeedStartBattle() const { return number("min_speed_battle", 3072); }

 private:
  RemoteConfig();
  int number(const char* key, int fallback) const;
  /// False leaves everything as it was.
  bool take(const std::string& json);

  std::unique_ptr<Json::Value> settings_;
  Lifetime requests_;
};
