#pragma once

#include <string>
#include <utility>
#include <vector>

#include "streaming/Connection.h"
#include "streaming/LobbyRecords.h"
#include "streaming/LobbyRequests.h"

namespace DiriziDara {

/// Hears the lobby. Called on a thread of the library, one message after the other; the record lives only
/// during the call. It may call back into the library, and may stop or destroy the connection.
class I_NlsNotify {
 public:
  enum MSG_DATA_TYPE : int {
    kLinkLost,
    kAllRegionStatus,
    kRegionDetail,
    kJoinQueueResult,
    kLeaveQueueResult,
    kGameServer,
    kPush,
    kQueueKicked,
    kQueueInfo,
    kRoomList,
    kJoinRoomResult,
    kChangeRoomNameResult,
    kChangeRoomPasswdResult,
    kRoomInfo,
    kChat,
    kObservableGames,
    kObserveGameResult,
    kRunningGames,
    kArenaHallStatus = 21,
    kStartArenaCountDown,
    kEndArenaCountDown,
    kArenaRoleChooseFinish,
    kArenaBattleResult,
    kAbandonGameResult,
    kAccountStatusChange,
    kBattleStatus,
    kVSStatus,
    kDeviceChange,
    kAccountStatus,
    kSpeedReportResult,
  };

  virtual ~I_NlsNotify() = default;
  virtual void OnPostMessage(MSG_DATA_TYPE type, void* record) = 0;
};

/// A connection to the lobby. Any thread may call it, also while it holds locks that the notify takes.
///
/// Requests return at once: 0 when sent, else no link is up. The answer comes as the message named beside
/// each. Once the destructor has returned, the notify is called no more.
class NlsConnect {
 public:
  using ConnectGSResult = DiriziDara::ConnectGSResult;
  using enum DiriziDara::ConnectGSResult;

  struct Description {
    std::string address;
    int port = -1;
    std::string address2;
    int port2 = 0;
    int accountId = -1;
    std::string nickname, deviceId, newDeviceId, loginToken;
    int versionCode = -1;
    int clientKind = 0;
  };

  /// Blocks until the lobby has answered, the time is up or Stop() is called. 0: connected.
  int Start(const Description& description, I_NlsNotify* notify, int timeoutMs);
  /// Ends the link, and a Start() that still blocks. It may be started again.
  void Stop();

  int RequestAllRegionStatus() { return request(lobby::AllRegionStatus{}); }            // kAllRegionStatus
  int RequestRegionDetail(int region) { return request(lobby::RegionDetail{region}); }  // kRegionDetail

  /// Answered by kJoinQueueResult, then by kQueueInfo while waiting and kGameServer at its end.
  int JoinQueue(lobby::JoinQueue join) { return request(std::move(join)); }
  int JoinQueue(std::vector<int> regionIds, int gameId, int packId, Game_Mode gameMode, Game_Payment payment,
                Input_Device inputDevice, int saveId, int serialId, bool flag, std::string text1, std::string text2,
                int fightGameId, std::string text3, int roomType, int modId, int premiumLevel) {
    return JoinQueue({std::move(regionIds), gameId, packId, gameMode, payment, inputDevice, saveId, serialId, flag,
                      std::move(text1), std::move(text2), fightGameId, std::move(text3), roomType, modId,
                      premiumLevel});
  }
  int LeaveQueue(std::vector<int> regions) { return request(lobby::LeaveQueue{std::move(regions)}); }
  /// Tells the lobby what became of the game server that it handed out.
  int TellResult(int region, int gsId, ConnectGSResult result, int code) {
    return request(lobby::TellResult{region, gsId, result, code});
  }

  int RequestRoomList(int region, int game, bool flag) { return request(lobby::RoomList{region, game, flag}); }
  int JoinRoom(int room, int seat, std::string password) {
    return request(lobby::JoinRoom{room, seat, std::move(password)});
  }
  int ChangeRoomName(int room, std::string name) { return request(lobby::ChangeRoomName{room, std::move(name)}); }
  int ChangeRoomPasswd(int room, std::string password) {
    return request(lobby::ChangeRoomPasswd{room, std::move(password)});
  }
  int QueryRoomInfo(int room) { return request(lobby::RoomInfo{room}); }
  int Chat(int room, bool flag, std::string text) { return request(lobby::Chat{room, flag, std::move(text)}); }

  int QueryObservableGameList(int region, int game, int filter) {
    return request(lobby::ObservableGames{region, game, filter});
  }
  int RequestObserveGame(int gsId, int game) { return request(lobby::ObserveGame{gsId, game}); }
  int RequestRunningGame() { return request(lobby::RunningGame{}); }
  int NotifyRunningGame() { return request(lobby::NotifyRunningGame{}); }
  int AbandonGames(bool running, bool watched) { return request(lobby::AbandonGames{running, watched}); }

  int EnterArenaHall(int game, int roomType) { return request(lobby::EnterArenaHall{game, roomType}); }
  int QuitArenaHall(int game, int roomType) { return request(lobby::QuitArenaHall{game, roomType}); }

  int QueryAccountStatus(std::vector<int> accounts) { return request(lobby::AccountStatus{std::move(accounts)}); }
  int ReportSpeedAndCPUScore(int ping, int kbps, int cpuScore, int width, int height, int c1, int c2) {
    return request(lobby::SpeedReport{ping, kbps, cpuScore, width, height, c1, c2});
  }

 private:
  int request(const LobbyRequest& request);

  Connection connection_;
};

}  // namespace DiriziDara
