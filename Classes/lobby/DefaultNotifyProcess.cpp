// What the lobby's messages mean for the whole client, whatever screen is on show.

#include "Android/GameHooks.h"
#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/ChatLists.h"
#include "core/Global.h"
#include "core/entries/Launch.h"
#include "core/entries/Lobby.h"
#include "core/entries/Stream.h"
#include "core/events/Social.h"
#include "core/screen/NorvaScene.h"
#include "core/screen/Pending.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "lobby/NLS.h"
#include "lobby/RunningGames.h"
#include "lobby/ServerPush.h"

using namespace DiriziDara;

// A failed leave changes no state; the user only gets the lobby's code and message.
static void takeLeaveResult(const ResultMessage& result) {
  if (result.code != 0) return PopToast(failedWith("nls_leave_queue_error", result.code, result.message));
  NorvaAnalytics(66);
  if (!screens::runningSession()) Global::setGameState(Global::GAME_NONE);  // a watcher may have taken a seat
  PopToast(tr("nls_leave_queue_success"));
}

static void takePasswordResult(const ResultMessage& result) {
  PopToast(result.code == 0 ? tr("nls_change_room_passwd_success")
                            : failedWith("nls_change_room_passwd_error", result.code, result.message));
}

// Success stays silent here, unlike a changed password.
static void takeNameResult(const ResultMessage& result) {
  if (result.code != 0) PopToast(failedWith("nls_change_room_name_error", result.code, result.message));
}

static void takeAbandonResult(const AbandonGameResult& result) {
  // A game given up outranks a watched one: with both results above 0 the text speaks of the game.
  // Failure is told only when neither is.
  PopToast(tr(result.gameResult > 0      ? "nls_move_game_abandon_game_success"
              : result.observeResult > 0 ? "nls_move_game_abandon_obverse_success"
                                         : "nls_move_game_abandon_game_failure"));
}

static std::string describeActivity(const NLSAccountStatus::AccountStatus& account) {
  const NLSAccountStatus::GameStatus& game = account.playing;
  if (game.gameId > 0) {
    // Battle is tested first, so the comparison with `kModeSingle` only has to part the remaining
    // modes.
    const char* text = game.gameMode == kModeBattle   ? "friend_fighting_lab"
                       : game.gameMode <= kModeSingle ? "friend_gameing_lab"
                                                      : "friend_mulitgame_lab";
    return sf(tr(text), game.gameName);
  }
  // Playing outranks watching. An account that does neither gets an empty text, while its online
  // state is passed on separately.
  return account.watching.gameId > 0 ? tr("friend_observering_lab") : "";
}

static void takeAccountStatus(const NLSAccountStatus& status) {
  if (status.code != 0) return;
  for (const auto& account : status.accounts)
    ChatLists::setActivity(account.accountId, describeActivity(account), account.online);
  // Sent after the loop, so that listeners find the activities of all these accounts already
  // stored.
  emit(events::update_friend_online_status, &status);
}

void NLS::DefaultNotifyProcess(const NLSEventData& message) {
  {
    // The added functions hear a message before the client acts on it. The lock is held while they
    // run, so a removal on another thread waits until they are done.
    std::lock_guard lock(mutex_);
    for (const auto& [id, function] : annexFuncs_) function(&message);
  }
  // No answer can come over a lost link, so those who asked for the running games get an empty one
  // now.
  when<I_NlsNotify::kLinkLost>(message, [this] { answerRunningGames({}); });
  when<I_NlsNotify::kJoinQueueResult>(message, [this](const ResultMessage& result) {
    joinIsLost_ = false;
    if (isQueued(result)) {
      // The next join overwrites `lastJoin_` even if it is refused; `acceptedJoin_` keeps the one
      // that the lobby took.
      acceptedJoin_ = lastJoin_;
      return;
    }
    // What went wrong depends on what the account does already.
    WhetherAtQueue(
        [result](const NlsRunningGames& games) { screens::joinQueueFailed(games, result.code, result.message); });
  });
  when<I_NlsNotify::kLeaveQueueResult>(message, [this](const ResultMessage& result) {
    if (result.code == 0) lastQueue_ = {};
    takeLeaveResult(result);
  });
  when<I_NlsNotify::kGameServer>(message, [this](const NlsConnectGSInfo& server) {
    // A server handed out anew is an offer again, even if the same one was forgotten before.
    forgottenServer_ = -1;
    lastQueue_ = {};
    takeGameServer(server);
  });
  when<I_NlsNotify::kPush>(message, takeServerPush);
  when<I_NlsNotify::kQueueKicked>(message, [this] {
    NorvaAnalytics(189, "ServerKick");
    PopToast(tr("game_queue_removed"));
    // Emptied before the request: otherwise `tellOfLostPlace` would still find awaited regions
    // here and tell the user a second time that the queue is over.
    lastQueue_ = {};
    RequestRunningGame();  // for who tells of the queue
  });
  when<I_NlsNotify::kQueueInfo>(message, [this](const NlsUserQueueInfo& queue) { takeQueue(queue); });
  when<I_NlsNotify::kChangeRoomNameResult>(message, takeNameResult);
  when<I_NlsNotify::kChangeRoomPasswdResult>(message, takePasswordResult);
  when<I_NlsNotify::kRunningGames>(message, [this](const NlsRunningGames& games) { takeRunningGames(games); });
  when<I_NlsNotify::kAbandonGameResult>(message, takeAbandonResult);
  when<I_NlsNotify::kAccountStatus>(message, takeAccountStatus);
}

void NLS::takeGameServer(const NlsConnectGSInfo& server) {
  // A server that arrives after the end of the login must not refill what `forgetAccount` has
  // cleared.
  if (loginHasEnded_) return;
  lastServer_ = server;
  // `GetLastConnectGSInfo` takes this time off the waits: 30 seconds left at the message are 18
  // when read 12 seconds later.
  sinceServer_ = notify_.sinceMessage();
  // A server that is free at once comes without an answer to the join.
  if (!wantsSame(acceptedJoin_, server) && wantsSame(lastJoin_, server)) acceptedJoin_ = lastJoin_;
  // The server is stored by now, so it can still be read and offered later when this is no moment
  // for it.
  if (!canOfferGameServer()) return;
  if (server.gameMode == kModeBattle) Pending::_arenaGameEntity = {};
  Director& director = Director::getInstance();
  NorvaVirtualScene* screen = director.getRunningVirtualScene();
  if (!screen) return;
  // A web page is closed first. The mark is set before the pop, so that it is there when the
  // screen beneath returns.
  if (kindOf(screen) == ScreenKind::webPage) {
    Pending::_ShowConnectGS.emplace();
    director.popScene();
  } else {
    // The stored copy is passed instead of `server` because its waits are already shortened by the
    // time that has gone by.
    screens::showConnectGS(GetLastConnectGSInfo());
  }
}

void NLS::keepQueue(const NlsUserQueueInfo& queue) {
  lastQueue_ = queue;
  // A queue message without a game leaves the last awaited game in place, while `lastQueue_` is
  // replaced each time.
  if (queue.gameInfo.gameId > 0) awaited_ = queue.gameInfo;
}

void NLS::takeQueue(const NlsUserQueueInfo& queue) {
  keepQueue(queue);
  const ScreenKind screen = runningScreenKind();
  // On these screens, and during a join, no tip is started.
  const bool isSeen =
      joining || screen == ScreenKind::queue || screen == ScreenKind::game || screen == ScreenKind::arena;
  // An ordinary queue goes before an arena search when the message holds both.
  if (const auto* place = firstQueue(queue)) {
    if (!isSeen) showQueueTip(*place);
  } else if (!queue.arenaQueues.empty()) {
    if (isSeen || queue.gameInfo.gameMode != kModeBattle) return;
    ptc::gameentity game;
    game.set_game_id(queue.gameInfo.gameId);
    game.set_game_name(queue.gameInfo.gameName);
    game.set_short_game_name(queue.gameInfo.shortGameName);
    // Stored before the service starts, since that call takes no argument to say which game is
    // meant.
    Pending::_arenaGameEntity = game;
    StartArenaTipService();
  } else {
    StopQueueTipService();
  }
}

/// What the lobby tells while the link is down never arrives, nor does what it is asked then.
void NLS::tellOfLostPlace(const NlsRunningGames& games) {
  // The old state is read first, because the steps below overwrite the mark, the flag and the
  // queue. The mark was set when the app went to the background, and counts only for the same
  // account.
  const bool waitedBeforeStart = UserProfile::GetWaitingAccount() == MyUser::getAccountID();
  const bool waited = !awaitedRegions(lastQueue_).empty() || waitedBeforeStart;
  const bool hasJoined = std::exchange(joinIsLost_, false);
  UserProfile::SetWaitingAccount(0);
  keepQueue(games.queueInfo);  // perhaps joined on another device
  // Nothing is lost if the user plays or still has a place.
  if (isPlaying(games) || !awaitedRegions(lastQueue_).empty()) return;
  if (waited || hasJoined) StopQueueTipService();
  if (waited)
    PopToast(tr("game_queue_ended"));
  else if (hasJoined)
    PopToast(tr("nls_join_queue_lost"));
}

void NLS::takeRunningGames(const NlsRunningGames& games) {
  // A failed answer says nothing about the place, and during a join the place isn't settled yet.
  if (games.code == 0 && !joining) tellOfLostPlace(games);
  // Outside of play this is -1, so a server connected for another purpose isn't confirmed below.
  const int playedServer = Global::getGameState() == Global::GAME_PLAYING ? connectedServer_.load() : -1;
  if (isPlaying(games) && isHeld(games.runningGame) && games.runningGame.gsId == playedServer)
    TellResult(games.runningGame.regionId, playedServer, kConnected, 0);  // or the lobby gives it to somebody else
  // Handed out while the link was down, or put off by a failed start.
  if (isOpenOffer(games) && !GameServerOffer::held) takeGameServer(games.runningGame);
  const int game = Global::getGameState();
  // A move is offered only to a user who neither plays nor watches here.
  if (!loginHasEnded_ && game == Global::GAME_NONE && Global::getObserveState() == Global::GAME_NONE &&
      NLSRunningGames_ActiveMoveGame(&games))
    screens::moveGameHere(games);
  if ((game == Global::GAME_CONNECTING || game == Global::GAME_PLAYING) && games.moveAllowed)
    PopToast(tr(games.moveResult == 1 ? "nls_move_game_failure" : "nls_move_game_success"));
  // Comes last, so that the waiting functions find the queue and the server already up to date.
  answerRunningGames(games);
}
