#include "stream/SessionTexts.h"

#include <map>

#include "core/Analytics.h"
#include "core/text/NorvaLanguage.h"
#include "streaming/GameServerRecords.h"

std::string KickedReasonToString(int code) {
  using enum DiriziDara::KickedReason::Code;
  static const std::map<int, const char*> keys{
      {kRemoteDisconnected, "game_kicked_io_remote_disconnected"},
      {kLocalDisconnected, "game_kicked_io_local_disconnected"},
      {kProtocolError, "game_kicked_protocol_error"},
      {kUnknown, "game_kicked_unknown"},
      {kRequired, "game_kicked_required"},
      {kGameClosed, "game_kicked_game_proc_close"},
      {kTimeUp, "game_kicked_charge_timeup"},
      {kNoInput, "game_kicked_long_time_no_input"},
      {kCoinFailed, "game_kicked_charge_coin_failed"},
      {kNotEnoughCoins, "game_kicked_charge_coin_not_enough"},
      {kNoVideoDevice, "game_kicked_no_video_device_left"},
      {kTrialOver, "game_kicked_trial_over"},
      {kBattleLost, "game_kicked_arena_lose_battle"},
      {kKickedByOwner, "game_kicked_kicked_by_owner"},
      {kVideoChannelFailed, "game_kicked_video_stream_channel_fail"},
      {kOnlyWatchersLeft, "game_kicked_only_spectator_left"},
      {kSameAccountOnline, "game_kicked_same_account_online"},
  };
  if (code == kGameClosed) NorvaAnalytics(189, "GameProcClose");
  const auto key = keys.find(code);
  return key == keys.end() ? sf(tr("game_unknown_error"), code) : tr(key->second);
}

std::string OnlineStepToString(int code) {
  return code == 1 ? tr("game_step_check_params") : code == 7 ? tr("game_step_starting_game") : "";
}

std::string StartFailureToString(int code) {
  const bool known = (code >= 1 && code <= 14 && code != 11) || (code >= 100087 && code <= 100089);
  return known ? tr(sf("game_start_error_%d", code)) : "";
}
