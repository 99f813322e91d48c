/*
 * Loads and stores a game's premium settings in UserProfile, and works out from them the bitrate
 * to expect and the text about the device needed. `store` reads the profile again to find what has
 * changed; the estimate and the tip depend on the fields and arguments alone.
 */
#include "catalog/detail/PremiumChoice.h"

#include "core/Analytics.h"
#include "core/user/UserProfile.h"

PremiumChoice PremiumChoice::stored(int game) {
  return {.on = UserProfile::GetFluxerIsOpen(game),
          .size = UserProfile::GetFluxerDisplaySize(game),
          .quality = UserProfile::GetFluxerVideoQuality(game),
          .fps = UserProfile::GetFluxerFps(game),
          .decoder = UserProfile::GetFluxerDecoderType(game)};
}

void PremiumChoice::store(int game) const {
  const PremiumChoice before = stored(game);
  if (quality != before.quality) {
    // The names are indexed by the quality number, so their order must match UserProfile's. `at`
    // throws outside 0 to 3, before the new quality is written.
    NorvaAnalytics(143, std::array{"AUTO", "LOW", "MIDDLE", "HIGH"}.at(quality));
    UserProfile::SetFluxerVideoQuality(game, quality);
  }
  if (size != before.size) UserProfile::SetFluxerDisplaySize(game, size);
  if (decoder != before.decoder) UserProfile::SetFluxerDecoderType(game, decoder);
  if (fps != before.fps) UserProfile::SetFluxerFps(game, fps);
  // Written without a comparison, unlike the four settings above.
  UserProfile::SetFluxerOpen(game, on);
}

int PremiumChoice::estimatedKbps(const GameRecord& game, Hevc hevc) const {
  const bool inHevc = hevc.listed && hevc.allowed;
  // The high figure is the starting point, so automatic quality is estimated as high.
  int base = inHevc ? game.get_hevc_high_bitrate() : game.get_high_bitrate();
  if (quality == UserProfile::QUALITY_MEDIUM) base = inHevc ? game.get_hevc_mid_bitrate() : game.get_mid_bitrate();
  if (quality == UserProfile::QUALITY_LOW) base = inHevc ? game.get_hevc_low_bitrate() : game.get_low_bitrate();
  // Picture area relative to 720p: 576 / 720 squared gives 0.64. A size not named here counts as
  // 1.
  const float area = size == UserProfile::DISPLAY_480P   ? 0.44f
                     : size == UserProfile::DISPLAY_576P ? 0.64f
                     : size == UserProfile::DISPLAY_900P ? 1.56f
                                                         : 1;
  const bool halved =
      decoder == UserProfile::DECODER_HEVC || (decoder == UserProfile::DECODER_AUTOMATIC && hevc.listed);
  // A base of 4000 at 720p and 45 fps gives 4000 * 1 * 1.5 = 6000, or 3000 when halved. The cast
  // drops the fraction.
  return static_cast<int>(static_cast<float>(base) * area * (static_cast<float>(fps) / 30) / (halved ? 2.f : 1.f));
}

std::string PremiumChoice::deviceTip() const {
  const bool large = size == UserProfile::DISPLAY_900P;
  // Only 60 fps has tips of its own; 45 and 30 share theirs.
  if (fps == 60) return large ? "fluxer_device_support_tips_4" : "fluxer_device_support_tips_3";
  return large ? "fluxer_device_support_tips_2" : "fluxer_device_support_tips_1";
}
