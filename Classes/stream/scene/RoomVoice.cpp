/*
 * Keeps a voice room joined on an engine that it shares with the chat. A join is a request: the
 * engine accepts or refuses the call at once, and OnJoinRoom brings the real answer, after which
 * the devices open. A failure at either step leads to another try later. room_ is the wanted room,
 * below 1 for none, and outlives a time off stage; joined_ turns true only with the answer.
 */
#include "stream/scene/RoomVoice.h"

#include "Android/Toast.h"
#include "core/events/Social.h"
#include "core/user/UserProfile.h"
#include "ingame/InGame.h"

static constexpr int timeoutMilliseconds = 5000;
static constexpr float secondsToNextTry = 10;

/// The engine refuses a room's devices in the chat's mode; the chat sets its own again with each frame.
static gcloud_voice::VoiceEngine& roomEngine() {
  GetVoiceEngine().SetMode(gcloud_voice::kRooms);
  return GetVoiceEngine();
}

/// In the next pass: the overlay that shows it comes on stage after this node.
static void UpdateGVoiceStatus(const EventOf<std::string>& status, std::string text) {
  // Runs after the caller has returned, so the lambda holds its own copies of event and text.
  postToMainThread([status, text = std::move(text)] { emit(status, text); });
}

bool RoomVoice::init() {
  on(this, events::CHAT_VOICE_RELEASED, [this] {
    takeEngine();
    // An unanswered join may have been lost to the chat, so the room is quit and requested afresh;
    // a joined one needs only the engine back.
    if (room_ < 1 || joined_) return;
    quitRoom();
    join(room_);
  });
  on(this, events::CHAT_VOICE_RECORDING, [this](bool recording) {
    if (room_ > 0) setDevices(!recording);
  });
  return true;
}

void RoomVoice::onEnter() {
  // Has to come first, since join makes no request while the node isn't running.
  Node::onEnter();
  takeEngine();
  if (room_ > 0) join(room_);
}

void RoomVoice::onExit() {
  // Leaves room_ set, which lets onEnter join the same room again.
  quitRoom();
  if (room_ > 0) emit(events::GAME_PLAYER_VOLUME_CHANGE, {0, 0});  // or the others talk to nobody
  GetVoiceEngine().SetNotify(nullptr);
  Node::onExit();
}

// Closing the devices also puts the engine in room mode, before QuitRoom is called.
void RoomVoice::quitRoom() {
  if (room_ < 1) return;
  setMicrophone(false);
  setSpeaker(false);
  LOG(INFO) << "GVoice Quit Room " << room_;
  const int code = GetVoiceEngine().QuitRoom(std::to_string(room_), timeoutMilliseconds);
  LOG_IF(WARNING, code != 0) << "GVoice Quit Room Failure With Code " << code;
}

void RoomVoice::leave() {
  // A waiting retry would otherwise call join after the room is given up. quitRoom needs the
  // number, so room_ is cleared last.
  unschedule("join");
  if (isRunning()) quitRoom();
  room_ = 0;
}

void RoomVoice::takeEngine() {
  GetVoiceEngine().SetNotify(this);
  GetVoiceEngine().SetMode(gcloud_voice::kRooms);
}

void RoomVoice::update(float) {
  GetVoiceEngine().Poll();
}

void RoomVoice::join(int room) {
  // Retries come through here with the same room and keep the flag, so the failure message isn't
  // repeated; a different room may show it again.
  if (std::exchange(room_, room) != room) toldOfFailure_ = false;
  unschedule("join");
  joined_ = false;
  if (!isRunning()) return;
  LOG(INFO) << "GVoice Join Room " << room;
  const int code = GetVoiceEngine().JoinTeamRoom(std::to_string(room), timeoutMilliseconds);
  UpdateGVoiceStatus(events::GAME_SCENE_GVOICE_JOIN_STATUS,
                     code == 0 ? "join team success" : sf("join team fail %d", code));
  LOG_IF(WARNING, code != 0) << "GVoice Join Room Failure With Code " << code;
  // Zero means only that the request was accepted. The updates then poll the engine for its
  // answer.
  code != 0 ? tryAgainLater() : scheduleUpdate();
}

void RoomVoice::tryAgainLater() {
  // Reads room_ when the time comes, not now. The name lets join and leave cancel it.
  scheduleOnce("join", secondsToNextTry, [this](float) { join(room_); });
}

void RoomVoice::setDevices(bool open) {
  if (UserProfile::getDefaultOpenMic()) setMicrophone(open);
  if (UserProfile::getDefaultOpenSpeaker()) setSpeaker(open);
}

void RoomVoice::setMicrophone(bool open) {
  gcloud_voice::VoiceEngine& voice = roomEngine();
  // The device is switched right here, while the text is built; only the report waits.
  UpdateGVoiceStatus(events::GAME_SCENE_GVOICE_MIC_STATUS,
                     open ? sf("open mic: %d", voice.OpenMic()) : sf("close mic: %d", voice.CloseMic()));
}

void RoomVoice::setSpeaker(bool open) {
  gcloud_voice::VoiceEngine& voice = roomEngine();
  UpdateGVoiceStatus(events::GAME_SCENE_GVOICE_SPEAKER_STATUS, open ? sf("open speaker: %d", voice.OpenSpeaker())
                                                                    : sf("close speaker: %d", voice.CloseSpeaker()));
}

void RoomVoice::OnJoinRoom(int code, const std::string& room, int) {
  if (room_ < 1) return;  // left before the answer came
  if (code != gcloud_voice::kRoomJoined) {
    UpdateGVoiceStatus(events::GAME_SCENE_GVOICE_JOIN_STATUS, sf("join team cb fail %d", code));
    LOG(WARNING) << "GVoice JoinRoom " << room << " Failure With Code " << code;
    if (!std::exchange(toldOfFailure_, true)) PopToast(tr("game_join_team_callback_failure"));
    return tryAgainLater();
  }
  joined_ = true;
  toldOfFailure_ = false;
  UpdateGVoiceStatus(events::GAME_SCENE_GVOICE_JOIN_STATUS, "join team cb success");
  LOG(INFO) << "GVoice JoinRoom " << room << " Successful";
  setDevices(true);
  reportVoiceOptions();
  PopToast(tr("game_join_team_callback_success"));
}

void RoomVoice::OnStatusUpdate(int code, const std::string& room, int member) {
  LOG(INFO) << "GVoice OnStatusUpdate status[" << code << "], roomName[" << room << "], memberID[" << member << "]";
}

void RoomVoice::OnQuitRoom(int code, const std::string& room) {
  LOG(INFO) << "GVoice OnQuitRoom code[" << code << "], roomName[" << room << "]";
}
