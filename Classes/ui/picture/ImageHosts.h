#pragma once

#include <set>

#include "core/Global.h"

/// The hosts that send a picture in the size that its URL asks for. Build settings name them.
namespace imageHosts {

inline bool isOn(const std::string& url, const std::string& host) {
  return !host.empty() && url.find(host) != std::string::npos;
}
inline bool isOnMain(const std::string& url) {
  return isOn(url, Global::getBuildSetting("ImageHost"));
}
inline bool resizes(const std::string& url) {
  return isOnMain(url) || isOn(url, Global::getBuildSetting("InternationalImageHost"));
}

/// All that serve the client's pictures, as serverOf() names them.
std::set<std::string> ownServers();

}  // namespace imageHosts
