#pragma once

#include <deque>
#include <functional>
#include <map>
#include <optional>

#include "voice/GCloudVoice.h"
#include "voice/SoundDevices.h"

namespace gcloud_voice {

/// The engine without a voice service: its rooms are empty, and what is uploaded stays in this process. It recognises
/// no speech, so only a message that was published with a text has one. Lengths are those of engine::Clock.
class LocalEngine : public VoiceEngine {
 public:
  /// The one that GetVoiceEngine() gives.
  static LocalEngine& getInstance();

  struct Status {
    IGCloudVoiceNotify* notify = nullptr;
    Mode mode = kRooms;
    std::string room;  ///< empty outside of one
    bool mic = false, speaker = false;
  };
  const Status& status() const { return status_; }
  bool isRecording() const { return recording_.has_value(); }
  bool isPlaying() const { return playing_.has_value(); }

  /// Answers nothing meanwhile, as over a bad link.
  void stall(bool stalled) { stalled_ = stalled; }
  /// Somebody else's message. Gives its file id.
  std::string publish(const Speech& speech, const std::string& text);

  int SetAppInfo(const std::string&, const std::string&, const std::string&) override { return kNoError; }
  /// Also forgets all that was before, but for the messages.
  int Init() override;
  int Pause() override;
  int Resume() override { return kNoError; }
  int SetNotify(IGCloudVoiceNotify* notify) override;
  int SetMode(Mode mode) override;
  int Poll() override;

  int JoinTeamRoom(const std::string& room, int timeoutMs) override;
  int QuitRoom(const std::string& room, int timeoutMs) override;
  int OpenMic() override { return turn(status_.mic, true); }
  int CloseMic() override { return turn(status_.mic, false); }
  int OpenSpeaker() override { return turn(status_.speaker, true); }
  int CloseSpeaker() override { return turn(status_.speaker, false); }

  int ApplyMessageKey(int timeoutMs) override;
  int StartRecording(const std::string& path) override;
  int StopRecording() override;
  int UploadRecordedFile(const std::string& path, int timeoutMs) override;
  int DownloadRecordedFile(const std::string& fileId, const std::string& path, int timeoutMs) override;
  int SpeechToText(const std::string& fileId, int timeoutMs, int language) override;
  int PlayRecordedFile(const std::string& path) override;
  int StopPlaying() override;

 private:
  struct Message {
    Speech speech;
    std::string text;
  };
  struct Recording {
    explicit Recording(std::string path);
    std::string path;
    int64_t since;
    Microphone microphone;
  };
  struct Playing {
    Playing(std::string path, const Speech& speech);
    std::string path;
    int64_t until;
    Loudspeaker loudspeaker;
  };

  int turn(bool& device, bool on);
  int answer(std::function<void(IGCloudVoiceNotify&)> callback);

  Status status_;
  bool stalled_ = false;
  std::deque<std::function<void(IGCloudVoiceNotify&)>> answers_;
  std::map<std::string, Message> messages_;  // by file id
  std::optional<Recording> recording_;
  std::optional<Playing> playing_;
};

}  // namespace gcloud_voice
