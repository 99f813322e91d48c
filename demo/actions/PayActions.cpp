#include <algorithm>

#include "demo/Actions.h"
#include "demo/Offers.h"
#include "protocol/WebProtocol2.h"
#include "protocol/WebProtocol3.h"

namespace demo {

namespace {

void buy(const Query& query, State& state, ptc::purchase_chargepoint::response& reply) {
  const int id = query.number("chargepointid");
  const int index = id % 10 - 1;
  const Game* game = findGame(id / 10);
  if (!game || index < 0 || index > 2) return refuse(reply, 1, "没有这个商品");
  const bool byCoin = query.text("money") == "coin";
  if (byCoin && index > 0) return refuse(reply, 1, "这个商品不能用云币购买");
  const int price = goldPrice(*game, index) * (byCoin ? kCoinsPerGold : 1);
  int& balance = byCoin ? state.coin : state.gold;
  if (balance < price) return refuse(reply, -108, "余额不足");
  balance -= price;
  int64_t& end = state.owned[game->id];
  end = std::max<int64_t>(end, std::time(nullptr)) + kHours[index] * kHour;

  ptc::purchase_chargepoint::response::accountinfo account;
  account.set_id(state.accountId);
  account.set_gold(state.gold);
  account.set_coin(state.coin);
  account.set_vip_valid_time(static_cast<int>(state.vipUntil));
  account.set_svip_valid_time(0);
  reply.set_account(account);
}

}  // namespace

void addPayActions(Actions& actions) {
  actions.add("money/purchase", replying(buy));
}

}  // namespace demo
