#pragma once

#include "core/Base.h"

/// Shows that the microphone is on, and how to call the message off.
class VoiceOverlay : public Layout {
 public:
  static VoiceOverlay* create() { return make<VoiceOverlay>(); }
  bool init() override;

  void initVoiceStatusLayout(bool recording);
  /// Letting go now calls it off.
  void setCancelArmed(bool armed);

 private:
  void VoiceLevelImageSchedule();
  void showLevel(int bars);

  ImageView *microphone_ = nullptr, *cancel_ = nullptr;
  Layout* levels_ = nullptr;
  Text* hint_ = nullptr;
  int levelCounter_ = 0;
};
