#pragma once

// What play time, memberships and packs cost.

#include "demo/world/Catalogue.h"
#include "demo/world/Shop.h"
#include "protocol/WebProtocol2.h"

namespace demo {

constexpr int kHour = 3600;
constexpr int kCoinsPerGold = 5;

/// The offers of a game are numbered by it: game 7 has 71, 72 and 73 for a day, a week and a month.
int offerId(const Game& game, int index);
int goldPrice(const Game& game, int index);
std::vector<ptc::chargepoint_entity> offers(const Game& game);
/// 0 for any other offer.
int gameOfPlayTime(int offer);
/// All that a game's page sells: play time with the user's coupons, a point card, the Fluxer mode.
void describeOffers(const Game& game, const State& state, ptc::get_gameinfo::response::game& record);

enum class Membership { kVip, kSvip, kUpgrade };
std::vector<ptc::chargepoint_entity> membershipOffers(Membership membership);
bool isMembership(int offer);

template <class Record>
void describeMemberships(const State& state, Record& record) {
  const int64_t now = std::time(nullptr);
  record.set_vip_level(1);
  record.set_vip_valid_time(static_cast<int>(state.vipUntil));
  record.set_is_vip_expire(state.vipUntil <= now);
  record.set_svip_level(state.svipUntil > 0);
  record.set_svip_valid_time(static_cast<int>(state.svipUntil));
  record.set_is_svip_expire(state.svipUntil <= now);
}

struct Pack {
  int id;
  const char* name;
  const char* summary;
  std::vector<int> games;
};
std::span<const Pack> packs();
std::vector<ptc::chargepoint_entity> offers(const Pack& pack);

/// The seller of all these.
std::optional<Goods> findOffer(int id, const State& state);

}  // namespace demo
