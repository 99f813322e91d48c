/*
 * Records voice messages while a button is held, sends them, and plays those received. Releasing
 * the button stops the recording and uploads it, the upload's answer asks for a transcript, and
 * the transcript's answer hands the finished message to the owner's callback. The visible loading
 * overlay marks this stretch, and answers that come when it is hidden are ignored. Playing runs
 * through free functions, which share the awaited path with the download's answer. One engine
 * serves all of it and is given back on exit.
 */
#include "social/chat/VoiceMessages.h"

#include "Android/Toast.h"
#include "audio/AudioOutput.h"
#include "core/entries/Input.h"
#include "core/events/Core.h"
#include "core/events/Social.h"
#include "core/events/Stream.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"
#include "core/threads/Timing.h"
#include "social/chat/ChatSender.h"
#include "social/chat/VoiceOverlay.h"
#include "ui/Build.h"
#include "ui/Keys.h"
#include "ui/dialog/Dialog.h"
#include "ui/focus/FocusManager.h"
#include "ui/hints/ProcessWidget.h"

namespace {

// In milliseconds, as the engine is given it. The upload's own timer works in seconds and adds
// five, so it fires after 65 and leaves the engine time to report first.
constexpr int transferTimeout = 60'000;
constexpr float patience = 10;  // seconds
const std::string uploadTimer = "upload", patienceTimer = "patience";

std::string awaitedPath;  // plays once it has been fetched, unless the user has gone on to something else

/// Gives the engine's error.
int play(const std::string& path) {
  // Listeners hear of a playback only once it has started, so a failed one leaves nothing to undo.
  GetVoiceEngine().StopPlaying();
  const int error = GetVoiceEngine().PlayRecordedFile(path);
  if (error == 0) emit(events::update_chat_voice_msg_playing_run_action, path);
  return error;
}

/// What the device plays would be recorded, too, and a room's players would hear what is said.
void setSound(bool audible) {
  // Each call with false needs a later one with true, or the device stays silent. stopRecording
  // makes it, and so does a start that fails.
  emit(events::GAME_SCENE_GAME_AUDIO, audible);
  emit(events::CHAT_VOICE_RECORDING, !audible);
  AudioOutput::setPaused(!audible);
}

}  // namespace

std::string voicePathOf(const std::string& fileId) {
  // The same id gives the same file, so a message that was fetched once is found again without a
  // download.
  return GetVoiceDirtory() + MD5(fileId);
}

void stopVoiceMessages() {
  // A download still under way will finish, but its answer no longer matches and isn't played.
  awaitedPath.clear();
  GetVoiceEngine().StopPlaying();
  emit(events::update_chat_voice_msg_playing_status_by_fileid);
}

void playVoiceMessage(const std::string& fileId, bool own) {
  constexpr int downloadUnderWay = 12294;
  stopVoiceMessages();
  if (fileId.empty()) return PopToast(tr("chat_voice_uuid_empty_tips"));
  const std::string path = voicePathOf(fileId);
  LOG(INFO) << "DOWNLOAD............" << path;
  if (files::exists(path) && play(path) == 0) return;  // one that was stored half is fetched anew
  // Set before the request, so that the answer finds it. It also stays set if the engine refuses
  // because a download is already running: when that one brings this file, it is played.
  awaitedPath = path;
  if (const int error = GetVoiceEngine().DownloadRecordedFile(fileId, path, transferTimeout))
    PopToast(tr(!own || error == downloadUnderWay ? "chat_voice_down_fail_tips1" : "chat_voice_down_fail_tips2"));
}

bool VoiceMessages::init() {
  overlay_ = add(this, VoiceOverlay::create(), {0, 0, anchor::center});
  loadingOverlay_ = addTouchArea(this, {0, 0, anchor::center, Director::designSize}, {});
  addNineSlice(loadingOverlay_, "general_shade.png", {0, 0, anchor::bottomLeft, Director::designSize});
  add(loadingOverlay_, ProcessWidget::create(ProcessWidget::PROCESS_SHADE), {960, 540, anchor::center});
  // The overlay takes the focus and swallows the direction keys, so that the focus can't wander to
  // the chat below during an upload.
  loadingOverlay_->setFocusEnabled(true);
  loadingOverlay_->setVisible(false);
  onFocusedKey(loadingOverlay_, keys::up | keys::down | keys::left | keys::right, [] {});
  listenToHoldButton();
  scheduleUpdate();
  return Node::init();
}

// --- The engine

gcloud_voice::VoiceEngine& VoiceMessages::takeEngine() {
  gcloud_voice::VoiceEngine& engine = GetVoiceEngine();
  // Claims the engine anew on each call, because other code may have set its own listener and mode
  // since.
  engine.SetNotify(this);
  engine.SetMode(gcloud_voice::kMessages);
  return engine;
}

void VoiceMessages::onEnter() {
  Node::onEnter();
  if (const int error = takeEngine().ApplyMessageKey(10'000))
    LOG(WARNING) << "ApplyMessageKey Error " << error;
  else
    LOG(INFO) << "ApplyMessageKey SUCCESS";
}

void VoiceMessages::update(float) {
  takeEngine().Poll();  // a game that ends below the chat lets go of the engine
}

void VoiceMessages::onExit() {
  // The order matters: cancelling a recording claims the engine again, so it has to come before
  // the listener is removed and the mode is set back. Otherwise the engine would keep a pointer to
  // this node.
  ImSendVoiceMessageToUserCancel();
  if (loadingOverlay_->isVisible()) fail("chat_voice_upload_fail_tips");  // another screen came in between
  stopVoiceMessages();
  gcloud_voice::VoiceEngine& engine = GetVoiceEngine();
  engine.SetNotify(nullptr);
  engine.SetMode(gcloud_voice::kRooms);
  emit(events::CHAT_VOICE_RELEASED);
  Node::onExit();
}

// --- Recording

void VoiceMessages::listenToHoldButton() {
  holdButton_->addTouchEventListener([this](Widget*, TouchPhase phase) {
    if (phase == TouchPhase::began) return ImSendVoiceMessageToUserStart();
    // Any end of the touch sends the recording, unless it was dropped or the finger is in the
    // cancel zone.
    if (phase != TouchPhase::moved)
      return cancelArmed_ || phase == TouchPhase::dropped ? ImSendVoiceMessageToUserCancel()
                                                          : ImSendVoiceMessageToUserEnd();
    // The zone begins 90 above the button's top edge: with the edge at 200, a finger at 291 arms
    // the cancelling and moving back to 290 disarms it.
    cancelArmed_ = holdButton_->getTouchMovePosition().y > holdButton_->getWorldBoundingBox().top() + 90;
    overlay_->setCancelArmed(cancelArmed_);
  });

  // During a recording all keys but the enter keys are stopped here, so none of them moves the
  // focus or closes the chat.
  const auto pressed = [this](int key, Event& event) {
    if (keys::enter.contains(key)) ImSendVoiceMessageToUserStart();
    if (!recording_ || keys::enter.contains(key)) return;
    event.stop();
    if (key == BUTTON_B) ImSendVoiceMessageToUserCancel();
  };
  const auto released = [this](int key, Event& event) {
    if (!recording_) return;
    event.stop();  // the focus stays, or the end would not be heard
    if (keys::enter.contains(key)) ImSendVoiceMessageToUserEnd();
    if (key == KEY_BACK) ImSendVoiceMessageToUserCancel();
  };
  auto* keyboard = KeyListener::create();
  keyboard->onKeyPressed = pressed;
  keyboard->onKeyReleased = released;
  keyboard->onKeyCancelled = [this](int, Event&) { ImSendVoiceMessageToUserCancel(); };
  auto* pads = ControllerListener::create();
  pads->onKeyDown = [pressed](Controller*, int key, Event& event) { pressed(key, event); };
  pads->onKeyUp = [released](Controller*, int key, Event& event) { released(key, event); };
  pads->onKeyCancelled = [this](Controller*, int, Event&) { ImSendVoiceMessageToUserCancel(); };
  FocusManager::getInstance()->RegisteEventFilter(holdButton_, keyboard);
  FocusManager::getInstance()->RegisteEventFilter(holdButton_, pads);
  on(this, events::GLOBAL_APPLICATION_ENTER_BACKGROUND, [this] { ImSendVoiceMessageToUserCancel(); });
}

void VoiceMessages::ImSendVoiceMessageToUserStart() {
  if (isBusy()) return;
  if (screens::refusesPress()) return;                      // or anybody could listen to the room
  if (isBannedFromChat()) return ifNotBanned(this, [] {});  // the next press records
  stopVoiceMessages();                                      // or the microphone would hear them
  recorded_.restart();
  // Named after the time, which lets OnUploadFile tell this recording from an earlier one.
  recordPath_ = GetVoiceDirtory() + std::to_string(getCurrentTime());
  setSound(false);
  if (const int error = takeEngine().StartRecording(recordPath_)) {
    LOG(WARNING) << "StartRecording Error " << error << "    Path=>" << recordPath_;
    // stopRecording won't run for a recording that never began, so the sound is turned on again
    // here.
    setSound(true);
    return PopToast(tr("chat_record_fail_tips"));
  }
  recording_ = true;
  cancelArmed_ = false;
  holdButton_->setTitleText(tr("loosen_send_voice_tips"));
  overlay_->initVoiceStatusLayout(true);
  // Ends and sends as if the button had been released. The real release then finds no recording
  // and does nothing.
  scheduleOnce("AutoStopVoice", 59, [this](float) { ImSendVoiceMessageToUserEnd(); });
}

bool VoiceMessages::stopRecording() {
  // Cleared first, so that a second cancel or end is ignored. The button, the overlay and the
  // sound are restored even if the engine reports an error.
  recording_ = false;
  unschedule("AutoStopVoice");
  holdButton_->setTitleText(tr("press_hold_voice_tips"));
  overlay_->initVoiceStatusLayout(false);
  const int error = takeEngine().StopRecording();
  setSound(true);
  LOG_IF(WARNING, error) << "StopRecording Error " << error;
  return error == 0;
}

void VoiceMessages::ImSendVoiceMessageToUserCancel() {
  if (recording_) stopRecording();
}

void VoiceMessages::ImSendVoiceMessageToUserEnd() {
  if (!recording_) return;
  const bool recorded = stopRecording();
  // Cut to whole seconds: 0.9 becomes 0 and counts as too short. This is tested before the
  // engine's error, so a quick tap is told that it was short.
  recordSeconds_ = static_cast<int>(recorded_.elapsed());
  if (recordSeconds_ <= 0) return fail("chat_voice_msg_to_short_tips");
  if (!recorded) return fail("chat_record_fail_tips");
  // Or sendWhatIsUploaded could send the previous recording while this one is on its way.
  uploadedFileId_.clear();
  ShowLoadingDialog();
  setUploading(true);
  if (const int error = takeEngine().UploadRecordedFile(recordPath_, transferTimeout)) {
    LOG(WARNING) << "UploadRecordedFile Error " << error;
    return fail("chat_voice_upload_fail_tips");
  }
  // The engine may never answer.
  scheduleOnce(uploadTimer, transferTimeout / 1000 + 5, [this](float) { fail("chat_voice_upload_fail_tips"); });
}

void VoiceMessages::ShowLoadingDialog() {
  loadingOverlay_->setVisible(true);
  FocusManager::ChangeFocus(loadingOverlay_);
}

void VoiceMessages::DismissLoadingDialog() {
  // Makes fail usable before an upload has begun: without the overlay the focus and the back key
  // stay as they are.
  if (!loadingOverlay_->isVisible()) return;
  loadingOverlay_->setVisible(false);
  setUploading(false);
  FocusManager::ChangeFocus(holdButton_);
}

void VoiceMessages::setUploading(bool uploading) {
  Dialog* chat = GetParentWithType<Dialog>(this);
  // The back key is locked for the first ten seconds of an upload, then it may close the chat.
  // Needs a dialog among the node's ancestors.
  chat->setDismissOnBackKey(!uploading);
  if (uploading) return scheduleOnce(patienceTimer, patience, [chat](float) { chat->setDismissOnBackKey(true); });
  unschedule(uploadTimer);
  unschedule(patienceTimer);
}

void VoiceMessages::sendWhatIsUploaded() {
  // Sends the voice without waiting for its transcript; before the upload has succeeded there is
  // no id and nothing happens.
  if (loadingOverlay_->isVisible() && !uploadedFileId_.empty()) SendVoiceMessage("");
}

void VoiceMessages::fail(const std::string& toastKey) {
  DismissLoadingDialog();
  PopToast(tr(toastKey));
}

void VoiceMessages::SendVoiceMessage(const std::string& transcript) {
  if (uploadedFileId_.empty()) return fail("chat_voice_tran_fail_tips");
  // Hiding the overlay first also shuts out a late transcript, which would otherwise send the
  // message twice.
  DismissLoadingDialog();
  onRecorded_(voiceMessage(transcript, uploadedFileId_, recordSeconds_));
}

// --- Answers. One to a chat that was closed meanwhile may come here, too.

void VoiceMessages::OnApplyMessageKey(int code) {
  LOG(INFO) << "OnApplyMessageKey  CODE==>" << code;
}

void VoiceMessages::OnUploadFile(int code, const std::string& path, const std::string& fileId) {
  if (!loadingOverlay_->isVisible() || path != recordPath_) return;
  if (code != gcloud_voice::kUploaded) return fail("chat_voice_upload_fail_tips");
  LOG(INFO) << "OnUploadFile success" << fileId;
  uploadedFileId_ = fileId;
  // The upload is done, so its timer stops and the back key works again while the transcript is
  // awaited.
  setUploading(false);
  if (takeEngine().SpeechToText(fileId, 600'000, 0) == 0) return;
  LOG(WARNING) << "SpeechToText error" << fileId;
  PopToast(tr("chat_voice_tran_fail_tips"));
  // Without a transcript the voice itself is still sent.
  SendVoiceMessage(" ");
}

void VoiceMessages::OnSpeechToText(int code, const std::string& fileId, const std::string& text) {
  // An answer without an id is taken to belong to the current recording.
  if (!loadingOverlay_->isVisible() || (!fileId.empty() && fileId != uploadedFileId_)) return;
  const bool transcribed = code == gcloud_voice::kTranscribed;
  LOG(INFO) << (transcribed ? "OnSpeechToText success " : "OnSpeechToText error ") << text.size() << " bytes";
  SendVoiceMessage(transcribed ? text : "");
}

void VoiceMessages::OnDownloadFile(int code, const std::string& path, const std::string&) {
  // Only the file asked for last is played; others stay stored for a later click.
  if (path != awaitedPath) return;
  awaitedPath.clear();
  if (code != gcloud_voice::kDownloaded) return PopToast(tr("chat_voice_down_fail_tips2"));
  LOG(INFO) << "OnDownloadFile success";
  if (const int error = play(path)) PopToast(sf(tr("chat_voice_play_error_tips"), error));
}

void VoiceMessages::OnPlayRecordedFile(int, const std::string& path) {
  emit(events::update_chat_voice_msg_playing_status, path);
}
