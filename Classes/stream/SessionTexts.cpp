/*
 * Turns the codes and records of a game server into sentences for the user, by way of keys that
 * tr() translates. Codes in a known range have a text of their own; others end in a general text
 * that carries the number, or in an empty string. Empty means that there is nothing to say, and
 * startFailureText() then takes the caller's words instead. Two functions look beyond their
 * arguments: KickedReasonToString() reports an event, and playerChangeText() asks for the user's
 * own account.
 */
#include "stream/SessionTexts.h"

#include <algorithm>
#include <map>

#include "core/Analytics.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "stream/GameUser.h"
#include "ui/player/PlayerMarks.h"

std::string KickedReasonToString(int code) {
  using enum DiriziDara::KickedReason::Code;
  // Built at the first call and kept. It holds keys, not texts, so tr() translates anew each time.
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
  // A side effect of asking for the text: two calls for the same kick report it twice.
  if (code == kGameClosed) NorvaAnalytics(189, "GameProcClose");
  const auto key = keys.find(code);
  // A code without an entry still gives a sentence, with the number filled in.
  return key == keys.end() ? sf(tr("game_unknown_error"), code) : tr(key->second);
}

std::string OnlineStepToString(int code) {
  return code == 1 ? tr("game_step_check_params") : code == 7 ? tr("game_step_starting_game") : "";
}

std::string StartFailureToString(int code) {
  // 11 lies inside the range but has no text. So 5 gives "game_start_error_5" and 100088 gives
  // "game_start_error_100088", while 11 and 15 give an empty string.
  const bool known = (code >= 1 && code <= 14 && code != 11) || (code >= 100087 && code <= 100089);
  return known ? tr(sf("game_start_error_%d", code)) : "";
}

std::string startFailureText(int code, const std::string& ownText) {
  const std::string known = StartFailureToString(code);
  // The code is told either way; for 11 the words beside it are ownText.
  return sf(tr("game_start_error_desc"), code, known.empty() ? ownText : known);
}

std::string ownerKickText(int result, const std::string& nickname) {
  if (result == 0) return sf(tr("game_kick_success"), shownName(nickname));
  // Results 1 to 3 have a text each, such as "game_kick_failure2"; a 7 goes as a number into the
  // general one.
  return result >= 1 && result <= 3 ? tr(sf("game_kick_failure%d", result)) : sf(tr("game_kick_failure"), result);
}

static std::string voiceChangeText(const DiriziDara::BroadcastPlayerChanged& change, const GameUser& before) {
  std::string text;
  const auto tell = [&](int from, int to, const std::string& opened, const std::string& closed) {
    // Only 100 counts as open, so a step from -1 (not known) to 0 says nothing, while one from -1
    // to 100 tells of an opening.
    if ((from == 100) == (to == 100)) return;
    const std::string& format = to == 100 ? opened : closed;
    // The name is said once. If the microphone opens and the speaker closes, the second part
    // follows a comma with an empty name.
    text += text.empty() ? sf(format, shownName(change.nickname)) : "，" + sf(format, "");
  };
  tell(before.mic, change.mic, tr("game_someone_open_microphone"), tr("game_someone_close_microphone"));
  tell(before.speaker, change.speaker, tr("game_someone_open_speaker"), tr("game_someone_close_speaker"));
  return text;
}

std::string playerChangeText(const DiriziDara::BroadcastPlayerChanged& change, const GameUser& before) {
  using enum DiriziDara::BroadcastPlayerChanged::Kind;
  const bool watcher = change.observer > 0;
  // Records count seats from 0, the texts from 1: seat 0 is shown as 1.
  const int seat = change.seat + 1, target = change.targetSeat + 1;
  const std::string name = shownName(change.nickname), other = shownName(change.otherNickname);
  switch (change.kind) {
    case kJoined:
      return watcher ? "" : sf(tr("game_room_user_join_tips"), name, seat);
    case kLeft:
      if (watcher) return {};
      return seat == 1 ? sf(tr("game_room_user_leave_1p_tips"), name)
                       : sf(tr("game_room_user_leave_234p_tips"), seat, name);
    case kDisconnected:
      return watcher ? "" : sf(tr("game_room_user_disconnect_tips"), seat, name);
    case kKicked:
      // The one who had to go is the record's other player, not the one in change.nickname.
      return sf(tr("game_room_user_kicked_tips"), other);
    case kSwapped:
      if (watcher) return sf(tr("observer_switch_tips"), name, target);
      if (seat > 1) return sf(tr("player_switch_tips"), seat, name, target);
      // Arguments must keep to each format's order: seat before name in the first, name before
      // seat in the second.
      return change.master > 0 ? sf(tr("game_room_user_swappos_tips"), target, other)
                               : sf(tr("game_room_user_masterswappos_tips"), other, target);
    case kVoice:
      return change.accountId == MyUser::getAccountID() ? "" : voiceChangeText(change, before);  // they know it
  }
  return {};
}

std::string businessResultText(const DiriziDara::UseGameBusinessResult& result, const std::string& item, bool running) {
  // The known codes run from 400402121 to 400402133, both included.
  constexpr int firstKnown = 400402121, lastKnown = firstKnown + 12;
  const int code = result.errorCode;
  // Comes before errorCode is looked at: an error number brings its own text along and wins over
  // any code.
  if (result.errorNumber != 0)
    return failedWith("game_business_use_error_message", result.errorNumber, result.errorText);
  if (code == 0) return sf(running ? tr("game_business_success_diejia_tips") : tr("game_business_success_tips"), item);
  if (code < firstKnown || code > lastKnown) return sf(tr("game_business_use_error_message_short"), code);
  return sf(tr("game_business_use_error_message"), code, tr(sf("game_business_use_error_%d", code)));
}

std::string savedVideoText(const DiriziDara::SaveShortVideoResult& saved) {
  // A notice that recording has begun is told whatever result says.
  if (saved.started > 0) return tr("game_save_video_start_recode");
  if (saved.result == 0) return tr("game_save_video_success");
  // Must stand before the general case: 4 is within 1 to 8, but is explained by the record's own
  // error.
  if (saved.result == 4) return failedWith("game_save_video_error_message", saved.errorNumber, saved.errorText);
  if (saved.result < 1 || saved.result > 8) return sf(tr("game_save_video_error_message_short"), saved.result);
  return sf(tr("game_save_video_error_message"), saved.result, tr(sf("game_save_video_result_error_%d", saved.result)));
}

std::string roomNameOf(const DiriziDara::NlsRoomList::Room& room) {
  if (!room.roomName.empty()) return room.roomName;
  // The first user with a nickname lends it to the room, so the name depends on the order of the
  // users. If nobody has one, the result is empty.
  const auto named = std::ranges::find_if(room.users, [](const auto& user) { return !user.nickname.empty(); });
  return named == room.users.end() ? "" : named->nickname + tr("room_room_name");
}
