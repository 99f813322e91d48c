#pragma once

#include "core/Base.h"
#include "voice/GCloudVoice.h"

/// A room's voice chat while the node is on stage. The debug overlay hears what becomes of each step.
class RoomVoice : public Node, private gcloud_voice::IGCloudVoiceNotify {
 public:
  static RoomVoice* create() { return make<RoomVoice>(); }
  bool init() override;
  void onEnter() override;
  void onExit() override;
  void update(float seconds) override;

  /// Again whenever the node comes back on stage.
  void join(int room);
  /// For good, unless another join follows.
  void leave();
  void setMicrophone(bool open);
  void setSpeaker(bool open);

 private:
  void takeEngine();
  void quitRoom();
  /// What the user has switched on.
  void setDevices(bool open);
  void tryAgainLater();
  void OnJoinRoom(int code, const std::string& room, int member) override;
  void OnStatusUpdate(int code, const std::string& room, int member) override;
  void OnQuitRoom(int code, const std::string& room) override;

  int room_ = 0;
  bool joined_ = false;  // not while the chat has the engine: it refuses then, or answers the chat
  bool toldOfFailure_ = false;
};
