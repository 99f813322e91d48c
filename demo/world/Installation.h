#pragma once

#include <string>

namespace demo {

/// The client, as it has introduced itself at its start.
struct Installation {
  std::string channel;

  bool isOf(const char* word) const { return channel.find(word) != std::string::npos; }
  bool isAbroad() const { return isOf("zoruzaz") || isOf("googleplay") || isOf("tibrexo"); }
};

}  // namespace demo
