#pragma once

#include "core/Base.h"

/// A game list as the service told it last, in a file of the account that logged in last. It shows until the service's
/// next answer.
class StoredList {
 public:
  StoredList() = default;
  /// The list of this name for whoever is logged in. Main thread; all else on any.
  explicit StoredList(std::string name);

  /// Reading or writing it takes longer than a frame may last.
  bool isLong() const { return isLong(files::size(path())); }
  std::string read() const { return files::read(path()).value_or(""); }
  /// A long one aside.
  void write(const std::string& body) const;

 private:
  static bool isLong(int64_t bytes) { return bytes >= 1 << 16; }
  std::string path() const;
  void replace(const std::string& body) const;

  std::string account_, name_;
};
