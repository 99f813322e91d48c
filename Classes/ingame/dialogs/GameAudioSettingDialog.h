#pragma once

#include "ui/dialog/BigDialog.h"

class ProgressBar;

/// The volumes of game and voice chat, and whether speaker and microphone are open. Each change counts at once, and is
/// stored here: the settings open it without a game.
class GameAudioSettingDialog : public BigDialog {
 public:
  static GameAudioSettingDialog* create(Node* parent = nullptr) { return make<GameAudioSettingDialog>(parent); }
  using BigDialog::BigDialog;
  bool init() override;

 private:
  void showSpeaker(bool open);
  void setSpeaker(bool open);
  void setMicrophone(bool open);
  /// The game scene changes the volumes themselves.
  void moveBars(int direction);

  ProgressBar* gameVolume_ = nullptr;
  ProgressBar* voiceVolume_ = nullptr;
  float savedVoiceVolume_ = 0;  // while the speaker is off
};
