/*
 * Gives lobby tests a logged-in user, a scripted lobby service and the NLS client, and takes them
 * all down again afterwards. Tests call nls.Start() themselves, then send records with receive()
 * and look at the requests that reached service->lobby.
 */
#pragma once

#include "Android/JavaCall.h"
#include "core/Global.h"
#include "core/threads/WorkThread.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "lobby/NLS.h"
#include "lobby/Register.h"
#include "lobby/Server.h"
#include "streaming/scripted/ScriptedService.h"
#include "ui/WebTest.h"

/// A user who is logged in, and a lobby that does what the test says. Nothing is connected yet.
class LobbyTest : public WebTest {
 protected:
  // The members below are initialised before this body runs, so the NLS instance exists before the
  // service is set.
  LobbyTest() {
    DiriziDara::SetService(service);
    WorkThread::getInstance();
    Global::setNLSAddress("lobby.example");
    MyUser::setAccountID(7);
    UserProfile::setLoginToken("token");
    ClientInfo::get().loginToken = UserProfile::getLoginToken;
    stage.has(java::util, "PopToast", "(Ljava/lang/String;)V");
    stage.has(java::activity, "ShowNotification", "(Z)V");
    registerLobby();
  }
  // The client goes before the work thread, and the scripted service is withdrawn last, when
  // nobody uses it any longer.
  ~LobbyTest() override {
    NLS::Destroy();
    WorkThread::Destroy();
    Server::Destroy();
    MyUser::Reset();
    UserProfile::Destroy();
    Global::setGameState(Global::GAME_NONE);
    DiriziDara::SetService(nullptr);
  }

  /// Waits for what the lobby sent.
  template <I_NlsNotify::MSG_DATA_TYPE type>
  void receive(DiriziDara::RecordOf<DiriziDara::NlsRecords, type> record = {}) {
    // Listens before sending, since the message could otherwise pass unheard. Needs a link, so the
    // client must have been started.
    bool came = false;
    const RefPtr<CustomListener> listener = on<type>(Director::getInstance().getRunningScene(), [&] { came = true; });
    service->lobby.link()->send<type>(std::move(record));
    EXPECT_TRUE(stage.runUntil([&] { return came; })) << type;
    EventDispatcher::getInstance().removeListener(listener.get());
    stage.run();  // what was posted meanwhile
  }

  static DiriziDara::NlsRunningGames runningGames(const std::string& message) {
    DiriziDara::NlsRunningGames games;
    games.code = 0;
    games.message = message;
    return games;
  }

  std::shared_ptr<DiriziDara::ScriptedService> service = std::make_shared<DiriziDara::ScriptedService>();
  NLS& nls = *NLS::getInstance();
};
