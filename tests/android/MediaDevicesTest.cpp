/*
 * Tests the choice of a video decoder and its renderer, the sharing of the one Java surface that
 * hardware decoders draw on, and the node that shows decoded pictures. CreateVideo returns the two
 * as a pair and reports through its code. Surfaces arrive from a thread of Java's and pictures
 * from one of the streaming library's, so the tests use real threads and then run the engine on
 * the main one.
 */
#include "Android/MediaDevices.h"

#include <gmock/gmock.h>

#include <thread>

#include "Android/DiriziDaraVideoPlayer.h"
#include "Android/VideoSurface.h"
#include "JavaSide.h"
#include "app_activity_Util.h"
#include "streaming/ffmpeg/FFMpegDecoders.h"

using namespace DiriziDara;
using testing::ElementsAre;

/// A Java side that delivers a surface on a thread of its own each time that the view is shown.
struct SurfaceView : JavaSide {
  SurfaceView() {
    JavaHost& java = JavaHost::getInstance();
    java.set("app/activity/Util", "SetSurfaceVisiable", "(I)V", [this](const JavaHost::Call& call) {
      calls.push_back(call.arguments[0].i ? "show" : "hide");
      if (call.arguments[0].i)
        threads.emplace_back([this] {
          JNIEnv* env = JavaHost::getInstance().env();
          Java_app_activity_Util_SetJavaSurface(env, nullptr, env->NewStringUTF("surface"));
          ready = true;
        });
      else
        ready = false;
      return JavaHost::none();
    });
    java.set("app/activity/Util", "GetSurfaceStatus", "()Z",
             [this](const JavaHost::Call&) { return JavaHost::flag(ready); });
  }
  ~SurfaceView() {
    // The threads write to members of this object, so they must end before it does.
    for (std::thread& thread : threads) thread.join();
  }

  std::atomic<bool> ready = false;
  std::vector<std::thread> threads;
};

TEST(MediaDevicesTest, EachDecodeTypeHasItsDevices) {
  JavaSide side;  // without a surface
  // What to expect of each type: which software decoder comes out, and the code afterwards. Even
  // the hardware types get one of these, as no surface is to be had here.
  struct {
    int type;
    bool hevc, h264;
    int code;
  } const cases[] = {
      {kDecodeAdaptive, false, true, 0},
      {kDecodeMediaCodec, false, true, 0},
      {kDecodeHardware, false, true, 0},
      {250, false, true, 0},
      {kDecodeSoftware, false, true, 0},
      {kDecodeMediaCodecHevc, true, false, 0},
      {kDecodeMediaCodecAsync, false, true, 0},
      {kDecodeNone, false, false, -1},
      {300, false, false, 5},
  };
  for (const auto& expected : cases) {
    // Starts with a value that success doesn't give, so that the last case can show an unknown
    // type leaving the code untouched.
    int code = 5;
    const auto [decoder, render] = CreateVideo(expected.type, 320, 180, 0, code);
    EXPECT_EQ(dynamic_cast<FFMpegHevcDecoder*>(decoder.get()) != nullptr, expected.hevc) << expected.type;
    EXPECT_EQ(dynamic_cast<FFMpegH264Decoder*>(decoder.get()) != nullptr, expected.h264) << expected.type;
    // The renderer must also be a node, since the caller adds it to a screen.
    EXPECT_EQ(dynamic_cast<Node*>(render.get()) != nullptr, expected.h264 || expected.hevc) << expected.type;
    EXPECT_EQ(code, expected.code) << expected.type;
  }
}

TEST(MediaDevicesTest, AHardwareDecoderThatFailsGivesTheSurfaceBack) {
  SurfaceView side;
  int code = 0;
  for (const int type : {250, int{kDecodeMediaCodecHevc}}) {
    side.calls.clear();
    EXPECT_NE(CreateVideo(type, 320, 180, 0, code).second, nullptr);
    EXPECT_EQ(code, 0);
    // The view was shown for the hardware decoder and hidden again before the replacement was
    // returned. Left showing, it would keep the surface from its next user.
    EXPECT_THAT(side.calls, ElementsAre("show", "hide")) << type;
  }
}

// Java says after one second that the surface is ready but never delivers it. Waiting for the
// status and waiting for the surface must share one limit: with two seconds for each it could take
// about three, which the check at 2.5 rules out.
TEST(MediaDevicesTest, TheMainThreadWaitsForTwoSecondsInAll) {
  JavaSide side;
  const auto start = std::chrono::steady_clock::now();
  const auto passed = [&] { return std::chrono::steady_clock::now() - start; };
  JavaHost::getInstance().set("app/activity/Util", "GetSurfaceStatus", "()Z", [&](const JavaHost::Call&) {
    return JavaHost::flag(passed() > std::chrono::seconds(1));  // and then no surface comes
  });
  int code = 0;
  EXPECT_NE(CreateVideo(250, 320, 180, 0, code).second, nullptr);
  EXPECT_LT(passed(), std::chrono::milliseconds(2500));
}

TEST(MediaDevicesTest, TheSurfaceStaysUntilItsLastUserEnds) {
  SurfaceView side;
  std::shared_ptr<_jobject> first = CreateSurfaceAndroid(), second = CreateSurfaceAndroid();
  ASSERT_TRUE(first && second);
  // The second request made Java deliver a new surface, and the first user's reference must
  // outlast that.
  EXPECT_EQ(toString(side.env, static_cast<jstring>(first.get())), "surface") << "Java has delivered another since";
  side.calls.clear();
  // Users are counted: hiding the view with the first release would take the surface from the
  // second.
  first.reset();
  EXPECT_TRUE(side.calls.empty()) << "the next decoder draws on it by now";
  second.reset();
  EXPECT_THAT(side.calls, ElementsAre("hide"));
}

/// One colour for all pixels.
static std::vector<uint8_t> picture(int width, int height, Color color) {
  std::vector<uint8_t> pixels;
  // Four bytes a pixel with full opacity, whatever the alpha of the given colour.
  for (int i = 0; i < width * height; ++i) pixels.insert(pixels.end(), {color.r, color.g, color.b, 255});
  return pixels;
}

TEST(VideoPlayerTest, ShowsTheLatestPictureAndCutsWhatIsTooLarge) {
  Driver driver(Driver::Renderer::offscreen);
  const RefPtr<NorvaVirtualScene> screen = make<NorvaVirtualScene>();
  Director::getInstance().runWithScene(screen.get());
  DiriziDaraVideoPlayer* player = DiriziDaraVideoPlayer::create(1280, 720);
  // 1280 x 720 times 1.5 gives 1920 x 1080, so the centred player covers the whole screen and its
  // corners can be checked.
  player->setScale(1.5f);
  player->setPosition(960, 540);
  screen->addChild(player);
  driver.run(0.1);

  // The green picture has 800 rows where the player has room for 720.
  const auto red = picture(1280, 720, {255, 0, 0, 255}), green = picture(1280, 800, {0, 255, 0, 255});
  std::thread([&] {
    Video_DATA_OUT first{red.data(), 1280 * 4, 720}, second{green.data(), 1280 * 4, 800};
    player->RenderVideo(&first);
    // Both pictures arrive before the next frame, so the second must replace the first.
    player->RenderVideo(&second);
  }).join();
  driver.run(0.1);
  const RefPtr<Image> shown = Director::getInstance().screenshot()->converted(Image::Format::RGBA);
  // The first and the last pixel lie in opposite corners, so both being green shows that the
  // picture fills the screen in spite of its extra rows.
  for (const size_t pixel : {size_t{0}, shown->pixels().size() / 4 - 1})
    EXPECT_THAT(std::vector<uint8_t>(&shown->pixels()[pixel * 4], &shown->pixels()[pixel * 4] + 3),
                ElementsAre(0, 255, 0));
}

TEST(VideoPlayerTest, TheLibraryMayDrawAfterTheNodeHasGone) {
  JavaSide side;
  int code = 0;
  I_Video video = CreateVideo(kDecodeSoftware, 64, 64, 0, code);
  const RefPtr<Node> layer = Node::create();
  auto* node = dynamic_cast<Node*>(video.second.get());
  bool ended = false;
  // Notes not just that the node is destroyed but that this happens on the main thread.
  node->setDestructionHook([&](Node*) { ended = isMainThread(); });
  layer->addChild(node);
  side.run();
  // The screen lets go of the node here, but the video pair still holds it, so drawing below must
  // work.
  layer->removeAllChildren();
  side.run();
  const auto pixels = picture(64, 64, Color::white);
  std::thread([&] {
    Video_DATA_OUT out{pixels.data(), 64 * 4, 64};
    video.second->RenderVideo(&out);
    // The last reference goes on a foreign thread. The node must survive until the main thread
    // runs, which the two checks below tell apart.
    video.second.reset();
  }).join();
  EXPECT_FALSE(ended);
  side.run();
  EXPECT_TRUE(ended);
}
