#pragma once

#include "core/Events.h"
#include "core/threads/Timing.h"

class GameSceneParam;

/// The stream's figures and the voice chat's states in a corner, while the debug option is on.
class GameDebugInfoTips : public Layout {
 public:
  static GameDebugInfoTips* create(const GameSceneParam* session) { return make<GameDebugInfoTips>(session); }
  explicit GameDebugInfoTips(const GameSceneParam* session);
  bool init() override;
  void update(float seconds) override;

 private:
  struct Figures {
    double downSpeed = 0, upSpeed = 0;  // in KB/s
    int bufferRate = 0, decodeTime = 0, frameDelay = 0, bitrate = 0;
    std::string autoBitrateStatus, voiceJoinStatus, voiceMicStatus, voiceSpeakerStatus;
    bool operator==(const Figures&) const = default;
  };

  template <class T>
  void follow(const EventOf<T>& event, T& figure) {
    on(this, event, [&figure](const T& value) { figure = value; });
  }

  Figures figures_;
  std::optional<Figures> shown_;
  int videoFormat_;
  GTimer sinceShown_;
  Text* text_ = nullptr;
};
