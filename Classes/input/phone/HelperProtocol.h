#pragma once

// What a phone and the client say to each other: JSON texts, each after its length in two bytes, the high one first.

#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "protocol/WebProtocol1.h"

/// Empty for a text that is too long.
std::string helperFrame(const std::string& text);

/// Cuts a stream into texts, however it is split.
class HelperFrames {
 public:
  static constexpr size_t longest = 10'238;

  /// The texts that these bytes complete.
  std::vector<std::string> parse(std::string_view bytes);
  /// A frame was too long, and nothing after it counts.
  bool isBroken() const { return broken_; }

 private:
  std::string pending_;
  bool broken_ = false;
};

/// The first for whatever can't be read.
using HelperMessage = std::variant<std::monostate, ptc::helper_login, ptc::helper_gamecontrollerstate,
                                   ptc::helper_swappos, ptc::helper_requestgamecontrollerstate>;
HelperMessage readHelperMessage(const std::string& text);
