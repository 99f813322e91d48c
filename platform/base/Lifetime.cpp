/*
 * Keeps stop functions in the order they were added, and calls each at most once: by slot, or from
 * the back when the owner ends.
 */
#include "base/Lifetime.h"

#include <algorithm>

namespace engine {

Lifetime::Id Lifetime::atEnd(std::function<void()> stop, const std::string& slot) {
  if (!slot.empty()) this->stop(slot);
  entries_.push_back({++lastId_, slot, std::move(stop)});
  return lastId_;
}

void Lifetime::forget(Id id) {
  std::erase_if(entries_, [id](const Entry& entry) { return entry.id == id; });
}

bool Lifetime::isTaken(const std::string& slot) const {
  return std::ranges::find(entries_, slot, &Entry::slot) != entries_.end();
}

void Lifetime::stop(const std::string& slot) {
  const auto found = std::ranges::find(entries_, slot, &Entry::slot);
  if (found == entries_.end()) return;
  // Taken out before the call, since the function may itself add or remove entries, which would
  // invalidate `found`.
  const auto stopIt = std::move(found->stop);
  entries_.erase(found);
  stopIt();
}

void Lifetime::end() {
  while (!entries_.empty()) {
    const auto stopIt = std::move(entries_.back().stop);
    entries_.pop_back();
    stopIt();
  }
}

}  // namespace engine
