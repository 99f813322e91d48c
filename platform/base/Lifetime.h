#pragma once

#include <functional>
#include <string>
#include <vector>

namespace engine {

/// What must end together with its owner. A node has one; whoever starts something for the node, a request
/// or a download, hangs the function that stops it here. Main thread only.
class Lifetime {
 public:
  using Id = unsigned;

  Lifetime() = default;
  Lifetime(const Lifetime&) = delete;
  Lifetime& operator=(const Lifetime&) = delete;
  ~Lifetime() { end(); }

  /// Calls `stop` when the owner ends, unless forget() comes first. A slot holds one thing at a time: what
  /// held it before is stopped.
  Id atEnd(std::function<void()> stop, const std::string& slot = {});
  /// The thing has ended by itself.
  void forget(Id id);

  /// Nothing but a flag, which ends with the owner.
  Id take(const std::string& slot) {
    return atEnd([] {}, slot);
  }
  bool isTaken(const std::string& slot) const;
  void stop(const std::string& slot);
  /// Stops everything, the youngest first.
  void end();

 private:
  struct Entry {
    Id id;
    std::string slot;
    std::function<void()> stop;
  };
  std::vector<Entry> entries_;
  Id lastId_ = 0;
};

}  // namespace engine
