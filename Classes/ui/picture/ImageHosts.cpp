/*
 * Gathers server names from the two web addresses and the three build settings, the latter in both
 * schemes, as a set without duplicates or an empty name.
 */
#include "ui/picture/ImageHosts.h"

#include "core/user/UserProfile.h"
#include "net/http/Address.h"

std::set<std::string> imageHosts::ownServers() {
  std::set<std::string> servers{serverOf(UserProfile::getWebURL()), serverOf(UserProfile::getHttpsWebURL())};
  for (const char* setting : {"ImageHost", "InternationalImageHost", "PartnerImageHost"})
    for (const char* scheme : {"http://", "https://"})
      servers.insert(serverOf(scheme + Global::getBuildSetting(setting)));
  servers.erase("");
  return servers;
}
