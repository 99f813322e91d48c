/*
 * Runs the sales of all subsystems, which register a `Seller` each and are asked in turn for an
 * id. `sell` makes all its checks before it changes anything, then takes the price, delivers,
 * notes the purchase and pushes the new balances. `takePrice` does the same without goods or
 * coupons. Balances, coupons and history belong to one `State`, while the sellers are shared by
 * the process and guarded by a mutex.
 */
#include "demo/world/Shop.h"

#include <set>

#include "demo/world/Offers.h"

namespace demo {

namespace {

std::mutex sellersMutex;

// A set, so registering a seller twice has no effect. It is ordered by pointer and not by
// registration, so no two sellers should answer to the same id.
std::set<Seller>& sellers() {
  static std::set<Seller> all;
  return all;
}

// Only the two kinds that lower a price for memberships or play time can pass; for the others the
// answer is false. A coupon that saves 20 needs an offer of at least 20 gold, so a price never
// falls below 0.
bool isGoodFor(const Coupon& coupon, const ptc::chargepoint_entity& offer) {
  if (coupon.status != Coupon::kUsable || offer.get_gold() < coupon.saves) return false;
  if (coupon.kind == Coupon::kOffMembership) return isMembership(offer.get_id());
  return coupon.kind == Coupon::kOffGame && std::ranges::count(coupon.games, gameOfPlayTime(offer.get_id())) > 0;
}

}  // namespace

void addSeller(Seller seller) {
  const std::lock_guard lock(sellersMutex);
  sellers().insert(seller);
}

std::optional<Goods> findGoods(int id, const State& state) {
  // Held while the sellers run, so a seller must not call `findGoods` or `addSeller` itself.
  const std::lock_guard lock(sellersMutex);
  for (const Seller seller : sellers())
    if (auto goods = seller(id, state)) return goods;
  return {};
}

ptc::chargepoint_entity offerOf(int id, const std::string& name, int gold, int seconds) {
  ptc::chargepoint_entity offer;
  offer.set_id(id);
  offer.set_chargepoint_id(id);
  offer.set_name(name);
  offer.set_show_name(name);
  offer.set_status(1);
  offer.set_gold(gold);
  offer.set_raw_gold(gold);
  offer.set_less_gold(gold);
  offer.set_origin_gold(gold);
  // `sell` refuses a price of 0, so a seller that also takes coins has to set this afterwards.
  offer.set_coin(0);
  offer.set_rmb(gold * 100 / kGoldPerYuan);
  offer.set_buy_way("gold");
  offer.set_deadline_time_increase(seconds);
  return offer;
}

void pushUser(const State& state) {
  ptc::userinfo user;
  user.set_id(state.accountId);
  user.set_gold(state.gold);
  user.set_coin(state.coin);
  user.set_exp(state.exp);
  describeMemberships(state, user);
  state.push(1, user.to_json(ptc::Unset::LeaveOut));
}

ptc::CardTickEntity cardOf(const Coupon& coupon, const State& state) {
  ptc::CardTickEntity card;
  card.set_id(coupon.id);
  card.set_user_coupon_id(coupon.id);
  card.set_title(coupon.title);
  card.set_desc(coupon.description);
  card.set_pic(state.picture(coupon.exchanges() ? "pay/voucher" : "pay/coupon"));
  card.set_time_str(coupon.status == Coupon::kExpired ? "已结束" : "30 天内");
  card.set_buy_info("已在本次演示中使用");
  card.set_status(0);
  card.set_coupon_status(coupon.status);
  card.set_sub_type(coupon.kind);
  card.get_games() = coupon.games;
  // True for 501, 505 and 509 among the purse's initial coupons.
  card.set_is_new(coupon.id % 4 == 1);
  card.set_support_give(coupon.kind == Coupon::kForGame);
  return card;
}

void applyCoupons(ptc::chargepoint_entity& offer, const State& state) {
  for (const Coupon& coupon : state.part<Purse>().coupons) {
    if (!isGoodFor(coupon, offer)) continue;
    // Counted from the full price, so coupons don't add up: at 100 gold, two that save 20 each
    // leave `less_gold` at 80. `gold` stays as it is, and `sell` subtracts its one coupon from
    // that.
    const int price = offer.get_gold() - coupon.saves;
    ptc::CouponEntity& entry = offer.get_coupon().emplace_back();
    entry.set_id(coupon.id);
    entry.set_user_coupon_id(coupon.id);
    entry.set_title(coupon.title);
    entry.set_time_str("30 天内有效");
    entry.set_gold(price);
    entry.set_save_gold(coupon.saves);
    entry.set_rmb(price * 100 / kGoldPerYuan);
    offer.set_buy_way("coupon");
    offer.set_less_gold(std::min(offer.get_less_gold(), price));
  }
}

SaleResult sell(const Sale& sale, State& state) {
  const std::optional<Goods> goods = findGoods(sale.goods, state);
  if (!goods) return {1, "没有这个商品"};
  const bool isGift = sale.receiver > 0;
  if (goods->isOwned && !isGift) return {1, "你已经拥有这个商品"};
  int price = sale.byCoin ? goods->offer.get_coin() : goods->offer.get_gold();
  // Tested before the coupon is applied, so a coupon may still bring the price down to 0.
  if (price <= 0) return {1, sale.byCoin ? "这个商品不能用云币购买" : "这个商品不能用金币购买"};
  Purse& purse = state.part<Purse>();
  const auto coupon = std::ranges::find(purse.coupons, sale.coupon, &Coupon::id);
  if (sale.coupon > 0) {
    // Coupons count in gold and are refused for coins. The search result is used only when the
    // sale names a coupon.
    if (sale.byCoin || coupon == purse.coupons.end() || !isGoodFor(*coupon, goods->offer))
      return {1, "这张优惠券不能使用"};
    price -= coupon->saves;
  }
  int& balance = sale.byCoin ? state.coin : state.gold;
  if (balance < price) return {-108, "余额不足"};

  // Nothing has changed up to here, so each refusal above leaves the state as it was.
  balance -= price;
  if (sale.coupon > 0) coupon->status = Coupon::kUsed;
  // A gift is charged and noted, but not delivered to the buyer. Delivery comes before `pushUser`,
  // so that the push already carries a membership it has extended.
  if (!isGift) goods->deliver(state);
  const std::string& kind = goods->offer.get_type_name();
  purse.purchases.push_back({goods->offer.get_name(),
                             isGift         ? "赠送"
                             : kind.empty() ? "商品"
                                            : kind,
                             sale.byCoin ? 0 : price, sale.byCoin ? price : 0, std::time(nullptr)});
  pushUser(state);
  return {0, isGift ? "赠送成功" : ""};
}

// The caller hands over what was bought. The push happens in here, so a change to balances or
// memberships made afterwards needs another one.
bool takePrice(State& state, const std::string& name, const std::string& kind, int price, bool byCoin) {
  int& balance = byCoin ? state.coin : state.gold;
  if (balance < price) return false;
  balance -= price;
  state.part<Purse>().purchases.push_back({name, kind, byCoin ? 0 : price, byCoin ? price : 0, std::time(nullptr)});
  pushUser(state);
  return true;
}

void extend(int64_t& until, int seconds) {
  // With an hour left, a day more ends 25 hours from now; a period that is over, or was never set,
  // ends in 24.
  until = std::max<int64_t>(until, std::time(nullptr)) + seconds;
}

}  // namespace demo
