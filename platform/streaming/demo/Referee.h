#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

#include "streaming/Service.h"

namespace DiriziDara::demo {

/// Leads each user's battle through its stages by the clock: count-down, roles, fight. The score at the end decides.
/// Not for several threads at once.
class Referee {
 public:
  static constexpr double kRolesChosenAt = 9, kFightAt = 18, kResultAt = 60;

  enum Result { kUndecided, kWon, kLost, kDrawn };

  void begin(int accountId, int roomType);
  /// Hears by how much the user leads, and tells him the result when the time is up. False while points don't count:
  /// before the fight, and after this end.
  bool judge(int accountId, int lead, LobbyLink* user);
  void abandon(int accountId);
  void advance(double seconds, const std::map<int, std::shared_ptr<LobbyLink>>& users);

  /// Of the latest battle; one that was left is lost. Told once.
  Result takeResult();

  Result fixed = kUndecided;  ///< another one holds, whatever the score
  /// What is pushed at the end. Another web service than the demo's says nothing about it.
  std::function<std::string(Result)> describe = [](Result result) {
    return R"({"fight_id":1,"result":)" + std::to_string(result) + "}";
  };

 private:
  struct Battle {
    int roomType;
    double seconds = 0;
    bool over = false;
  };
  std::map<int, Battle> battles_;
  Result ended_ = kUndecided;
  bool wasLeft_ = false;  // the latest battle, before its end
};

}  // namespace DiriziDara::demo
