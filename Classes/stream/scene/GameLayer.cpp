/*
 * Ties a session together: requests from the screens arrive as events and go to the current
 * connection, and the game server's messages go back out as events. StreamWorker makes the
 * connections on its thread and calls the listener methods here on the main thread, where
 * VideoOutput is handled too. description_ carries changes of size and format over to the next
 * picture or attempt. Once end() has set live_ to false, functions still waiting for the main
 * thread do nothing.
 */
#include "stream/scene/GameLayer.h"

#include "Android/Apps.h"
#include "Android/Toast.h"
#include "core/Global.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "stream/BitrateRules.h"
#include "ui/Listen.h"

using namespace DiriziDara;

namespace {

bool always() {
  return true;
}
bool playingOrWatching() {
  return Global::isPlaying() || Global::isWatching();
}

I_Audio createAudio() {
  int code = 0;
  return CreateAudio(code);
}

void applyTestValues(StreamDescription& description) {
  if (const int fps = UserProfile::getHackTestFPS(); fps > 0) description.fps = fps;
  // Width and height count only as a pair, unlike the other test values, which apply one by one.
  if (UserProfile::getHackTestWidth() > 0 && UserProfile::getHackTestHeight() > 0) {
    description.width = UserProfile::getHackTestWidth();
    description.height = UserProfile::getHackTestHeight();
  }
  if (const int format = UserProfile::getHackTestEncodeType(); format > 0) description.encodeFormat = format;
  // Concerns the client's own drawing, not the stream: 50 frames give an interval of 0.02 seconds.
  if (const int fps = UserProfile::getHackTestClientFPS(); fps > 0) Director::getInstance().setFrameInterval(1.0 / fps);
}

/// Memory is taken for a picture of the size that a server names.
bool isPossibleSize(int width, int height) {
  constexpr int largest = 8192;
  return width > 0 && height > 0 && width <= largest && height <= largest;
}

/// Not every game's record names the size of its picture.
void ensureSize(StreamDescription& description) {
  // Both sides are replaced together: 1920 x 0 becomes the whole 480P size, not a mixture.
  if (isPossibleSize(description.width, description.height)) return;
  const game::Resolution least = resolutionOfDisplaySize(UserProfile::DISPLAY_480P);
  description.width = least.width;
  description.height = least.height;
}

}  // namespace

// Members are initialised in their order of declaration, so description_, audio_ and worker_ must
// be declared before the members that use them here. A decoder error merely pushes a command, as
// it comes on the decoder's thread.
GameLayer::GameLayer(Description* description)
    : description_(*description),
      audio_(createAudio()),
      worker_(std::make_shared<StreamWorker>(*this, static_cast<StreamWorker::Listener&>(*this), audio_)),
      input_(*worker_, description_),
      video_(this, [worker = worker_.get()] { worker->push(StreamWorker::decodeError); }),
      autoBitrate_(description_.choices().displaySize()),
      currentBitrate_(bitrateToSend(description_.bitrate)) {
  applyTestValues(description_);
  // After the test values, so that an impossible size among them is replaced too.
  ensureSize(description_);
}

GameLayer::~GameLayer() {
  // Does nothing if end() was called before.
  end();
  Global::SetUseHevc(false);
  Global::_HevcErrorWithRestart = false;
}

bool GameLayer::init() {
  if (!Layer::init()) return false;
  listenToRequests();
  input_.listen(this);
  return true;
}

// May run again when the layer comes back on stage; started_ sees to it that the worker is started
// once.
void GameLayer::onEnter() {
  Layer::onEnter();
  setSound();
  // Not before: what lies on the screen hears nothing until it is on stage.
  if (*live_ && !std::exchange(started_, true)) worker_->start(description_);
}

void GameLayer::onExit() {
  if (*live_) input_.releaseAll();
  Layer::onExit();
  setSound();
}

/// Below another screen the game is silent: that may have videos.
void GameLayer::setSound() {
  // Both must hold. A request for sound that comes while the layer is off stage is kept in
  // audible_ and takes effect in onEnter().
  isRunning() && audible_ ? audio_.second->ResumePlayAudio() : audio_.second->SuspendPlayAudio();
}

void GameLayer::end() {
  if (!*live_) return;
  // While the worker still has its connection.
  input_.releaseAll();
  *live_ = false;
  requests_.end();
  // Before the worker ends: this takes away the decoder's callback, which holds a bare pointer to
  // the worker.
  video_.release();
  worker_->end();
  Global::SetActionScene("others");
}

// --- Requests

template <class T, class F>
void GameLayer::serve(const EventOf<T>& request, bool (*condition)(), const char* analytics, F function) {
  // The condition is asked at each request, not when the handler is set up. Without a connection,
  // or if the condition fails, the request is dropped, though analytics has counted it by then.
  on(requests_, request, [=, this](const T& value) {
    if (analytics) AnalyticsEvent(analytics);
    if (const auto connection = worker_->connection(); connection && condition()) function(*connection, value);
  });
}

void GameLayer::listenToRequests() {
  using namespace events;
  // Not by serve(), so that the user can also leave before there is a connection. The flag is
  // turned round: stepping away means not stopping the game.
  on(requests_, GAME_STANDARD_EXIT_GAME, [this](bool stepsAway) {
    input_.releaseAll();
    worker_->quitSoon(!stepsAway);
  });
  serve(GAME_STANDARD_RESTART, always, "GameReconnect", [this](GsConnect&, Nothing) {
    input_.releaseAll();
    // A size that was asked for but not yet confirmed by the server is taken over now, so the next
    // attempt starts with it.
    if (const auto size = std::exchange(askedSize_, std::nullopt))
      description_.width = size->width, description_.height = size->height;
    ensureSize(description_);
    worker_->restartSoon(description_);
  });
  on(requests_, GAME_SCENE_GAME_AUDIO, [this](bool audible) {
    LOG(INFO) << "GameLayer Game Audio => " << audible;
    audible_ = audible;
    setSound();
  });

  serve(GAME_STANDARD_CHANGE_BITRATE, always, nullptr, [this](GsConnect& server, int bitrate) {
    // Kept because changePictureSize() rescales from the last bitrate.
    currentBitrate_ = bitrateToSend(bitrate);
    server.ResetVideoBitrate(currentBitrate_);
  });
  serve(GAME_STANDARD_CHANGE_SIZE, always, nullptr, [this](GsConnect& server, int displaySize) {
    const game::Resolution own = description_.ownSize;
    // The game's own size is used only if its record names a possible one; otherwise the table
    // decides, as for the other choices.
    askedSize_ = displaySize == UserProfile::DISPLAY_OF_GAME && isPossibleSize(own.width, own.height)
                     ? own
                     : resolutionOfDisplaySize(displaySize);
    server.ResetVideoResolution(askedSize_->width, askedSize_->height);
  });
  serve(GAME_STANDARD_MODIFY_FPS, Global::isPlaying, "GameModifyFPS",
        [](GsConnect& server, int fps) { server.ResetVideoFPS(fps); });

  const auto changeSeat = [](GsConnect& server, int seat) { server.ChangePos(seat); };
  serve(GAME_STANDARD_SWAP_POS, Global::isPlaying, "GameSwapPOS", changeSeat);
  serve(GAME_STANDARD_OBVERSE_TO_PLAYER, Global::isWatching, nullptr, changeSeat);
  serve(GAME_STANDARD_KICK_ONE, Global::isPlaying, "GameKickOne",
        [](GsConnect& server, int account) { server.Kick(account); });
  serve(GAME_STANDARD_INSERT_COIN, Global::isPlaying, "GameInsertCoin",
        [](GsConnect& server, game::InsertCoin coin) { server.InsertCoin(coin.seat, std::max(coin.c1, 0)); });
  // The user's setting goes before the length in the request: a setting of 2 gives 60. Below 1,
  // the request's length is used.
  serve(GAME_STANDARD_SAVE_SHORT_VIDEO, playingOrWatching, "GameSaveShortVideo", [](GsConnect& server, int length) {
    const int setting = UserProfile::GetVideoSaveTime();
    server.SaveVideo(setting >= 1 ? setting * 30 : length);
  });
  serve(GAME_STANDARD_QUERY_GAMEBUSINESS_STATUS, always, nullptr,
        [](GsConnect& server, Nothing) { server.QueryGameBusiness(); });
  serve(GAME_STANDARD_USE_GAMEBUSINESS, always, "GameUseGameBusiness",
        [](GsConnect& server, game::UseBusiness use) { server.UseGameBusiness(use.itemId, use.seat); });
  serve(GAME_PLAYER_VOLUME_CHANGE, always, nullptr,
        [](GsConnect& server, game::VolumeChange volume) { server.VolumeChange(volume.mic, volume.speaker); });
  serve(GAME_PLAYER_STATUS_INFO, always, nullptr, [](GsConnect& server, const game::QueryPlayers& query) {
    server.QueryPlayerStatusList(query.flag, query.numbers);
  });
}

// --- The game server's messages

void GameLayer::onMainThread(std::function<void()> function) {
  // The function holds its own copy of live_ and asks it before it touches the layer, which may
  // have ended in the meantime.
  postToMainThread([live = live_, function = std::move(function)] {
    if (*live) function();
  });
}

// What the session itself needs is handled at once, on the caller's thread; whatever touches the
// picture or the screens is put off to the main thread, with a copy of the record.
void GameLayer::OnPostMessage(MSG_DATA_TYPE type, void* record) {
  const GSEventData message(type, record);
  when<kOnline>(message, [this] { worker_->setOnline(); });
  when<kSwapPos>(message, [this](const SwapPos& swap) {
    if (swap.result == 0) worker_->takeSeat();
  });
  when<kDelay>(message, [this](int delay) { autoBitrate_.update(delay); });
  when<kPictureSize>(message,
                     [this](const GsPictureSize& size) { onMainThread([=, this] { changePictureSize(size); }); });
  when<kVideoFormat>(message, [this](int format) {
    LOG(INFO) << "GameLayer videoDecodeFormat:" << format;
    // Stored before the command is pushed, since createVideo() reads it when the command arrives.
    videoFormat_ = format;
    worker_->push(StreamWorker::formatKnown);
  });
  // These two are used up here and not passed on as events.
  if (type == kDelay || type == kVideoFormat) return;

  const auto relay = [type](const void* data) { emit(Messages<MSG_DATA_TYPE>::event, GSEventData(type, data)); };
  const bool copied = VisitRecord<GsRecords>(
      type, record, [&](const auto& original) { onMainThread([relay, copy = original] { relay(&copy); }); });
  // These three are passed on even without a record that could be copied; their listeners then get
  // null.
  if (!copied && (type == kConnecting || type == kConnected || type == kOnline))
    onMainThread([relay] { relay(nullptr); });
}

// --- The worker's news

void GameLayer::onAttempt() {
  input_.forget();
  // Must be asked before release(). fallBackToH264() has already released a broken picture, so
  // such an attempt arrives here without one and keeps its count.
  if (video_.exists()) brokenStarts_ = 0;  // the last picture was good to its end
  video_.release();
}

void GameLayer::onStartFailure(const StartFailure& failure) {
  emit(events::GAME_STANDARD_START_FAILURE, failure);
}

void GameLayer::onVideoCommand(StreamWorker::Command command, const StreamWorker::Connection& connection) {
  // Without a picture only the format matters, so errors that were queued before a release are
  // ignored. With one, a repeated format changes nothing.
  if (!video_.exists()) {
    if (command == StreamWorker::formatKnown) createVideo(*connection);
  } else if (command == StreamWorker::recreateVideo) {
    recreateVideo(*connection);
  } else if (command == StreamWorker::decodeError) {
    fallBackToH264(*connection);
  }
}

// --- The picture

void GameLayer::createVideo(GsConnect& connection) {
  emit(events::game_decode_type_change_linister, videoFormat_.load());
  const int type = chooseDecodeType(description_, videoFormat_);
  LOG(INFO) << "GameLayer CreateVideo With DecodeType===>" << type;
  video_.create(connection, description_, type);
  // The start of the period in which an error counts as a broken start.
  videoSince_ = Clock::seconds();
  connection.SwitchAVC(true, true, !description_.isWatched());
  emit(events::GAMESCENE_STARNARD_CHANGE_BITRATE, type == kDecodeMediaCodecHevc);
}

void GameLayer::changePictureSize(const GsPictureSize& size) {
  if (!isPossibleSize(size.width, size.height)) {
    LOG(WARNING) << "The game server names a picture of " << size.width << " x " << size.height;
    return;
  }
  // The server has named the size that holds now, so a later restart must not bring back the one
  // asked for.
  askedSize_.reset();
  const bool premium = description_.gameMode < 3 && UserProfile::GetFluxerIsOpen(description_.gameId);
  const int fps = premium ? UserProfile::GetFluxerFps(description_.gameId) : 30;
  // Needs the old width, so it comes before description_ is changed. A frame rate below 1 is
  // raised to 1.
  currentBitrate_ = rescaledBitrate(currentBitrate_, description_.width, size.width, std::max(fps, 1));
  emit(events::scene::GAME_STANDARD_CHANGE_BITRATE, {.value = currentBitrate_});
  description_.width = size.width;
  description_.height = size.height;
  // By the worker's queue, so the command is dropped if its attempt is over by the time it is
  // served.
  worker_->push(StreamWorker::recreateVideo);
}

// Leaves videoSince_ alone: a new size doesn't begin another period for counting broken starts.
void GameLayer::recreateVideo(GsConnect& connection) {
  PopToast(tr("game_menu_change_resolution_ing"));
  video_.create(connection, description_, chooseDecodeType(description_, videoFormat_));
  PopToast(tr("game_menu_change_resolution_success"));
}

void GameLayer::fallBackToH264(GsConnect& connection) {
  constexpr int errorsForgiven = 4;
  constexpr double soon = 10;  // seconds
  LOG(WARNING) << "GAME_HEVC_DECODE_ERROR===>";
  connection.SendClientDecodeStatus();
  // Takes effect with the next attempt, which gets this description through GAME_STANDARD_RESTART.
  description_.encodeFormat = kStreamH264;
  video_.release();  // further errors of this attempt don't count

  Global::_HevcErrorWithRestart = true;
  // The first four errors raise the count to 4; the fifth finds it there and marks the device as
  // unable to decode HEVC.
  if (const int errors = UserProfile::GetHevcVideoErrorCount(); errors < errorsForgiven)
    UserProfile::SetHevcVideoErrorCount(errors + 1);
  else
    UserProfile::SetDeviceSupportHevc(false);
  // A fixed choice of HEVC would contradict the format just set.
  if (UserProfile::getDecoderType() == UserProfile::DECODER_HEVC)
    UserProfile::setDecoderType(UserProfile::DECODER_AUTOMATIC);
  // An error 6 seconds after the picture was made adds one, an error after 12 seconds sets the
  // count to 0. The fifth broken start in a row ends the session here.
  brokenStarts_ = Clock::seconds() < videoSince_ + soon ? brokenStarts_ + 1 : 0;
  if (brokenStarts_ > errorsForgiven) {
    emit(events::GAME_STANDARD_EXIT_GAME, true);  // the game itself goes on at its server
    return kick(KickedReason::kVideoChannelFailed);
  }
  PopToast(tr("use_h265_not_support_tips"));
  // A running game isn't lost with a server that can't be reached just now.
  playingOrWatching() ? kick(KickedReason::kLocalDisconnected) : emit(events::GAME_STANDARD_RESTART);
}

// Sends the client's own reason the way a message from the server goes, so listeners handle both
// alike.
void GameLayer::kick(KickedReason::Code code) {
  KickedReason reason{};
  reason.code = code;
  OnPostMessage(kKicked, &reason);
}
