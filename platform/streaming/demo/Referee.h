#pragma once

#include <map>
#include <memory>
#include <string>

#include "streaming/Service.h"

namespace DiriziDara::demo {

/// Leads each user's battle through its stages by the clock: count-down, roles, fight, result. Not for several threads
/// at once.
class Referee {
 public:
  static constexpr double kRolesChosenAt = 9, kFightAt = 18, kResultAt = 60;

  void begin(int accountId, int roomType) { battles_[accountId] = {roomType}; }
  void abandon(int accountId) { battles_.erase(accountId); }
  void advance(double seconds, const std::map<int, std::shared_ptr<LobbyLink>>& users);

  std::string result = "{}";  ///< of the next battle that ends, as it is pushed
  int battlesEnded = 0;

 private:
  struct Battle {
    int roomType;
    double seconds = 0;
  };
  std::map<int, Battle> battles_;
};

}  // namespace DiriziDara::demo
