/*
 * Works out bitrates from the stream's height, format, width and frame rate, and keeps no state of
 * its own. Only the test value comes from the user's settings.
 */
#include "stream/BitrateRules.h"

#include <algorithm>

#include "core/user/StreamParameters.h"
#include "core/user/UserProfile.h"

int lowestBitrate(const StreamDescription& description) {
  const int floor = description.height == 720 ? 1500 : description.height == 576 ? 960 : 660;
  // At a height of 720 the floor is 1500, with HEVC 750.
  return description.encodeFormat == DiriziDara::kStreamHevc ? floor / 2 : floor;
}

std::optional<int> steppedBitrate(int current, int step, int floor, int ceiling) {
  if ((step < 0 && current <= floor) || (step > 0 && current >= ceiling)) return std::nullopt;
  // The last step is cut short at the limit: 1600 with a step of -300 and a floor of 1500 gives
  // 1500.
  return std::min(std::max(current + step, floor), ceiling);
}

int rescaledBitrate(int bitrate, int fromWidth, int toWidth, int fps) {
  const auto rateOf = [fps](int width) {
    for (const int size : {UserProfile::DISPLAY_576P, UserProfile::DISPLAY_720P, UserProfile::DISPLAY_900P})
      if (resolutionOfDisplaySize(size).width == width) return GetDisplaySizeBitrateRate(size, fps);
    // Any width that matches none of the three sizes counts as 480P.
    return GetDisplaySizeBitrateRate(UserProfile::DISPLAY_480P, fps);
  };
  return static_cast<int>(static_cast<float>(bitrate) / rateOf(fromWidth) * rateOf(toWidth));
}

int bitrateToSend(int bitrate) {
  const int test = UserProfile::getHackTestBitrate();
  return test > 0 ? test : bitrate;
}

DiriziDara::game::Resolution resolutionOfDisplaySize(int displaySize) {
  switch (displaySize) {
    case UserProfile::DISPLAY_576P:
      return {1024, 576};
    case UserProfile::DISPLAY_720P:
      return {1280, 720};
    case UserProfile::DISPLAY_900P:
      return {1600, 900};
    default:
      return {848, 480};
  }
}
