/*
 * Feeds short scripts of device calls to a SparingDevice and compares what reaches the Listing
 * behind it. A script's letters become calls on the device or changes to the corners and the
 * window size, and Listing adds a letter or number for each call that gets through to a string the
 * test owns. A frame equal to the one shown before is expected to leave no trace there.
 */
#include "graphics/SparingDevice.h"

#include <gtest/gtest.h>

#include "testing/NoDevice.h"

using namespace engine;

namespace {

/// Writes down what reaches it: B for a beginning, each batch's texture, U for an update, P when it is shown.
struct Listing : NoDevice {
  explicit Listing(std::string& calls) : calls(calls) {}
  void beginTarget(TargetId, Color) override { calls += 'B'; }
  void drawQuads(TextureId texture, Effect, std::span<const Vertex>) override { calls += std::to_string(texture); }
  void updateTexture(TextureId, int, int, const uint8_t*) override { calls += 'U'; }
  void present() override { calls += 'P'; }
  // A reference, so the test can still read the calls after the device has taken ownership of the
  // listing.
  std::string& calls;
};

TEST(SparingDevice, OnlyAFrameThatDiffersReachesTheDeviceAndThenWholeAndInOrder) {
  // Beside the letters above: m moves what follows, w resizes the window, i is the loss of its picture.
  const std::pair<std::string, std::string> cases[] = {{"B12P", ""},
                                                       {"B13P", "B13P"},
                                                       {"B1P", "B1P"},
                                                       {"B123P", "B123P"},
                                                       {"B1m2P", "B12P"},
                                                       {"wB12P", "B12P"},
                                                       {"UB12P", "UB12P"},
                                                       {"B1U2P", "B1U2P"},
                                                       {"B12UP", "B12UP"},
                                                       {"iB12P", "B12P"},
                                                       {"B13PB13PB12P", "B13PB12P"}};
  for (const auto& [frames, reaching] : cases) {
    std::string calls;
    Size window{100, 100};
    SparingDevice device(std::make_unique<Listing>(calls), [&] { return window; });
    Vertex corners[4] = {};
    // The leading B12P gives the device a picture to compare with. In B1m2P the letters then match
    // that picture, but the moved corner changes the second batch, so the whole frame must arrive
    // again.
    for (const char step : "B12P" + frames) {
      if (step == 'B') device.beginTarget(0, Color::black);
      if (step == 'U') device.updateTexture(1, 0, 0, nullptr);
      if (step == 'P') device.present();
      if (step == 'm') corners[3].position.x += 1;
      if (step == 'w') window.width += 1;
      if (step == 'i') device.invalidate();
      if (std::isdigit(step)) device.drawQuads(step - '0', Effect::normal, corners);
    }
    EXPECT_EQ(calls, "B12P" + reaching) << frames;
  }
}

}  // namespace
