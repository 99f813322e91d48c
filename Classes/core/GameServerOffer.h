#pragma once

#include <atomic>

/// Whoever leads the user to a game server holds one: the offer that waits for a web page to close, the dialog that
/// asks, the start that follows. No other server is offered meanwhile.
class GameServerOffer {
 public:
  GameServerOffer() { ++holders_; }
  GameServerOffer(const GameServerOffer&) : GameServerOffer() {}
  GameServerOffer& operator=(const GameServerOffer&) = default;
  ~GameServerOffer() { --holders_; }

 private:
  static inline std::atomic<int> holders_ = 0;

 public:
  /// Somebody holds one. Readable from any thread.
  static constexpr const std::atomic<int>& held = holders_;
};
