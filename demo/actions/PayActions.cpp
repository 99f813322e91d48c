#include <algorithm>

#include "demo/Actions.h"
#include "demo/world/Account.h"
#include "demo/world/Offers.h"
#include "demo/world/Orders.h"
#include "demo/world/Saves.h"
#include "protocol/AllProtocols.h"

namespace demo {

namespace {

// --- Buying with the balance

Sale saleOf(const Query& query, const char* goods) {
  return {query.number(goods), query.text("money") == "coin", query.number("user_coupon_id"),
          query.number("to_account_id")};
}

void buy(const Query& query, State& state, ptc::purchase_chargepoint::response& reply) {
  if (query.text("buy_type") == "try") {  // only asks whether the friend may get such a gift
    if (!findGoods(query.number("chargepointid"), state)) return refuse(reply, 1, "没有这个商品");
    reply.set_ret(0);
    return;
  }
  const size_t cards = state.part<Purse>().pointCards.size();
  const SaleResult result = sell(saleOf(query, "chargepointid"), state);
  reply.set_ret(result.code);
  reply.set_msg(result.message);
  if (result.code != 0) return;
  ptc::purchase_chargepoint::response::accountinfo account;
  account.set_id(state.accountId);
  account.set_gold(state.gold);
  account.set_coin(state.coin);
  describeMemberships(state, account);
  reply.set_account(account);
  ptc::purchase_chargepoint::response::Content content;
  if (state.part<Purse>().pointCards.size() > cards) content.set_account_point_card(static_cast<int>(cards) + 1);
  reply.set_content(content);
}

void showOffer(const Query& query, State& state, ptc::get_chargepoint_info::response& reply) {
  const std::optional<Goods> goods = findGoods(query.number("chargepoint_id"), state);
  if (!goods) return refuse(reply, 1, "没有这个商品");
  reply.set_data(goods->offer);
}

void recommend(const Query&, State&, ptc::GetBuyGameRecommendList::response& reply) {
  reply.set_label("你可能还喜欢");
  for (const Pack& pack : packs()) {
    reply.get_data().push_back(offers(pack).front());
    reply.get_data().back().set_desc(std::string("<p>") + pack.summary + "</p>");
  }
}

void giveFreeFluxer(const Query& query, State& state) {
  state.part<Purse>().fluxerUntil.try_emplace(query.number("gameid"), std::time(nullptr) + kHour);
}

ptc::gameentity entryOf(int id, const State& state) {
  const Game& game = *findGame(id);
  ptc::gameentity entry;
  entry.set_game_id(id);
  entry.set_category(game.category == ARCADE ? 2 : 1);
  entry.set_game_name(game.name);
  entry.set_short_game_name(game.name);
  entry.set_title_pic(state.picture(std::string("covers/") + game.picture));
  return entry;
}

void showPack(const Query& query, State& state, ptc::getPackInfo::response& reply) {
  const auto all = packs();
  const auto pack = std::ranges::find(all, query.number("packid"), &Pack::id);
  if (pack == all.end()) return refuse(reply, 1, "没有这个礼包");
  ptc::getPackInfo::response::package record;
  record.set_pack_id(pack->id);
  record.set_pack_name(pack->name);
  record.set_summary(pack->summary);
  record.set_bg_pic(state.picture("pay/pack"));
  record.set_forbid_gift(0);
  for (const int game : pack->games) record.get_games().push_back(entryOf(game, state));
  record.get_chargepoints() = offers(*pack);
  reply.set_pack(record);
}

// --- Memberships

void listMemberships(const Query&, State& state, ptc::get_buyvip_chargepoints::response& reply) {
  const auto withCoupons = [&](Membership membership) {
    auto offers = membershipOffers(membership);
    for (auto& offer : offers) applyCoupons(offer, state);
    return offers;
  };
  ptc::get_buyvip_chargepoints::response::viplist lists;
  lists.get_vip_chargepoint_arr() = withCoupons(Membership::kVip);
  lists.get_svip_chargepoint_arr() = withCoupons(Membership::kSvip);
  lists.get_update_vip_chargepoint_arr() = withCoupons(Membership::kUpgrade);
  reply.set_vip_info(lists);
}

/// VIP has the first four.
constexpr const char* kPrivileges[] = {"games", "queue", "discount", "saves", "picture", "coupons"};

void showPrivilegeTiles(const Query& query, State& state, ptc::GetVipPermissionBanelList::response& reply) {
  constexpr int kPrivilegesAction = 23, kCouponsAction = 47;
  if (state.accountId == kReturningAccount) {
    ptc::BalanceAction promotion;
    promotion.set_enable(1);
    promotion.set_title("先别走");
    promotion.set_image_url(state.picture("shots/offer"));
    promotion.set_action(kCouponsAction);
    reply.set_popup(promotion);
  }
  for (int i = 0; i < (query.number("type") == 2 ? 6 : 4); ++i) {
    if (i % 2 == 0) reply.get_content().emplace_back().set_width(420);
    ptc::VipPermissionBanel& tile = reply.get_content().back().get_slots().emplace_back();
    tile.set_x(0);
    tile.set_y(i % 2 == 0 ? 305 : 0);
    tile.set_width(420);
    tile.set_height(295);
    tile.set_pic_url(state.picture(std::string("pay/privilege-") + kPrivileges[i]));
    tile.set_action(kPrivilegesAction);
    tile.set_param("{\"vip_sub\":" + std::to_string(i + 1) + "}");
  }
}

void listPrivileges(const Query&, State& state, ptc::GetVipPermissionList::response& reply) {
  for (const std::string name : kPrivileges) {
    auto& page = reply.get_content().emplace_back();
    page.set_page_info_id(static_cast<int>(reply.get_content().size()));
    page.set_img_url(state.picture("pay/privilege-row-" + name));
    page.set_html_url(state.serve("/privileges/" + name, "text/html; charset=utf-8",
                                  "<title>会员特权</title><img src='/pay/privilege-" + name + ".png'>"));
  }
}

// --- Coupons and point cards

void listCoupons(const Query&, State& state, ptc::GetCardTickManagerList::response& reply) {
  auto& tabs = reply.get_result();
  for (const char* title : {"优惠券", "兑换券", "已失效"}) tabs.emplace_back().set_title(title);
  for (const Coupon& coupon : state.part<Purse>().coupons) {
    tabs[coupon.status != Coupon::kUsable ? 2 : coupon.exchanges() ? 1 : 0].get_item().push_back(cardOf(coupon, state));
  }
}

Coupon* usableCoupon(int id, State& state) {
  auto& coupons = state.part<Purse>().coupons;
  const auto found = std::ranges::find(coupons, id, &Coupon::id);
  return found != coupons.end() && found->status == Coupon::kUsable ? &*found : nullptr;
}

void listCouponGames(const Query& query, State& state, ptc::getGameListByCoupon::response& reply) {
  const Coupon* coupon = usableCoupon(query.number("coupon_id"), state);
  if (!coupon) return refuse(reply, 1, "没有这张卡券");
  for (const int id : coupon->games) {
    ptc::gameentity& game = reply.get_result().emplace_back(entryOf(id, state));
    game.set_save_gold(coupon->saves > 0 ? coupon->saves : goldPrice(*findGame(id), 0));
    game.set_buy_info("确定兑换《" + game.get_game_name() + "》1 天游戏时间吗？");
  }
}

void listCouponMods(const Query&, State& state, ptc::GetModListByCoupon::response& reply) {
  constexpr int firstSold = 10'003, owned = 3;
  for (const int game : {1, 7, 18}) {
    const ptc::gameserial& serial = *serialOfOffer(firstSold + 10 * game, state);
    ptc::ModEntityForCoupon& mod = reply.get_result().emplace_back();
    mod.set_game_id(game);
    mod.set_chargepoint_id(serial.get_chargepoint_id());
    mod.set_game_name(findGame(game)->name);
    mod.set_short_name(serial.get_short_name());
    mod.set_cp_img(entryOf(game, state).get_title_pic());
    mod.set_gold(serial.get_chargepoint().get_gold());
    mod.set_type_weight(serial.get_is_buy() == 1 ? owned : 0);
  }
}

void exchangeCoupon(const Query& query, State& state, ptc::UseCouponExchangetGame::response& reply) {
  Coupon* coupon = usableCoupon(query.number("user_coupon_id"), state);
  const int game = query.number("game_id");
  const bool forGame = coupon && coupon->kind == Coupon::kForGame && std::ranges::count(coupon->games, game) > 0;
  if (!forGame && !(coupon && coupon->kind == Coupon::kForGoods)) return refuse(reply, 1, "这张卡券不能兑换");
  coupon->status = Coupon::kUsed;
  if (query.number("to_account_id") > 0) return;
  extend(forGame ? state.owned[game] : state.vipUntil, forGame ? kDay : 3 * kDay);
  pushUser(state);
}

void listPointCards(const Query&, State& state, ptc::GetGameCardCenterList::response& reply) {
  ptc::GetGameCardCenterList::response::Data lists;
  int id = 0;
  for (const Purse::PointCard& held : state.part<Purse>().pointCards) {
    const ptc::gameentity game = entryOf(held.game, state);
    ptc::CardTickEntity& card = (held.usedAt > 0 ? lists.get_used() : lists.get_not_used()).emplace_back();
    card.set_id(++id);
    card.set_name("《" + game.get_game_name() + "》点卡");
    card.set_desc("使用后获得 7 天游戏时间");
    card.set_point_img(game.get_title_pic());
    card.set_update_time(held.usedAt);
  }
  reply.set_data(lists);
}

void usePointCard(const Query& query, State& state, ptc::UsePointCardHttp::response& reply) {
  auto& cards = state.part<Purse>().pointCards;
  const auto index = static_cast<size_t>(query.number("id") - 1);
  if (index >= cards.size() || cards[index].usedAt > 0) return refuse(reply, 1, "这张点卡不能使用");
  cards[index].usedAt = std::time(nullptr);
  extend(state.owned[cards[index].game], 7 * kDay);
  reply.set_msg("已获得 7 天游戏时间");
}

void allowHevc(const Query&, State&, ptc::GetCanUseHevc::response& reply) {
  ptc::GetCanUseHevc::response::CanUseHevcData data;
  data.set_can_use_hevc(0);
  reply.set_data(data);
}

}  // namespace

void addRechargeActions(Actions& actions);

void addPayActions(Actions& actions) {
  addSeller(findOffer);
  actions.add("money/purchase", replying(buy));
  actions.add("payment/get_rmb_by_chargepoint_id", replying(showOffer));
  actions.add("GameList/recommend", replying(recommend));
  actions.add("GameList/get_fluxer_demo_time_block", doing(giveFreeFluxer));
  actions.add("GameList/game_pack", replying(showPack));
  actions.add("money/svip_vip_chargepoints", replying(listMemberships));
  actions.add("VipPage/index", replying(showPrivilegeTiles));
  actions.add("VipPage/get_vip_page_info", replying(listPrivileges));
  actions.add("Coupon/coupon_center", replying(listCoupons));
  actions.add("Coupon/get_gamelist_by_coupon", replying(listCouponGames));
  actions.add("Coupon/get_modlist_by_coupon", replying(listCouponMods));
  actions.add("Coupon/exchange_coupon", replying(exchangeCoupon));
  actions.add("PointCard/account_point_card_center", replying(listPointCards));
  actions.add("PointCard/use_point_card_for_user", replying(usePointCard));
  actions.add("Game/can_use_hevc", replying(allowHevc));
  addRechargeActions(actions);
}

}  // namespace demo
