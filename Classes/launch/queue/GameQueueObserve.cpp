/*
 * Shows another player's running game as a small live picture with sound. change() asks the finder
 * for a game, and what it finds comes with a seat that must either be used by connect() or given
 * back. No new session starts while Global's observe state is anything but GAME_NONE: the seat
 * then waits under connectsNext_ until observeStateChanged() sees that state and connects. stop()
 * withdraws both a running search and a waiting seat.
 */
#include "launch/queue/GameQueueObserve.h"

#include "Android/Toast.h"
#include "core/Global.h"
#include "core/events/Core.h"
#include "core/events/Launch.h"
#include "core/events/Stream.h"
#include "core/user/StreamParameters.h"
#include "ffmpeg/Preload.h"
#include "launch/queue/PreviewSession.h"
#include "launch/start/Starts.h"
#include "launch/steps/Steps.h"
#include "launch/watch/GameFindObserveGame.h"
#include "launch/watch/Watching.h"
#include "lobby/speed/RegionSpeed.h"
#include "ui/Build.h"

using namespace DiriziDara;

static constexpr Size shownSize{640, 360};
static constexpr int streamWidth = 320, streamHeight = 180;

GameQueueObserve::GameQueueObserve() = default;
GameQueueObserve::~GameQueueObserve() = default;

bool GameQueueObserve::init() {
  if (!Layout::init()) return false;
  engine::media::preload();
  setContentSize(shownSize);
  setBackgroundColor(Color::black);
  placeholder_ = addPicture(this, "image/gamequeue_observe.png", {0, 0, anchor::bottomLeft, shownSize, 1});
  on(lifetime(), events::ObserveStateFlag, [this] { observeStateChanged(); });
  // Both events stop the preview without destroying it, so start() can be called again later.
  for (const auto& end : {events::GAMEQUEUEOBSERVE_EXIT, events::GLOBAL_APPLICATION_ENTER_BACKGROUND})
    on(this, end, [this] { stop(); });
  on(lifetime(), events::GAME_SCENE_GAME_AUDIO, [this](bool audible) {  // also when another screen ends the recording
    audible_ = audible;
    setSound();
  });
  return true;
}

void GameQueueObserve::onExit() {
  stop();
  Layout::onExit();
}

void GameQueueObserve::start() {
  LOG(INFO) << "GameQueueObserve::start";
  change();
}

// This merely asks the session to end. The object stays until the observe state is GAME_NONE and
// endSession() runs. Clearing wanted_ makes a search still under way give its seat back on
// arrival.
void GameQueueObserve::stop() {
  wanted_ = false;
  // The exchange gives a waiting seat back once, and keeps observeStateChanged() from connecting
  // to it afterwards.
  if (std::exchange(connectsNext_, false)) giveBackSeat();
  if (session_) session_->stop();
}

void GameQueueObserve::change() {
  wanted_ = true;
  const auto take = [this, alive = aliveFlag()](int result, const std::string& text, const PrecedeParam& found) {
    const bool isFound = result == GameFindObserveGame::FOUND;
    // The flag is tested first because wanted_ can't be read once this object is gone. A found
    // seat is given back even then.
    if (!*alive || !wanted_) return isFound ? giveBackSeat() : void();
    if (!isFound) return PopToast(text);
    watched_ = found;
    if (Global::getObserveState() == Global::GAME_NONE) return connect();
    LOG(INFO) << "GameQueueObserve Stop Running Observe First";
    // Set before the session is told to stop, so that the coming GAME_NONE leads to connect(). If
    // something else holds the observe state, there may be no session here, and the seat waits for
    // that one to end.
    connectsNext_ = true;
    if (session_) session_->stop();
  };
  randomFinder().FindObserveGame(fastRegions(), -1, take);
}

void GameQueueObserve::observeStateChanged() {
  if (Global::getObserveState() != Global::GAME_NONE) return;
  endSession();
  if (!connectsNext_) return;
  LOG(INFO) << "GameQueueObserve Start New Observe Game When Last Stoped";
  connect();
}

void GameQueueObserve::setSound() {
  if (sound_) audible_ ? sound_->ResumePlayAudio() : sound_->SuspendPlayAudio();
}

// The session goes first: its destructor joins the worker, which may still be using the sound and
// the picture. With nothing running, this just shows the placeholder.
void GameQueueObserve::endSession() {
  session_.reset();
  sound_.reset();
  if (picture_) std::exchange(picture_, nullptr)->removeFromParent();
  placeholder_->setVisible(true);
}

void GameQueueObserve::connect() {
  LOG(INFO) << "GameQueueObserve Connecting GS";
  connectsNext_ = false;
  endSession();
  const auto& game = watched_.session.getObserveGame();
  const auto& seat = watched_.session.getObserveGameGSInfo();
  GsConnect::Description description;
  description.observe = 1;
  ProcessBasicGameDescription(description, nullptr, seat.tcpPort, 0, -1, game.gameMode);
  description.host = seat.gsHost;
  description.width = streamWidth;
  description.height = streamHeight;
  description.bitrate = 2000;
  description.fps = 25;
  description.gameId = game.gameId;
  description.c23 = game.c5;
  description.encodeFormat = kStreamH264;  // as the decoder below, whatever the user's games use

  int code = 0;
  I_Audio audio = CreateAudio(code);
  // Kept beside the session's own share so that setSound() can reach the player. The call that
  // follows applies a mute chosen before this game came.
  sound_ = audio.second;
  setSound();
  I_Video video = CreateVideo(kDecodeSoftware, streamWidth, streamHeight, -1, code);
  if ((picture_ = dynamic_cast<Node*>(video.second.get()))) {
    // The stream is half as large as the preview each way: 640 / 320 and 360 / 180 both give a
    // scale of 2.
    picture_->setScale(shownSize.width / streamWidth, shownSize.height / streamHeight);
    add(this, picture_, {shownSize.width / 2, shownSize.height / 2, anchor::center});
  }
  placeholder_->setVisible(false);
  // Comes last, because the constructor starts connecting at once and takes over both device
  // pairs.
  session_ = std::make_unique<PreviewSession>(description, std::move(audio), std::move(video));
}

void GameQueueObserve::OpenObserve() {
  emit(events::GAMEQUEUESCENE_EXIT);
  // The game's screen takes the observe state over, so the preview must have given it back.
  afterWatching([source = watched_] {
    startGame(source, {GamePrecedeGameInfoItem(), GamePrecedeGameControlImageItem(), GamePrecedeStartupGameItem()});
  });
}
