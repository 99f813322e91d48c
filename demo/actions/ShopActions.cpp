/*
 * Builds the shop's tabs and their goods, and sells head frames. listTabs sends the rows of kTabs;
 * listGoods runs the fill function of the row asked for, which turns its source into goods by way
 * of put, and then cuts out the page. Games and packs carry a click action with their id, while
 * frames and skins rely on their offers, which findFrame and the skins' own seller recognise.
 * Bought frames are kept in the state, where boughtTitles reads them.
 */
#include <set>

#include "demo/Actions.h"
#include "demo/Paging.h"
#include "demo/world/Catalogue.h"
#include "demo/world/GoodsShop.h"
#include "demo/world/Offers.h"
#include "demo/world/Shop.h"
#include "demo/world/Skins.h"
#include "protocol/WebProtocol8.h"

// The goods shop: head frames, skins, and ways to what other screens sell.

namespace demo {

namespace {

enum Tab : int { SKINS = 1, FRAMES = 2, GAMES = 3, MERCHANDISE = 4, PACKS = 5 };
enum Weight : int { PLAIN = 0, NEW = 1, RECOMMENDED = 2, OWNED = 3 };
// Added to a frame's id to give its offer, so 21004 is frame 4.
constexpr int kFrameOffers = 21000;

struct Frame {
  int id;  ///< of its title and picture
  const char* name;
  int gold, fullGold;
  Weight weight;
};
constexpr Frame kFrames[] = {
    {1, "通关达人", 300, 300, OWNED}, {4, "青草之环", 200, 300, NEW},   {5, "紫晶之环", 300, 300, RECOMMENDED},
    {6, "落日之环", 150, 150, PLAIN}, {7, "白银之环", 500, 500, PLAIN}, {8, "极光之环", -1, -1, PLAIN},
};

// A type of its own, since the state finds its parts by type and a plain set could clash with
// another one.
struct BoughtFrames : std::set<int> {};

ptc::chargepoint_entity offerFor(const Frame& frame, const State& state) {
  ptc::chargepoint_entity offer = offerOf(kFrameOffers + frame.id, frame.name, frame.gold);
  offer.set_origin_gold(frame.fullGold);
  // A purchase overrides the weight from the table: frame 4 is NEW at 200 of 300 gold and becomes
  // OWNED once bought.
  offer.set_type_weight(state.part<BoughtFrames>().contains(frame.id) ? OWNED : frame.weight);
  return offer;
}

// Ownership is read from the offer's weight and not from BoughtFrames, because frame 1 is OWNED by
// the table alone. The purchase can hold a reference to the frame, as kFrames lasts as long as the
// program.
std::optional<Goods> findFrame(int offer, const State& state) {
  for (const Frame& frame : kFrames)
    if (kFrameOffers + frame.id == offer)
      return Goods{offerFor(frame, state), [&frame](State& state) { state.part<BoughtFrames>().insert(frame.id); },
                   offerFor(frame, state).get_type_weight() == OWNED};
  return {};
}

using Shelf = std::vector<ptc::GoodsType>;

// The parameters are JSON text that goes with the click action; callers that leave both out get
// action 0 and an empty text.
void put(Shelf& shelf, const ptc::GoodsInfo& info, const ptc::chargepoint_entity& offer, int action = 0,
         const std::string& parameters = "") {
  ptc::Action click;
  click.set_action_page_v2(action);
  click.set_action_params_v2(parameters);
  ptc::GoodsType& goods = shelf.emplace_back();
  goods.set_goods_info(info);
  goods.set_chargepoint(offer);
  goods.set_action(click);
}

std::string coverOf(const Game& game, const State& state) {
  return state.picture(std::string("covers/") + game.picture);
}

void putFrames(Shelf& shelf, const State& state) {
  for (const Frame& frame : kFrames) {
    ptc::GoodsInfo info;
    info.set_id(frame.id);
    info.set_name(frame.name);
    info.set_image(state.picture("titles/" + std::to_string(frame.id)));
    put(shelf, info, offerFor(frame, state));
  }
}

void putGames(Shelf& shelf, const State& state) {
  for (const Game& game : games()) {
    ptc::GoodsInfo info;
    info.set_game_name(game.name);
    info.set_short_name(game.name);
    // This label is fixed, so the first of the game's offers has to be the one for a day.
    info.set_short_game_name("1 天");
    info.set_cp_img(coverOf(game, state));
    ptc::chargepoint_entity offer = offers(game).front();
    // An expired game does not count as owned and gets its NEW or PLAIN weight back.
    offer.set_type_weight(state.owns(game.id) && !state.isExpired(game.id) ? OWNED : game.isNew ? NEW : PLAIN);
    put(shelf, info, offer, 1, R"({"game_id":)" + std::to_string(game.id) + "}");
  }
}

void putPacks(Shelf& shelf, const State& state) {
  for (const Pack& pack : packs()) {
    ptc::GoodsInfo info;
    info.set_pack_name(pack.name);
    // The picture is that of the pack's first game, so a pack needs at least one game, and one
    // that the catalogue knows.
    info.set_pack_pic(state.picture(std::string("stills/") + findGame(pack.games.front())->picture));
    put(shelf, info, offers(pack).back(), 2, R"({"pack_id":)" + std::to_string(pack.id) + "}");
  }
}

void putMerchandise(Shelf& shelf, const State& state) {
  for (const auto& [picture, name, yuan] :
       {std::tuple{"pad", "无线手柄", 199}, {"mug", "云游马克杯", 39}, {"shirt", "玩家短袖", -1}}) {
    ptc::GoodsInfo info;
    info.set_name(name);
    info.set_img_url(state.picture(std::string("goods/") + picture));
    info.set_gold(yuan);
    // The offer stays empty and the price stands in the info instead; the parameters lead to the
    // news page.
    put(shelf, info, {}, 0, R"({"url":")" + state.url + R"(/news"})");
  }
}

void putSkins(Shelf& shelf, const State& state) {
  for (const ptc::skin& skin : skins(state)) {
    ptc::GoodsInfo info;
    // Skin ids are text in the record but numbers for skinOffer, so they have to be numeric.
    info.set_skin_id(std::stoi(skin.get_skin_id()));
    info.set_skin_name(skin.get_skin_name());
    info.set_image(state.picture("skins/preview-" + skin.get_skin_id()));
    info.set_color(skin.get_color().to_json(ptc::Unset::LeaveOut));
    info.set_pic_url(skin.get_pic_url());
    info.set_plist_url(skin.get_plist_url());
    put(shelf, info, skinOffer(info.get_skin_id(), state));
  }
}

struct TabRow {
  Tab id;
  const char* name;
  int type;
  void (*fill)(Shelf&, const State&);
};
// listTabs keeps this order. The id, not the type, is what listGoods compares with goods_type: 2
// gives the frames, though 2 is also the type of the skins.
constexpr TabRow kTabs[] = {{FRAMES, "头像框", 1, putFrames},
                            {SKINS, "皮肤", 2, putSkins},
                            {GAMES, "游戏", 3, putGames},
                            {PACKS, "礼包", 4, putPacks},
                            {MERCHANDISE, "周边", 5, putMerchandise}};

void listTabs(const Query&, State&, ptc::GetShopCenterTaps::response& reply) {
  for (const TabRow& row : kTabs) {
    auto& tab = reply.get_goods_type().emplace_back();
    tab.set_id(row.id);
    tab.set_name(row.name);
    tab.set_type(row.type);
  }
}

void listGoods(const Query& query, State& state, ptc::GetGameShopCenterList::response& reply) {
  Shelf shelf;
  // A number that fits no row leaves the shelf empty, and so the reply.
  for (const TabRow& row : kTabs)
    if (row.id == query.number("goods_type")) row.fill(shelf, state);
  reply.get_goods() = askedPage(shelf, query);
}

}  // namespace

// Being OWNED in the table is not enough to appear here: frame 1 is left out as long as it is not
// in BoughtFrames.
std::map<int, std::string> boughtTitles(const State& state) {
  std::map<int, std::string> titles;
  for (const Frame& frame : kFrames)
    if (state.part<BoughtFrames>().contains(frame.id)) titles[frame.id] = frame.name;
  return titles;
}

void addShopActions(Actions& actions) {
  addSeller(findFrame);
  addSkinActions(actions);
  actions.add("Goods/get_goods_type", replying(listTabs));
  actions.add("Goods/get_goods_by_type", replying(listGoods));
}

}  // namespace demo
