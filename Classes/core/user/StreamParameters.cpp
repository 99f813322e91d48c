/*
 * Turns settings, membership, game data and measured speed into the description a game connection
 * starts with. ProcessBasicGameDescription leads: it completes the HEVC bitrates, picks the
 * resolution, decides on HEVC and then asks GetBitrate. The resolution comes before the bitrate
 * because picking it may replace the stored display size, which the bitrate is scaled by. Both
 * steps may thus change the user's settings. With a direct game server, resolution and bitrate
 * come straight from its own settings.
 */
#include "core/user/StreamParameters.h"

#include <algorithm>

#include "Android/Device.h"
#include "core/Capped.h"
#include "core/Global.h"
#include "core/Utils.h"
#include "core/entries/Lobby.h"
#include "core/user/MyUser.h"
#include "core/user/StreamChoices.h"
#include "core/user/UserProfile.h"

using DiriziDara::GsConnect;
using Game = ptc::get_gameinfo::response::game;

namespace {

struct Resolution {
  int width, height;
};
constexpr Resolution small{848, 480}, medium{1024, 576}, large{1280, 720}, largest{1600, 900};

// In VR both decoder getters answer DECODER_SOFTWARE, so HEVC is out there.
bool mayDecodeHevc(int decoderType) {
  return (decoderType == UserProfile::DECODER_AUTOMATIC || decoderType == UserProfile::DECODER_HEVC) &&
         Global::IsSupportHevc() && Global::IsUseHevc();
}

Resolution resolutionOf(const StreamChoices& choices, const Game* game) {
  switch (choices.displaySize()) {
    case UserProfile::DISPLAY_480P:
      return small;
    case UserProfile::DISPLAY_576P:
      return medium;
    case UserProfile::DISPLAY_720P:
      // Without a membership or premium mode the stored 720P is replaced by the device's default,
      // so that GetBitrate later scales by the replaced size.
      if (choices.coversDisplaySize(UserProfile::DISPLAY_720P)) return large;
      choices.setDisplaySize(GetDefaultDisplaySize());
      return Utils::ISPHONE ? small : medium;
    case UserProfile::DISPLAY_900P:
      return largest;
    default:
      return game && game->get_def_video_width() > 0 && game->get_def_video_height() > 0
                 ? Resolution{game->get_def_video_width(), game->get_def_video_height()}
                 : small;
  }
}

/// Battles have to run smoothly for both sides.
Resolution limitedBy(int speed, Resolution wanted) {
  // Each side is capped on its own and never raised: at a speed of 9000 the limit is 1024x576, so
  // 1600x900 becomes 1024x576 while 848x480 stays.
  const Resolution limit = speed > 11776 ? large : speed > 7680 ? medium : small;
  return {std::min(wanted.width, limit.width), std::min(wanted.height, limit.height)};
}

}  // namespace

void completeBitrates(ptc::get_gameinfo::response& reply) {
  // Works on a copy, hence set_game at the end. The low HEVC bitrate alone tells whether the game
  // has its own, so a second call leaves them as they are.
  Game game = reply.get_game();
  if (game.get_hevc_low_bitrate() >= 1) return;
  game.set_hevc_low_bitrate(game.get_low_bitrate() / 2);
  game.set_hevc_mid_bitrate(game.get_mid_bitrate() / 2);
  game.set_hevc_high_bitrate(game.get_high_bitrate() / 2);
  reply.set_game(game);
}

float GetDisplaySizeBitrateRate(int displaySize, int fps) {
  // The factors are pixel counts relative to 1280x720: 1024x576 has 589,824 of 921,600 pixels,
  // which gives 0.64. At 60 fps and 900P the result is 2 * 1.56 = 3.12.
  const float factor = displaySize == UserProfile::DISPLAY_480P   ? 0.44f
                       : displaySize == UserProfile::DISPLAY_576P ? 0.64f
                       : displaySize == UserProfile::DISPLAY_900P ? 1.56f
                                                                  : 1.0f;
  return static_cast<float>(fps) / 30 * factor;
}

int GetBitrate(const ptc::get_gameinfo::response* reply, int quality, int region, bool hevc, bool premium) {
  if (!reply || reply->get_game().get_mid_bitrate() <= 0) return 2000;
  const Game& game = reply->get_game();
  const int id = game.get_game_id();
  float rate = GetDisplaySizeBitrateRate(UserProfile::getDisplaySize(), 30);
  // The argument only allows premium; whether the game's mode is on is settled here, and then its
  // own quality replaces the one passed in.
  premium = premium && UserProfile::GetFluxerIsOpen(id);
  const StreamChoices choices(premium ? std::optional(id) : std::nullopt);
  if (premium) {
    const int fps = game.get_in_fluxer_level() > 0 ? UserProfile::GetFluxerFps(id) : 30;
    quality = choices.quality();
    rate = GetDisplaySizeBitrateRate(choices.displaySize(), fps);
  }
  // The product passes through 64 bits so that a large one reaches capped() before it is narrowed.
  const auto scaled = [rate](int bitrate) { return capped(static_cast<int64_t>(static_cast<float>(bitrate) * rate)); };
  const int low = scaled(hevc ? game.get_hevc_low_bitrate() : game.get_low_bitrate());
  const int middle = scaled(hevc ? game.get_hevc_mid_bitrate() : game.get_mid_bitrate());
  const int high = scaled(hevc ? game.get_hevc_high_bitrate() : game.get_high_bitrate());

  switch (quality) {
    case UserProfile::QUALITY_LOW:
      return low;
    case UserProfile::QUALITY_MEDIUM:
      return middle;
    case UserProfile::QUALITY_HIGH:
      if (choices.coversQuality(quality)) return high;
      choices.setQuality(UserProfile::QUALITY_MEDIUM);
      return middle;
    default:
      // Automatic quality takes at most 70% of the measured speed: at 6000 that is 4200, so a
      // bitrate of 5000 is cut to 4200 and one of 3000 stays.
      const int speed = screens::regionSpeed(region).value_or(0);
      if (speed <= 0) return scaled(game.get_mid_bitrate());
      return std::min(choices.coversQuality(UserProfile::QUALITY_HIGH) ? high : middle,
                      static_cast<int>(static_cast<float>(speed) * 0.7f));
  }
}

void ProcessBasicGameDescription(GsConnect::Description& description, ptc::get_gameinfo::response* reply, int tcpPort,
                                 int udpPort, int region, int gameMode) {
  // Has to precede the next line, as set_game changes the record that `game` points to.
  if (reply) completeBitrates(*reply);
  const Game* game = reply ? &reply->get_game() : nullptr;
  const int id = game ? game->get_game_id() : 0;
  const bool allowsPremium = gameMode <= 2 && description.observe != 1;
  const bool premium = game && allowsPremium && UserProfile::GetFluxerIsOpen(id);
  const bool direct = UserProfile::getDirectGSEnable();

  Resolution resolution{UserProfile::getDirectGSWidth(), UserProfile::getDirectGSHeight()};
  if (!direct) {
    resolution = resolutionOf(StreamChoices(premium ? std::optional(id) : std::nullopt), game);
    const std::optional<int> speed = gameMode == 5 ? screens::regionSpeed(region) : std::nullopt;
    if (speed) resolution = limitedBy(*speed, resolution);
  }
  // The premium decoder choice can bring HEVC by itself; the general one also needs the device
  // flag, and _HevcErrorWithRestart unset.
  const bool premiumHevc =
      premium && game->get_in_fluxer_level() > 0 && mayDecodeHevc(UserProfile::GetFluxerDecoderType(id));
  const bool hevc = premiumHevc || (mayDecodeHevc(UserProfile::getDecoderType()) &&
                                    UserProfile::GetDeviceSupportHevc() && !Global::_HevcErrorWithRestart);

  description.tcpPort = tcpPort;
  description.udpPort = UserProfile::getProtocolType() == 1 ? 0 : std::max(udpPort, 0);
  description.width = resolution.width;
  description.height = resolution.height;
  description.bitrate = direct ? UserProfile::getDirectGSBitrate()
                               : GetBitrate(reply, UserProfile::getVideoQuality(), region, hevc, allowsPremium);
  description.fps = premium ? UserProfile::GetFluxerFps(id) : std::max(UserProfile::getGameVideoFPS(), 5);
  description.c8 = 125;
  description.c9 = 1;
  description.c10 = description.c11 = description.c12 = 0;
  description.c13 = 1;
  description.gsmId = Global::getGSMID();
  description.saveId = description.c19 = description.c20 = description.c23 = 0;
  description.gameMode = gameMode;
  description.payment = game && game->get_category() == 2 ? 1 : 4;
  description.accountId = MyUser::getAccountID();
  description.deviceId = UserProfile::getDeviceID();
  description.mouseAbsolute = 0;
  description.loginToken = UserProfile::getLoginToken();
  description.nickname = MyUser::getNickname();
  description.opToken = direct ? UserProfile::getDirectGSOPToken() : "";
  description.c33 = 0;
  description.versionCode = Global::getVersionCode();
  description.detailLog = UserProfile::getDebugLogPrint() && UserProfile::getDebugDetailLogPrint();
  description.encodeFormat = hevc ? DiriziDara::kStreamHevc : DiriziDara::kStreamH264;
  description.language = IsEnglishClient() || IsTibrexo() ? 2 : 0;
  LOG(INFO) << "tDesc.VideoDecodeFormat" << description.encodeFormat;
}

int NetQualityLevel(int speed) {
  // 10240 and up give 1, 5120 to 10239 give 2, 1024 to 5119 give 3, less gives 4.
  return speed > 10239 ? 1 : speed > 5119 ? 2 : speed < 1024 ? 4 : 3;
}
