#pragma once

#include <memory>
#include <set>
#include <vector>

#include "event/Controller.h"
#include "event/Event.h"

namespace engine {

/// The keys and gamepad keys that are down, and who has heard them go down. A place of a listener is the number that it
/// got when it was added.
class Presses {
 public:
  struct Press {
    Event::Type type;
    int key;
    const void* source;
    RefPtr<Controller> controller;  // null for a key; may be made up for one event
    std::vector<uint64_t> hearers;
    uint64_t keeper = 0;  // who kept it from those below
    bool ended = false;

    bool wasHeardBy(uint64_t place) const;
  };

  static bool isPress(const Event& event);
  static bool isRelease(const Event& event);

  std::shared_ptr<Press> begin(const Event& event);
  /// Null when nobody has heard of the press, or it counts no longer.
  std::shared_ptr<Press> end(const Event& event);
  void end(Press& press);

  std::vector<std::shared_ptr<Press>> all() const { return presses_; }
  std::set<int> heldFor(uint64_t place) const;
  void clear() { presses_.clear(); }

 private:
  std::vector<std::shared_ptr<Press>> presses_;
};

}  // namespace engine
