/*
 * Base of the video tests. It logs in before each test and builds videos from the demo state
 * behind `client.web`, so expectations and replies share one source. The steps that play or go
 * back also wait for the client to settle, so a test can check the screen at once.
 */
#pragma once

#include "core/entries/Video.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "demo/world/Videos.h"
#include "net/http/HttpGet.h"
#include "support/WholeClientTest.h"
#include "video/player/PlayGameShortVideoScene.h"

class VideoTest : public WholeClientTest {
 protected:
  void SetUp() override {
    ASSERT_TRUE(loggedIn());
    UserProfile::setFirestEnterPlayVideoSceneDialog(false);
  }

  ptc::GameShortVideoEntity video(int n) {
    /* Built anew at each call, so counters show the state as it is now. */
    return client.web.withState([n](demo::State& state) { return demo::shortVideo(demo::videoId(2, n), state); });
  }
  ShortVideos videos(int count) {
    auto list = std::make_shared<ShortVideos::element_type>();
    for (int n = 1; n <= count; ++n) list->push_back(video(n));
    return list;
  }
  std::string videoFile() {
    /* Shared with the callback, so a reply that comes after the wait has given up still has
       somewhere to go. */
    const auto bytes = std::make_shared<std::string>();
    HttpGet::create(
        video(1).get_video_url(), [bytes](int, const std::string& body) { *bytes = body; }, 60'000)
        ->async();
    EXPECT_TRUE(waitFor([&] { return !bytes->empty(); }));
    return *bytes;
  }
  std::string served(const std::string& path, const std::string& bytes) {
    return client.web.withState([&](demo::State& state) { return state.serve(path, "video/mp4", bytes); });
  }

  VideoPlayer* player() const { return client.find<VideoPlayer>(); }
  [[nodiscard]] bool plays() {
    /* The time must be above zero too, as a player may say it plays before it has moved on. */
    return waitFor([this] { return player() && player()->isPlaying() && player()->getCurrentTime() > 0; }) &&
           (settle(), true);
  }
  void back() {
    press(Press::back);
    settle();
  }
};
