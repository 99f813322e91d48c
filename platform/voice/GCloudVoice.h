#pragma once

#include <string>

namespace gcloud_voice {

/// Codes of the callbacks that mean success; every other one is a failure.
enum CompleteCode : int { kDone = 0, kRoomJoined = 1, kUploaded = 11, kDownloaded = 13, kTranscribed = 15 };

/// Hears the engine, from inside Poll() only.
class IGCloudVoiceNotify {
 public:
  virtual ~IGCloudVoiceNotify() = default;
  virtual void OnJoinRoom(int /*code*/, const std::string& /*room*/, int /*member*/) {}
  virtual void OnStatusUpdate(int /*code*/, const std::string& /*room*/, int /*member*/) {}
  virtual void OnQuitRoom(int /*code*/, const std::string& /*room*/) {}
  virtual void OnMemberVoice() {}
  virtual void OnRecording() {}
  virtual void OnUploadFile(int /*code*/, const std::string& /*path*/, const std::string& /*fileId*/) {}
  virtual void OnDownloadFile(int /*code*/, const std::string& /*path*/, const std::string& /*fileId*/) {}
  virtual void OnSpeechToText(int /*code*/, const std::string& /*fileId*/, const std::string& /*text*/) {}
  virtual void OnPlayRecordedFile(int /*code*/, const std::string& /*path*/) {}
  virtual void OnApplyMessageKey(int /*code*/) {}
};

enum Mode : int { kRooms = 0, kMessages = 2 };

enum Error : int { kNoError = 0, kWrongMode, kWrongState, kBadFile };

/// Talk in rooms, and recorded messages. Main thread only; each call gives 0 or an error.
class VoiceEngine {
 public:
  virtual ~VoiceEngine() = default;

  virtual int SetAppInfo(const std::string& id, const std::string& key, const std::string& openId) = 0;
  virtual int Init() = 0;
  virtual int Pause() = 0;
  virtual int Resume() = 0;
  /// The last one set hears everything; null: nobody does.
  virtual int SetNotify(IGCloudVoiceNotify* notify) = 0;
  virtual int SetMode(Mode mode) = 0;
  /// Runs the callbacks that are due. Harmless at any time.
  virtual int Poll() = 0;

  virtual int JoinTeamRoom(const std::string& room, int timeoutMs) = 0;
  virtual int QuitRoom(const std::string& room, int timeoutMs) = 0;
  virtual int OpenMic() = 0;
  virtual int CloseMic() = 0;
  virtual int OpenSpeaker() = 0;
  virtual int CloseSpeaker() = 0;

  virtual int ApplyMessageKey(int timeoutMs) = 0;
  virtual int StartRecording(const std::string& path) = 0;
  virtual int StopRecording() = 0;
  virtual int UploadRecordedFile(const std::string& path, int timeoutMs) = 0;
  virtual int DownloadRecordedFile(const std::string& fileId, const std::string& path, int timeoutMs) = 0;
  virtual int SpeechToText(const std::string& fileId, int timeoutMs, int language) = 0;
  virtual int PlayRecordedFile(const std::string& path) = 0;
  virtual int StopPlaying() = 0;
};

}  // namespace gcloud_voice

/// The one engine of the process.
gcloud_voice::VoiceEngine& GetVoiceEngine();
