#pragma once

#include <array>
#include <string>
#include <vector>

#include "streaming/Records.h"

/// What the lobby's messages carry. Plain values: copied whole, handed on whole. A field named `cN` belongs
/// to the lobby and is only carried, unless it says more; -1 in a number means "none".
namespace DiriziDara {

struct ResultMessage {
  int code = -1;  ///< 0: done
  std::string message;
};

/// A push: what it says depends on its sub-type.
struct NlsNotify {
  int subType = -1;
  std::string json;
};

struct NlsQueueKicked {
  int c1 = -1;
  std::string c2;
};

/// One line of a room's chat.
struct NlsChat {
  int c1 = -1;
  int senderAccountId = -1;
  bool c2 = false;
  std::string text;
};

struct NlsRegionStatus {
  int regionId = -1;
  std::string regionName;
  int c1 = -1, c2 = -1;
  int queueLength = -1, vipQueued = -1, svipQueued = -1;
  int c3 = -1, c4 = -1, c5 = -1, c6 = -1, c7 = -1;
};

struct NlsAllRegionStatus {
  std::vector<NlsRegionStatus> regions;
};

/// A game server that is held for the user, or that runs the user's game. `gsId` -1: none.
struct NlsConnectGSInfo {
  int regionId = -1;
  int c1 = -1;
  std::string c2;
  int gsId = -1;
  std::string gsHost;
  int tcpPort = -1, udpPort = -1;
  bool c3 = false;
  /// How long the server waits for the user's answer, by membership.
  int svipWaitSeconds = -1, vipWaitSeconds = -1, waitSeconds = -1;
  int gameId = -1, fightGameId = -1, battleRoomType = -1;
  int gameMode = 1, payment = 0, inputDevice = 0;
  int saveId = -1, serialId = -1;
  bool flag = false;
  std::string roomPassword, roomName;
  int c4 = -1;     ///< the mod
  std::string c5;  ///< the team
  int trialSerialId = -1;
};

/// Where the user waits, and for what.
struct NlsUserQueueInfo {
  struct QueueInfo {
    int regionId = -1;
    std::string regionName;
    int position = -1;  ///< from 0
    int queueLength = -1, svipAhead = -1, vipAhead = -1;
    int c1 = -1, c2 = -1, c3 = -1;
    std::string c4, c5;
  };
  struct QueueArenaInfo {
    int regionId = -1;
    std::string regionName;
    int c1 = -1, c2 = -1, c3 = -1;
    std::string c4;
  };
  /// The join request that the queues belong to.
  struct QueueGameInfo {
    std::vector<int> regionIds;
    int gameId = -1;
    std::string gameName, shortGameName;
    int gameMode = 2, payment = 0;
    int saveId = -1, serialId = -1;
    bool flag = false;
    int packId = -1, inputDevice = 0;
    std::string text1, text2;
    int fightGameId = -1;
    std::string text3;
    int roomType = -1, modId = -1;
    int c1 = -1;
    int premiumLevel = -1;
  };

  std::vector<QueueInfo> queues;
  std::vector<QueueArenaInfo> arenaQueues;
  QueueGameInfo gameInfo;
  std::vector<QueueInfo> otherQueues;
};

struct NlsRoomList {
  struct RoomUser {
    int seat = -1;
    int c1 = -1;
    std::string nickname;
    int c2 = -1, c3 = -1, c4 = -1;
    std::string c5;
    int c6 = -1;
    std::string c7;
  };
  struct RoomGame {
    int gameId = -1;
    std::string gameName, c1, titlePic, livePic;
    int level = -1, vipLevel = -1, svipLevel = -1;
    int maxPlayer = -1, category = -1;
  };
  struct Room {
    int roomId = -1;
    RoomGame game;
    int regionId = -1;
    std::string regionName;
    std::vector<RoomUser> users;
    std::string roomName;
    bool hasPassword = false;
    int playSeconds = -1;
    int c1 = -1;
    bool c2 = false;
  };

  int code = -1;
  std::string message;
  std::vector<Room> rooms;
};

struct NlsJoinRoomResult {
  int code = -1;
  std::string message;
  int roomId = -1;
  int c1 = -1;
  int gsId = -1;
  std::string gsHost;
  int tcpPort = -1, udpPort = -1;
  int c2 = -1;
  std::string c3;
  int gameId = -1;
};

struct NlsRoomInfo {
  int code = -1;
  std::string message;
  int roomId = -1;
  std::string roomPassword;
  NlsRoomList::Room room;
};

struct NlsObservableGameList {
  struct ObservableGame {
    int gsId = -1, gameId = -1;
    std::string nickname, gameName, gamePic, livePic;
    int c1 = -1;
    int vipLevel = -1, svipLevel = -1;
    int c2 = -1, c3 = -1;
    int regionId = -1;
    std::string c4;  ///< the region's name
    std::vector<NlsRoomList::RoomUser> players, watchers;
    int playSeconds = -1, gameMode = -1;
    int c5 = -1;  ///< belongs in the start record of whoever watches
    int maxWatchers = -1;
    int c6 = -1;
    bool c7 = false;
    int c8 = -1;
    std::string c9;
  };

  int code = -1;
  std::string message;
  std::vector<ObservableGame> games;
};

struct NlsObserveGameResult {
  struct ObserveGsInfo {
    int gsId = -1;
    std::string gsHost;
    int tcpPort = -1, udpPort = -1;
  };

  int code = -1;
  std::string message;
  ObserveGsInfo gs;
};

/// All that the account does at present, on whatever device.
struct NlsRunningGames {
  int code = -1;
  std::string message;
  int c1 = -1;
  NlsConnectGSInfo runningGame;
  NlsObservableGameList::ObservableGame watchedGame;
  NlsObserveGameResult::ObserveGsInfo watchGs;
  NlsUserQueueInfo queueInfo;
  int starting = -1, stopping = -1;  ///< above 0 while the running game starts or stops
  bool moveAllowed = false, moveOffered = false;
  int moveResult = -1;  ///< 1: the move failed
};

struct NlsOneRegionDetail {
  struct QueuedUser {
    int c1 = -1;
    int accountId = -1;
    std::string nickname, avatar, titleImage, titleGif;
    int c2 = -1;
    int vipLevel = -1, svipLevel = -1;
    int c3 = -1;
    std::string motto, c4, gamePic;
    bool c5 = false;
    int gameMode = -1;
    int c6 = -1;
    int faithLevel = -1;
    std::string faithIcon;
  };

  int code = -1;
  std::string message;
  int regionId = -1;
  std::string regionName;
  std::array<int, 10> c = {-1, -1, -1, -1, -1, -1, -1, -1, -1, -1};
  std::vector<QueuedUser> first;
  std::vector<std::string> c11;
  std::vector<QueuedUser> second;
};

/// Above 0: given up.
struct AbandonGameResult {
  int gameResult = -1, observeResult = -1;
};

struct NLSAccountStatus {
  struct UserInfo {
    int seat = -1;
    int c1 = -1;
    std::string nickname;
    int c2 = -1, c3 = -1;
    std::string c4;
    int c5 = -1, c6 = -1;
    std::string c7;
  };
  struct Regions {
    int regionId = -1;
    std::string regionName;
  };
  /// `gameId` -1: nothing of the kind.
  struct GameStatus {
    int gameId = -1;
    std::string c1, gameName;
    int c2 = -1;
    std::vector<Regions> regions;
    int gameMode = -1;
    int gsId = -1;  ///< in a room game also the room's id
    std::string nickname;
    int c3 = -1;
    std::string gamePic, livePic;
    int vipLevel = -1, svipLevel = -1;
    std::string c4;
    int playSeconds = -1, maxWatchers = -1;
    std::array<int, 6> c5 = {-1, -1, -1, -1, -1, -1};
    bool c6 = false, c7 = false;
    std::string c8, c9;
    std::vector<UserInfo> players, watchers;
    int c10 = -1;
    bool c11 = false;
    int c12 = -1;
  };
  struct AccountStatus {
    int accountId = -1;
    GameStatus playing, watching, queuing;
    int c1 = -1;
    bool online = false;
  };

  int code = -1;
  std::string message;
  std::vector<AccountStatus> accounts;
};

struct NlsArenaHallStatus {
  struct RegionArenaHallStatus {
    int regionId = -1;
    int c1 = -1, c2 = -1;
    int status = -1;  ///< 5: hot
  };

  int c1 = -1, c2 = -1, c3 = -1;
  std::vector<RegionArenaHallStatus> regions;
};

struct NlsStartArenaCountDown {
  int c1 = -1;
  int seconds = -1;
};

struct NlsEndArenaCountDown {
  int c1 = -1;
};

struct NlsArenaRoleChooseFinish {
  bool c1 = false;
};

struct NlsArenaBattleResult {
  int c1 = -1, c2 = -1, c3 = -1;
};

struct NLSAccountStatusChange {
  std::string c1;
};

struct NLSBattleStatus {
  int status = -1;  ///< 0 to 2
};

struct NLSVSStatus {
  int status = -1;  ///< 1 or 2
};

struct NLSDeviceChangeNotify {
  std::string c1, c2;
};

/// The stream that the lobby advises after a speed report.
struct NlsReportQXSpeedTestR {
  struct Stream {
    int enabled = -1;  ///< above 0: use it
    int width = -1, height = -1, fps = -1, bitrate = -1;
    int c = -1;
    int decoderHint = -1;
  };

  int code = -1;  ///< 0: valid
  std::string message;
  Stream h264, hevc;
};

/// By message number.
using NlsRecords =
    std::tuple<std::string, NlsAllRegionStatus, NlsOneRegionDetail, ResultMessage, ResultMessage, NlsConnectGSInfo,
               NlsNotify, NlsQueueKicked, NlsUserQueueInfo, NlsRoomList, NlsJoinRoomResult, ResultMessage,
               ResultMessage, NlsRoomInfo, NlsChat, NlsObservableGameList, NlsObserveGameResult, NlsRunningGames,
               NoRecord, NoRecord, NoRecord, NlsArenaHallStatus, NlsStartArenaCountDown, NlsEndArenaCountDown,
               NlsArenaRoleChooseFinish, NlsArenaBattleResult, AbandonGameResult, NLSAccountStatusChange,
               NLSBattleStatus, NLSVSStatus, NLSDeviceChangeNotify, NLSAccountStatus, NlsReportQXSpeedTestR>;

}  // namespace DiriziDara
