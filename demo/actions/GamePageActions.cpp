/*
 * Fills in the parts of a game's page outside its offers and answers the requests made from it:
 * ranking, players, comments, favourites, sharing, free time and invitations. Favourites, the
 * user's own comments and the right to invite lie in the State's GamePages part, so what one
 * request changes, a later one shows. Other players and their comments aren't stored but worked
 * out from the game's id and a position in the list. The right to invite is also registered as
 * goods, under the same offer that the list of partners shows.
 */
#include "core/Capped.h"
#include "demo/Actions.h"
#include "demo/Paging.h"
#include "demo/world/Account.h"
#include "demo/world/GamePage.h"
#include "demo/world/Offers.h"
#include "demo/world/Players.h"
#include "demo/world/Regions.h"
#include "demo/world/Saves.h"
#include "demo/world/Shop.h"
#include "demo/world/Videos.h"
#include "protocol/WebProtocol6.h"
#include "protocol/WebProtocol8.h"
#include "protocol/WebProtocol9.h"

// What a game's page shows besides its offers.

namespace demo {

namespace {

using GameRecord = ptc::get_gameinfo::response::game;

// The games that have what few have.
constexpr int kFreeWhenIdle = 3, kWithEverything = 7, kMeetsInside = 16, kSellsSavesAndTakesMouse = 20;

// Other comments get the ids 100 * game + n, the user's own gets kOwnComment + game. With 30 per
// game, game 7 takes 700 to 729, so games don't collide while the count stays at 100 or less. Both
// ranges stay apart for game ids below 10000.
constexpr int kOtherComments = 30, kOwnComment = 1'000'000;
constexpr const char* kOpinions[] = {
    "画面比想象中好得多，在电视上玩也很流畅。",
    "前两个小时有点慢热，后面越玩越上头，结局让我想了很久。音乐也很好听，已经循环一整周了，建议戴上耳机玩。",
    "和朋友一起玩了一晚上，笑得停不下来。",
    "难度不低，但每次失败都知道错在哪里。",
    "手柄操作很顺手，推荐！",
    "希望快点出续作。",
    "下班后玩半小时，刚刚好。",
};

// The order of the cases matters: running time comes first, then a trial, and only then does
// ownership tell used-up time from a game never bought.
std::string timeLeft(const Game& game, const State& state, int64_t trialSeconds) {
  // Adding kHour - 1 before dividing rounds up: one second left shows as 1 hour, an hour and a
  // second as 2.
  if (state.owns(game.id) && !state.isExpired(game.id))
    return "剩余 " + std::to_string((state.owned.at(game.id) - std::time(nullptr) + kHour - 1) / kHour) + " 小时";
  if (trialSeconds > 0) return "可试玩 " + std::to_string(trialSeconds / 60) + " 分钟";
  return state.owns(game.id) ? "游戏时间已用完" : "尚未购买";
}

void addEverything(const State& state, GameRecord& record) {
  record.set_special_desc(
      "<p>这款游戏的联机功能由游戏厂商提供，维护期间只能进行单人狩猎。</"
      "p>首次进入时需要加载素材，请耐心等待约半分钟，不要中途退出。");
  record.set_xiaoge_url(state.url + "/news");
  record.set_steam_bind_level(2);
  record.set_is_bind_steam(0);
  record.set_steam_bind_url(state.url + "/news");
  record.get_gamesave_shortnames() = {"全装备开局", "无尽模式"};
  for (const char* text :
       {"<p>游戏会在营地自动存档，退出前请先回到营地。</p>", "<p>按住&ldquo;LT&rdquo;瞄准，松开射箭。</p>"}) {
    auto& hint = record.get_hint().emplace_back();
    // The size is read after the hint was added, so the ids start at 1.
    hint.set_id(static_cast<int>(record.get_hint().size()));
    hint.set_content(text);
  }
  auto& promotion = record.get_game_action().emplace_back();
  promotion.set_img(state.picture("shots/offer"));
  promotion.set_type(5);
  promotion.set_param("{}");
}

// Appends a player to lists of different record types. The reference points into the list and
// holds only until the next one is added, so callers must finish with it at once.
template <class Record>
Record& addPlayer(std::vector<Record>& list, int number, const State& state) {
  const Player& player = somePlayer(number);
  Record& record = list.emplace_back();
  describePlayer(player, state.url, record);
  // Decided at compile time: a record type without set_vip skips both flags.
  if constexpr (requires { record.set_vip(0); }) record.set_vip(player.vip), record.set_svip(player.svip);
  // A record with an account id gets the player's number there, which leaves its own id free;
  // listComments sets that to the comment's id. Other types carry the player's number as their id.
  if constexpr (requires { record.set_account_id(0); })
    record.set_account_id(player.id);
  else
    record.set_id(player.id);
  return record;
}

/// By the place in the ranking, which those who comment share; who comments first isn't in it.
int hoursPlayed(int place) {
  // Place 1 gives 240 hours, 2 gives 120, 12 gives 20. Place 0 would divide by zero, so it counts
  // as 30 and gives 8.
  return 240 / (place > 0 ? place : kOtherComments);
}

void listRanks(const Query& query, State& state, ptc::get_ranklist::response& reply) {
  ptc::get_ranklist::response::data data;
  // The player's number is the game's id plus the rank. listComments numbers its players the same
  // way, so someone who appears in both must get the hours from the same function.
  for (int rank = 1; rank <= 12; ++rank)
    addPlayer(data.get_list(), query.number("game_id") + rank, state)
        .set_all_total_play_time(hoursPlayed(rank) * kHour);
  reply.set_data(data);
}

void listRecentPlayers(const Query& query, State& state, ptc::getGameLastPlayUserList::response& reply) {
  // The remainder keeps the product below 3000, so a huge id can't overflow it. Game 7 shows
  // players 21 to 33, and game 8 starts at 24, so neighbouring games share most of them.
  for (int i = 0; i < 13; ++i) addPlayer(reply.get_user_info(), query.number("gameid") % 1000 * 3 + i, state);
}

void listComments(const Query& query, State& state, ptc::getCommentByGameDetail::response& reply) {
  const int game = query.number("game_id");
  ptc::getCommentByGameDetail::response::Comment page;
  page.set_audit_status(1);
  std::vector<ptc::CommentEntity> all;
  const auto& own = state.part<GamePages>().ownComments;
  // The user's own comment stands first in the list and is also set on the page by itself. It
  // makes 31 entries out of 30, which moves the others back by one when pages are cut.
  if (own.contains(game)) page.set_comment(all.emplace_back(own.at(game)));
  for (int n = 0; n < kOtherComments; ++n) {
    ptc::CommentEntity& comment = addPlayer(all, game + n, state);
    // Multiplied in 64 bits, since a large game id times 100 wouldn't fit an int.
    comment.set_id(cappedSum(int64_t{100} * game, n));
    comment.set_game_id(game);
    comment.set_content(kOpinions[(game + n) % std::size(kOpinions)]);
    // The number passed falls by three with each comment, from 90 for the first to 3 for the last.
    describeMarks(state, 3 * (kOtherComments - n), comment);
    // The age grows with the square of n: now, 1 day, 4 days, 9 days, up to 841. The list is
    // therefore already sorted from new to old.
    comment.set_update_time(std::time(nullptr) - int64_t{n} * n * 24 * kHour);
    comment.set_game_time(std::to_string(hoursPlayed(n)) + " 小时");
  }
  // The page is cut only after the whole list is built, so the own comment counts in the paging.
  page.get_comment_list() = askedPage(all, query);
  reply.set_comment(page);
}

/// Reviewed at once: the next visit of the page shows it.
void changeComment(const Query& query, State& state, ptc::OptionCommentHttp::response& reply) {
  const int game = query.number("game_id");
  auto& own = state.part<GamePages>().ownComments;
  if (query.text("action") == "del") {
    // Deleting where there is no comment changes nothing and gets the same message.
    own.erase(game);
    return reply.set_msg("评论已删除");
  }
  // Finds or creates the entry, so there is one comment per game and publishing again replaces it.
  ptc::CommentEntity& comment = own[game];
  comment.set_id(kOwnComment + game);
  comment.set_account_id(state.accountId);
  comment.set_nickname(state.nickname);
  comment.set_avatar(state.url + currentAccount(state).avatar);
  comment.set_content(query.text("content"));
  comment.set_laud_num(0);
  comment.set_update_time(std::time(nullptr));
  comment.set_game_time("3 小时");
  reply.set_msg("评论已提交，审核后显示");
}

template <bool favourite>
void setFavourite(const Query& query, State& state, ptc::FavoritesGameHttp::response& reply) {
  // Cancelling stores false and doesn't remove the entry; describePage reads the value, not
  // whether an entry exists.
  state.part<GamePages>().favourites[query.number("game_id")] = favourite;
  reply.set_msg(favourite ? "已加入收藏" : "已取消收藏");
}

void showSharePicture(const Query& query, State& state, ptc::GetShareGamePic::response& reply) {
  ptc::GetShareGamePic::response::ShareGamePic data;
  // An unknown game isn't refused: the reply then holds data without a picture's address.
  if (const Game* game = findGame(query.number("gameid"))) data.set_share_url(state.picture(game->screenshot()));
  reply.set_data(data);
}

void giveIdleTime(const Query& query, State& state, ptc::GetIdleGame::response& reply) {
  const int game = query.number("gameid");
  // Other games and a game already owned are refused with the same message. Taking the hour makes
  // the game owned, so a second request fails for as long as that entry remains, even if its time
  // has run out.
  if (game != kFreeWhenIdle || state.owns(game)) return refuse(reply, 1, "今天已经领取过了");
  state.owned[game] = std::time(nullptr) + kHour;
  reply.set_msg("已领取 1 小时游戏时间");
}

ptc::chargepoint_entity rightToInvite() {
  return offerOf(40001, "联机邀请卡", 100);
}

std::optional<Goods> findRightToInvite(int id, const State& state) {
  // No goods for a foreign id. The id is read from the offer itself, so its number is written in
  // one place only.
  if (id != rightToInvite().get_chargepoint_id()) return {};
  // The change sits in a function that gets the state as its argument, so looking the goods up
  // grants nothing.
  return Goods{rightToInvite(), [](State& state) { state.part<GamePages>().mayInvite = true; },
               state.part<GamePages>().mayInvite};
}

void listPartners(const Query&, State& state, ptc::GetLanGameAccountList::response& reply) {
  ptc::GetLanGameAccountList::response::Data data;
  for (const char* step : {"1", "2", "3"})
    data.get_explain().push_back(state.picture(std::string("shots/together-") + step));
  // Players 0 to 8 whatever the game, placed by turns in regions 1 and 2.
  for (int i = 0; i < 9; ++i) addPlayer(data.get_account_list(), i, state).set_region(regionOf(1 + i % 2, state));
  data.set_is_online(state.part<GamePages>().mayInvite);
  data.set_chargepoint_info(rightToInvite());
  reply.set_data(data);
}

}  // namespace

void describePage(const Game& game, const State& state, GameRecord& record) {
  constexpr int mayBuy = 3;
  // Changeable although state is const: part hands out such a reference, and the [] on favourites
  // below may add an entry.
  GamePages& pages = state.part<GamePages>();
  record.set_action(mayBuy);
  record.set_desc("<p>" + std::string(game.description) + "</p>\n<p>《" + game.name + "》（" + game.englishName +
                  "）在云端运行，无需下载安装，打开就能玩。进度保存在云端存档里，换一台设备也能接着上次继续。</p>");
  // Games not owned whose id leaves 2 when divided by 3, such as 2, 5 and 8, get a trial of 600
  // seconds. It must be set before timeLeft, which is given the value read back from the record
  // and shows it as 10 minutes.
  record.set_left_trial_time(!state.owns(game.id) && game.id % 3 == 2 ? 600 : 0);
  GameRecord::surplusTime left;
  left.set_user_game_time(timeLeft(game, state, record.get_left_trial_time()));
  record.set_surplus_time(left);
  record.set_is_favorites(pages.favourites[game.id]);
  // Varies by game but stays between 1200 and 10199: for game 20, 14620 % 9000 is 5620, which
  // makes 6820.
  record.set_all_played_user_num(1200 + 731 * game.id % 9000);
  record.set_client_big_background_pic(state.picture(std::string("backdrops/") + game.scene));
  record.set_can_record(1);
  record.set_is_comment(1);
  record.set_video_pic(state.picture(game.screenshot()));
  record.set_video_url(videoUrl(videoId(game.id, 0), state));
  for (int i = 0; i < 4; ++i) record.get_pics().emplace_back().set_pic_file(state.picture(game.screenshot(i)));

  record.set_support_lan_online(game.id == kMeetsInside);
  if (game.id == kWithEverything) addEverything(state, record);
  if (game.id == kSellsSavesAndTakesMouse) {
    constexpr int gamepadAndMouse = 3;
    // Replaces the 1 that describe wrote earlier.
    record.set_controller(gamepadAndMouse);
  }
  if (game.id == kWithEverything || game.id == kSellsSavesAndTakesMouse) {
    record.set_onsale_save_count(2);
    record.set_default_serial(usualSerial(game.id, state));
  }
  if (game.id == kFreeWhenIdle) {
    record.set_is_free(1);
    // Closes once the game is owned, in step with the refusal in giveIdleTime.
    record.set_is_in_time_interval(!state.owns(game.id));
    record.set_free_msg("现在是闲时，可以免费领取 1 小时游戏时间");
    record.set_free_rules(state.url + "/news");
  }
  // Runs last, so that the hook sees the finished record and can override anything in it.
  if (pages.changeRecord) pages.changeRecord(record);
}

void addGamePageActions(Actions& actions) {
  addSeller(findRightToInvite);
  actions.add("RankList/get_ranklist_by_game_id_V20", replying(listRanks));
  actions.add("GameList/get_recent_play", replying(listRecentPlayers));
  actions.add("GameList/get_game_comment_by_detail", replying(listComments));
  actions.add("GameList/publish_comment", replying(changeComment));
  actions.add("GameList/collect_game", replying(setFavourite<true>));
  actions.add("GameList/cancel_collect_game", replying(setFavourite<false>));
  actions.add("GameList/game_share_invite", replying(showSharePicture));
  actions.add("GameList/get_free_game", replying(giveIdleTime));
  actions.add("GameList/select_online_accounts", replying(listPartners));
}

}  // namespace demo
