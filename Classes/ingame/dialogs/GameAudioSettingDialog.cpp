/*
 * Shows two volume bars, a speaker switch and a microphone choice, and applies what the user
 * changes. init() fills them from the device and the stored options; later a bar writes straight
 * to the device, while switch and choice go through setSpeaker() and setMicrophone(). Those store
 * a changed option, emit it, and then call reportVoiceOptions(), which reads the stored values.
 * savedVoiceVolume_ carries the voice volume over the time its bar is disabled and shows 0.
 */
#include "ingame/dialogs/GameAudioSettingDialog.h"

#include "Android/Device.h"
#include "core/entries/Input.h"
#include "core/user/UserProfile.h"
#include "ingame/InGame.h"
#include "ingame/VolumeKeys.h"
#include "ui/controls/CheckBoxItem.h"
#include "ui/controls/ProgressBar.h"
#include "ui/controls/SettingBtn.h"
#include "ui/focus/FocusManager.h"

namespace {

/// The heading of the voice chat's volume, with the switch that turns its speaker off.
class AudioSelectLayout : public Layout {
 public:
  bool init() override {
    if (!Layout::init()) return false;
    const Text* heading = addText(this, tr("game_in_room_voice_volume"), 36, {0, 0, anchor::bottomLeft});
    setContentSize(1008, heading->getContentSize().height);
    off_ = add(this, CheckBoxItem::create(tr("game_in_room_voice_close")), {1008, 4, anchor::bottomRight});
    return true;
  }
  CheckBoxItem* getSwitch() const { return off_; }
  void setSelect(bool off) { off_->setCheck(off, false); }
  void setClickFunc(std::function<void(bool off)> clicked) { off_->setOnChangeLisnister(std::move(clicked)); }

 private:
  CheckBoxItem* off_ = nullptr;
};

}  // namespace

static ProgressBar* addBar(Node* panel, const char* name, float y, std::function<void(int)> setVolume) {
  ProgressBar* bar = add(panel, ProgressBar::create(), {75, y, anchor::left});
  bar->setName(name);
  // The device takes whole numbers: 54.6 is set as 55.
  bar->setMoveFunc([setVolume](float percent) { setVolume(static_cast<int>(std::lround(percent))); });
  return bar;
}

bool GameAudioSettingDialog::init() {
  if (!BigDialog::init()) return false;
  setTitle(tr("game_audio_setting"));
  Layout* panel = getContainer();
  addText(panel, tr("game_volume"), 36, {75, 608, anchor::bottomLeft});
  gameVolume_ = addBar(panel, "gameVolumeBar", 555, SetMediaVol);
  gameVolume_->setPercent(static_cast<float>(GetMediaVol()));

  auto* speaker = add(panel, make<AudioSelectLayout>(), {75, 463, anchor::bottomLeft});
  speaker->setSelect(!UserProfile::getDefaultOpenSpeaker());
  speaker->setClickFunc([this](bool off) { setSpeaker(!off); });
  voiceVolume_ = addBar(panel, "voiceVolumeBar", 403, SetTelVol);
  // Read before showSpeaker(), which puts this value on the bar. setSpeaker() has no place here:
  // it also reports to the game, though nothing has changed yet.
  savedVoiceVolume_ = static_cast<float>(GetTelVol());
  showSpeaker(UserProfile::getDefaultOpenSpeaker());

  addCaption(panel, tr("game_in_room_microphone_volume"), tr("game_in_room_microphone_tip"), {75, 303});
  const auto microphone =
      addOptions(panel, {{tr("game_voice_open_voice_on"), true}, {tr("game_voice_open_voice_off"), false}},
                 UserProfile::getDefaultOpenMic(), {45, 167, anchor::bottomLeft, {546, 135}}, 525, [this](int open) {
                   // Opening can be refused, and then nothing is stored or emitted; closing the
                   // microphone goes through without that check.
                   if (open && screens::refusesPress()) return false;
                   setMicrophone(open);
                   return true;
                 });
  gameVolume_->setDownFocusWidget(speaker->getSwitch());  // it lies aside
  speaker->getSwitch()->setDownFocusWidget(voiceVolume_);
  voiceVolume_->setUpFocusWidget(speaker->getSwitch());
  voiceVolume_->setDownFocusWidget(microphone.front());
  setButton(tr("common_sure"));
  FocusManager::ChangeFocus(gameVolume_);
  onVolumeKeys(this, [this](int direction) { moveBars(direction); });
  return true;
}

void GameAudioSettingDialog::showSpeaker(bool open) {
  voiceVolume_->setEnabled(open);
  voiceVolume_->setPercent(open ? savedVoiceVolume_ : 0);
}

void GameAudioSettingDialog::setSpeaker(bool open) {
  // Off at 60 stores 60 and shows 0; on brings 60 back. A second call with false would store the 0
  // of the closed bar, so calls have to alternate.
  if (!open) savedVoiceVolume_ = voiceVolume_->getPercent();
  showSpeaker(open);
  if (open != UserProfile::getDefaultOpenSpeaker()) {
    UserProfile::setDefaultOpenSpeaker(open);
    emit(events::GAME_SCENE_GVOICE_SPEAKER, open);
  }
  reportVoiceOptions();
}

void GameAudioSettingDialog::setMicrophone(bool open) {
  if (open != UserProfile::getDefaultOpenMic()) {
    UserProfile::setDefaultOpenMic(open);
    emit(events::GAME_SCENE_MICROPHONE, open);
  }
  // Sent even if the option was the same already. It has to follow the store, or it would report
  // the old value.
  reportVoiceOptions();
}

void GameAudioSettingDialog::moveBars(int direction) {
  const auto move = [direction](ProgressBar* bar, float step) {
    // With the speaker off the voice bar is disabled and keeps its 0. A game bar at 95 stops at
    // 100 on a step up.
    if (bar->isEnabled()) bar->setPercent(std::clamp(bar->getPercent() + direction * step, 0.f, 100.f));
  };
  move(gameVolume_, 10);
  move(voiceVolume_, 25);
}
