/*
 * Decides from a game's record and the user's situation what may be done and what to ask for next,
 * and fills in the lobby's queue request. `nextStartStep` returns the first obstacle, or how to
 * play or pay once there is none; `paymentOf` is the shared test for paid time or trial. The
 * functions keep no state, so a caller can ask again after an answer from the user.
 */
#include "catalog/detail/StartRules.h"

#include <algorithm>

using namespace DiriziDara;

namespace {

// What a user's group may do with a game.
constexpr int mayPlayAlways = 2, mayAlsoBuy = 3;

bool hasTime(const GameRecord& game) {
  return game.get_expired() != 1;
}

}  // namespace

bool mayBuy(const GameRecord& game) {
  return game.get_action() >= mayAlsoBuy;
}

GameLocks locksOf(const GameRecord& game, int accountLevel) {
  const bool levelReached = accountLevel >= game.get_level();
  // Remaining time opens play whatever the level or group: at account level 3, a level 5 game that
  // hasn't expired can't be bought but can be played.
  return {.buy = !levelReached || !mayBuy(game),
          .play = !hasTime(game) && (!levelReached || game.get_action() < mayPlayAlways)};
}

// The order of the checks is the order in which the user meets them. Offers to pay come last, when
// neither time nor enough trial is left.
StartStep nextStartStep(const GameRecord& game, const StartSituation& situation) {
  if (locksOf(game, situation.accountLevel).play) return StartStep::locked;
  if (!situation.canControl) return StartStep::askForGamepad;
  if (!game.get_region_list().empty() && !situation.regionChosen) return StartStep::testRegions;
  if (situation.mobileDataWarningDue) return StartStep::warnOfMobileData;
  if (const auto payment = paymentOf(game))
    return *payment == kPaymentPaid ? StartStep::playPaid : StartStep::playTrial;
  return game.get_have_point_card() < 1 ? StartStep::offerTime : StartStep::offerPointCard;
}

std::optional<Game_Payment> paymentOf(const GameRecord& game) {
  constexpr int tooShort = 300;  // seconds of trial
  if (hasTime(game)) return kPaymentPaid;
  // Exactly 300 seconds is too short; 301 gives a trial. Paid time is tested first, so it wins
  // over a trial.
  return game.get_left_trial_time() > tooShort ? std::optional(kPaymentTrial) : std::nullopt;
}

Game_Mode modeOf(const GameRecord& game, bool inRoom) {
  if (game.get_save_enabled() != 0) return inRoom ? kModeRoomSaves : kModeSingleSaves;
  return inRoom ? kModeRoom : kModeSingle;
}

lobby::JoinQueue joinFor(const GameRecord& game, const StartOrder& order, bool premiumOn) {
  lobby::JoinQueue join;
  join.gameId = game.get_game_id();
  join.packId = game.get_single_pack_id();
  join.gameMode = order.mode;
  join.payment = order.payment;
  join.text1 = order.roomName;
  join.text2 = order.roomPassword;
  // Relies on the order of Game_Mode: modes above `kModeSingle` keep the default level. A negative
  // level from the service becomes 0.
  if (order.mode <= kModeSingle && premiumOn && game.get_is_support_fluxer() > 0)
    join.premiumLevel = std::max(game.get_in_fluxer_level(), 0);
  return join;
}

std::optional<lobby::JoinQueue> joinForChosenSave(const GameRecord& game, const SaveChoice& save, bool premiumOn) {
  const auto payment = paymentOf(game);
  if (!payment) return {};
  // The premium switch is passed as false because the level is set below.
  lobby::JoinQueue join = joinFor(game, {save.writesBack ? kModeSingleSaves : kModeSingle, *payment}, false);
  join.saveId = save.saveId;
  join.serialId = save.serialId;
  // A paid start without a mod sends -1, while a trial sends the number as it is: 0 becomes -1
  // when paid and stays 0 on trial.
  join.modId = *payment == kPaymentPaid && save.modId < 1 ? -1 : save.modId;
  join.premiumLevel = premiumOn ? game.get_in_fluxer_level() : 0;
  return join;
}

SaveState stateOf(const ptc::saveinfo& save) {
  constexpr int uploadFailed = 11;
  // An id of -1 or an upload time counts as ready, even if the type says the upload failed.
  if (save.get_id() == -1 || save.get_upload_time() > 0) return SaveState::ready;
  return save.get_save_type() == uploadFailed ? SaveState::failed : SaveState::uploading;
}
