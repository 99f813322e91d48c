/*
 * Imitates a voice service inside the process, with rooms as mere status and messages as wave
 * files and entries in a map. Calls check the mode and state they need, act at once and, where a
 * result is due, queue a callback through answer(). Poll() delivers the queue, so it has to be
 * called regularly. It also ends playback whose time is up.
 */
#include "voice/LocalEngine.h"

#include <algorithm>
#include <fstream>
#include <sstream>
#include <utility>

#include "base/Clock.h"

namespace gcloud_voice {
namespace {

constexpr int kFailed = -1;  // as a callback's code
constexpr int kOwnMember = 1;
constexpr int64_t kLongestMessage = 120'000;

// A file that can't be opened leaves the bytes empty, and fromWave() then decides.
std::optional<Speech> read(const std::string& path) {
  std::ostringstream bytes;
  bytes << std::ifstream(path, std::ios::binary).rdbuf();
  return fromWave(bytes.str());
}

bool write(const std::string& path, const Speech& speech) {
  std::ofstream file(path, std::ios::binary);
  // Flushed before the check, because an error on closing the file would go unnoticed.
  return (file << toWave(speech)).flush().good();
}

}  // namespace

LocalEngine::Recording::Recording(std::string path) : path(std::move(path)), since(engine::Clock::milliseconds()) {}

LocalEngine::Playing::Playing(std::string path, const Speech& speech)
    : path(std::move(path)),
      until(engine::Clock::milliseconds() + std::ssize(speech) * 1000 / kSpeechRate),
      loudspeaker(speech) {}

LocalEngine& LocalEngine::getInstance() {
  static auto& engine = *new LocalEngine;  // its devices may not be closed after the sound library
  return engine;
}

// Messages are not removed, so the count tells apart ids made in the same millisecond. With three
// stored, an id ends in "v3".
std::string LocalEngine::publish(const Speech& speech, const std::string& text) {
  // With the time in it, an id in the history of an earlier start doesn't find a new message.
  const std::string id = std::to_string(engine::Clock::unixMilliseconds()) + "v" + std::to_string(messages_.size());
  messages_[id] = {speech, text};
  return id;
}

int LocalEngine::Init() {
  // This clears the callback target too, so SetNotify() has to come after Init().
  status_ = {};
  stalled_ = false;
  answers_.clear();
  recording_.reset();
  playing_.reset();
  return kNoError;
}

int LocalEngine::Pause() {
  // The path is copied because StopPlaying() destroys the playback before the callback runs.
  if (playing_) answer([path = playing_->path](auto& notify) { notify.OnPlayRecordedFile(kDone, path); });
  return StopPlaying();
}

int LocalEngine::SetNotify(IGCloudVoiceNotify* notify) {
  status_.notify = notify;
  return kNoError;
}

int LocalEngine::SetMode(Mode mode) {
  status_.mode = mode;
  return kNoError;
}

// Only queues, so a caller has its return value before it hears the callback.
int LocalEngine::answer(std::function<void(IGCloudVoiceNotify&)> callback) {
  answers_.push_back(std::move(callback));
  return kNoError;
}

// Playback ends on time even while stalled, but its answer waits with the others. Without a
// target, answers that are due are dropped, not kept.
int LocalEngine::Poll() {
  if (playing_ && playing_->until <= engine::Clock::milliseconds()) Pause();
  if (stalled_) return kNoError;
  // What a callback asks for is answered by the next poll; it may also set another target.
  for (const auto& callback : std::exchange(answers_, {}))
    if (status_.notify) callback(*status_.notify);
  return kNoError;
}

// --- Rooms

int LocalEngine::JoinTeamRoom(const std::string& room, int) {
  if (status_.mode != kRooms) return kWrongMode;
  // Joining the same room again is allowed and answered again; another room needs QuitRoom()
  // first.
  if (room.empty() || (!status_.room.empty() && status_.room != room)) return kWrongState;
  // Set before the callback, so the microphone can be opened right after this call.
  status_.room = room;
  return answer([room](auto& notify) { notify.OnJoinRoom(kRoomJoined, room, kOwnMember); });
}

int LocalEngine::QuitRoom(const std::string& room, int) {
  // Outside a room the stored name is empty, so without the first test an empty name would match
  // it.
  if (room.empty() || status_.room != room) return kWrongState;
  status_.room.clear();
  status_.mic = status_.speaker = false;
  return answer([room](auto& notify) { notify.OnQuitRoom(kDone, room); });
}

// Only flips a flag in the status. Switching off needs the room and the mode just as switching on
// does.
int LocalEngine::turn(bool& device, bool on) {
  if (status_.mode != kRooms) return kWrongMode;
  if (status_.room.empty()) return kWrongState;
  device = on;
  return kNoError;
}

// --- Messages

int LocalEngine::ApplyMessageKey(int) {
  return answer([](auto& notify) { notify.OnApplyMessageKey(kDone); });
}

int LocalEngine::StartRecording(const std::string& path) {
  if (status_.mode != kMessages) return kWrongMode;
  if (recording_) return kWrongState;
  // Writes an empty recording first, so a bad path shows now and not after somebody has spoken.
  if (!write(path, {})) return kBadFile;
  recording_.emplace(path);
  return kNoError;
}

int LocalEngine::StopRecording() {
  if (!recording_) return kWrongState;
  Speech speech = recording_->microphone.take();
  // At least 1 ms and at most 120000, two minutes. The resize then cuts the sound or fills it up
  // with zeros: 1500 ms become one and a half times kSpeechRate samples.
  const int64_t length = std::clamp<int64_t>(engine::Clock::milliseconds() - recording_->since, 1, kLongestMessage);
  speech.resize(length * kSpeechRate / 1000);  // without a microphone it is silence
  const bool written = write(recording_->path, speech);
  // Ends the recording even if writing failed, so a new one can start.
  recording_.reset();
  return written ? kNoError : kBadFile;
}

int LocalEngine::UploadRecordedFile(const std::string& path, int) {
  const std::optional<Speech> speech = read(path);
  if (!speech) return kBadFile;
  // The message is stored right now; only the news of it waits. Its text is empty, so
  // SpeechToText() will report failure for it.
  return answer([path, id = publish(*speech, "")](auto& notify) { notify.OnUploadFile(kUploaded, path, id); });
}

int LocalEngine::DownloadRecordedFile(const std::string& fileId, const std::string& path, int) {
  const auto message = messages_.find(fileId);
  // An unknown id writes no file. Either failure arrives as the callback's code, while the call
  // itself returns 0.
  const int code = message != messages_.end() && write(path, message->second.speech) ? kDownloaded : kFailed;
  return answer([=](auto& notify) { notify.OnDownloadFile(code, path, fileId); });
}

int LocalEngine::SpeechToText(const std::string& fileId, int, int) {
  const auto message = messages_.find(fileId);
  const std::string text = message != messages_.end() ? message->second.text : "";
  return answer([=](auto& notify) { notify.OnSpeechToText(text.empty() ? kFailed : kTranscribed, fileId, text); });
}

int LocalEngine::PlayRecordedFile(const std::string& path) {
  const std::optional<Speech> speech = read(path);
  if (!speech) return kBadFile;
  // Replaces a playback that is still going on, without a callback for the old one.
  playing_.emplace(path, *speech);
  return kNoError;
}

// Tells nobody; Pause() is the one that also queues the callback.
int LocalEngine::StopPlaying() {
  playing_.reset();
  return kNoError;
}

}  // namespace gcloud_voice

gcloud_voice::VoiceEngine& GetVoiceEngine() {
  return gcloud_voice::LocalEngine::getInstance();
}
