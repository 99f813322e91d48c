/*
 * Plays real media and measures the outcome: the ffmpeg program makes short files, SDL writes the
 * sound to a file instead of a loudspeaker, and screenshots show the picture. Sound tests call the
 * sound functions and read the samples back. Video tests put a VideoPlayer on a scene, advance it
 * frame by frame and compare the events it sends, in order. For the network cases, local servers
 * break off, present various certificates or act as a proxy. Media and speaker file lie in one
 * folder, shared by the tests and removed after the last.
 */
#include <gtest/gtest.h>
#include <signal.h>
#include <stdlib.h>
#include <sys/resource.h>
#include <unistd.h>

#include <cmath>
#include <random>
#include <thread>

#include "audio/Sound.h"
#include "base/MainThread.h"
#include "ffmpeg/VideoSource.h"
#include "graphics/Canvas.h"
#include "host/View.h"
#include "scene/Director.h"
#include "scene/VirtualScene.h"
#include "sdl/SdlSoundDevice.h"
#include "storage/Files.h"
#include "support/LocalServer.h"
#include "testing/Driver.h"
#include "widget/VideoPlayer.h"

using namespace engine;

namespace {

const std::string folder = "/tmp/norva_media_" + std::to_string(getpid()) + "/";

/// The loudspeaker of these tests is a file. The device opens with the first sound, so this comes before all tests.
const std::string speaker = [] {
  // Needs folder, which is ready because it is defined above in the same file.
  const std::string path = folder + "speaker.raw";
  setenv("SDL_AUDIODRIVER", "disk", 1);
  setenv("SDL_DISKAUDIOFILE", path.c_str(), 1);
  files::createFolder(folder);
  return path;
}();

/// Made by the ffmpeg program once for all tests.
std::string media(const std::string& name, const std::string& arguments) {
  const std::string path = folder + name;
  // A file that exists is taken as it is, whatever the arguments, so a name must stand for one set
  // of arguments.
  if (!files::exists(path) && std::system(("ffmpeg -v error -y " + arguments + " " + path).c_str()) != 0)
    ADD_FAILURE() << "ffmpeg made no " << name;
  return path;
}

/// Two seconds: red, then blue, with a tone.
std::string video() {
  // With -g 10 no more than ten frames lie between key frames, 0.4 s at 25 frames a second, so a
  // seek finds one close before its target.
  return media("video.mp4",
               "-f lavfi -i color=red:s=320x180:r=25:d=1 -f lavfi -i color=blue:s=320x180:r=25:d=1 "
               "-f lavfi -i sine=frequency=440:duration=2 -filter_complex '[0][1]concat[v]' -map '[v]' -map 2 -g 10");
}

// Samples alternate between left (side 0) and right (side 1). The sum grows with the length as
// well as the volume, so limits fit a certain duration, and exactly 0 means silence.
double loudness(const std::vector<float>& pairs, size_t side) {
  double sum = 0;
  for (size_t i = side; i < pairs.size(); i += 2) sum += std::abs(pairs[i]);
  return sum;
}

std::vector<float> heardSince(int64_t start) {
  const std::string bytes = files::read(speaker).value_or("");
  // The start counts bytes and mustn't lie beyond the end, since the unsigned difference would
  // wrap. It must be a multiple of 8, the size of a pair, or the sides change places. Bytes at the
  // end that make no whole float are dropped.
  std::vector<float> pairs((bytes.size() - static_cast<size_t>(start)) / sizeof(float));
  std::copy_n(bytes.data() + start, pairs.size() * sizeof(float), reinterpret_cast<char*>(pairs.data()));
  return pairs;
}

class MediaEnvironment : public testing::Environment {
  void TearDown() override { files::remove(folder); }
};
// Registered before main runs; googletest owns the object and calls its TearDown after the last
// test.
const auto* const environment = testing::AddGlobalTestEnvironment(new MediaEnvironment);

class VideoPlayerTest : public testing::Test {
 protected:
  explicit VideoPlayerTest(Driver::Renderer renderer = Driver::Renderer::none) : driver(renderer) {
    screen = make<NorvaVirtualScene>();
    Director::getInstance().runWithScene(screen.get());
    player = VideoPlayer::create();
    player->setContentSize({1920, 1080});
    // Events are kept as numbers for easy comparison: 0 is playing, 1 paused, 2 stopped and 3
    // completed.
    player->addEventListener([this](VideoPlayer*, VideoPlayer::Event event) { events.push_back(int(event)); });
    screen->addChild(player.get());
    driver.run();
  }
  /// Many times faster than time, and never faster than the decoder.
  bool waitUntil(const std::function<bool()>& condition) {
    // A round runs one frame, 1/60 s of the player's time, and sleeps 1 ms, which leaves the
    // decoder time to work. It gives up after 30000 rounds, at least 30 seconds.
    for (int i = 0; i < 30000 && !condition(); ++i) {
      driver.run();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    // Asks once more, since the loop may also have ended by its count; a condition must therefore
    // bear being asked again.
    return condition();
  }
  bool waitFor(VideoPlayer::Event event) {
    // Looks at the last event only, so an event left from before satisfies it at once. Clear the
    // list or be sure that another event came last.
    return waitUntil([&] { return !events.empty() && events.back() == int(event); });
  }

  // Declared first, so it is there before the scene and the player and ends after them.
  Driver driver;
  RefPtr<NorvaVirtualScene> screen;
  RefPtr<VideoPlayer> player;
  std::vector<int> events;
};

class VideoPictureTest : public VideoPlayerTest {
 protected:
  // Screenshots need something drawn, so these tests take the offscreen renderer where the others
  // draw nothing.
  VideoPictureTest() : VideoPlayerTest(Driver::Renderer::offscreen) {}

  /// "red", "blue" or "dark", by what is strongest there.
  std::string colorAt(int x, int y) {
    const RefPtr<Image> shown = Director::getInstance().screenshot()->converted(Image::Format::RGBA);
    // Four bytes a pixel, row after row: in an image 1920 wide, (480, 540) starts at byte 4 * (540
    // * 1920 + 480) = 4149120.
    const uint8_t* pixel = &shown->pixels()[size_t{4} * static_cast<size_t>(y * shown->width() + x)];
    // The limit of 200 leaves room for what video compression does to a pure 255.
    return pixel[0] > 200 ? "red" : pixel[2] > 200 ? "blue" : "dark";
  }
};

bool becomesIdle() {
  const auto isPlaying = [] {
    // SDL numbers its open devices from 1 and has at most 16; a number without a device counts as
    // stopped. A paused device is idle too.
    for (SDL_AudioDeviceID device = 1; device <= 16; ++device)
      if (SDL_GetAudioDeviceStatus(device) == SDL_AUDIO_PLAYING) return true;
    return false;
  };
  for (int i = 0; i < 2000 && isPlaying(); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(10));
  return !isPlaying();
}

void waitForSpeaker(int64_t bytes) {
  // Gives up quietly after about 30 seconds; the checks that follow have to notice what is
  // missing.
  for (int i = 0; i < 3000 && files::size(speaker) < bytes; ++i)
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
}

}  // namespace

TEST(SoundTest, PlaysOnTheSideItIsAskedToUntilItIsStopped) {
  const std::string tone = media("tone.mp3", "-f lavfi -i sine=frequency=440:duration=0.3");
  EXPECT_EQ(sound::play("no_such_sound.mp3"), -1);
  const int id = sound::play(tone, true, 1, -1);
  ASSERT_GE(id, 0);
  // 48000 pairs a second of 8 bytes each, for 0.7 s, are 268800 bytes: room for the tone of 0.3 s
  // twice and a bit.
  constexpr int64_t twoRounds = 48000 * 8 * 7 / 10;
  waitForSpeaker(files::size(speaker) + twoRounds);
  sound::stop(id);
  // Measures the file from its beginning, so the silence asked of the right side covers whatever
  // was played before, too.
  const auto heard = heardSince(0);
  EXPECT_GT(loudness(heard, 0), 1000) << "looped";
  EXPECT_EQ(loudness(heard, 1), 0);
  EXPECT_TRUE(becomesIdle());
  const int64_t end = files::size(speaker);
  // The idle device goes on writing, but only zeros. A block of 8192 bytes is 1024 pairs: the
  // first two blocks are left out, as sound under way may still be in them, and from the third on
  // nothing may be heard.
  waitForSpeaker(end + 8192 * 4);
  const auto after = heardSince(end + 8192 * 2);
  EXPECT_EQ(loudness(after, 0), 0);
}

TEST(SoundTest, ADeviceThatFailsIsOpenedAgainWithTheNextSound) {
  const std::string tone = media("tone.mp3", "-f lavfi -i sine=frequency=440:duration=0.3");
  ASSERT_GE(sound::play(tone), 0);
  // Going beyond the file size limit sends this signal, which would end the program. Ignored, it
  // lets the write merely fail, and that is how the device breaks.
  signal(SIGXFSZ, SIG_IGN);
  rlimit limit{};
  getrlimit(RLIMIT_FSIZE, &limit);
  // No file may grow now. The hard limit is kept, so that the soft one can be put back.
  const rlimit full{0, limit.rlim_max};
  setrlimit(RLIMIT_FSIZE, &full);
  std::this_thread::sleep_for(std::chrono::milliseconds(1100));  // it isn't tried more often than each second
  setrlimit(RLIMIT_FSIZE, &limit);
  const int64_t silent = files::size(speaker);
  std::this_thread::sleep_for(std::chrono::milliseconds(100));
  // A living device writes even without a sound, so a size that stands still for 100 ms shows that
  // it has closed.
  ASSERT_EQ(files::size(speaker), silent) << "the device lives on";
  files::remove(speaker);  // which holds the sounds of other tests; a device that opens makes it anew
  ASSERT_GE(sound::play(tone), 0);
  // 115200 bytes, the 0.3 s of the tone, counted from 0 because the file is new.
  waitForSpeaker(48000 * 8 * 3 / 10);
  EXPECT_GT(loudness(heardSince(0), 0), 400);
}

TEST(SoundTest, DevicesComeAndGoOnAllThreadsAtOnce) {
  setenv("SDL_VIDEODRIVER", "offscreen", 1);  // for the display's size
  // These devices write nowhere, which keeps them out of the speaker file the other tests measure;
  // the path is put back at the end.
  setenv("SDL_DISKAUDIOFILE", "/dev/null", 1);
  SDL_AudioSpec format{};
  format.freq = 48000;
  format.format = AUDIO_S16SYS;
  format.channels = 1;
  // 64 samples at 48000 a second last 1.3 ms, which keeps 6 * 30 openings and closings short.
  format.samples = 64;  // closing waits for as much
  std::vector<std::thread> threads;
  for (int i = 0; i < 6; ++i)
    threads.emplace_back([&] {
      for (int round = 0; round < 30; ++round) {
        SdlSoundDevice device(format);
        EXPECT_TRUE(device.open());
        // Asks SDL's video side while the other threads open and close audio, so that both are
        // started and used at the same time.
        View::displaySize();
      }
    });
  for (std::thread& thread : threads) thread.join();
  setenv("SDL_DISKAUDIOFILE", speaker.c_str(), 1);
}

TEST_F(VideoPlayerTest, PlaysToTheEndWithSoundAndStartsAgain) {
  // The speaker may have no file yet and the size then be negative, so the check below counts from
  // 0 at the least.
  const int64_t silence = files::size(speaker);
  player->setURL(video());
  driver.run(1);
  EXPECT_TRUE(events.empty()) << "an address starts nothing";
  player->play();
  ASSERT_TRUE(waitFor(VideoPlayer::Event::playing));
  EXPECT_NEAR(player->getDuration(), 2000, 60);
  ASSERT_TRUE(driver.runUntil([&] { return events.size() == 2; }, 60)) << "at its own speed, for the sound";
  EXPECT_EQ(player->getCurrentTime(), player->getDuration());
  EXPECT_GT(loudness(heardSince(std::max<int64_t>(silence, 0)), 0), 4000) << "most of the two seconds";
  player->restart();
  ASSERT_TRUE(waitFor(VideoPlayer::Event::playing));
  EXPECT_LT(player->getCurrentTime(), 500);
  player->stop();
  driver.run();
  // Playing, completed, playing again after the restart, stopped: a restart sends no stop of its
  // own.
  EXPECT_EQ(events, (std::vector<int>{0, 3, 0, 2}));
}

TEST_F(VideoPlayerTest, ASeekHoldsBeforeTheVideoIsReadyAndWhilePaused) {
  player->setURL(video());
  player->play();
  player->seekTo(1500);
  // The target is told as the current time at once, though nothing has been decoded yet.
  EXPECT_EQ(player->getCurrentTime(), 1500);
  ASSERT_TRUE(waitFor(VideoPlayer::Event::playing));
  EXPECT_GE(player->getCurrentTime(), 1500);
  player->pause();
  player->seekTo(1200);
  player->seekTo(200);
  driver.run(3);
  // Of two seeks in a row the last counts, and three seconds of frames don't move a paused video.
  EXPECT_EQ(player->getCurrentTime(), 200);
  EXPECT_EQ(events, (std::vector<int>{0, 1}));
  // Far beyond the 2000 ms there are: this isn't refused but leads to the end once the video goes
  // on.
  player->seekTo(999'999);
  player->resume();
  ASSERT_TRUE(waitFor(VideoPlayer::Event::completed));
}

TEST_F(VideoPlayerTest, LeavingTheStagePausesItInSilence) {
  player->setURL(video());
  player->play();
  ASSERT_TRUE(waitFor(VideoPlayer::Event::playing));
  player->removeFromParent(false);
  const int time = player->getCurrentTime();
  driver.run(5);
  EXPECT_FALSE(player->isPlaying());
  EXPECT_EQ(player->getCurrentTime(), time);
  // Leaving pauses without an event, unlike pause(), which sends a 1.
  EXPECT_EQ(events, (std::vector<int>{0}));
}

TEST_F(VideoPlayerTest, EveryDamagedFileEndsInAnEvent) {
  const std::string whole = *files::read(video());
  // A fixed seed damages the same bytes in every run, so a failing round can be repeated by its
  // number.
  std::mt19937 random(7);
  // Empty, not a video at all, the second half missing, and the first 2000 bytes missing. The
  // rounds below add copies with 40 bytes overwritten.
  std::vector<std::string> damaged = {"", "no video", whole.substr(0, whole.size() / 2), whole.substr(2000)};
  for (int round = 0; round < 12; ++round) {
    std::string bytes = whole;
    for (int i = 0; i < 40; ++i) bytes[random() % bytes.size()] = static_cast<char>(random());
    damaged.push_back(bytes);
  }
  for (size_t i = 0; i < damaged.size(); ++i) {
    SCOPED_TRACE(i);
    const std::string path = folder + "damaged.mp4";
    files::write(path, damaged[i]);
    events.clear();
    player->setURL(path);
    player->play();
    // Stopped or completed: a file with little damage may play through, but the player mustn't
    // stay without an answer.
    EXPECT_TRUE(waitUntil([&] { return !events.empty() && events.back() >= int(VideoPlayer::Event::stopped); }));
  }
  player->setURL(folder + "missing.mp4");
  player->play();
  EXPECT_TRUE(waitFor(VideoPlayer::Event::stopped));
}

TEST_F(VideoPlayerTest, ABrokenConnectionIsNotTheEnd) {
  // With faststart the index stands at the front, so playing can begin before the rest has
  // arrived.
  const std::string path = media(
      "long.mp4", "-f lavfi -i testsrc2=s=640x360:r=25:d=6 -f lavfi -i sine=duration=6 -b:v 2M -movflags +faststart");
  const std::string whole = *files::read(path);
  std::atomic<int> answers = 0;
  LocalServer server([&](const LocalServer::Request& request) -> LocalServer::Reply {
    // Counts down from the value set for the round: with 1 the first request is answered and the
    // second gets a 404.
    if (--answers < 0) return {.status = 404};
    // Each answer breaks off after a third of the file.
    const size_t last = whole.size() - 1;
    // The headers promise everything from the requested byte on while the body holds a third of
    // the file at most. The player can thus tell a break from the end, and needs at least three
    // answers for the whole.
    return {.body = whole.substr(request.from, whole.size() / 3),
            .status = 206,
            .headers = {{"Content-Range", "bytes " + std::to_string(request.from) + "-" + std::to_string(last) + "/" +
                                              std::to_string(whole.size())},
                        {"Content-Length", std::to_string(whole.size() - request.from)},
                        {"Connection", "close"}}};
  });
  // With 100 answers the player asks again after each break and completes. With a single one it
  // must end as stopped, not as completed, although the first part played well.
  for (const auto& [possible, end] :
       {std::pair(100, VideoPlayer::Event::completed), {1, VideoPlayer::Event::stopped}}) {
    answers = possible;
    events.clear();
    player->setURL(server.url() + "/long.mp4");
    player->play();
    EXPECT_TRUE(waitUntil([&] { return events.size() == 2; }));
    EXPECT_EQ(events, (std::vector{int(VideoPlayer::Event::playing), int(end)}));
  }
}

TEST_F(VideoPlayerTest, OverHttpsPlaysOnlyFromTrustedServersAlsoWhatAPlaylistNames) {
  const std::string bytes = *files::read(media("secure.ts", "-f lavfi -i color=red:s=320x180:r=25:d=1"));
  // The server that a playlist points to; the handler reads it with each request, so it can change
  // between rounds.
  std::string named;
  const LocalServer::Handler handler = [&](const LocalServer::Request& request) -> LocalServer::Reply {
    if (request.uri == "/video.ts") return {.body = bytes};
    if (request.uri == "/list.ffconcat") return {.body = "ffconcat version 1.0\nfile video.ts\n"};
    if (request.uri == "/list.mpd")
      return {.body = R"(<MPD type="static" profiles="urn:mpeg:dash:profile:isoff-on-demand:2011"><Period>)"
                      R"(<AdaptationSet mimeType="video/mp2t"><Representation id="0"><BaseURL>)" +
                      named + "/video.ts</BaseURL></Representation></AdaptationSet></Period></MPD>"};
    return {.body = "#EXTM3U\n#EXT-X-TARGETDURATION:1\n#EXTINF:1,\n" + named + "/video.ts\n#EXT-X-ENDLIST\n"};
  };
  // The third certificate is made for another host. As it is among the accepted ones below, its
  // name alone must be enough to refuse it.
  const LocalServer::Certificate known{folder + "known.pem"}, unknown{folder + "unknown.pem"},
      ofAnotherHost{folder + "other.pem", "example.org"};
  const LocalServer good(handler, &known), foreign(handler, &unknown), other(handler, &ofAnotherHost);
  files::write(folder + "all.pem", *files::read(known.file) + *files::read(ofAnotherHost.file));
  VideoSource::setCertificates(folder + "all.pem");

  const RefPtr<VideoPlayer> direct = VideoPlayer::create();  // tries for long, so the others needn't wait for it
  screen->addChild(direct.get());
  direct->setURL(foreign.url() + "/video.ts");
  direct->play();
  const auto firstEvent = [&](const std::string& address) {
    events.clear();
    player->setURL(address);
    player->play();
    return waitUntil([&] { return !events.empty(); }) ? events[0] : -1;
  };
  EXPECT_EQ(firstEvent(good.url() + "/video.ts"), int(VideoPlayer::Event::playing));
  for (const LocalServer* server : {&good, &foreign, &other}) {
    named = server->url();
    // The playlist itself comes from the good server each time; what decides is the server it
    // names for the segment.
    EXPECT_EQ(firstEvent(good.url() + "/list.m3u8"),
              int(server == &good ? VideoPlayer::Event::playing : VideoPlayer::Event::stopped));
    // These two kinds of playlist are refused even when they name the good server.
    for (const char* unchecked : {"/list.mpd", "/list.ffconcat"})
      EXPECT_EQ(firstEvent(good.url() + unchecked), int(VideoPlayer::Event::stopped)) << unchecked;
  }
  // The connection must fail before a request is sent, and that holds for the direct player as
  // well, whose address was the foreign server.
  EXPECT_TRUE(foreign.requests().empty());
  EXPECT_TRUE(other.requests().empty());
  VideoSource::setCertificates("");
}

TEST_F(VideoPlayerTest, APartnersProxyBringsAllThatIsOnTheWeb) {
  const std::string bytes = *files::read(media("proxied.ts", "-f lavfi -i color=red:s=320x180:r=25:d=1"));
  const LocalServer proxy([&](const LocalServer::Request& request) -> LocalServer::Reply {
    // A proxy is asked for the full address with its port, by which a request through it can be
    // told from a direct one. The segment's bare path in the playlist is completed with the same
    // host, so it must come this way, too.
    if (request.uri == "http://videos.test:80/video.ts") return {.body = bytes};
    if (request.uri != "http://videos.test:80/list.m3u8") return {.status = 403};
    return {.body = "#EXTM3U\n#EXT-X-TARGETDURATION:1\n#EXTINF:1,\n/video.ts\n#EXT-X-ENDLIST\n"};
  });
  // The proxy is given as host and port, without the scheme.
  VideoSource::setProxy(proxy.url().substr(strlen("http://")));
  player->setURL("http://videos.test/list.m3u8");
  player->play();
  EXPECT_TRUE(waitFor(VideoPlayer::Event::playing));
  player->setURL("https://videos.test/video.ts");
  player->play();
  // For https the proxy is asked to open a tunnel, named by host and port alone. It answers 403
  // here, so the request is all that is checked.
  EXPECT_TRUE(waitUntil([&] { return proxy.requests().back().uri == "videos.test:443"; }));
  VideoSource::setProxy("");
}

TEST_F(VideoPictureTest, ShowsThePictureOfItsTimeInItsRatio) {
  // The video is 16:9, so in a box 960 wide and 1080 high it becomes 960 x 540 and covers the rows
  // from 270 to 810. Row 540 shows the picture, row 100 the strip beside it, and column 1200 lies
  // outside the box.
  player->setContentSize({960, 1080});
  player->setAnchorPoint(0, 0);
  player->setKeepAspectRatio(true);
  player->setURL(video());
  player->play();
  ASSERT_TRUE(waitFor(VideoPlayer::Event::playing));
  EXPECT_EQ(colorAt(480, 540), "red");
  EXPECT_EQ(colorAt(480, 100), "dark") << "a wide picture in a high box";
  EXPECT_EQ(colorAt(1200, 540), "dark");
  player->pause();
  // The second half of the video is blue, so 1500 ms can't be mistaken for the red picture before
  // the pause.
  player->seekTo(1500);
  EXPECT_TRUE(waitUntil([&] { return colorAt(480, 540) == "blue"; })) << "a seek shows while paused, too";
}
