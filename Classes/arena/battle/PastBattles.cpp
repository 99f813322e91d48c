/*
 * Finds the present battle's result by reading the service's list twice. remember() notes the time
 * of the newest battle, and lookForResult() calls back only if the newest is then a later one. A
 * search that comes before the first answer is kept until then; a second one replaces it.
 */
#include "arena/battle/PastBattles.h"

#include <algorithm>

#include "protocol/Send.h"
#include "stream/GameSceneParam.h"

void PastBattles::remember() {
  readLatest([this](const Battle* latest) {
    isRemembered_ = true;
    if (latest) before_ = latest->get_timestamp();
    if (waiting_) lookForResult(std::exchange(waiting_, nullptr));
  });
}

bool PastBattles::isPresentOne(const Battle& latest) const {
  if (before_) return latest.get_timestamp() > *before_;
  // The list couldn't be read in time. An earlier battle would have changed the score that this one began with.
  return latest.get_changed_score() != 0 && latest.get_my_score() == session_.getOwnUser().battleScore;
}

void PastBattles::lookForResult(Found found) {
  if (!isRemembered_) {
    waiting_ = std::move(found);
    return;
  }
  readLatest([this, found = std::move(found)](const Battle* latest) {
    if (!latest || !isPresentOne(*latest)) return;
    ptc::NLSType10 result;
    result.set_result(latest->get_result());
    result.set_changed_score(latest->get_changed_score());
    // The user's score in the session is taken as that before the battle: 1200 with a change of
    // -15 gives 1185.
    result.set_score(session_.getOwnUser().battleScore + latest->get_changed_score());
    found(result);
  });
}

void PastBattles::readLatest(std::function<void(const Battle*)> take) {
  ptc::GetArenaHistory request;
  request.set_fight_game_id(session_.getFightGameID());
  request.set_game_id(session_.description().gameId);
  const auto answered = [take = std::move(take)](int, const std::string&, const ptc::GetArenaHistory::response* reply) {
    if (!reply || reply->get_ret() != 0) return take(nullptr);
    const auto& battles = reply->get_fight_game_detail();
    const auto latest = std::ranges::max_element(battles, {}, &Battle::get_timestamp);
    // An empty list was still read successfully, so it yields a default entry instead of the null
    // that stands for failure.
    const Battle none;
    take(latest == battles.end() ? &none : &*latest);
  };
  ptc::send(requests_, request, answered, "list");
}
