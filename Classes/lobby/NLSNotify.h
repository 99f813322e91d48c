#pragma once

#include <atomic>

#include "core/Base.h"
#include "core/threads/Timing.h"
#include "streaming/Lobby.h"

/// Brings the lobby's messages to the main thread, each as an event with a copy of its record.
class NLSNotify : public DiriziDara::I_NlsNotify {
 public:
  void OnPostMessage(MSG_DATA_TYPE type, void* record) override;

  /// Since the message came that the main thread hears now: in the background it hears none for long.
  const GTimer& sinceMessage() const { return sinceMessage_; }

 private:
  GTimer sinceMessage_;                  // the main thread's
  std::atomic<int> offeredServer_ = -1;  // that the lobby holds, as it last said
};

/// Whether the user can be asked now to play on a game server that is held for them; the log says why not. From any
/// thread.
bool canOfferGameServer();
