#pragma once

#include <string>
#include <variant>
#include <vector>

namespace DiriziDara {

/// What a session is played as.
enum Game_Mode : int {
  kModeSingleSaves = 1,
  kModeSingle = 2,
  kModeRoomSaves = 3,
  kModeRoom = 4,
  kModeBattle = 5,
};

enum Game_Payment : int { kPaymentTrial = 0, kPaymentRoom = 1, kPaymentPaid = 4 };

enum Input_Device : int { kInputGamepad = 0, kInputMouseAndKeyboard = 1 };

/// What became of the game server that the lobby handed out.
enum ConnectGSResult : int { kConnected = 0, kGivenUp = 1, kFailed = 2 };

/// The requests as the service gets them.
namespace lobby {

struct AllRegionStatus {};
struct RegionDetail {
  int regionId;
};
struct JoinQueue {
  std::vector<int> regionIds;
  int gameId = -1, packId = -1;
  Game_Mode gameMode = kModeSingle;
  Game_Payment payment = kPaymentTrial;
  Input_Device inputDevice = kInputGamepad;
  int saveId = -1, serialId = -1;
  bool flag = false;
  std::string text1;  ///< a room's name
  std::string text2;  ///< and its password
  int fightGameId = -1;
  std::string text3;  ///< the battle team, as JSON
  int roomType = -1, modId = -1, premiumLevel = 0;
};
struct LeaveQueue {
  std::vector<int> regionIds;
};
struct TellResult {
  int regionId, gsId;
  ConnectGSResult result;
  int code;
};
struct RoomList {
  int regionId, gameId;
  bool flag;
};
struct JoinRoom {
  int roomId, seat;
  std::string password;
};
struct ChangeRoomName {
  int roomId;
  std::string name;
};
struct ChangeRoomPasswd {
  int roomId;
  std::string password;
};
struct RoomInfo {
  int roomId;
};
struct Chat {
  int roomId;
  bool flag;
  std::string text;
};
struct ObservableGames {
  int regionId, gameId, filter;
};
struct ObserveGame {
  int gsId, gameId;
};
struct RunningGame {};
struct NotifyRunningGame {};
struct EnterArenaHall {
  int gameId, roomType;
};
struct QuitArenaHall {
  int gameId, roomType;
};
struct AbandonGames {
  bool running, watched;
};
struct AccountStatus {
  std::vector<int> accountIds;
};
struct SpeedReport {
  int ping, kbps, cpuScore, width, height, c1, c2;
};
/// The client ends the connection.
struct Stop {};

}  // namespace lobby

using LobbyRequest =
    std::variant<lobby::AllRegionStatus, lobby::RegionDetail, lobby::JoinQueue, lobby::LeaveQueue, lobby::TellResult,
                 lobby::RoomList, lobby::JoinRoom, lobby::ChangeRoomName, lobby::ChangeRoomPasswd, lobby::RoomInfo,
                 lobby::Chat, lobby::ObservableGames, lobby::ObserveGame, lobby::RunningGame, lobby::NotifyRunningGame,
                 lobby::EnterArenaHall, lobby::QuitArenaHall, lobby::AbandonGames, lobby::AccountStatus,
                 lobby::SpeedReport, lobby::Stop>;

}  // namespace DiriziDara
