/*
 * Answers for the arenas: their list, the user's record, ranks and past fights, and what a battle
 * needs from start to end. The Arenas part of the state holds one record per game and the one
 * battle under way. showFighters() starts a battle through prepareBattle(), which also gives the
 * lobby a function to write the final report; fightsOf() later collects the result from the lobby
 * and books it. Handlers that read a record go through fightsOf(), so that a finished battle is
 * counted before it is shown.
 */
#include <algorithm>
#include <sstream>

#include "demo/Actions.h"
#include "demo/world/Catalogue.h"
#include "demo/world/Ninjas.h"
#include "demo/world/Offers.h"
#include "demo/world/Players.h"
#include "demo/world/Regions.h"
#include "demo/world/Shop.h"
#include "demo/world/Videos.h"
#include "protocol/AllProtocols.h"
#include "streaming/demo/DemoService.h"

// The arenas, the user's record in them, and what a battle asks of the web service.

namespace demo {

namespace {

using enum DiriziDara::demo::Referee::Result;
using DiriziDara::demo::Referee;

constexpr int kStake = 18, kVideoPrice = 20, kRanked = 46, kRewardSouls = 5;

int changeBy(Referee::Result result) {
  // A draw and an undecided battle change nothing.
  return result == kWon ? kStake : result == kLost ? -kStake : 0;
}

struct Fight {
  Referee::Result result;
  int opponent;
  int64_t time;
};

/// Of one arena.
struct Fights {
  std::vector<Fight> past;  // the latest last
  // highest starts from score, so score has to be declared first.
  int score = 1400, highest = score;
  int wins = 0, winsInARow = 0, longestRow = 0;

  explicit Fights(int game) {
    constexpr Referee::Result results[] = {kWon, kLost, kWon, kWon, kDrawn, kLost, kWon, kWon};
    const int fought = game == kFightingGame ? 8 : game == kNinjaGame ? 3 : 0;
    // For the fighting game, five wins, two losses and a draw lead from 1400 to 1454, the oldest
    // eight days ago and the latest one day ago. The ninja game takes the first three results and
    // ends at 1418. Other games start empty.
    for (int n = 0; n < fought; ++n)
      add({results[n], somePlayer(n + game).id, std::time(nullptr) - (fought - n) * kDay});
  }
  void add(const Fight& fight) {
    past.push_back(fight);
    score += changeBy(fight.result);
    highest = std::max(highest, score);
    wins += fight.result == kWon;
    // A draw ends the row just as a defeat does.
    winsInARow = fight.result == kWon ? winsInARow + 1 : 0;
    longestRow = std::max(longestRow, winsInARow);
  }
};

struct Arenas {
  std::map<int, Fights> fights;  // by game
  int latestGame = kFightingGame;
  std::optional<Fight> underWay;  // of that game
  int rewardedNinja = 0;          // if it is won

  // The second game is the constructor's argument, used only when the record is first made.
  // References to a record stay valid as the map grows.
  Fights& of(int game) { return fights.try_emplace(game, game).first->second; }
};

/// With the battle that has ended since the service last looked.
const Fights& fightsOf(int game, State& state) {
  auto& arenas = state.part<Arenas>();
  const Referee::Result result = state.lobby ? state.lobby->takeBattleResult() : kUndecided;
  // A result without a battle under way is dropped.
  if (result != kUndecided && arenas.underWay) {
    arenas.underWay->result = result;
    if (result == kWon && arenas.rewardedNinja > 0)
      state.part<NinjaHoldings>().souls[arenas.rewardedNinja] += kRewardSouls;
    // Booked for the game it was fought in, which need not be the one asked for. The exchange
    // empties underWay, so a battle counts once.
    arenas.of(arenas.latestGame).add(*std::exchange(arenas.underWay, std::nullopt));
  }
  return arenas.of(game);
}

int scoreOfRank(int rank) {
  // Rank 1 has 2277 and rank 46 has 1242.
  return 2300 - 23 * rank;
}

ptc::gameentity arenaOf(int id, const State& state) {
  // The id has to be one of the catalogue's; showRecord() checks the client's before it comes
  // here.
  const Game& game = *findGame(id);
  ptc::gameentity arena;
  arena.set_game_id(id);
  arena.set_fight_game_id(100 + id);
  arena.set_game_name(game.name);
  arena.set_short_game_name(game.name);
  arena.set_fight_pic(state.picture(std::string("stills/") + game.picture));
  // Of the games that listArenas() shows, 21 and 23 get 3, and 22 gets 2.
  arena.set_fight_status(id == kFightingGame || id == kNinjaGame ? 1 : id % 2 ? 3 : 2);
  arena.set_room_type(id == kNinjaGame);
  arena.set_reddot(id == kNinjaGame);
  arena.set_expired(state.isExpired(id));
  arena.set_action(3);
  return arena;
}

void listArenas(const Query&, State& state, ptc::GetArenaList::response& reply) {
  ptc::GetArenaList::response::FightEntity hall;
  for (const int game : {kFightingGame, kNinjaGame, 21, 23, 22}) hall.get_game_list().push_back(arenaOf(game, state));
  for (const int game : {kFightingGame, kNinjaGame}) {
    auto& banner = hall.get_activity().emplace_back();
    banner.set_image(state.picture("arena/banner-" + std::to_string(game)));
    banner.set_type(44);
    banner.set_param(arenaOf(game, state).to_json(ptc::Unset::LeaveOut));
  }
  reply.set_fight_hall(hall);
}

void showRecord(const Query& query, State& state, ptc::GetArenaInfo::response& reply) {
  using Info = ptc::GetArenaInfo::response::ArenaInfo;
  const Game* game = findGame(query.number("game_id"));
  if (!game) return refuse(reply, 1, "竞技场不存在");
  const Fights& fights = fightsOf(game->id, state);
  Info::MyArenaInfo own;
  own.set_score(fights.score);
  // Inverts scoreOfRank(): 1454 gives (2300 - 1454) / 23 = 36, rounded down.
  own.set_rank_str(std::to_string((scoreOfRank(0) - fights.score) / 23));
  own.set_fight_count(static_cast<int>(fights.past.size()));
  own.set_win_count(fights.wins);
  own.set_highest_score(fights.highest);
  own.set_longest_co_win_num(fights.longestRow);
  own.set_rule_url(state.url + "/news");
  own.set_game_info(arenaOf(game->id, state));
  own.get_chargepoints() = offers(*game);

  Info::activityAction banner;
  // Every game but the ninja game shows the fighting game's banner.
  banner.set_image(state.picture("arena/hall-" + std::to_string(game->id == kNinjaGame ? kNinjaGame : kFightingGame)));
  banner.set_type(45);
  banner.set_param("{\"game_id\":" + std::to_string(game->id) + "}");

  Info info;
  info.set_myrecord(own);
  info.set_action(banner);
  info.set_setting(ninjaTeams(state));
  info.set_reddot_ninja(canUpgradeAnyNinja(state));
  info.set_reddot_market(1);
  reply.set_fight_game_record(info);
}

void listRanks(const Query& query, State& state, ptc::GetArenaRankList::response& reply) {
  ptc::GetArenaRankList::response::ArenaRankData ranks;
  // Pages count from 1: with 20 rows, page 3 starts at rank 41 and ends at 46, the last one. Later
  // pages are empty.
  const int rows = query.number("rows"), first = (query.number("page") - 1) * rows + 1;
  for (int rank = first; rank < first + rows && rank <= kRanked; ++rank) {
    const Player& player = somePlayer(rank + query.number("game_id"));
    auto& row = ranks.get_fight_game_rank_data().emplace_back();
    describePlayer(player, state.url, row);
    row.set_account_id(player.id);
    row.set_score(scoreOfRank(rank));
    row.set_star_num(query.number("game_id") == kNinjaGame ? 60 - rank : 0);
  }
  reply.set_ranklist(ranks);
}

int scoreOf(int opponent) {
  // Between 1350 and 1559, and fixed by the id, so that the history and the battle show the same
  // score for a player. Id 47 has 7 * 11 more than 1350: 1427.
  return 1350 + opponent % 20 * 11;
}

void listFights(const Query& query, State& state, ptc::GetArenaHistory::response& reply) {
  const Fights& fights = fightsOf(query.number("game_id"), state);
  int score = fights.score;
  for (auto fight = fights.past.rbegin(); fight != fights.past.rend(); ++fight) {
    const Player opponent = anyPlayer(fight->opponent);
    auto& row = reply.get_fight_game_detail().emplace_back();
    row.set_result(fight->result);
    // Goes back in time from the present score, so each row tells the score before its fight: at
    // 1454 after a win, the latest row says 1436.
    row.set_my_score(score -= changeBy(fight->result));
    row.set_changed_score(changeBy(fight->result));
    row.set_op_aid(opponent.id);
    row.set_op_nickname(opponent.nickname);
    row.set_op_avatar(opponent.avatar(state.url));
    row.set_op_account_title_image(opponent.titleImage(state.url));
    row.set_op_vip_level(opponent.vip);
    row.set_op_svip_level(opponent.svip);
    row.set_op_score(scoreOf(opponent.id));
    row.set_timestamp(fight->time);
  }
}

// --- A battle

std::string tellLayout(const Query&, State&) {
  return R"({"ret":0,"msg":"","pos":{"countdown":[960,820],"players":[
      {"portrait":[820,990],"name":[765,1010],"score":[765,965]},
      {"portrait":[1100,990],"name":[1155,1010],"score":[1155,965]}]}})";
}

/// The lobby's referee knows the score, and so the result.
void prepareBattle(int game, int opponent, State& state) {
  // Comes first, as it books an earlier battle that underWay would otherwise lose below.
  const Fights& fights = fightsOf(game, state);
  auto& arenas = state.part<Arenas>();
  arenas.latestGame = game;
  arenas.underWay = {kUndecided, opponent, std::time(nullptr)};
  // Or a ninja of an earlier battle would be rewarded for this one.
  arenas.rewardedNinja = 0;
  ptc::NLSType10 report;
  report.set_fight_id(static_cast<int>(fights.past.size()) + 1);
  report.set_save_video_chargepoint(offerOf(0, "保存录像", kVideoPrice));
  ptc::NLSType10::card_reward rewards;
  if (game == kNinjaGame) {
    const auto lead = ninjaTeams(state).get_last_team().get_lead();
    arenas.rewardedNinja = lead.get_ninja_id();
    rewards.set_desc("奖励已放入「我的忍者」");
    auto& souls = rewards.get_item().emplace_back();
    souls.from_json(R"({"type":1,"star":0,"name":"忍魂"})");
    souls.set_chip(kRewardSouls);
    souls.set_pic(lead.get_skin().get_pic());
  }
  if (!state.lobby) return;
  // The function outlives this call, so it has copies of its own. From 1454, a win is reported as
  // 1472 with a change of 18, the same that Fights::add() books.
  state.lobby->describeBattles([report, rewards, before = fights.score](Referee::Result result) mutable {
    if (result == kWon) report.set_card_reward(rewards);
    report.set_result(result);
    report.set_changed_score(changeBy(result));
    report.set_score(before + changeBy(result));
    return report.to_json(ptc::Unset::LeaveOut);
  });
}

void showFighters(const Query& query, State& state, ptc::GetUserBattleInfo::response& reply) {
  const int game = query.number("game_id");
  const Fights& fights = fightsOf(game, state);
  std::istringstream ids(query.text("account_ids"));
  // The ids are separated by commas. Each that is not the user's prepares a battle, so the last of
  // them is the opponent that counts.
  for (std::string id; std::getline(ids, id, ',');) {
    const int account = std::atoi(id.c_str());
    const bool own = account == state.accountId;
    auto& fighter = reply.get_fight_info().emplace_back();
    fighter.set_account_id(account);
    fighter.set_score(own ? fights.score : scoreOf(account));
    fighter.set_fight_count(own ? static_cast<int>(fights.past.size()) : 31);
    if (!own) prepareBattle(game, account, state);
    // The opponent mirrors the user's team.
    ptc::UserBattleInfo::BattleTeam team;
    // 1 is what arenaOf() sets for the ninja game. JSON carries the team over into the reply's own
    // type.
    if (query.number("room_type") == 1) team.from_json(ninjaTeams(state).get_last_team().to_json());
    fighter.set_team_info(team);
  }
}

void saveVideo(const Query& query, State& state, ptc::ReportSaveBattleVideo::response& reply) {
  // Takes the price first, so without enough balance no video is kept.
  if (!takePrice(state, "保存录像", "竞技场", kVideoPrice)) return refuse(reply, -108, "余额不足");
  keepBattleVideo(state.part<Arenas>().latestGame, query.text("video_name"), state);
  reply.set_msg("录像已保存");
}

}  // namespace

void addArenaActions(Actions& actions) {
  actions.add("Fight/fight_hall", replying(listArenas));
  actions.add("Fight/fight_game_record", replying(showRecord));
  actions.add("Fight/fight_game_rank", replying(listRanks));
  actions.add("Fight/fight_game_detail", replying(listFights));
  // Without replying(), as this handler returns its JSON ready made.
  actions.add("Fight/fight_game_screen_pos", tellLayout);
  actions.add("Fight/get_users_fight_info", replying(showFighters));
  actions.add("Fight/save_battle_video", replying(saveVideo));
}

}  // namespace demo
