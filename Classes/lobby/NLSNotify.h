#pragma once

#include <atomic>

#include "core/Base.h"
#include "core/threads/Timing.h"
#include "streaming/Lobby.h"

/// Brings the lobby's messages to the main thread, each as an event with a copy of its record.
class NLSNotify : public DiriziDara::I_NlsNotify {
 public:
  void OnPostMessage(MSG_DATA_TYPE type, void* record) override;

  /// Since the last one was handed out, which the main thread may hear of much later.
  int secondsSinceGameServer() const { return static_cast<int>(sinceGameServer_.load().elapsed()); }
  /// Its seconds count from now.
  void gameServerIsHeld() { sinceGameServer_ = GTimer(); }

 private:
  std::atomic<GTimer> sinceGameServer_;
};

/// Whether the user can be asked now to play on a game server that is held for them; the log says why not. From any
/// thread.
bool canOfferGameServer();
