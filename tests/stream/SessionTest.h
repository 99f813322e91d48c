#pragma once

#include "core/Global.h"
#include "core/text/NorvaLanguage.h"
#include "stream/GameSceneParam.h"
#include "streaming/scripted/ScriptedService.h"
#include "support/JavaCalls.h"
#include "support/WholeClientTest.h"

namespace game = DiriziDara::game;
using Gs = DiriziDara::I_GsNotify;
using Nls = DiriziDara::I_NlsNotify;

/// The whole client in a game, against a lobby and a game server that do what the test says.
class SessionTest : public WholeClientTest {
 protected:
  enum Kind { single, room, watchedRoom, battle };
  using Game = GameSceneParam::Game;
  static constexpr int gameId = 7, serverId = 4711, otherPlayer = 200001;

  SessionTest();

  /// As the steps before a start leave it, after the login; `change` has the last word on the game.
  GameSceneParam record(Kind kind, const std::function<void(Game&)>& change = nullptr);
  /// Until the game server is asked to start.
  [[nodiscard]] bool start(const GameSceneParam& record);
  /// Until the user plays or watches, and nothing covers the picture. In a room another player has the second seat.
  [[nodiscard]] bool play(const GameSceneParam& record);
  [[nodiscard]] bool play(Kind kind = single) { return play(record(kind)); }
  /// What a game server says after a good start.
  [[nodiscard]] bool goOnline();
  [[nodiscard]] bool hasLeft();

  /// Until the client has dealt with it.
  template <Gs::MSG_DATA_TYPE type>
  void send(DiriziDara::RecordOf<DiriziDara::GsRecords, type> message = {}) {
    server.link()->send<type>(std::move(message));
    awaitMessages();
  }
  void seat(const std::vector<int>& accounts);
  void kick(int code, const std::string& text = "");
  template <class Request>
  Request last() const {
    const auto all = server.requests<Request>();
    return all.empty() ? (ADD_FAILURE() << "The server has no such request", Request{}) : all.back();
  }
  template <class Request>
  size_t count() const {
    return server.requests<Request>().size();
  }
  bool toasted(const std::string& text) {
    return waitFor([&] { return std::ranges::count(*toasts, text) > 0; });
  }
  GameSceneParam& session();
  /// By what the user holds, and on through these rows.
  [[nodiscard]] bool menu(const std::vector<const char*>& rowKeys = {});

  const std::shared_ptr<DiriziDara::ScriptedService> service = std::make_shared<DiriziDara::ScriptedService>();
  decltype(DiriziDara::ScriptedService::game)& server = service->game;
  decltype(DiriziDara::ScriptedService::lobby)& lobby = service->lobby;
  Toasts toasts;

 private:
  void awaitMessages();
};
