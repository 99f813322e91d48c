/*
 * Brings a game up against the test's server and lobby and steers it from there. A record
 * describes the game, start() opens it, goOnline() lets the stream begin, and play() chains both
 * and then seats the players. Steps that wait return whether it happened, so tests can join them
 * with && and stop at the first failure. session() needs a running game and aborts without one.
 */
#include "SessionTest.h"

#include "core/entries/Stream.h"
#include "core/events/Stream.h"
#include "core/user/MyUser.h"
#include "ingame/menu/GameMenu.h"
#include "ingame/overlays/GameControlImage.h"
#include "ui/Listen.h"

using namespace DiriziDara;

SessionTest::SessionTest() {
  SetService(service);
  toasts = catchToasts();
}

GameSceneParam SessionTest::record(Kind kind, const std::function<void(Game&)>& change) {
  EXPECT_TRUE(loggedIn());
  GameSceneParam record;
  bool described = false;
  // The description arrives later, so the game can't be changed before the callback has run.
  record.updateGameInfo([&] { described = true; }, gameId);
  EXPECT_TRUE(waitFor([&] { return described; }));
  ptc::get_gameinfo::response info = record.getGameinfo();
  Game game = info.get_game();
  game.set_can_record(1);
  game.set_expired(0);
  if (change) change(game);
  info.set_game(game);
  record.setGameInfo(info);

  if (kind == watchedRoom) {
    GameSceneParam::ObservableGame watched;
    watched.gsId = serverId, watched.gameId = gameId, watched.regionId = 1, watched.gameMode = kModeRoom;
    watched.nickname = "阿岚", watched.c4 = "华东", watched.playSeconds = 3725;
    record.setObserveGame(watched);
    record.setObserveGameGSInfo({serverId, "watched", 1, 2});
    return record;
  }
  NlsConnectGSInfo handOut;
  handOut.gsId = serverId, handOut.gameId = gameId, handOut.regionId = 1, handOut.gsHost = "handed out";
  handOut.gameMode = kind == room ? kModeRoom : kind == battle ? kModeBattle : kModeSingle;
  // A game marked as expired is handed out with payment 0, any other with 4.
  handOut.payment = game.get_expired() == 1 ? 0 : 4;
  record.setConnectGSInfo(handOut);
  return record;
}

bool SessionTest::start(const GameSceneParam& record) {
  // Counted beforehand, so a start from an earlier game in the same test isn't taken for this one.
  // goOnline() does the same.
  const size_t before = server.starts().size();
  screens::openGame(record);
  return waitFor([&] { return server.starts().size() > before; });
}

bool SessionTest::goOnline() {
  const size_t before = count<game::SwitchAVC>();
  send<Gs::kVideoFormat>(kStreamH264);
  send<Gs::kOnline>();
  return waitFor([&] { return count<game::SwitchAVC>() > before; });
}

bool SessionTest::play(const GameSceneParam& record) {
  if (!start(record) || !goOnline()) return false;
  const int user = MyUser::getAccountID();
  // A watcher is put in seat 4, behind the four seats of the room.
  seat(session().WhetherObserveGame()  ? std::vector{otherPlayer, 0, 0, 0, user}
       : session().WhetherSingleGame() ? std::vector{user}
                                       : std::vector{user, otherPlayer});
  if (Node* cover = client.find<GameControlImage>()) cover->setVisible(false);
  return true;
}

bool SessionTest::hasLeft() {
  return waitFor([] { return runningScreenKind() != ScreenKind::game; }) && !screens::runningSession() &&
         Global::getGameState() == Global::GAME_NONE && Global::getObserveState() == Global::GAME_NONE;
}

/// Messages keep their order: when this one, which means nothing to the client, is there, all before it are.
void SessionTest::awaitMessages() {
  bool arrived = false;
  Lifetime listener;
  on(listener, Messages<Gs::MSG_DATA_TYPE>::event,
     [&](const GSEventData& message) { arrived = arrived || message.type == Gs::kText11; });
  server.link()->send<Gs::kText11>();
  EXPECT_TRUE(client.runUntil([&] { return arrived; }, 60));
}

void SessionTest::seat(const std::vector<int>& accounts) {
  PlayerInfo info;
  // Account 0 marks a free seat, which still gets a name: {7, 0, 9} seats 玩家1 and 玩家3.
  for (int seat = 0; seat < std::ssize(accounts); ++seat)
    info.first.push_back({seat, accounts[seat] > 0, accounts[seat], sf("玩家%d", seat + 1), 5, 0, 3725, 181});
  send<Gs::kPlayerInfo>(info);
}

void SessionTest::kick(int code, const std::string& text) {
  bool arrived = false;
  Lifetime listener;
  // Listens before the connection is lost, so the message of type 0 that follows can't be missed.
  on(listener, Messages<Gs::MSG_DATA_TYPE>::event, [&](const GSEventData& message) { arrived |= message.type == 0; });
  server.link()->lose({static_cast<KickedReason::Code>(code), 0, text});
  EXPECT_TRUE(client.runUntil([&] { return arrived; }, 60));
}

GameSceneParam& SessionTest::session() {
  return *CHECK_NOTNULL(screens::runningSession());
}

bool SessionTest::menu(const std::vector<const char*>& rowKeys) {
  if (by == By::gamepad) {
    client.padDown(BUTTON_START);
    // Start has to be held for the menu; a short press isn't enough.
    client.run(1.6);
    client.padUp(BUTTON_START);
  } else if (by == By::keys) {
    client.key(KEY_BACK);
  } else {
    emit(events::GAMESCENE_STANDARD_GLOBAL_MENU);
  }
  client.run(0.5);
  return client.find<GameMenu>() && std::ranges::all_of(rowKeys, [this](const char* key) { return choose(tr(key)); });
}
