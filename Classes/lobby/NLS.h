#pragma once

#include <atomic>
#include <map>
#include <memory>
#include <mutex>

#include "core/threads/Timing.h"
#include "lobby/NLSNotify.h"
#include "streaming/SerialThread.h"
#include "ui/Listen.h"

namespace ptc {
class chargepoint_entity;
}

/// The client of the service's lobby. While somebody is logged in it keeps a link up. Screens hear the messages with
/// on<type>(); what they mean for the whole client is done here.
///
/// Requests may come from any thread. They give 0 when sent, and the answer arrives later as the message named beside
/// each. Without a link they give -1 and have it made again.
class NLS {
  using NlsConnect = DiriziDara::NlsConnect;

 public:
  static constexpr auto EventCuscomName = Messages<I_NlsNotify::MSG_DATA_TYPE>::event;

  /// Valid for good, since other threads may still ask for it while the process ends.
  static NLS* getInstance();
  /// Ends the link, and a start under way. The main thread's next getInstance() begins anew.
  static void Destroy();

  // --- The link

  /// Blocks until the lobby has answered, so it is for post(). 0: connected.
  int Start();
  void Stop();
  /// Runs the job on the thread that makes the links, one at a time.
  static void post(std::function<void()> job);
  /// Connects again in the background, if that is needed and the last time was long enough ago.
  static void RestartNLS();
  /// When not, it is restarted.
  bool WhetherRunning() const;
  /// Has it made again, from any thread: who waits behind another app is called when their turn has come.
  void linkLost();
  /// The user has asked for something without a link. The tries to connect then fail in silence.
  void TellOfOutage();

  // --- Joining a queue. Main thread. The user is led through what is missing, and told how it went.

  using Join = DiriziDara::lobby::JoinQueue;
  /// In the regions that it names. 0: under way; -1 without a region or a link.
  int JoinQueue(const Join& join);
  /// In one region; below 0 the user has none yet. `JoinQueue(region, {.gameId = 7, .packId = 0})`
  int JoinQueue(int region, Join join);
  const Join& GetLastJoin() const { return lastJoin_; }
  /// The last one that the lobby has taken.
  const Join& GetAcceptedJoin() const { return acceptedJoin_; }
  /// The request alone.
  int SendJoin(const Join& join);  // kJoinQueueResult

  // --- Requests

  int RequestAllRegionStatus() { return request(&NlsConnect::RequestAllRegionStatus); }              // kAllRegionStatus
  int RequestRegionDetail(int region) { return request(&NlsConnect::RequestRegionDetail, region); }  // kRegionDetail

  int LeaveQueue(std::vector<int> regions) {  // kLeaveQueueResult
    return request(&NlsConnect::LeaveQueue, std::move(regions));
  }
  int LeaveQueue(int region) { return LeaveQueue(std::vector{region}); }
  /// What became of a game server that the lobby held for the user.
  int TellResult(int region, int gsId, NlsConnect::ConnectGSResult result, int code) {
    if (result == NlsConnect::kConnected) connectedServer_ = gsId;
    return request(&NlsConnect::TellResult, region, gsId, result, code);
  }
  /// The user gave it up, or let its time run out: an answer that was on its way then doesn't offer it anew.
  void ForgetGameServer(int gsId) { forgottenServer_ = gsId; }
  /// A game server waits for the user, who hasn't let it go.
  bool isOpenOffer(const DiriziDara::NlsRunningGames& games) const;

  int RequestRoomList(int region, int game, bool flag) {  // kRoomList
    return request(&NlsConnect::RequestRoomList, region, game, flag);
  }
  int QueryRoomInfo(int room) { return room > 0 ? request(&NlsConnect::QueryRoomInfo, room) : -1; }  // kRoomInfo
  int JoinRoom(int room, int seat, const std::string& password) {                                    // kJoinRoomResult
    return request(&NlsConnect::JoinRoom, room, seat, password);
  }
  int ChangeRoomName(int room, const std::string& name) {  // kChangeRoomNameResult
    return request(&NlsConnect::ChangeRoomName, room, name);
  }
  int ChangeRoomPasswd(int room, const std::string& password) {  // kChangeRoomPasswdResult
    return request(&NlsConnect::ChangeRoomPasswd, room, password);
  }
  int Chat(int room, bool flag, const std::string& text) {  // kChat
    return request(&NlsConnect::Chat, room, flag, text);
  }

  /// -1 stands for any game.
  int QueryObservableGameList(int region, int game, int filter) {  // kObservableGames
    return request(&NlsConnect::QueryObservableGameList, region, game, filter);
  }
  int RequestObserveGame(int gsId, int game) {  // kObserveGameResult
    return request(&NlsConnect::RequestObserveGame, gsId, game);
  }
  int RequestRunningGame() { return request(&NlsConnect::RequestRunningGame); }  // kRunningGames
  int NotifyRunningGame() { return request(&NlsConnect::NotifyRunningGame); }
  int AbandonGames(bool running, bool watched) {  // kAbandonGameResult
    return request(&NlsConnect::AbandonGames, running, watched);
  }

  int EnterArenaHall(int game, int roomType) {  // kArenaHallStatus
    return request(&NlsConnect::EnterArenaHall, game, roomType);
  }
  int QuitArenaHall(int game, int roomType) { return request(&NlsConnect::QuitArenaHall, game, roomType); }

  int QueryAccountStatus(std::vector<int> accounts) {  // kAccountStatus
    return request(&NlsConnect::QueryAccountStatus, std::move(accounts));
  }
  int ReportSpeedAndCPUScore(int ping, int kbps, int cpuScore, int width, int height, int c1, int c2) {
    return request(&NlsConnect::ReportSpeedAndCPUScore, ping, kbps, cpuScore, width, height, c1, c2);
  }

  // --- Answers

  /// Hears every message on the main thread, for code that waits on another. It must not call this client; once
  /// RemoveAnnexFunc() has returned it is called no more. The result doesn't count.
  using AnnexFunc = std::function<bool(const NLSEventData*)>;
  int AddAnnexFunc(AnnexFunc function);
  void RemoveAnnexFunc(int id);

  using RunningGamesFunc = std::function<void(const DiriziDara::NlsRunningGames&)>;
  /// Asks what the account plays, watches and waits for. The next answer is for all functions that wait; when the link
  /// fails or the lobby stays silent, an error's. Main thread.
  int WhetherAtQueue(RunningGamesFunc answer);

  // The last ones that came. Main thread.
  /// With what is left of the seconds for which the server is held.
  DiriziDara::NlsConnectGSInfo GetLastConnectGSInfo() const;
  /// Since the lobby handed it out.
  const GTimer& sinceLastConnectGSInfo() const { return sinceServer_; }
  DiriziDara::NlsUserQueueInfo GetLastUserQueueInfo() const { return lastQueue_; }
  /// Nothing for one that the account hasn't waited for lately. An offered server has only its game's id.
  std::string shortNameOfAwaited(int game) const { return game == awaited_.gameId ? awaited_.shortGameName : ""; }

  // --- Tokens, which some queues ask for. Main thread.

  /// Fetches the offers and shows them.
  void getBuyTokenInfo();
  void BuyToken(const ptc::chargepoint_entity& offer);
  /// Whether a battle team costs a token, and a phone that the user hasn't allowed would spend it.
  static bool refusesTeam(const std::string& team);

  /// A request to join a queue is under way.
  std::atomic<bool> joining = false;
  /// The lobby hasn't said what became of the last one. Asks whether the account waits now; if not, the user is told.
  void LookForLostJoin();

 private:
  NLS();
  void open();
  void close();
  void forgetAccount();
  void restart();
  static void restartAfter(int milliseconds);
  static void restartLater();

  template <class... Parameters, class... Arguments>
  int request(int (NlsConnect::*call)(Parameters...), Arguments&&... arguments) {
    std::lock_guard lock(mutex_);
    if (!WhetherRunning()) return -1;
    if (!connection_) return -2;
    return (*connection_.*call)(std::forward<Arguments>(arguments)...);
  }

  void DefaultNotifyProcess(const NLSEventData& message);
  void takeGameServer(const DiriziDara::NlsConnectGSInfo& server);
  void takeQueue(const DiriziDara::NlsUserQueueInfo& queue);
  void takeRunningGames(const DiriziDara::NlsRunningGames& games);
  void tellOfLostPlace(const DiriziDara::NlsRunningGames& games);
  void keepQueue(const DiriziDara::NlsUserQueueInfo& queue);
  /// To those that have asked until then.
  void answerRunningGames(const DiriziDara::NlsRunningGames& games, int question);
  void answerRunningGames(const DiriziDara::NlsRunningGames& games) { answerRunningGames(games, lastQuestion_); }

  NLSNotify notify_;
  Lifetime listening_;

  std::mutex mutex_;
  std::unique_ptr<NlsConnect> connection_;
  std::atomic<int> ends_ = 0;  // how often the link was stopped or lost
  std::map<int, AnnexFunc> annexFuncs_;
  int nextAnnexId_ = 0;

  std::atomic<bool> connected_ = false, starting_ = false, closed_ = false;
  std::unique_ptr<DiriziDara::SerialThread> thread_;  // the background worker has others to serve
  GTimer sinceRestart_;                               // that thread's

  std::atomic<int> restarts_ = 0;
  std::atomic<bool> toldOfOutage_ = false;

  Join lastJoin_, acceptedJoin_;
  std::vector<std::pair<int, RunningGamesFunc>> runningGamesFuncs_;  // by question
  int lastQuestion_ = 0;
  DiriziDara::NlsConnectGSInfo lastServer_;
  GTimer sinceServer_;
  std::atomic<int> forgottenServer_ = -1;
  std::atomic<int> connectedServer_ = -1;  // on which the last session began
  bool joinIsLost_ = false;                // as far as anybody knows
  bool loginHasEnded_ = false;             // until there is a new token: nobody could start a game
  DiriziDara::NlsUserQueueInfo lastQueue_;
  DiriziDara::NlsUserQueueInfo::QueueGameInfo awaited_;  // also when the queue is over
};

/// The result of a request that the user has asked for. Says so when there is no link.
bool sentToLobby(int result);
