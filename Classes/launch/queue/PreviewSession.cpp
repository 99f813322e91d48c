/*
 * Runs one connection on a worker thread. run() connects, attaches the devices and then sleeps on
 * the command queue until a stop arrives from stop() or from a kick by the server. Whatever the
 * outcome, it ends by setting the observe state to GAME_NONE.
 */
#include "launch/queue/PreviewSession.h"

#include "Android/Toast.h"
#include "core/Global.h"
#include "stream/SessionTexts.h"

using namespace DiriziDara;

static constexpr int stopCommand = 8282272;

PreviewSession::PreviewSession(const GsConnect::Description& description, I_Audio audio, I_Video video) {
  // Set before the thread exists, so that it can't overwrite a state set by run(), and the caller
  // finds the state taken as soon as the constructor returns.
  Global::setObserveState(Global::GAME_CONNECTING);
  worker_ = std::thread(
      [this, description, audio = std::move(audio), video = std::move(video)] { run(description, audio, video); });
}

PreviewSession::~PreviewSession() {
  stop();
  worker_.join();
}

void PreviewSession::stop() {
  // The command stays queued if the start succeeds at this very moment; run() then finds it at its
  // first pop and ends at once.
  commands_.push(stopCommand);
  connection_.Stop(false);  // or a start under way would take its two minutes
}

void PreviewSession::run(const GsConnect::Description& description, const I_Audio& audio, const I_Video& video) {
  const GsConnect::Result result = connection_.Start(description, this, 120'000);
  if (result.s_Code == kStarted) {
    Global::setObserveState(Global::GAME_PLAYING);
    connection_.ResetDevices(audio.first);
    connection_.ResetDevices(audio.second);
    connection_.ResetDevices(video.first);
    connection_.ResetDevices(video.second);
    connection_.SwitchAVC(true, true, false);
    for (int command = 0; commands_.pop(command) && command != stopCommand;) continue;
    Global::setObserveState(Global::GAME_ENDED);
    connection_.Stop(false);
  } else if (result.s_Code != kStopped) {
    // A start broken off by stop() gives kStopped and is passed over in silence.
    postToMainThread([text = startFailureText(result.s_Code, result.s_Desc)] { PopToast(text); });
  }
  Global::setObserveState(Global::GAME_NONE);
}

void PreviewSession::OnPostMessage(MSG_DATA_TYPE type, void* record) {
  if (type != kKicked) return;
  // The code is copied out now, so the posted task doesn't depend on the record.
  postToMainThread([code = static_cast<const KickedReason*>(record)->code] {
    if (const std::string reason = KickedReasonToString(code); !reason.empty()) PopToast(reason);
  });
  commands_.push(stopCommand);
}
