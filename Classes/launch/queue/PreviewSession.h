#pragma once

#include <thread>

#include "Android/MediaDevices.h"
#include "core/threads/LockQueue.h"
#include "streaming/GameServer.h"

/// One connection to a watched game, on a thread of its own. Global's observe state follows it: connecting, playing,
/// ended, and none again when all is over.
class PreviewSession : private DiriziDara::I_GsNotify {
 public:
  PreviewSession(const DiriziDara::GsConnect::Description& description, I_Audio audio, I_Video video);
  /// Stops it and waits for that.
  ~PreviewSession() override;

  /// At any time, also while it connects. From any thread.
  void stop();

 private:
  void run(const DiriziDara::GsConnect::Description& description, const I_Audio& audio, const I_Video& video);
  void OnPostMessage(MSG_DATA_TYPE type, void* record) override;

  LockQueue<int> commands_;  // each session has its own, so a stop is neither lost nor left for the next
  DiriziDara::GsConnect connection_;
  std::thread worker_;
};
