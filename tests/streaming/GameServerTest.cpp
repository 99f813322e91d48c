/*
 * Checks the client's game connection against a scripted server: which input gets out, which video
 * frames are taken, and how devices may be changed while frames arrive. Frames go in through the
 * server's link, pass a fake decoder and end in a fake renderer that keeps a list of what it was
 * shown. Each frame is a single byte, so a test can tell just which pictures came through. Both
 * fakes can be slowed down, to make frames pile up before the decoder or pictures before the
 * renderer.
 */
#include "streaming/GameServer.h"

#include <gmock/gmock.h>

#include <atomic>
#include <future>
#include <random>
#include <thread>

#include "Recorder.h"
#include "streaming/scripted/ScriptedService.h"

using namespace DiriziDara;
using namespace std::chrono_literals;
using testing::ElementsAre;

namespace {

// A frame's first byte is its picture; picture 0 is damaged.
class FakeDecoder : public I_VideoDecoder {
 public:
  explicit FakeDecoder(std::chrono::milliseconds takes = 0ms) : takes_(takes) {}

  // The picture handed out lies in a member, so it stays valid after the return, until the next
  // call. For a damaged one the callback runs inside this call, and may replace this very decoder
  // or end the connection.
  int Decode(const Video_DATA_IN* in, Video_DATA_OUT* out) override {
    std::this_thread::sleep_for(takes_);
    picture_ = *in->data;
    *out = {&picture_, 1, 1};
    if (picture_ != 0) return 0;
    callback_(1);
    return 1;
  }
  void SetErrorCallback(ErrorCallback callback) override { callback_ = std::move(callback); }

 private:
  const std::chrono::milliseconds takes_;
  uint8_t picture_ = 0;
  // Does nothing by default, as calling an empty std::function would throw.
  ErrorCallback callback_ = [](int) {};
};

class FakeRender : public I_VideoRender {
 public:
  explicit FakeRender(std::chrono::milliseconds takes = 0ms) : takes_(takes) {}

  void SuspendRenderVideo() override {}
  void ResumeRenderVideo() override {}
  void RenderVideo(Video_DATA_OUT* picture) override {
    // Sleeps before it takes the lock, so a slow renderer does not hold up a test that reads the
    // list.
    std::this_thread::sleep_for(takes_);
    std::lock_guard lock(mutex_);
    pictures_.push_back(*picture->data);
    shown_.notify_all();
  }

  std::vector<int> pictures() const {
    std::lock_guard lock(mutex_);
    return pictures_;
  }
  // Looks at the latest picture only: one that has been followed by another no longer counts.
  // Gives up after 5 s.
  bool waitFor(int picture) {
    std::unique_lock lock(mutex_);
    return shown_.wait_for(lock, 5s, [&] { return !pictures_.empty() && pictures_.back() == picture; });
  }

 private:
  const std::chrono::milliseconds takes_;
  mutable std::mutex mutex_;
  std::condition_variable shown_;
  std::vector<int> pictures_;
};

class GameServerTest : public testing::Test {
 protected:
  GameServerTest() { SetService(service); }
  ~GameServerTest() override { SetService(nullptr); }

  // The link is taken after the start, which is what gives the server one. It is kept apart from
  // the connection, so a test can go on sending when that is gone.
  void play(std::shared_ptr<I_VideoRender> render) {
    ASSERT_EQ(connection->Start({}, &heard, 1000).s_Code, 0);
    connection->ResetDevices(std::make_shared<FakeDecoder>());
    connection->ResetDevices(std::move(render));
    connection->SwitchAVC(true, true, true);
    link = service->game.link();
  }

  std::shared_ptr<ScriptedService> service = std::make_shared<ScriptedService>();
  GameRecorder heard;
  std::unique_ptr<GsConnect> connection = std::make_unique<GsConnect>();
  std::shared_ptr<GameLink> link;
};

TEST_F(GameServerTest, StopCountsEvenBeforeTheStart) {
  connection->Stop(true);
  // Returns with kStopped, and the server is never asked, although a minute was allowed.
  EXPECT_EQ(connection->Start({}, &heard, 60000).s_Code, kStopped);
  EXPECT_TRUE(service->game.starts().empty());
}

TEST_F(GameServerTest, InputReachesOnlyAServerThatIsUp) {
  connection->SendKeyEvent(65, InputDev::kPress);
  play(std::make_shared<FakeRender>());
  connection->SendKeyEvent(66, InputDev::kPress);
  connection->Stop(true);
  connection->SendKeyEvent(67, InputDev::kPress);
  ASSERT_EQ(service->game.requests<game::Key>().size(), 1u);
  EXPECT_EQ(service->game.requests<game::Key>()[0].key, 66);
  EXPECT_TRUE(service->game.requests<game::Stop>().at(0).flag);
}

TEST_F(GameServerTest, EveryNewDecoderBeginsWithAKeyFrame) {
  auto render = std::make_shared<FakeRender>();
  play(render);
  EXPECT_FALSE(link->sendVideo({1}, false));
  EXPECT_TRUE(link->sendVideo({2}, true));
  // Waits for each picture before the next is sent, since a renderer may skip some. Only so can
  // the list at the end be exact.
  EXPECT_TRUE(render->waitFor(2));
  EXPECT_TRUE(link->sendVideo({3}, false));
  EXPECT_TRUE(render->waitFor(3));
  connection->ResetDevices(std::make_shared<FakeDecoder>());
  EXPECT_FALSE(link->sendVideo({4}, false));
  EXPECT_TRUE(link->sendVideo({5}, true));
  EXPECT_TRUE(render->waitFor(5));
  EXPECT_THAT(render->pictures(), ElementsAre(2, 3, 5));
}

TEST_F(GameServerTest, ASlowRendererSkipsOldPictures) {
  auto render = std::make_shared<FakeRender>(50ms);
  play(render);
  // The frames take about 400 ms to send and each picture 50 ms to show, so some eight are seen.
  // The bounds leave room for a slow machine, but the last picture must come.
  for (int i = 1; i <= 200; ++i) {
    link->sendVideo({static_cast<uint8_t>(i)}, i % 20 == 1);
    std::this_thread::sleep_for(2ms);
  }
  EXPECT_TRUE(render->waitFor(200));
  EXPECT_LT(render->pictures().size(), 100u);
  EXPECT_GT(render->pictures().size(), 3u);
}

TEST_F(GameServerTest, ABurstIsCaughtUpWithButADecoderThatIsTooSlowBeginsAnew) {
  auto render = std::make_shared<FakeRender>();
  play(render);
  connection->ResetDevices(std::make_shared<FakeDecoder>(4ms));
  // At 4 ms each, 100 frames are 400 ms of work. All are taken, and after the 300 ms below about
  // 25 still wait, which is too little to refuse the next.
  for (int i = 0; i < 100; ++i) EXPECT_TRUE(link->sendVideo({1}, i == 0)) << i;
  std::this_thread::sleep_for(300ms);
  EXPECT_TRUE(link->sendVideo({2}, false)) << "others still wait, but not for long";
  EXPECT_TRUE(render->waitFor(2));

  connection->ResetDevices(std::make_shared<FakeDecoder>(100ms));
  const auto begin = std::chrono::steady_clock::now();
  // A frame comes every 33 ms but needs 100, so the backlog grows until one is refused. After a
  // second about 30 have come and 10 are done. The refusal ends the loop, and a key frame then
  // starts afresh.
  for (bool keyFrame = true; link->sendVideo({3}, keyFrame); keyFrame = false) std::this_thread::sleep_for(33ms);
  EXPECT_LT(std::chrono::steady_clock::now() - begin, 2s);
  EXPECT_TRUE(link->sendVideo({4}, true));
  EXPECT_TRUE(render->waitFor(4));
  EXPECT_LT(link->videoTimes().delay, 400);
}

TEST_F(GameServerTest, AReplacedDeviceIsCalledNoMore) {
  play(std::make_shared<FakeRender>());
  std::atomic<bool> end = false;
  // Sends key frames without a pause, so that each new decoder is put to work at once and a change
  // is likely to meet a call in progress.
  std::thread sender([&] {
    while (!end) link->sendVideo({1}, true);
  });
  for (int i = 0; i < 200; ++i) {
    // Not owned, as a picture of the scene is: it must be free to go at once.
    auto render = std::make_unique<FakeRender>();
    auto decoder = std::make_unique<FakeDecoder>();
    connection->ResetDevices(std::shared_ptr<I_VideoRender>(render.get(), [](auto*) {}));
    connection->ResetDevices(std::shared_ptr<I_VideoDecoder>(decoder.get(), [](auto*) {}));
    // Halfway, the connection itself goes while both devices are still set. Its destructor must
    // keep the same promise as a reset: no call into them once it has returned, as they are
    // destroyed right after.
    if (i == 100) connection.reset();
    if (!connection) break;
    connection->ResetDevices(std::shared_ptr<I_VideoDecoder>());
    connection->ResetDevices(std::shared_ptr<I_VideoRender>());
  }
  end = true;
  sender.join();
}

TEST_F(GameServerTest, ADecoderErrorMayReplaceTheDecoderAndEndTheConnection) {
  auto render = std::make_shared<FakeRender>();
  play(render);
  auto decoder = std::make_shared<FakeDecoder>();
  std::promise<void> replaced, ended;
  // Runs within Decode(), so the connection may not wait here for that call to end, and must keep
  // the old decoder alive until it has. The second callback goes further and destroys the
  // connection from there.
  decoder->SetErrorCallback([&](int) {
    auto next = std::make_shared<FakeDecoder>();
    next->SetErrorCallback([&](int) {
      connection.reset();
      ended.set_value();
    });
    connection->ResetDevices(next);
    replaced.set_value();
  });
  connection->ResetDevices(std::move(decoder));
  EXPECT_TRUE(link->sendVideo({0}, true));
  ASSERT_EQ(replaced.get_future().wait_for(5s), std::future_status::ready);
  EXPECT_TRUE(link->sendVideo({0}, true));
  ASSERT_EQ(ended.get_future().wait_for(5s), std::future_status::ready);
  // The link has outlived the connection and refuses even a key frame. Neither damaged picture was
  // shown.
  EXPECT_FALSE(link->sendVideo({1}, true));
  EXPECT_THAT(render->pictures(), ElementsAre());
}

TEST_F(GameServerTest, WithoutAServiceOfItsOwnItIsUnreachable) {
  // Overrides the lobby's start() alone, so a game start falls to what the base class does, and
  // must fail without using up its minute.
  struct OnlyLobby : Service {
    void start(std::shared_ptr<LobbyLink>, const NlsConnect::Description&) override {}
    int request(LobbyLink&, const LobbyRequest&) override { return 0; }
    using Service::start;
  };
  SetService(std::make_shared<OnlyLobby>());
  EXPECT_EQ(connection->Start({}, &heard, 60000).s_Code, kUnreachable);
}

}  // namespace
