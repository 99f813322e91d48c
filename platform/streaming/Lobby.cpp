#include "streaming/Lobby.h"

#include "streaming/Service.h"

namespace DiriziDara {

int NlsConnect::Start(const Description& description, I_NlsNotify* notify, int timeoutMs) {
  auto link = std::make_shared<LobbyLink>(notify);
  return connection_.start(link, timeoutMs, [&](Service& service) { service.start(link, description); }).code;
}

void NlsConnect::Stop() {
  connection_.stop([](Service& service, Link& link) { service.request(static_cast<LobbyLink&>(link), lobby::Stop{}); });
}

int NlsConnect::request(const LobbyRequest& request) {
  return connection_.request(
      [&](Service& service, Link& link) { return service.request(static_cast<LobbyLink&>(link), request); });
}

}  // namespace DiriziDara
