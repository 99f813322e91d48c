#include "streaming/demo/Referee.h"

namespace DiriziDara::demo {

void Referee::begin(int accountId, int roomType) {
  battles_[accountId] = {roomType};
  wasLeft = false;  // a connection that broke is back
}

void Referee::abandon(int accountId) {
  const auto battle = battles_.extract(accountId);
  if (battle && battle.mapped().seconds < kResultAt) wasLeft = true;
}

void Referee::advance(double seconds, const std::map<int, std::shared_ptr<LobbyLink>>& users) {
  constexpr int kCountDown = 5, kResultPush = 10, kCardArena = 1;
  for (auto& [accountId, battle] : battles_) {
    const double before = battle.seconds, now = battle.seconds += seconds;
    const auto user = users.find(accountId);
    if (user == users.end()) continue;
    LobbyLink& link = *user->second;
    const auto at = [=](double moment) { return before < moment && moment <= now; };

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
    if (at(kResultAt)) {
      ++battlesEnded;
      link.send<I_NlsNotify::kPush>({kResultPush, result});
    }
  }
}

}  // namespace DiriziDara::demo
