#pragma once

#include "core/Global.h"
#include "demo/Lobby.h"
#include "demo/WebService.h"
#include "demo/world/Agreement.h"
#include "demo/world/Sessions.h"
#include "desktop/ChatKit.h"
#include "desktop/DesktopJava.h"
#include "streaming/demo/DemoService.h"

/// Takes the place of the web service, the lobby and the device for as long as it lives.
struct StandIns {
  /// The same with every start: the client keeps pictures by their addresses.
  static constexpr uint16_t usualPort = 27480;

  explicit StandIns(uint16_t port = usualPort) : web(port) {
    installDesktopJava();
    useWebService(web.url());
    Global::setBuildSetting("AgreementURL", web.withState(demo::serveAgreement));
    lobby->gameServers().setTill(demo::openTill(web));
    DiriziDara::SetService(lobby);
  }

  ~StandIns() { lobby->gameServers().close(); }

  static void useWebService(const std::string& url) {
    Global::setBuildSetting("WebURL", url);
    Global::setBuildSetting("TibrexoWebURL", url);
  }

  demo::WebService web;
  const std::shared_ptr<DiriziDara::DemoService> lobby = web.withState(demo::openLobby);
  ChatKit chat{web.url(), *lobby};
};
