/*
 * Plain records that reach I_GsNotify::OnPostMessage as a void pointer, so the message number
 * alone tells the receiver which type to cast to. GsRecords fixes that pairing by position:
 * KickedReason at 0 belongs to kKicked, the int at 25 to kDelay. NoRecord fills the numbers
 * without content, among them 9 and 24, which have no message name. Adding or removing an entry in
 * the middle would shift all the later ones.
 */
#pragma once

#include <string>
#include <vector>

#include "streaming/Records.h"

/// What the game server's messages carry. A field named `cN` is only carried, unless it says more.
namespace DiriziDara {

struct KickedReason {
  enum Code : int {
    // Counting goes on from here, so kUnknown is 0, kRequired 1 and kSameAccountOnline 13. A code
    // put in between would change those after it.
    kRemoteDisconnected = -3,
    kLocalDisconnected,
    kProtocolError,
    kUnknown,
    kRequired,
    kGameClosed,
    kTimeUp,
    kNoInput,
    kCoinFailed,
    kNotEnoughCoins,
    kNoVideoDevice,
    kTrialOver,
    kBattleLost,
    kKickedByOwner,
    kVideoChannelFailed,
    kOnlyWatchersLeft,
    kSameAccountOnline,
  };

  Code code = kUnknown;
  int c1 = -1;  ///< the exact reason
  std::string text;
};

struct OnlineStep {
  int code = -1;
};

struct InsertCoinResult {
  // Starts at -1, so that a record nobody filled in doesn't pass for a success.
  int result = -1;  ///< 0: inserted
  int c1 = -1, c2 = -1, c3 = -1, c4 = -1, c5 = -1;
};

struct PlayerInfo {
  struct Player {
    int seat = -1;
    int present = -1;  ///< 1: yes
    int accountId = -1;
    std::string nickname;
    int level = -1, vipLevel = -1;
    int gameSeconds = -1, idleSeconds = -1;
    int c1 = -1;
    int svipLevel = -1;
  };

  std::vector<Player> first, second;
};

/// The stream in the last second.
struct GsStatistic {
  // These start at 0 instead of -1, so an empty second reads as no traffic.
  int bytesReceived = 0, bytesSent = 0;
  int bufferRate = 0;
  int decodeTime = 0, frameDelay = 0;  ///< in ms
};

/// Vibration of a gamepad.
struct InputShock {
  int slot = -1;
  // Both at 0 mean that the gamepad is still.
  int left = 0, right = 0;
};

struct GsGameCursorVisible {
  bool visible = false;
};

struct GsGameCursorPos {
  int x = -1, y = -1;
  int c1 = -1, c2 = -1;
};

struct OwnerKick {
  int accountId = -1;
  int result = -1;  ///< 0: kicked
};

struct SwapPos {
  int result = -1;  ///< 0: moved
  int firstSeat = -1, secondSeat = -1;
  bool movedByOther = false;
  int c1 = -1;
  std::string text;
};

struct BroadcastPlayerChanged {
  // Numbered from 0 in this order, up to kVoice as 5.
  enum Kind : int { kJoined, kLeft, kDisconnected, kKicked, kSwapped, kVoice };

  Kind kind = kJoined;
  int seat = -1, accountId = -1;
  std::string nickname;
  int level = -1, vipLevel = -1;
  int observer = -1;
  int svipLevel = -1;
  int mic = -1, speaker = -1;
  int targetSeat = -1, master = -1;
  std::string otherNickname;
};

// Serves two messages, kPlayerWantsGameBusiness and kPlayerUsedGameBusiness; only the message
// number tells them apart.
struct BroadcastPlayerDoGameBusiness {
  int itemId = -1;
  std::string text;
  int c1 = -1, c2 = -1, c3 = -1, c4 = -1, c5 = -1;
  int remainingSeconds = -1;
};

struct UseGameBusinessResult {
  int itemId = -1;
  // Check both: an errorCode of 0 with another errorNumber is still a failure.
  int errorCode = -1, errorNumber = -1;  ///< both 0: done
  std::string errorText;
};

struct SaveShortVideoResult {
  int result = -1;
  std::string text;
  int errorNumber = -1;
  std::string errorText;
  int started = -1;
};

struct QueryGameBusinessResult {
  struct Category {
    int key = -1;
    int usable = -1;
  };

  int c1 = -1, c2 = -1;
  // Look here before using the categories; an empty list alone doesn't tell a failure from nothing
  // on offer.
  int result = -1;  ///< 0: valid
  std::vector<Category> categories;
};

struct GameToClient {
  std::string text, c1;
};

struct QueryPlayerStatusListResult {
  // A type apart from PlayerInfo::Player, with other fields in another order, so the two can't be
  // cast to each other.
  struct Player {
    int seat = -1, accountId = -1;
    std::string nickname;
    int level = -1, vipLevel = -1, svipLevel = -1;
    int state = -1;  ///< 1: present
    int mic = -1, speaker = -1;
  };

  std::vector<Player> players;
};

struct GsPictureSize {
  int c1 = -1, c2 = -1;
  int width = -1, height = -1;
};

/// 100 or 0 each.
struct Volume {
  // The -1 lies outside both values, so a volume that was never set can be recognised.
  int mic = -1, speaker = -1;
};

/// By message number.
using GsRecords =
    std::tuple<KickedReason, NoRecord, NoRecord, NoRecord, OnlineStep, InsertCoinResult, PlayerInfo, GsStatistic,
               InputShock, NoRecord, std::string, std::string, std::string, std::string, GsGameCursorVisible,
               GsGameCursorPos, OwnerKick, SwapPos, BroadcastPlayerChanged, BroadcastPlayerDoGameBusiness,
               BroadcastPlayerDoGameBusiness, UseGameBusinessResult, SaveShortVideoResult, QueryGameBusinessResult,
               NoRecord, int, GameToClient, QueryPlayerStatusListResult, GsPictureSize, int>;

}  // namespace DiriziDara
