#pragma once

#include <any>
#include <chrono>
#include <cstdint>
#include <ctime>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <typeindex>
#include <vector>

namespace DiriziDara {
class DemoService;
}

namespace demo {

/// What the service remembers of its one user, for as long as it runs.
struct State {
  std::string url;  ///< where the service's own pictures are

  int accountId = 100086;
  std::string nickname = "云端旅人";
  std::string phone;  ///< empty for a visitor
  int gold = 2680, coin = 1500, exp = 1340;
  int64_t vipUntil = std::time(nullptr) + 30 * 24 * 3600;
  int64_t svipUntil = 0;

  /// Games with the end of their play time.
  std::map<int, int64_t> owned = {{1, std::time(nullptr) + 5 * 24 * 3600}, {18, std::time(nullptr) - 3600}};
  std::vector<int> played = {1, 5, 18};  ///< the latest first

  int region = 1;
  std::string controllerLayouts;

  bool owns(int game) const { return owned.contains(game); }
  bool isExpired(int game) const { return owns(game) && owned.at(game) <= std::time(nullptr); }
  std::string picture(const std::string& name) const { return url + "/" + name + ".png"; }

  /// What each request has taken of the balances.
  struct Charge {
    std::string action;
    int gold, coin;
    int request;  ///< its number among all
  };
  std::vector<Charge> charges;

  /// What a subsystem remembers: a struct of its own, made when it is first asked for. `state.part<Coupons>().held`
  template <class Part>
  Part& part() const {
    std::any& part = parts_[typeid(Part)];
    return part.has_value() ? std::any_cast<Part&>(part) : part.emplace<Part>();
  }

  /// The lobby that the user is linked to, for actions that have to agree with it. Null when there is none.
  std::shared_ptr<DiriziDara::DemoService> lobby;
  /// Has the lobby push a notice to the user, now or some seconds later.
  void push(int subType, const std::string& json, double afterSeconds = 0) const;

  /// What the service does by itself, so many real seconds from now.
  void later(double seconds, std::function<void(State&)> work);
  void doWhatIsDue();

  struct File {
    std::string type, bytes;
  };
  std::map<std::string, File> files;  ///< by path
  /// Serves the bytes under the path, "/uploads/1.png", from now on. Returns their address.
  std::string serve(const std::string& path, std::string type, std::string bytes);

 private:
  std::multimap<std::chrono::steady_clock::time_point, std::function<void(State&)>> due_;
  mutable std::map<std::type_index, std::any> parts_;
};

}  // namespace demo
