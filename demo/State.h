#pragma once

#include <cstdint>
#include <ctime>
#include <map>
#include <string>
#include <vector>

namespace demo {

/// What the service remembers of its one user, for as long as it runs.
struct State {
  std::string url;  ///< where the service's own pictures are

  int accountId = 100086;
  std::string nickname = "云端旅人";
  std::string phone;  ///< empty for a visitor
  int gold = 2680, coin = 1500;
  int64_t vipUntil = std::time(nullptr) + 30 * 24 * 3600;

  /// Games with the end of their play time.
  std::map<int, int64_t> owned = {{1, std::time(nullptr) + 5 * 24 * 3600}, {18, std::time(nullptr) - 3600}};
  std::vector<int> played = {1, 5, 18};  ///< the latest first

  int region = 1;
  std::string controllerLayouts;

  bool owns(int game) const { return owned.contains(game); }
  bool isExpired(int game) const { return owns(game) && owned.at(game) <= std::time(nullptr); }
  std::string picture(const std::string& name) const { return url + "/" + name + ".png"; }
};

}  // namespace demo
