/*
 * Fills the hooks through which other code reaches the lobby's screens, requests and regions
 * without including their classes. Hooks that need NLS or Server fetch the instance when they are
 * called, so registering creates neither. A hook is empty or stale until this has run, hence its
 * place at start-up.
 */
#include "lobby/Register.h"

#include "core/NumberedActions.h"
#include "core/entries/Lobby.h"
#include "lobby/NLS.h"
#include "lobby/Server.h"
#include "lobby/join/JoinQueue.h"
#include "lobby/speed/RegionSpeed.h"
#include "lobby/speed/SpeedAllTestDialog.h"
#include "lobby/speed/SpeedIntelligentDialog.h"
#include "lobby/speed/SpeedScene.h"
#include "lobby/status/AccountStatusLayer.h"
#include "ui/WhileAlive.h"

static void registerSpeedTests() {
  screens::openRegions = [] { openScreen<SpeedScene>(); };
  screens::testGameRegions = [](Node* owner, const Server::Regions& regions, RegionFunc onChoice) {
    SpeedAllTestDialog* test = SpeedAllTestDialog::create(regions, SPEED_FOR_EXCLUSIVE);
    // The choice is tied to the owner's life, so a test that ends late doesn't call into a screen
    // that has gone.
    test->setOnCompleteFunc(whileAlive(owner, std::move(onChoice)));
    test->ownedBy(owner)->show();
  };
  screens::testArenaRegions = [](const Server::Regions& regions, const ptc::gameentity& game) {
    SpeedAllTestDialog::create(regions, SPEED_FOR_ARENA, nullptr, game)->show();
  };
  screens::showFluxerSpeedTest = showFluxerSpeedTest;
  clientActions().addScreen<SpeedScene>({7, "regions"});
}

void registerLobby() {
  registerSpeedTests();
  // Here the user is told when there is no link; the requestRunningGame hook below hands the bare
  // result to its caller instead.
  clientActions().add({33, "running game"},
                      [](const std::string&) { sentToLobby(NLS::getInstance()->RequestRunningGame()); });
  screens::joinQueueFailed = explainJoinFailure;
  screens::createAccountStatus = AccountStatusLayer::create;
  screens::requestRunningGame = [] { return NLS::getInstance()->RequestRunningGame(); };
  screens::whetherAtQueue = [](auto answer) { NLS::getInstance()->WhetherAtQueue(std::move(answer)); };
  screens::queryAccountStatus = [](const std::vector<int>& accounts) {
    NLS::getInstance()->QueryAccountStatus(accounts);
  };
  screens::lastConnectGSInfo = [] { return NLS::getInstance()->GetLastConnectGSInfo(); };
  screens::updateRegions = [](auto done) { Server::getInstance()->update(std::move(done)); };
  // Nothing for an id in neither list. A known region gives its last kbps as stored, which may be
  // below 0.
  screens::regionSpeed = [](int id) -> std::optional<int> {
    const auto region = Server::getInstance()->GetRegionByID(id);
    return region ? std::optional(region->get_last_speed_test().get_kbps()) : std::nullopt;
  };
}
