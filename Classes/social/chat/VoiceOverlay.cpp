/*
 * Shows a microphone and a climbing meter while a recording runs, and a cancel picture in their
 * place when letting go would discard it. initVoiceStatusLayout puts every part back to its start
 * and runs the timer. The timer merely counts, so the meter does not measure loudness.
 */
#include "social/chat/VoiceOverlay.h"

#include "core/text/NorvaLanguage.h"
#include "ui/Build.h"
#include "ui/focus/HeldDevice.h"

constexpr int barCount = 6;

bool VoiceOverlay::init() {
  if (!Layout::init()) return false;
  setContentSize(Size{500, 500});
  addNineSlice(this, "chat_voice_status_layout_bk.png", {250, 250, anchor::center, {500, 500}}, Rect{25, 20, 25, 20});
  microphone_ = addPicture(this, "chat_voice_status_voiceicon.png", {181, 253, anchor::bottomLeft});
  cancel_ = addPicture(this, "chat_voice_status_cancel.png", {250, 253, anchor::bottom});
  levels_ = addLayout(this, {278, 253, anchor::bottomLeft, {41, 120}});
  for (int bar = 0; bar < barCount; ++bar)
    addPicture(levels_, "chat_voice_status_progress.png", {0, bar * 21.f, anchor::bottomLeft})->setTag(bar);
  hint_ = addText(this, "", 36, {250, 137, anchor::bottom});
  // Has to come last: the reset reaches into the pictures, the bars and the hint made above.
  initVoiceStatusLayout(false);
  return true;
}

void VoiceOverlay::initVoiceStatusLayout(bool recording) {
  setVisible(recording);
  setCancelArmed(false);
  showLevel(0);
  unschedule("level");
  if (recording)
    schedule(
        "level", [this](float) { VoiceLevelImageSchedule(); }, 0.3f);
}

// One bar more at each tick; from 5 the step (5 + 1) % 6 gives 0, and the meter starts again from
// blank.
void VoiceOverlay::VoiceLevelImageSchedule() {
  showLevel((levelCounter_ + 1) % barCount);
}

void VoiceOverlay::setCancelArmed(bool armed) {
  microphone_->setVisible(!armed);
  levels_->setVisible(!armed);
  cancel_->setVisible(armed);
  // With a gamepad or keyboard one hint serves both states; otherwise `armed` chooses between two.
  const HeldDevice device = heldDevice();
  hint_->setString(tr(device == HeldDevice::gamepad    ? "chat_voice_cancel_tips3"
                      : device == HeldDevice::keyboard ? "chat_voice_cancel_tips4"
                      : armed                          ? "chat_voice_cancel_tips2"
                                                       : "chat_voice_cancel_tips1"));
}

void VoiceOverlay::showLevel(int bars) {
  levelCounter_ = bars;
  for (const auto& bar : levels_->getChildren()) bar->setVisible(bar->getTag() < bars);
}
