#pragma once

#include <future>

#include "core/Screens.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "lobby/NLS.h"
#include "streaming/demo/DemoService.h"
#include "streaming/scripted/ScriptedService.h"
#include "support/JavaCalls.h"
#include "support/WholeClientTest.h"

using DiriziDara::DemoService;
namespace lobby = DiriziDara::lobby;

/// The whole client in front of a demo lobby whose time stands still.
class LaunchTest : public WholeClientTest {
 protected:
  LaunchTest() { client.lobby->setPace(DemoService::Pace::kStill); }

  bool waitForScreen(ScreenKind kind) {
    if (!waitFor([kind] { return runningScreenKind() == kind; })) return false;
    settle();
    return true;
  }
  static NLS::Join joinOfGame(int game) {
    NLS::Join join;
    join.gameId = game;
    return join;
  }
  /// In the first region, up to the queue's screen.
  bool waitInQueue(int game = 1) {
    return loggedIn() && NLS::getInstance()->JoinQueue(1, joinOfGame(game)) == 0 && waitForScreen(ScreenKind::queue) &&
           waitForText(tr("game_queue_change_server"));
  }
  /// What the lobby says now.
  DiriziDara::NlsRunningGames runningGames() {
    const auto answer = std::make_shared<std::optional<DiriziDara::NlsRunningGames>>();
    client.run(0.2);
    NLS::getInstance()->WhetherAtQueue([answer](const auto& games) { *answer = games; });
    EXPECT_TRUE(waitFor([&] { return answer->has_value(); }));
    return answer->value_or(DiriziDara::NlsRunningGames());
  }
  /// From here on the lobby answers only as the test says.
  void scriptLobby() {
    ASSERT_TRUE(loggedIn());
    DiriziDara::SetService(script);
    const auto started = std::make_shared<std::promise<int>>();
    auto result = started->get_future();
    NLS::post([started] {
      NLS::getInstance()->Stop();
      started->set_value(NLS::getInstance()->Start());
    });
    ASSERT_EQ(result.get(), 0);
  }
  template <auto type>
  void send(DiriziDara::RecordOf<DiriziDara::NlsRecords, type> record = {}) {
    script->lobby.link()->send<type>(std::move(record));
  }
  /// Until the scripted lobby was asked this once more than before `act`.
  template <class Request>
  bool asks(const std::function<void()>& act) {
    const size_t before = script->lobby.requests<Request>().size();
    act();
    return waitFor([&] { return script->lobby.requests<Request>().size() > before; });
  }

  const std::shared_ptr<DiriziDara::ScriptedService> script = std::make_shared<DiriziDara::ScriptedService>();
};
