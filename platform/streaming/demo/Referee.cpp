/*
 * Keeps a clock for each user's battle and sends the messages of a stage when the clock passes its
 * moment. advance() moves the clocks, judge() reads them and settles the result once, and
 * takeResult() hands it out.
 */
#include "streaming/demo/Referee.h"

#include <utility>

namespace DiriziDara::demo {

void Referee::begin(int accountId, int roomType) {
  battles_[accountId] = {roomType};
  wasLeft_ = false;  // a connection that broke is back
}

void Referee::abandon(int accountId) {
  const auto battle = battles_.extract(accountId);
  // Leaving after the end doesn't count as leaving the battle, so the result stands.
  if (battle && !battle.mapped().over) wasLeft_ = true;
}

bool Referee::judge(int accountId, int lead, LobbyLink* user) {
  constexpr int kResultPush = 10;
  const auto entry = battles_.find(accountId);
  if (entry == battles_.end()) return false;
  Battle& battle = entry->second;
  if (battle.over || battle.seconds < kFightAt) return false;
  if (battle.seconds < kResultAt) return true;
  battle.over = true;
  // A fixed result goes before the score; otherwise the sign of the lead decides, and 0 is a draw.
  ended_ = fixed != kUndecided ? fixed : lead > 0 ? kWon : lead < 0 ? kLost : kDrawn;
  if (user) user->send<I_NlsNotify::kPush>({kResultPush, describe(ended_)});
  return false;
}

Referee::Result Referee::takeResult() {
  // Both are cleared by one call. A result that was reached goes before a battle that was left.
  const bool wasLeft = std::exchange(wasLeft_, false);
  const Result ended = std::exchange(ended_, kUndecided);
  return ended == kUndecided && wasLeft ? kLost : ended;
}

void Referee::advance(double seconds, const std::map<int, std::shared_ptr<LobbyLink>>& users) {
  constexpr int kCountDown = 5, kCardArena = 1;
  for (auto& [accountId, battle] : battles_) {
    const double before = battle.seconds, now = battle.seconds += seconds;
    const auto user = users.find(accountId);
    if (user == users.end()) continue;
    LobbyLink& link = *user->second;
    // The interval excludes its start, so a moment counts in one step alone: from 8.95 to 9.05
    // passes 9, and the next step begins after it. A long step may pass several moments, whose
    // messages then go out in order.
    const auto at = [=](double moment) { return before < moment && moment <= now; };

    // At 3 s: 9 less the count-down of 5 and one more.
    if (at(kRolesChosenAt - kCountDown - 1)) {
      link.send<I_NlsNotify::kBattleStatus>({1});
      link.send<I_NlsNotify::kStartArenaCountDown>({-1, kCountDown});
    }
    if (at(kRolesChosenAt)) {
      link.send<I_NlsNotify::kEndArenaCountDown>({});
      link.send<I_NlsNotify::kArenaRoleChooseFinish>({});
    }
    if (at(kRolesChosenAt + 4)) link.send<I_NlsNotify::kVSStatus>({battle.roomType == kCardArena ? 1 : 0});
    if (at(kFightAt)) {
      link.send<I_NlsNotify::kVSStatus>({2});
      link.send<I_NlsNotify::kBattleStatus>({2});
    }
  }
}

}  // namespace DiriziDara::demo
