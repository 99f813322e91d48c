#include "lobby/Register.h"

#include "core/entries/Lobby.h"
#include "lobby/NLS.h"
#include "lobby/Server.h"

void registerLobby() {
  screens::requestRunningGame = [] { return NLS::getInstance()->RequestRunningGame(); };
  screens::whetherAtQueue = [](auto answer) { NLS::getInstance()->WhetherAtQueue(std::move(answer)); };
  screens::queryAccountStatus = [](const std::vector<int>& accounts) {
    NLS::getInstance()->QueryAccountStatus(accounts);
  };
  screens::lastConnectGSInfo = [] { return NLS::getInstance()->GetLastConnectGSInfo(); };
  screens::updateRegions = [](auto done) { Server::getInstance()->update(std::move(done)); };
  screens::regionSpeed = [](int id) -> std::optional<int> {
    const auto region = Server::getInstance()->GetRegionByID(id);
    return region ? std::optional(region->get_last_speed_test().get_kbps()) : std::nullopt;
  };
}
