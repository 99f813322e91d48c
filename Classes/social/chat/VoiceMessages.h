#pragma once

#include "core/Base.h"
#include "core/threads/Timing.h"
#include "protocol/WebProtocol1.h"
#include "voice/GCloudVoice.h"

class VoiceOverlay;

/// Records while a button is held, uploads and transcribes, and plays what was downloaded. Has the voice engine for as
/// long as it is on stage. Lies in the middle of the screen.
class VoiceMessages : public Node, private gcloud_voice::IGCloudVoiceNotify {
 public:
  using OnRecorded = std::function<void(const ptc::ChatMessageEntity& message)>;

  static VoiceMessages* create(Button* hold, OnRecorded onRecorded) {
    return make<VoiceMessages>(hold, std::move(onRecorded));
  }
  VoiceMessages(Button* hold, OnRecorded onRecorded) : holdButton_(hold), onRecorded_(std::move(onRecorded)) {}
  bool init() override;
  void onEnter() override;
  void onExit() override;
  void update(float seconds) override;

  /// Recording, or the message is not ready yet: it belongs to the conversation that is open.
  bool isBusy() const { return recording_ || loadingOverlay_->isVisible(); }
  /// Before the chat closes: a message that is still being transcribed goes without its text.
  void sendWhatIsUploaded();

 private:
  gcloud_voice::VoiceEngine& takeEngine();
  void listenToHoldButton();
  void ImSendVoiceMessageToUserStart();
  void ImSendVoiceMessageToUserEnd();
  void ImSendVoiceMessageToUserCancel();
  /// False when the engine has lost the recording.
  bool stopRecording();
  void ShowLoadingDialog();
  void DismissLoadingDialog();
  /// The chat stays open until the recording is with the service, or takes so long that the user may give it up.
  void setUploading(bool uploading);
  void fail(const std::string& toastKey);
  void SendVoiceMessage(const std::string& transcript);

  void OnApplyMessageKey(int code) override;
  void OnUploadFile(int code, const std::string& path, const std::string& fileId) override;
  void OnSpeechToText(int code, const std::string& fileId, const std::string& text) override;
  void OnDownloadFile(int code, const std::string& path, const std::string& fileId) override;
  void OnPlayRecordedFile(int code, const std::string& path) override;

  Button* const holdButton_;
  const OnRecorded onRecorded_;
  VoiceOverlay* overlay_ = nullptr;
  Layout* loadingOverlay_ = nullptr;
  bool recording_ = false, cancelArmed_ = false;
  GTimer recorded_;
  int recordSeconds_ = 0;
  std::string recordPath_, uploadedFileId_;
};

/// Where the file lies, or will. The id is a peer's, so it is no part of the path.
std::string voicePathOf(const std::string& fileId);
/// At once, or when it has been fetched.
void playVoiceMessage(const std::string& fileId, bool own);
/// Also those that are still to be fetched.
void stopVoiceMessages();
