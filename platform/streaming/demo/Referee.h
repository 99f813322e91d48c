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

  void begin(int accountId, int roomType);
  void abandon(int accountId);
  void advance(double seconds, const std::map<int, std::shared_ptr<LobbyLink>>& users);

  /// Of the next battle that ends, as it is pushed. Another web service than the demo's decides none.
  std::string result = R"({"result":1,"changed_score":18,"score":1472,"fight_id":1})";
  int battlesEnded = 0;
  bool wasLeft = false;  ///< the latest battle, before its end

 private:
  struct Battle {
    int roomType;
    double seconds = 0;
  };
  std::map<int, Battle> battles_;
};

}  // namespace DiriziDara::demo
