#include "arena/battle/PastBattles.h"

#include <algorithm>

#include "protocol/Send.h"
#include "stream/GameSceneParam.h"

void PastBattles::remember() {
  readLatest([this](const Battle& latest) {
    before_ = latest.get_timestamp();
    if (waiting_) lookForResult(std::exchange(waiting_, nullptr));
  });
}

void PastBattles::lookForResult(Found found) {
  if (!before_) {
    waiting_ = std::move(found);
    return;
  }
  readLatest([this, found = std::move(found)](const Battle& latest) {
    if (latest.get_timestamp() <= *before_) return;
    ptc::NLSType10 result;
    result.set_result(latest.get_result());
    result.set_changed_score(latest.get_changed_score());
    result.set_score(session_.getOwnUser().battleScore + latest.get_changed_score());
    found(result);
  });
}

void PastBattles::readLatest(std::function<void(const Battle&)> take) {
  ptc::GetArenaHistory request;
  request.set_fight_game_id(session_.getFightGameID());
  request.set_game_id(session_.description().gameId);
  const auto answered = [take = std::move(take)](int, const std::string&, const ptc::GetArenaHistory::response* reply) {
    if (!reply || reply->get_ret() != 0) return;
    const auto& battles = reply->get_fight_game_detail();
    const auto latest = std::ranges::max_element(battles, {}, &Battle::get_timestamp);
    take(latest == battles.end() ? Battle() : *latest);
  };
  ptc::send(requests_, request, answered, "list");
}
