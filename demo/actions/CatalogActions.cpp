/*
 * Answers the requests for lists of games and for a single game's page from the game table and the
 * user's State. Each handler fills one typed reply, and addCatalogActions binds it to its request
 * path through replying. The handlers share describe, which writes the fields that game records
 * have in common, and entryOf, which builds a full list entry on top of it. A single game's record
 * is started here and then passed in turn to describeSession, describeOffers and describePage,
 * which add to it before it goes into the reply.
 */
#include <algorithm>
#include <iterator>
#include <sstream>

#include "demo/Actions.h"
#include "demo/world/Catalogue.h"
#include "demo/world/GamePage.h"
#include "demo/world/GoodsShop.h"
#include "demo/world/Offers.h"
#include "demo/world/Regions.h"
#include "demo/world/Sessions.h"
#include "demo/world/SignIn.h"
#include "protocol/WebProtocol2.h"
#include "protocol/WebProtocol3.h"

// The catalogue, and what the user owns of it.

namespace demo {

namespace {

std::vector<std::string> words(const std::string& text) {
  std::istringstream stream(text);
  // The {} is a default-made iterator, which marks the end of the stream. Any run of whitespace
  // separates, so doubled or trailing spaces give no empty words, and an empty text gives an empty
  // list.
  return {std::istream_iterator<std::string>(stream), {}};
}

/// What all records of a game have in common.
template <class Record>
void describe(const Game& game, const State& state, Record& record) {
  record.set_game_id(game.id);
  record.set_game_name(game.name);
  record.set_status(1);
  record.set_level(0);
  // Membership is a tier behind two flags: 0 sets neither, 1 sets only the first, 2 sets both.
  record.set_vip_level(game.membership > 0);
  record.set_svip_level(game.membership > 1);
  record.set_max_player(game.players);
  record.set_category(game.category == ARCADE ? 2 : 1);
  record.set_save_enabled(1);
  record.set_controller(1);
  record.set_title_pic(state.picture(std::string("covers/") + game.picture));
}

ptc::gameentity entryOf(const Game& game, const State& state) {
  ptc::gameentity entry;
  describe(game, state, entry);
  entry.set_id(game.id);
  entry.set_game_name_en(game.englishName);
  entry.set_short_game_name(game.picture);
  entry.set_short_desc(game.description);
  entry.get_tags() = words(game.tags);
  entry.set_is_reddot(0);
  entry.set_expired(state.isExpired(game.id));
  // The end time is looked up with at, which needs an existing entry, so ownership is tested
  // first. For other games the field keeps its default.
  if (state.owns(game.id)) entry.set_deadline_time(state.owned.at(game.id));
  entry.get_chargepoints() = offers(game);
  return entry;
}

void listCategories(const Query&, State&, ptc::gamecat_list::response& reply) {
  for (const CategoryName& category : categories()) {
    auto& entry = reply.get_categories().emplace_back();
    entry.set_cat_id(category.id);
    entry.set_cat_name(category.name);
  }
}

void listGames(const Query& query, State& state, ptc::get_gamelist::response& reply) {
  for (const Game& game : games())
    if (isIn(game, query.number("cat"))) reply.get_games().push_back(entryOf(game, state));
}

void listOwnGames(const Query&, State& state, ptc::get_gamelist::response& reply) {
  // The result of findGame is used unchecked, so owned may hold only ids that are in the game
  // table. The same goes for played below.
  for (const auto& [id, end] : state.owned) reply.get_games().push_back(entryOf(*findGame(id), state));
}

void listAllGames(const Query&, State& state, ptc::searchgames::response& reply) {
  for (const Game& game : games()) reply.get_data().push_back(entryOf(game, state));
}

void listPlayedGames(const Query&, State& state, ptc::get_played_list::response& reply) {
  for (const int id : state.played) {
    auto& entry = reply.get_games().emplace_back();
    describe(*findGame(id), state, entry);
    entry.set_screenshot(state.picture(findGame(id)->screenshot()));
    // The size already counts the entry just added, and the division drops the remainder: entries
    // 1 and 2 give 0 and end now, 3 to 5 lie one day back, 6 to 8 two days. Earlier places in
    // played thus look more recent.
    entry.set_last_end_time(std::time(nullptr) - 24 * kHour * (std::ssize(reply.get_games()) / 3));  // a few each day
  }
}

void listRecommended(const Query&, State& state, ptc::get_like_list::response& reply) {
  for (const Game& game : games()) {
    // A game needs a discount or the new mark to get in, and owning it rules it out in either
    // case.
    if (state.owns(game.id) || (game.discount == 0 && !game.isNew)) continue;
    auto& entry = reply.get_games().emplace_back();
    describe(game, state, entry);
    entry.get_chargepoints() = offers(game);
  }
}

void listHotWords(const Query&, State&, ptc::hotsearch::response& reply) {
  ptc::hotsearch::response::Tags tags;
  // Assignment runs from right to left, so the words are split once and both lists end up equal.
  tags.get_all_tags() = tags.get_auto_tags() =
      words("剧情 太空 派对 国风 解谜 射击 治愈 悬疑 潜入 音乐 街机 合作 卡丁车 篮球 经营 像素 科幻 地牢 推理 足球");
  reply.set_tags(tags);
}

void listHotGames(const Query&, State& state, ptc::hotplay::response& reply) {
  for (const int id : {7, 2, 1, 35, 24, 10, 20}) reply.get_games().push_back(entryOf(*findGame(id), state));
}

void showGame(const Query& query, State& state, ptc::get_gameinfo::response& reply) {
  const Game* game = findGame(query.number("gameid"));
  // An unknown id ends here with code 1 and no record; all that follows relies on game not being
  // null.
  if (!game) return refuse(reply, 1, "没有这个游戏");
  ptc::get_gameinfo::response::game record;
  describe(*game, state, record);
  // The display name goes in here, while entryOf puts the picture's name into the field of the
  // same name.
  record.set_short_game_name(game->name);
  record.set_game_style(game->tags);
  record.set_short_desc(game->description);
  record.set_mid_title_pic(state.picture(std::string("wide/") + game->picture));
  describeSession(*game, state, record);
  record.set_def_video_width(1280);
  record.set_def_video_height(720);
  record.set_low_bitrate(2000);
  record.set_mid_bitrate(4000);
  record.set_high_bitrate(8000);
  record.set_min_speed_test_kbps(3072);
  record.set_hwdec_fps(60);
  record.set_swdec_fps(30);
  record.set_controller_str("手柄 键盘");
  // A game that isn't owned is reported as expired, unlike in entryOf, which passes on isExpired
  // whoever owns the game.
  record.set_expired(state.owns(game->id) ? state.isExpired(game->id) : 1);
  if (state.owns(game->id)) record.set_deadline_time(state.owned.at(game->id));
  for (const CategoryName& category : categories()) {
    // The same test as in listGames, so the page names the categories whose lists show the game.
    if (!isIn(*game, category.id)) continue;
    auto& entry = record.get_cats().emplace_back();
    entry.set_cat_id(category.id);
    entry.set_cat_name(category.name);
  }
  // The members' games run in the first two regions only; a game that names none runs in all.
  if (game->membership > 0) record.get_region_list() = {regionOf(1, state), regionOf(2, state)};
  describeOffers(*game, state, record);
  // Must come after describe, because it overwrites the controller field for one game and ends
  // with a hook that may change whatever was set before.
  describePage(*game, state, record);
  reply.set_game(record);
}

}  // namespace

void addCatalogActions(Actions& actions) {
  actions.add("Client/gamecat_list", replying(listCategories));
  actions.add("GameList/game_cat", replying(listGames));
  actions.add("GameList/mygames", replying(listOwnGames));
  actions.add("GameList/played_games", replying(listPlayedGames));
  actions.add("GameList/game_info", replying(showGame));
  actions.add("GameList/game_info_with_point", replying(showGame));
  actions.add("GameSearch/data", replying(listAllGames));
  actions.add("GameList/guess_u_like", replying(listRecommended));
  actions.add("GameSearch/tag_searched", replying(listHotWords));
  actions.add("GameSearch/people_played", replying(listHotGames));
  actions.acknowledge({"GameSearch/report_search"});
  // These pass the same actions on, so whoever calls addCatalogActions gets the game page, shop
  // and sign-in requests as well.
  addGamePageActions(actions);
  addShopActions(actions);
  addSignInActions(actions);
}

}  // namespace demo
