#pragma once

#include "core/Base.h"
#include "streaming/Lobby.h"

/// Brings the lobby's messages to the main thread, each as an event with a copy of its record.
class NLSNotify : public DiriziDara::I_NlsNotify {
 public:
  void OnPostMessage(MSG_DATA_TYPE type, void* record) override;
};

/// Whether the user can be asked now to play on a game server that is held for them; the log says why not. From any
/// thread.
bool canOfferGameServer();
