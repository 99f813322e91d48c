/*
 * Collects the figures of the stream and the voice chat as events bring them, and writes them out
 * as one text. The handlers just store values in figures_; update compares these with shown_, the
 * copy last written, and renews the text at intervals of more than two seconds, while the node is
 * visible.
 */
#include "ingame/overlays/GameDebugInfoTips.h"

#include "core/events/Core.h"
#include "core/user/UserProfile.h"
#include "ingame/InGame.h"
#include "stream/BitrateRules.h"
#include "ui/Listen.h"

GameDebugInfoTips::GameDebugInfoTips(const GameSceneParam* session)
    : videoFormat_(session->description().encodeFormat) {
  // Stands in the text until the first event about a change of bitrate.
  figures_.bitrate = bitrateToSend(session->getBitrate());
}

bool GameDebugInfoTips::init() {
  if (!Layout::init()) return false;
  setContentSize(Size{650, 300});
  text_ = addText(this, "", 30, {0, 0, anchor::bottomLeft});
  text_->enableShadow(Color::black, {2, -2});
  setVisible(UserProfile::getDebugLogPrint());
  on(this, events::UserProfile_EventCuscomName, [this](std::string_view key) {
    if (key == UserProfile::OptionDebugLogPrint) setVisible(UserProfile::getDebugLogPrint());
  });

  on<I_GsNotify::kStatistic>(this, [this](const DiriziDara::GsStatistic& stream) {
    figures_.downSpeed = stream.bytesReceived / 1024.0;
    figures_.upSpeed = stream.bytesSent / 1024.0;
    figures_.bufferRate = stream.bufferRate;
    figures_.decodeTime = stream.decodeTime;
    figures_.frameDelay = stream.frameDelay;
  });
  // follow() keeps a reference to the member it is given and writes straight into it, so these
  // listeners must not outlive this node.
  follow(events::GAME_STANDARD_CHANGE_BITRATE, figures_.bitrate);
  follow(events::GAME_AUTO_BITRATE_DEBUG_INFO, figures_.autoBitrateStatus);
  follow(events::GAME_SCENE_GVOICE_JOIN_STATUS, figures_.voiceJoinStatus);
  follow(events::GAME_SCENE_GVOICE_MIC_STATUS, figures_.voiceMicStatus);
  follow(events::GAME_SCENE_GVOICE_SPEAKER_STATUS, figures_.voiceSpeakerStatus);
  follow(events::game_decode_type_change_linister, videoFormat_);
  scheduleUpdate();
  return true;
}

void GameDebugInfoTips::update(float) {
  // shown_ is empty before the first text and so differs from any figures, even from those still
  // at zero.
  if (!isVisible() || sinceShown_.elapsed() <= 2 || shown_ == figures_) return;
  sinceShown_.restart();
  // Copies the figures before they are written, so that the next comparison is with what the text
  // says. The arguments have to fit the placeholders of the translated text.
  const Figures& f = shown_.emplace(figures_);
  text_->setString(sf(tr("game_debug_tips"), f.downSpeed, f.upSpeed, f.bufferRate, f.decodeTime, f.frameDelay,
                      f.bitrate, f.autoBitrateStatus, f.voiceJoinStatus, f.voiceMicStatus, f.voiceSpeakerStatus,
                      videoFormat_ == DiriziDara::kStreamHevc ? "H265" : "H264"));
}
