#pragma once

#include "core/user/StreamChoices.h"
#include "streaming/GameServer.h"

/// What a session starts with: the connection's own record, and what only the client needs. Also known as
/// GameLayer::Description.
struct StreamDescription : DiriziDara::GsConnect::Description {
  static constexpr int usualConnectTimeout = 120, reconnectTimeout = 20;

  int fluxerLevel = 0;                       ///< of the premium streaming mode; 0 without it
  int connectTimeout = usualConnectTimeout;  ///< in seconds
  int udpPacketTimeout = 300;
  int regionId = -1;
  int gsId = -1;             ///< 0 for a server that is addressed without the lobby
  bool isTakenOver = false;  ///< the game ran before, perhaps on another device
  int controller = 0;
  int category = 0;
  int decoderHint = -1;
  DiriziDara::game::Resolution ownSize{};  ///< of the game's picture, if its record names one
  bool IsFluxer = false;                   ///< the premium mode is on; the game scene decides it
  /// The user's, for this stream.
  StreamChoices choices() const { return StreamChoices(IsFluxer ? std::optional(gameId) : std::nullopt); }

  /// After a lost link.
  bool isReconnect() const { return connectTimeout == reconnectTimeout; }
  bool isWatched() const { return observe == 1; }
  bool isSingle() const { return gameMode == 1 || gameMode == 2; }
  bool isRoom() const { return gameMode == 3 || gameMode == 4; }
  bool isBattle() const { return gameMode == 5; }
};
