/*
 * Runs a shop that turns gold and coins into souls, ninjas, skins, coins and tokens, by lucky
 * draw, by direct sale of souls and by sealed scrolls. Each purchase works out a price, has it
 * charged, and only then hands out the goods, so a refusal changes nothing in the shop. The board,
 * the free draw, the counts behind rising soul prices and the user's scrolls are kept in one part
 * of the State, while what is won goes to NinjaHoldings or the coin balance. The board is stored
 * when made, and draws pick from it, so the user can win only what is shown.
 */
#include <random>

#include "demo/Actions.h"
#include "demo/world/Ninjas.h"
#include "demo/world/Shop.h"

namespace demo {

namespace {

// The four ways to buy souls take the numbers 31001 to 31004, the scrolls 31011 to 31014.
constexpr int kFirstGoods = 31000;
constexpr int kOneDraw = 30, kTenDraws = 270, kNewBoard = 10;
constexpr int kSoulsOfANinja = 10;

// The amount is a number of stars for a ninja, a count for souls, coins and tokens, and unused for
// a skin. Coins and tokens keep ninja at 0, by which describe tells them apart.
struct Prize {
  enum Kind { kSouls, kNinja, kSkin, kCoins, kTokens } kind;
  int ninja = 0;
  int amount = 0;
};

struct Store {
  // The fixed seed gives each new Store the same sequence of rolls. Boards, draws and scrolls all
  // use it up, so an extra roll anywhere changes everything after it.
  std::mt19937 luck{21};
  // Empty until boardOf first needs it.
  std::vector<Prize> board;
  bool drewForFree = false;
  std::map<int, int> soulPurchases;         ///< by ninja; each raises the price
  // Ids from kScrolls, one entry for each scroll, so the user starts with two of the first kind.
  std::vector<int> scrolls = {1, 1, 2, 4};  ///< the user's
  bool scrollsSeen = false;

  // Gives 0 to count - 1; the count must be above 0, as it is a divisor.
  int roll(int count) { return static_cast<int>(luck() % static_cast<unsigned>(count)); }
};

std::string picture(const State& state, const std::string& name) {
  return state.picture("ninja-store/" + name);
}

/// False, with the refusal in the reply, when the balance is too low.
template <class Reply>
bool charge(State& state, Reply& reply, const std::string& name, int price, bool byCoin = false) {
  // A price of 0 counts as paid without reaching takePrice, so callers must rule out goods whose
  // price is 0 because they aren't for sale.
  const bool paid = price == 0 || takePrice(state, name, "忍者商店", price, byCoin);
  if (!paid) refuse(reply, -108, "余额不足");
  return paid;
}

// --- Prizes

Prize randomPrize(Store& store, Prize::Kind kind, int worth = 1) {
  // Gives 50, 100, 150 or 200 coins.
  if (kind == Prize::kCoins) return {kind, 0, 50 * (1 + store.roll(4))};
  if (kind == Prize::kTokens) return {kind, 0, 1};
  // For a skin the roll is repeated until a ninja has a second one, the only skin that give hands
  // out. At least one ninja must have two, or the loop won't end.
  const Ninja* ninja = nullptr;
  while (!ninja || (kind == Prize::kSkin && ninja->skins < 2)) ninja = &kNinjas.at(store.roll(kNinjas.size()));
  // Worth scales the souls: with 2 they come to 2, 4, 6, 8 or 10. For a ninja the amount is its
  // stars, from 1 to kMostStars, and worth doesn't count.
  return {kind, ninja->id, kind == Prize::kNinja ? 1 + store.roll(kMostStars) : worth * (1 + store.roll(5))};
}

// Coins carry their amount in the name; souls don't, so give adds it.
std::string nameOf(const Prize& prize) {
  if (prize.kind == Prize::kCoins) return std::to_string(prize.amount) + " 云币";
  if (prize.kind == Prize::kTokens) return "令牌";
  // A card on the board has room for four characters.
  return skinName(prize.ninja, 0) + (prize.kind == Prize::kSouls ? "魂" : prize.kind == Prize::kSkin ? "装" : "");
}

// Fills any record with these setters, whether a card on the board, a draw's result or a scroll's.
template <class Record>
void describe(const Prize& prize, const State& state, Record& record, const char* size = "") {
  const bool isNinjas = prize.ninja > 0;
  // Souls share type 1 with ninjas and are told apart by star and chip, of which the unfitting one
  // is 0.
  record.set_type(prize.kind == Prize::kSkin ? 2 : isNinjas ? 1 : 3);
  record.set_star(prize.kind == Prize::kNinja ? prize.amount : 0);
  record.set_chip(prize.kind == Prize::kSouls ? prize.amount : 0);
  record.set_name(nameOf(prize));
  // The comparison serves as the skin's place: 1 for a skin prize, 0, the default look, for a
  // ninja or its souls.
  record.set_pic(isNinjas ? ninjaPicture(state, prize.ninja, prize.kind == Prize::kSkin)
                          : picture(state, (prize.kind == Prize::kCoins ? "coins" : "tokens") + std::string(size)));
}

/// Says what the user has got: what they have already becomes souls.
std::string give(const Prize& prize, State& state) {
  // Only ninjas and skins can turn out to be owned already; for the other kinds isNew stays true.
  NinjaHoldings& held = state.part<NinjaHoldings>();
  bool isNew = true;
  switch (prize.kind) {
    case Prize::kSouls:
      held.souls[prize.ninja] += prize.amount;
      return nameOf(prize) + " × " + std::to_string(prize.amount);
    case Prize::kNinja:
      // More stars than before count as new. Against 3 held stars a prize of 4 raises them to 4,
      // while one of 3 or fewer leaves them and becomes ten souls.
      isNew = !held.stars.contains(prize.ninja) || held.stars[prize.ninja] < prize.amount;
      if (isNew) held.stars[prize.ninja] = prize.amount;
      break;
    case Prize::kSkin:
      // The insertion itself tells whether the skin was new.
      isNew = held.skins.insert(skinId(prize.ninja, 1)).second;
      break;
    case Prize::kCoins:
      state.coin += prize.amount;
      // Follows the change of the balance, so that the new sum is what gets pushed.
      pushUser(state);
      break;
    case Prize::kTokens:
      held.tokens += prize.amount;
      break;
  }
  if (isNew) return nameOf(prize);
  held.souls[prize.ninja] += kSoulsOfANinja;
  return "已拥有" + nameOf(prize) + "，折为 " + std::to_string(kSoulsOfANinja) + " 个忍魂";
}

// --- The lucky draw

void fillBoard(Store& store) {
  using enum Prize::Kind;
  // Sixteen cards whose kinds and places are fixed; only the ninjas and amounts are rolled. As
  // draws pick each place equally, this list sets the odds: 3 in 16 for a ninja, 7 in 16 for
  // souls.
  store.board.clear();
  for (const Prize::Kind kind : {kNinja, kSouls, kCoins, kSouls, kSkin, kSouls, kTokens, kSouls, kNinja, kSouls, kCoins,
                                 kSouls, kSkin, kSouls, kNinja, kCoins})
    store.board.push_back(randomPrize(store, kind));
}

// Fills the board on first use, so a draw works even if the store's page was never asked for.
const std::vector<Prize>& boardOf(State& state) {
  Store& store = state.part<Store>();
  if (store.board.empty()) fillBoard(store);
  return store.board;
}

// Free until the first single draw has been made.
int priceOfOneDraw(const State& state) {
  return state.part<Store>().drewForFree ? kOneDraw : 0;
}

ptc::NinjaStoreButton buttonOf(const State& state, const std::string& name, int price, int formerPrice = 0) {
  ptc::NinjaStoreButton button;
  button.set_normal(picture(state, name + "-normal"));
  button.set_focus(picture(state, name + "-select"));
  // A free draw has a caption in place of an offer, so the client has nothing to charge for.
  if (price == 0) {
    button.set_desc_top("首次免费");
  } else {
    ptc::chargepoint_entity offer = offerOf(kFirstGoods, "幸运飞镖", price);
    offer.set_origin_gold(formerPrice);
    button.set_chargepoint_info(offer);
  }
  return button;
}

// Ten draws cost 270, shown against 10 * 30 = 300.
ptc::NinjaStoreButton tenDrawsButton(const State& state) {
  return buttonOf(state, "ten", kTenDraws, 10 * kOneDraw);
}

ptc::NinjaStoreInfo1 describeBoard(State& state) {
  ptc::NinjaStoreInfo1 page;
  page.set_background(picture(state, "background"));
  page.set_middle(picture(state, "middle"));
  page.set_foreground(picture(state, "foreground"));
  page.set_flash_bg_one(picture(state, "light"));
  page.set_dart(picture(state, "dart"));
  for (const Prize& prize : boardOf(state)) {
    auto& record = page.get_prize().emplace_back();
    describe(prize, state, record);
    record.set_frame(picture(state, prize.kind == Prize::kNinja ? "frame-rare" : "frame-plain"));
  }
  page.set_one_times(buttonOf(state, "once", priceOfOneDraw(state)));
  page.set_ten_times(tenDrawsButton(state));
  page.set_freshen(buttonOf(state, "refresh", kNewBoard));
  return page;
}

// Makes one draw, fills the record and returns the text from give. The prize stays on the board
// and can be won again; the board reference stays good because give doesn't touch the board.
template <class Record>
std::string drawInto(Record& record, State& state, const char* size = "") {
  const std::vector<Prize>& board = boardOf(state);
  // The position sent to the client is also the index used below, so the card it stops at is the
  // one won.
  record.set_position(state.part<Store>().roll(board.size()));
  describe(board.at(record.get_position()), state, record, size);
  return give(board.at(record.get_position()), state);
}

template <class Result>
Result withButtons(Result result, const State& state) {
  result.set_normal_confirm(picture(state, "confirm-normal"));
  result.set_focus_confirm(picture(state, "confirm-select"));
  result.set_normal_again(picture(state, "again-normal"));
  result.set_focus_again(picture(state, "again-select"));
  return result;
}

void drawOnce(const Query&, State& state, ptc::NinjaStoreChouOneTime::response& reply) {
  if (!charge(state, reply, "幸运飞镖", priceOfOneDraw(state))) return;
  // Set only after the price was worked out and paid; any earlier and the free draw would cost 30.
  state.part<Store>().drewForFree = true;
  auto result = reply.get_data();
  result.set_desc(drawInto(result, state, "-large"));
  // From now on the button shows the full price, the free draw being spent.
  result.set_one_times(buttonOf(state, "once", kOneDraw));
  reply.set_data(withButtons(result, state));
}

void drawTenTimes(const Query&, State& state, ptc::NinjaStoreChouTenTime::response& reply) {
  // Leaves drewForFree alone, so ten paid draws don't use up the free one.
  if (!charge(state, reply, "幸运飞镖 × 10", kTenDraws)) return;
  auto result = reply.get_data();
  // Each prize is given before the next is drawn, so a skin won twice in one go becomes souls the
  // second time. The single texts are dropped for the general one below.
  for (int i = 0; i < 10; ++i) drawInto(result.get_info().emplace_back(), state);
  result.set_desc("已拥有的忍者和皮肤会折为忍魂");
  result.set_ten_times(tenDrawsButton(state));
  reply.set_data(withButtons(result, state));
}

void refreshBoard(const Query&, State& state, ptc::NinjaStoreRefresh::response& reply) {
  if (!charge(state, reply, "更换奖品", kNewBoard)) return;
  // Replaces the stored board before it is described, so later draws come from the new one.
  fillBoard(state.part<Store>());
  reply.set_data(describeBoard(state));
}

// --- Souls

constexpr int kSoulsOnSale[] = {10, 11, 12, 1, 3, 4, 9};

// Of the ninjas on sale, 12, 3 and 9 cost coins and the rest gold.
bool soulsCostCoins(int ninja) {
  return ninja % 3 == 0;
}

// Each earlier purchase adds 2 to the price of one, and ten cost as much as nine. Ninja 10 after
// two purchases: 10 + 2 * 2 = 14 for one soul, 126 for ten.
int priceOfSouls(int ninja, int souls, const State& state) {
  const int ofOne = (soulsCostCoins(ninja) ? 50 : 10) + 2 * state.part<Store>().soulPurchases[ninja];
  return souls == 1 ? ofOne : 9 * ofOne;
}

template <class Offer>
void describeSoulPrices(int ninja, const State& state, Offer& offer) {
  for (const int souls : {1, 10}) {
    typename Offer::buy price;
    const int amount = priceOfSouls(ninja, souls, state);
    // A ninja has a price in one currency only; the other is sent as 0.
    price.set_gold(soulsCostCoins(ninja) ? 0 : amount);
    price.set_coin(soulsCostCoins(ninja) ? amount : 0);
    // Multiplied before the whole-number division, so that less is lost to rounding.
    price.set_rmb(price.get_gold() * 100 / kGoldPerYuan);
    souls == 1 ? offer.set_buy_one(price) : offer.set_buy_ten(price);
  }
}

ptc::NinjaStoreInfo2 describeSouls(const State& state) {
  ptc::NinjaStoreInfo2 page;
  // buySouls expects these numbers to be kFirstGoods plus the type: 1 and 2 for gold, 3 and 4 for
  // coins.
  page.set_gold_one_chargepoint_id(kFirstGoods + 1);
  page.set_gold_ten_chargepoint_id(kFirstGoods + 2);
  page.set_coin_one_chargepoint_id(kFirstGoods + 3);
  page.set_coin_ten_chargepoint_id(kFirstGoods + 4);
  for (const int ninja : kSoulsOnSale) {
    auto& offer = page.get_ninja_infos().emplace_back();
    offer.set_id(ninja);
    offer.set_ninja_name(skinName(ninja, 0));
    offer.set_img(ninjaPicture(state, ninja));
    describeSoulPrices(ninja, state, offer);
  }
  return page;
}

void buySouls(const Query& query, State& state, ptc::NinjaStoreBuySoul::response& reply) {
  const int ninja = query.number("ninja_id"), type = query.number("type");
  const bool byCoin = type > 2;
  // The ninja must be on sale, the goods number must match the type, and the currency must be the
  // ninja's own. Otherwise a client could pick the cheaper number in the wrong currency.
  if (!std::ranges::count(kSoulsOnSale, ninja) || query.number("chargepointid") != kFirstGoods + type ||
      byCoin != soulsCostCoins(ninja))
    return refuse(reply, 1, "没有这个商品");
  // Odd types are one soul, even ones ten: type 4 is ten souls for coins.
  const Prize souls{Prize::kSouls, ninja, type % 2 ? 1 : 10};
  if (!charge(state, reply, nameOf(souls), priceOfSouls(ninja, souls.amount, state), byCoin)) return;
  give(souls, state);
  // Counted after charging, so this purchase has the old price and the reply below shows the
  // raised one. A pack of ten counts as a single purchase.
  ++state.part<Store>().soulPurchases[ninja];
  auto data = reply.get_data();
  auto prices = data.get_ninja_price();
  prices.set_ninja_id(ninja);
  describeSoulPrices(ninja, state, prices);
  data.set_ninja_price(prices);
  reply.set_data(data);
}

// --- Scrolls

struct Scroll {
  int id;
  const char *name, *text;
  Prize::Kind holds;
  int gold, coin, formerGold = 0;
};
// Each id must be its place in this array plus 1, as scrolls are looked up by id - 1. The id is
// also the worth given to randomPrize, which yields the 1 to 5 and 2 to 10 souls promised in the
// texts. A price of 0 means not sold in that currency.
constexpr Scroll kScrolls[] = {{1, "青竹卷轴", "封着某位忍者的\n1 至 5 个忍魂", Prize::kSouls, 0, 120},
                               {2, "碧海卷轴", "封着某位忍者的\n2 至 10 个忍魂", Prize::kSouls, 50, 250},
                               {3, "紫霞卷轴", "封着一套忍者皮肤", Prize::kSkin, 180, 0, 240},
                               {4, "金乌卷轴", "封着一位\n1 至 5 星的忍者", Prize::kNinja, 300, 0}};

template <class Record>
void describeScroll(const Scroll& scroll, const State& state, Record& record) {
  record.set_id(scroll.id);
  record.set_name(scroll.name);
  record.set_desc(scroll.text);
  record.set_pic(picture(state, "scroll-" + std::to_string(scroll.id)));
}

ptc::NinjaStoreInfo3 describeScrollOffers(const State& state) {
  ptc::NinjaStoreInfo3 page;
  for (const Scroll& scroll : kScrolls) {
    auto& offer = page.get_scroll().emplace_back();
    describeScroll(scroll, state, offer);
    ptc::chargepoint_entity price = offerOf(kFirstGoods + 10 + scroll.id, scroll.name, scroll.gold);
    price.set_coin(scroll.coin);
    price.set_origin_gold(scroll.formerGold);
    offer.set_chargepoint(price);
  }
  return page;
}

ptc::NinjaStoreInfo4 describeOwnScrolls(const State& state) {
  ptc::NinjaStoreInfo4 page;
  for (const int id : state.part<Store>().scrolls)
    describeScroll(kScrolls[id - 1], state, page.get_scroll().emplace_back());
  return page;
}

// Rolls the prize only now: a scroll in the user's hands is no more than its id.
ptc::ScrollResult unseal(const Scroll& scroll, State& state) {
  ptc::ScrollResult result;
  const Prize prize = randomPrize(state.part<Store>(), scroll.holds, scroll.id);
  describe(prize, state, result);
  result.set_desc(give(prize, state));
  result.set_sure_btn_normal(picture(state, "confirm-normal"));
  result.set_sure_btn_focus(picture(state, "confirm-select"));
  result.set_repurchase_btn_normal(picture(state, "again-normal"));
  result.set_repurchase_btn_focus(picture(state, "again-select"));
  return result;
}

void buyScroll(const Query& query, State& state, ptc::NinjaStoreBuyScroll::response& reply) {
  const auto scroll = std::ranges::find(kScrolls, query.number("scroll_id"), &Scroll::id);
  const bool byCoin = query.text("money_type") == "coin";
  // An unknown scroll and a currency it isn't sold in both come to 0 and are refused. This matters
  // because charge lets a price of 0 through: the first scroll would be free for gold.
  const int price = scroll == std::end(kScrolls) ? 0 : byCoin ? scroll->coin : scroll->gold;
  if (price == 0) return refuse(reply, 1, "没有这个商品");
  // A bought scroll is unsealed at once and never joins the user's own.
  if (charge(state, reply, scroll->name, price, byCoin)) reply.set_res(unseal(*scroll, state));
}

void openScroll(const Query& query, State& state, ptc::NinjaStoreOpenScroll::response& reply) {
  std::vector<int>& scrolls = state.part<Store>().scrolls;
  const auto own = std::ranges::find(scrolls, query.number("scroll_id"));
  if (own == scrolls.end()) return refuse(reply, 1, "你没有这个卷轴");
  reply.set_res(unseal(kScrolls[*own - 1], state));
  // Erased last, since the iterator is still read above, and by iterator, so that only one of two
  // equal scrolls goes.
  scrolls.erase(own);
}

// --- The store

void market(const Query&, State& state, ptc::NinjaStore::response& reply) {
  // Takes pages of different types, which fit one list because each is sent as JSON text.
  const auto addCategory = [&reply](const char* name, const auto& page, bool dot = false) {
    auto& category = reply.get_data().emplace_back();
    // Counted after the new entry is added, so the types run from 1 in the order of the calls
    // below.
    category.set_type(static_cast<int>(reply.get_data().size()));
    category.set_name(name);
    category.set_info(page.to_json(ptc::Unset::LeaveOut));
    category.set_reddot(dot);
  };
  addCategory("幸运飞镖", describeBoard(state));
  addCategory("今日忍魂", describeSouls(state));
  addCategory("神秘卷轴", describeScrollOffers(state));
  // The dot stays until the client calls clear_reddot; showing the page doesn't remove it.
  addCategory("我的卷轴", describeOwnScrolls(state), !state.part<Store>().scrollsSeen);
}

void clearDot(const Query&, State& state) {
  state.part<Store>().scrollsSeen = true;
}

}  // namespace

void addNinjaStoreActions(Actions& actions) {
  // Registers the same functions under both modules, so they share one Store and a draw through
  // either uses up the free one.
  for (const std::string module : {"G16/", "G166/"}) {
    const auto add = [&](const char* name, Action action) { actions.add((module + name).c_str(), std::move(action)); };
    add("market", replying(market));
    add("clear_reddot", doing(clearDot));
    add("turn_one_times", replying(drawOnce));
    add("turn_ten_times", replying(drawTenTimes));
    add("turntable_refresh", replying(refreshBoard));
    add("buy_today_ninja", replying(buySouls));
    add("buy_scroll", replying(buyScroll));
    add("open_scroll", replying(openScroll));
  }
}

}  // namespace demo
