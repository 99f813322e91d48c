#pragma once

#include <string>

namespace demo {

/// What somebody proves with that an account is theirs.
class Secret {
 public:
  /// One of the demo's own, which anybody may know.
  Secret(const char* known = "") : known_(known) {}

  void set(const std::string& text);
  bool is(const std::string& text) const;

  std::string hash;  ///< of what was set, with its salt: all that is kept of it

 private:
  std::string known_;
};

}  // namespace demo
