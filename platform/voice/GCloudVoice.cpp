/*
 * Provides a voice engine that keeps no state and does no work. Each method returns a fixed code
 * at once, whatever its arguments and whatever was called before. No callback ever runs, so a
 * caller learns the outcome from the return value alone.
 */
#include "voice/GCloudVoice.h"

namespace gcloud_voice {
namespace {

/// No voice service stands behind this one: it can be set up, and every room and message is out of reach.
class OfflineEngine : public VoiceEngine {
 public:
  int SetAppInfo(const std::string&, const std::string&, const std::string&) override { return kNoError; }
  int Init() override { return kNoError; }
  int Pause() override { return kNoError; }
  int Resume() override { return kNoError; }
  // The target is not stored, and Poll() has nothing to tell it; code that waits for a callback
  // such as OnJoinRoom would wait forever.
  int SetNotify(IGCloudVoiceNotify*) override { return kNoError; }
  int SetMode(Mode) override { return kNoError; }
  int Poll() override { return kNoError; }

  int JoinTeamRoom(const std::string&, int) override { return kUnreachable; }
  int QuitRoom(const std::string&, int) override { return kUnreachable; }
  int OpenMic() override { return kUnreachable; }
  int CloseMic() override { return kUnreachable; }
  int OpenSpeaker() override { return kUnreachable; }
  int CloseSpeaker() override { return kUnreachable; }

  int ApplyMessageKey(int) override { return kUnreachable; }
  int StartRecording(const std::string&) override { return kUnreachable; }
  int StopRecording() override { return kUnreachable; }
  int UploadRecordedFile(const std::string&, int) override { return kUnreachable; }
  int DownloadRecordedFile(const std::string&, const std::string&, int) override { return kUnreachable; }
  int SpeechToText(const std::string&, int, int) override { return kUnreachable; }
  int PlayRecordedFile(const std::string&) override { return kUnreachable; }
  // Succeeds because nothing can be playing, so what the caller wants already holds.
  int StopPlaying() override { return kNoError; }
};

}  // namespace
}  // namespace gcloud_voice

gcloud_voice::VoiceEngine& GetVoiceEngine() {
  // Built on the first call; every caller shares this one object.
  static gcloud_voice::OfflineEngine engine;
  return engine;
}
