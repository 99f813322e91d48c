#pragma once

#include <cstddef>
#include <optional>

/// Which page of a long list to ask the service for. Each is asked for once unless it has failed, and none
/// after a page that wasn't full.
class Pages {
 public:
  explicit Pages(size_t entriesPerPage) : entriesPerPage_(entriesPerPage) {}

  /// Empty while a page is on its way, and after the last.
  std::optional<int> take() {
    if (!more_ || requested_ == next_) return {};
    return requested_ = next_;
  }
  /// The page that was asked for has come with so many entries.
  void arrived(size_t entries) {
    more_ = entries >= entriesPerPage_;
    if (more_) ++next_;
  }
  /// It hasn't come, and may be asked for again.
  void failed() { requested_ = 0; }
  bool hasMore() const { return more_; }

 private:
  size_t entriesPerPage_;
  int next_ = 1;
  int requested_ = 0;
  bool more_ = true;
};
