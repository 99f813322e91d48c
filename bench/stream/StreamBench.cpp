// Plays in the whole client at 720p and 30 frames a second, and holds delay, processor time and memory against their
// limits. The graphics driver is left out. With SDL_VIDEODRIVER=offscreen it needs no display.

#include <filesystem>
#include <thread>

#include "app/ClientApplication.h"
#include "client/Frames.h"
#include "client/Resident.h"
#include "core/entries/Stream.h"
#include "core/events/Stream.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "desktop/StandIns.h"
#include "lobby/NLS.h"
#include "stream/GameSceneParam.h"
#include "streaming/demo/game/SpaceView.h"
#include "streaming/ffmpeg/Codec.h"
#include "streaming/ffmpeg/FFMpegEncoders.h"
#include "streaming/scripted/ScriptedService.h"
#include "testing/NoDevice.h"

using namespace DiriziDara;
using namespace std::chrono_literals;
namespace space = DiriziDara::demo;

namespace {

constexpr int width = 1280, height = 720, fps = 30;
constexpr double streamFrame = 1000.0 / fps;

/// Sees the game's pictures as they become a texture.
struct Screen : NoDevice {
  void updateTexture(TextureId, int w, int h, const uint8_t* rgba) override {
    // Textures of any other size, such as the client's own, are not the stream.
    if (w != width || h != height) return;
    ++pictures;
    firing = space::isLampLit(space::kFire, rgba, w, h);
  }
  int pictures = 0;
  bool firing = false;
};

// A fixed thirtieth of a second, however long it really took; the caller does the waiting.
void step() {
  Director::getInstance().step(1.0 / fps);
}

void openGame() {
  GameSceneParam session;
  bool described = false;
  session.updateGameInfo([&] { described = true; }, 7);
  // The callback writes to a local variable, so it must have come before this function goes on.
  // After 30 seconds runUntil() ends the program.
  runUntil([&] { return described; });
  NlsConnectGSInfo server;
  server.gsId = 4711, server.gameId = 7, server.regionId = 1, server.gameMode = kModeRoom, server.payment = 4;
  session.setConnectGSInfo(server);
  screens::openGame(session);
}

void leaveGame() {
  emit(events::GAMESCENE_STANDARD_EXITSCENE, {});
  runUntil([] { return runningScreenKind() != ScreenKind::game; });
}

// --- Against the demo's game server

/// From the moment that the client gets the key; in frames of the stream.
double keyToPicture(Screen& screen) {
  const double pressed = milliseconds();
  key(KEY_SPACE, true);
  // Looked at between the client's frames, so the wait for the next frame is part of the delay: 50
  // ms give 1.5 frames.
  const double shown = runUntil([&] { return screen.firing; });
  key(KEY_SPACE, false);
  // The lamp has to be out again, or the next measurement would end at once.
  runUntil([&] { return !screen.firing; });
  return (shown - pressed) / streamFrame;
}

void measureDelay(Screen& screen, Verdict& verdict) {
  std::vector<double> delays, afterStall;
  while (delays.size() < 200) {
    std::this_thread::sleep_for(33ms + 1ms * (delays.size() % 7));  // the client's frames drift against the server's
    // Plays exactly one frame, which takes up the time slept. The loop for stalls leaves this out,
    // so there the key meets a client that has just stood still for 2 s.
    runUntil([frames = 0]() mutable { return frames++ > 0; });
    delays.push_back(keyToPicture(screen));
  }
  while (afterStall.size() < 5) {
    std::this_thread::sleep_for(2s);
    afterStall.push_back(keyToPicture(screen));
  }
  std::printf("key to picture at worst: %.2f frames\n", std::ranges::max(delays));
  verdict.hold({"key to picture, median", 2, "frames"}, median(delays));
  // Of 200 sorted delays this takes the one at index 190, so nine may be longer without breaking
  // the limit.
  verdict.hold({"key to picture, 95 %", 3, "frames"}, quantile(delays, 0.95));
  verdict.hold({"the same after a stall of 2 s, worst of 5", 3, "frames"}, std::ranges::max(afterStall));
}

void measureMainThread(Verdict& verdict) {
  // From here to the menu, each step brings something more onto the screen. The log is switched
  // off again at the end, so that it doesn't weigh on later measurements.
  UserProfile::setDebugLogPrint(true);
  const BroadcastPlayerDoGameBusiness item{.itemId = 4, .text = "", .remainingSeconds = 60};
  emit(Messages<I_GsNotify::MSG_DATA_TYPE>::event, GSEventData(I_GsNotify::kPlayerUsedGameBusiness, &item));
  EventDispatcher::getInstance().touchBegan({Touch(0, {960, 700})});  // brings the on-screen controller
  EventDispatcher::getInstance().touchEnded({Touch(0, {960, 700})});
  emit(events::GAMESCENE_STANDARD_GLOBAL_MENU);
  std::vector<double> frames;
  while (frames.size() < 300) {
    const NlsChat line{0, MyUser::getAccountID(), false, "打得漂亮！"};
    // Two lines for each second of the stream, 20 in all. They are sent before the clock is read,
    // so only their effect on the frame counts.
    if (frames.size() % 15 == 0)
      emit(Messages<I_NlsNotify::MSG_DATA_TYPE>::event, NLSEventData(I_NlsNotify::kChat, &line));
    std::this_thread::sleep_for(33ms);
    const double before = processorMilliseconds(CLOCK_THREAD_CPUTIME_ID);
    step();
    frames.push_back(processorMilliseconds(CLOCK_THREAD_CPUTIME_ID) - before);
  }
  UserProfile::setDebugLogPrint(false);
  verdict.hold({"main thread for a frame with all overlays", 3, "ms"}, median(frames));
}

/// Half a minute of a stream that the decoder is a tenth too slow for.
void measureSlowDecoder(Verdict& verdict) {
  struct SlowDecoder : I_VideoDecoder {
    int Decode(const Video_DATA_IN*, Video_DATA_OUT*) override {
      // Whole milliseconds: 36 for each packet, while one comes every 33. If nothing were dropped,
      // the delay would grow by 3 ms a frame, to about 2.7 s after 900 frames.
      std::this_thread::sleep_for(1100ms / fps);
      return 0;
    }
    void SetErrorCallback(ErrorCallback) override {}
  };
  struct Deaf : I_GsNotify {
    void OnPostMessage(MSG_DATA_TYPE, void*) override {}
  } deaf;
  const auto service = std::make_shared<ScriptedService>();
  SetService(service);
  // Declared after the listener that it is given, so it is destroyed before it.
  GsConnect connection;
  CHECK_EQ(connection.Start({}, &deaf, 1000).s_Code, kStarted);
  connection.ResetDevices(std::make_shared<SlowDecoder>());
  connection.SwitchAVC(false, true, false);
  std::vector<double> delays;
  auto next = std::chrono::steady_clock::now();
  // Waits for fixed points in time, so a late turn doesn't slow the stream down.
  for (bool keyFrame = true; delays.size() < 30 * fps; std::this_thread::sleep_until(next += 1000ms / fps)) {
    // When the link refuses a packet, the next one is sent as a key frame. The content doesn't
    // matter, as the decoder never looks at it.
    keyFrame = !service->game.link()->sendVideo({1}, keyFrame);
    delays.push_back(service->game.link()->videoTimes().delay);
  }
  verdict.hold({"delay by a decoder 10 % too slow, at worst", 500, "ms"}, std::ranges::max(delays));
}

// --- Against a recording, so that the server's work doesn't count

std::vector<EncodedFrame> record() {
  space::Space game(1);
  space::SpaceView view(width, height);
  VideoEncoder encoder({kStreamH264, width, height, fps, 4000});
  game.setSeats({0, 1, 2, 3});
  std::vector<EncodedFrame> frames;
  while (frames.size() < 300) {
    game.advance(1.f / fps, -1, {});
    // The flag is set for the first frame only. Replay starts there and comes back to it after the
    // last.
    frames.push_back(encoder.encode(view.draw(game, -1, {}, {}).data(), frames.empty()));
  }
  return frames;
}

struct Replay {
  // The service and the recording are ready before this body runs, so encoding is over before
  // anything is measured.
  explicit Replay(Screen& screen) : screen(screen) { SetService(service); }

  void begin() {
    // The service still knows the starts of earlier sessions, so a new one shows only by a higher
    // count. In the second session this is 1, and the wait is for the second start and a second
    // SwitchAVC.
    const size_t starts = service->game.starts().size();
    openGame();
    runUntil([&] { return service->game.starts().size() > starts; });
    service->game.link()->send<I_GsNotify::kVideoFormat>(kStreamH264);
    service->game.link()->send<I_GsNotify::kOnline>();
    runUntil([&] { return service->game.requests<game::SwitchAVC>().size() > starts; });
    key(KEY_SPACE, true);
    const int before = screen.pictures;
    // Sends the first frame again before each client frame until a picture appears, so it does no
    // harm if early ones are lost.
    runUntil([&] { return send(0), screen.pictures > before; });
  }
  void send(size_t frame) const {
    service->game.link()->sendVideo(frames[frame].bytes, frames[frame].keyFrame);
    service->game.link()->send<I_GsNotify::kDelay>(10);
  }
  /// As fast as they can be shown.
  void show(size_t count) {
    for (size_t frame = 0; frame < count; ++frame) {
      send(frame % frames.size());
      // The next packet goes out only when this one's picture has arrived, so none pile up and
      // each is counted.
      for (const int before = screen.pictures; screen.pictures == before; step()) std::this_thread::sleep_for(2ms);
    }
  }

  Screen& screen;
  const std::shared_ptr<ScriptedService> service = std::make_shared<ScriptedService>();
  const std::vector<EncodedFrame> frames = record();
};

void measureDecoding(Replay& replay, Verdict& verdict) {
  AvDecoder decoder(AV_CODEC_ID_H264);
  SwsContext* scaler = ffmpeg().sws_getCachedContext(nullptr, width, height, AV_PIX_FMT_YUV420P, width, height,
                                                     AV_PIX_FMT_RGBA, SWS_POINT, nullptr, nullptr, nullptr);
  std::vector<uint8_t> pixels(width * height * 4 + AV_INPUT_BUFFER_PADDING_SIZE);
  const auto decodeAlone = [&](const std::vector<uint8_t>& packet) {
    AVFrame* frame = nullptr;
    // Every packet must give its picture at once; a decoder that held one back would end the
    // program here.
    CHECK(decoder.decode(packet.data(), static_cast<int>(packet.size()), frame) == 0 && frame);
    uint8_t* const target[] = {pixels.data()};
    const int lineSize = width * 4;
    ffmpeg().sws_scale(scaler, frame->data, frame->linesize, 0, height, target, &lineSize);
  };
  // Each with a frame of the client behind it; what that costs by itself is taken off both.
  const auto cost = [](const std::function<void()>& work) {
    const double before = processorMilliseconds(CLOCK_PROCESS_CPUTIME_ID);
    work();
    // Gives the client's threads time to decode, so that the step after it finds the picture. The
    // clock is the whole process's and stands still while all its threads sleep.
    std::this_thread::sleep_for(20ms);
    step();
    return processorMilliseconds(CLOCK_PROCESS_CPUTIME_ID) - before;
  };
  double client = 0, alone = 0, idle = 0;
  // The three take turns within each frame, so a change in the machine's speed meets them alike.
  // With sums of 1500, 1300 and 300 ms the result is 1200 / 1000 = 1.2, within the limit.
  for (size_t frame = 0; frame < replay.frames.size(); ++frame) {
    client += cost([&] { replay.send(frame); });
    alone += cost([&] { decodeAlone(replay.frames[frame].bytes); });
    idle += cost([] {});
  }
  ffmpeg().sws_freeContext(scaler);
  std::printf("libavcodec with the conversion takes %.2f ms a frame\n", (alone - idle) / replay.frames.size());
  verdict.hold({"processor time from packet to texture", 1.25, "times that"}, (client - idle) / (alone - idle));
}

void measureMemory(Replay& replay, Verdict& verdict) {
  // Lets caches and pools fill first, so that only later growth counts. The 18,000 frames after it
  // go through the recording 60 times.
  replay.show(600);
  double warm = residentMegabytes();
  replay.show(18'000);
  verdict.hold({"memory after 18,000 frames", 5, "MB more"}, residentMegabytes() - warm);
  // Three sessions warm up, then the memory is taken anew and 20 count. A game is already open on
  // entry, so each turn leaves before it begins.
  for (int session = -3; session < 20; ++session) {
    if (session == 0) warm = residentMegabytes();
    leaveGame();
    replay.begin();
    replay.show(30);
  }
  verdict.hold({"memory after 20 sessions", 5, "MB more"}, residentMegabytes() - warm);
}

bool measure() {
  const StandIns standIns(0);
  ClientApplication application;
  Screen screen;
  Verdict verdict;
  CHECK(application.applicationDidFinishLaunching());
  Director::getInstance().setGraphicsDevice(&screen);
  UserProfile::setPreVersionName(Global::getVersionName());  // no guide
  UserProfile::setDisplaySize(UserProfile::DISPLAY_720P);
  // A game can be opened only from here on, with the home page showing and the lobby connected.
  runUntil([] { return runningScreenKind() == ScreenKind::home && NLS::getInstance()->WhetherRunning(); });

  openGame();
  // About a second of the stream, so that its start isn't part of the delays.
  runUntil([&] { return screen.pictures > fps; });
  key(KEY_W, true), key(KEY_W, false);  // takes the picture of the controls away
  measureDelay(screen, verdict);
  measureMainThread(verdict);
  leaveGame();
  measureSlowDecoder(verdict);

  // Replaces the service, so all that needs the demo's game server has to come before it.
  Replay replay(screen);
  replay.begin();
  measureDecoding(replay, verdict);
  measureMemory(replay, verdict);
  Director::getInstance().shutDown();
  // The screen is destroyed before the application, so the Director must not keep it.
  Director::getInstance().setGraphicsDevice(nullptr);
  return verdict.allKept;
}

}  // namespace

int main() {
  // Set before the client starts, and removed only after all in measure() is gone.
  const ScratchHome home;
  return measure() ? 0 : 1;
}
