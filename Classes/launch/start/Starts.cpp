/*
 * Puts together the chains of steps that lead into a game, one for each way in: a server handed
 * out by the lobby, the direct server, or a game the account is already in. What differs is the
 * server data put in and the steps, while the startup step at the end opens the game. Moves to
 * this device share one chain name, by which a repeated offer is recognised, and a game already
 * here is brought to the front without a chain.
 */
#include "launch/start/Starts.h"

#include "Android/Device.h"
#include "core/GameServerOffer.h"
#include "core/Global.h"
#include "core/entries/Launch.h"
#include "core/entries/Stream.h"
#include "core/events/Launch.h"
#include "core/threads/Timing.h"
#include "core/user/SignOut.h"
#include "core/user/UserProfile.h"
#include "lobby/NLS.h"
#include "lobby/RunningGames.h"
#include "stream/GameSceneParam.h"

using namespace DiriziDara;

void afterWatching(std::function<void()> function) {
  const auto wanted = std::make_shared<std::function<void()>>(std::move(function));
  // The login's end empties the shared function. The next repeated call then finds nothing to wait
  // for, cleans up and stops without running anything.
  const Lifetime::Id id = loginRequests().atEnd([wanted] { *wanted = nullptr; });
  RepeatCallInMainThread([wanted, id] {
    // Returning false asks for another call, true ends the repetition.
    if (*wanted && Global::getObserveState() != Global::GAME_NONE) return false;
    loginRequests().forget(id);
    // Taken out before it runs, so that whatever it captured is released right afterwards and not
    // kept by the shared pointer.
    if (const auto run = std::exchange(*wanted, nullptr)) run();
    return true;
  });
}

/// After a start that came to nothing. Without time left it leads back into the queue.
static void offerAgain() {
  const NlsConnectGSInfo server = NLS::getInstance()->GetLastConnectGSInfo();
  if (server.gsId <= 0 || screens::runningSession()) return;  // none is kept beyond the login
  // No second offer is shown while another one is held.
  if (!GameServerOffer::held) screens::showConnectGS(server);
  NLS::getInstance()->RequestRunningGame();  // it may have been taken back
}

void startHandedOutGame(const NlsConnectGSInfo& server) {
  // Held until the start is over: the lobby tells of it again and again meanwhile.
  afterWatching([server, offer = GameServerOffer()] {
    LOG(INFO) << "Start game " << server.gameId << " on server " << server.gsId << " of region " << server.regionId;
    std::vector steps{GamePrecedeGameInfoItem()};
    // Players' positions are needed only in battle mode.
    if (server.gameId >= 0 && server.gameMode == kModeBattle) steps.push_back(GamePrecedeBattlePlayerPositionItem());
    steps.insert(steps.end(), {GamePrecedeGameSaveItem(), GamePrecedeGameControlImageItem(),
                               GamePrecedeStartupGameItem(HevcCheck::askService)});
    startGame(handedOut(server), steps)->lifetime().atEnd([offer] {
      // Posted and not called directly: offerAgain() looks at GameServerOffer::held, and this
      // function still has its own offer captured while it runs.
      if (!screens::runningSession()) postToMainThread(offerAgain);
    });
    CancelNotification();
    emit(events::DISMISS_GAME_TOOLTIPS_ACTION);
  });
}

void startOnDirectServer(int game) {
  NlsConnectGSInfo server;
  server.gsHost = UserProfile::getDirectGSIP();
  server.tcpPort = UserProfile::getDirectGSTCPPort();
  server.udpPort = UserProfile::getDirectGSUDPPort();
  // A game ID set in the profile wins over the argument: with 0 set and 42 passed, game 42 starts.
  server.gameId = UserProfile::getDirectGSGameID() >= 1 ? UserProfile::getDirectGSGameID() : game;
  startGame(handedOut(server), {GamePrecedeGameInfoItem(), GamePrecedeGameSaveItem(), GamePrecedeGameControlImageItem(),
                                GamePrecedeStartupGameItem()});
}

/// The chain that asks about a running game, or brings it here. The lobby may repeat the offer meanwhile.
static constexpr char movesGame[] = "MOVE_GAME";

void NLSRunningGames_MoveGameDialog(const NlsRunningGames& games, bool fromLobby) {
  // A chain of this name in the running scene means that a move is already under way, here or from
  // reenterGame(), so the repeated offer is dropped.
  if (Director::getInstance().getRunningScene()->getChildByName(movesGame)) return;
  // The step ends it either way: what the user chooses there starts a chain of its own.
  const int flags =
      MUST_RUN | (NLSRunningGames_Obversing(&games) ? WATCHING_COUNTS : 0) | (fromLobby ? MOVE_ALLOWED : 0);
  startGame(runningGame(games), {GamePrecedeRunningGamesItem(flags)})->setName(movesGame);
}

int sessionOf(const NlsRunningGames& games) {
  return isPlaying(games) ? games.runningGame.gsId : games.watchedGame.gsId;
}

bool runsHere(const NlsRunningGames& games) {
  const GameSceneParam* session = screens::runningSession();
  // A session object can outlast its game. With both states at GAME_NONE it counts as ended, even
  // if the server matches.
  const bool ended = Global::getGameState() == Global::GAME_NONE && Global::getObserveState() == Global::GAME_NONE;
  return session && session->getGSID() == sessionOf(games) && !ended;
}

void returnToGame() {
  Director& director = Director::getInstance();
  for (const auto& screen : director.getSceneStack()) {
    if (kindOf(screen.get()) != ScreenKind::game) continue;
    // An own reference keeps the scene alive while pushScene() works on the stack.
    const RefPtr<NorvaVirtualScene> game = screen;
    game->stackMode = NorvaVirtualScene::reuse;
    return director.pushScene(game.get());
  }
}

void reenterGame(const NlsRunningGames& games, HevcCheck check) {
  if (runsHere(games)) return returnToGame();
  std::vector steps{GamePrecedeGameInfoItem()};
  // Saves are fetched only if the running game was started from a save or a trial serial.
  if (games.runningGame.saveId > 0 || games.runningGame.trialSerialId > 0) steps.push_back(GamePrecedeGameSaveItem());
  if (games.runningGame.gameMode == kModeBattle) steps.push_back(GamePrecedeBattlePlayerPositionItem());
  steps.insert(steps.end(), {GamePrecedeGameControlImageItem(), GamePrecedeStartupGameItem(check)});
  startGame(runningGame(games), steps)->setName(movesGame);
}
