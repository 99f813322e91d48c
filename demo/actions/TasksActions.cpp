/*
 * Answers the requests about tasks, achievements, invitations and video adverts, and pays out what
 * they earn. Tasks come from a constant table whose claimed ids are kept in State, and invitations
 * are a part of State whose steps move from due to collected and yield points for prizes. Coins
 * and gold earned here are paid through give, which also pushes the user's new state. The list
 * handlers send out ids that the matching claim handlers read back, so both sides have to number
 * their entries alike.
 */
#include <set>

#include "demo/Actions.h"
#include "demo/world/Catalogue.h"
#include "demo/world/Players.h"
#include "demo/world/Shop.h"
#include "demo/world/Tasks.h"

namespace demo {

namespace {

// Both balances change before pushUser runs, so a reward of coins and gold needs one push only.
void give(State& state, int coin, int gold = 0) {
  state.coin += coin;
  state.gold += gold;
  pushUser(state);
}

// --- Tasks

enum TaskKind { kGrowth = 1, kDaily, kPromotion };
struct Task {
  int id;
  TaskKind kind;
  const char *name, *goal;
  // A task counts as complete when done equals needed exactly, so done must be capped at needed: a
  // row with 31 of 30 would never be claimable. At the start, tasks 1 and 4 are complete.
  int done, needed, coin, gold;
  const char* action = "";
};
constexpr Task kTasks[] = {{1, kDaily, "每日登录", "打开 Norva", 1, 1, 20, 0},
                           {2, kDaily, "玩一会儿", "今天游戏满 30 分钟", 12, 30, 50, 0},
                           {3, kDaily, "呼朋唤友", "邀请一位好友", 0, 1, 100, 0, "48"},
                           {4, kGrowth, "初来乍到", "玩过 3 款游戏", 3, 3, 200, 10},
                           {5, kGrowth, "收藏家", "获得 12000 成就积分", 4840, 12000, 500, 50, "63"}};
// A type of its own lets state.part tell this set of task ids from any other set of numbers.
struct Claimed : std::set<int> {};

bool isWaiting(const Task& task, const State& state) {
  return task.done == task.needed && !state.part<Claimed>().contains(task.id);
}

void listTasks(const Query&, State& state, ptc::tasklist::response& reply) {
  for (const Task& task : kTasks) {
    auto& record = reply.get_task_list().emplace_back();
    record.set_id(std::to_string(task.id));
    record.set_task_type(std::to_string(task.kind));
    record.set_task_name(task.name);
    record.set_task_goal(task.goal);
    record.set_action_page(task.action);
    record.set_gain_coin(std::to_string(task.coin));
    record.set_gain_gold(std::to_string(task.gold));
    record.set_accumulate_value(std::to_string(task.done));
    record.set_accumulate_goal(std::to_string(task.needed));
    record.set_complete_date(task.done == task.needed ? "1" : "0");
    record.set_get_reward_date(state.part<Claimed>().contains(task.id) ? "1" : "0");
  }
}

void reward(const Query& query, State& state, ptc::taskreward::response& reply) {
  const auto task = std::ranges::find(kTasks, query.number("task_id"), &Task::id);
  // The test for an unknown id must come first, since isWaiting reads the task. A task already
  // claimed is refused by the same answer.
  if (task == std::end(kTasks) || !isWaiting(*task, state)) return refuse(reply, 1, "没有可领取的奖励");
  // Marks the task before paying, so a second request for it fails isWaiting. Task 4 pays 200
  // coins and 10 gold once.
  state.part<Claimed>().insert(task->id);
  give(state, task->coin, task->gold);
}

// --- Achievements

using Achievements = ptc::GetAchievementByType::response::Data;

void listAchievementTabs(const Query&, State&, ptc::GetAchievementTabs::response& reply) {
  // Only the first element names std::pair; it fixes the element type that the other braces are
  // converted to. The first strings are the types that showAchievements tests for.
  for (const auto& [type, title] : {std::pair{"personal_achievement", "个人成就"},
                                    {"week_ranking", "本周排行"},
                                    {"total_ranking", "总排行"},
                                    {"rule", "成就规则"}}) {
    reply.get_content().emplace_back().set_type(type);
    reply.get_content().back().set_title(title);
  }
}

void describeMedals(const State& state, Achievements& data) {
  constexpr const char* kTitles[] = {"青铜", "白银", "黄金", "白金", "钻石", "传奇"};
  // One entry more than there are levels: the closing 0 is read as the next score of level 6,
  // which has no level above it.
  constexpr int kScores[] = {0, 100, 300, 600, 1000, 2000, 0};
  for (int level = 0; level < 6; ++level) {
    auto& kind = data.get_achievement_level().emplace_back();
    kind.set_level(std::to_string(level + 1));
    kind.set_title(kTitles[level]);
    kind.set_score(kScores[level]);
    kind.set_next_score(kScores[level + 1]);
    kind.set_count(1);
    const Game& game = games()[level];
    // Inserting at the front lists the medals from level 6 down to 1, while the levels themselves
    // stay in rising order.
    auto& medal = *data.get_achievements().emplace(data.get_achievements().begin());
    medal.set_name(game.name);
    medal.set_level(kind.get_level());
    // Gives 40, 180, 420, 760, 1200 and 2240 for the six levels. They add up to 4840, the
    // accumulated score set below and the progress of task 5, so a change to one means changing
    // the others.
    medal.set_score(kScores[level] + 40 * (level + 1));
    medal.set_back_image(state.picture("tasks/badge-" + kind.get_level()));
    medal.set_fore_image(state.picture("tasks/medal-" + kind.get_level()));
  }
  data.set_accumulate_score(4840);
  data.set_week_accumulate_score(320);
}

void describeRanking(int best, const State& state, Achievements& data) {
  data.set_my_rank("128");
  // The size of the best score tells the two rankings apart: the caller passes 2400 for the week
  // and 56000 for the total. The user's own scores match those set in describeMedals.
  data.set_my_score(best > 10000 ? "4840" : "320");
  for (int place = 0; place < 10; ++place) {
    const Player& player = somePlayer(best + place);
    Achievements::UserAchievement::AccountInfo account;
    describePlayer(player, state.url, account);
    account.set_id(std::to_string(player.id));
    account.set_level(std::to_string(player.level));
    auto& entry = data.get_rank_list().emplace_back();
    entry.set_account_info(account);
    // Each place loses a seventeenth of the best score, rounded down: from 2400 the steps are 141,
    // so the tenth place has 1131.
    entry.set_sum_score(std::to_string(best - best / 17 * place));
    entry.set_level1(std::to_string(3 + place));
    entry.set_level3(std::to_string(12 - place));
    // The comparison becomes "1" for the first three places and "0" for the rest.
    entry.set_level6(std::to_string(place < 3));
  }
}

void showAchievements(const Query& query, State& state, ptc::GetAchievementByType::response& reply) {
  Achievements data;
  const std::string type = query.text("type");
  if (type == "personal_achievement") describeMedals(state, data);
  // Whatever ends in "ranking" but isn't the week's gets the total ranking. A type that matches
  // none of the tests leaves the data empty.
  if (type.ends_with("ranking")) describeRanking(type == "week_ranking" ? 2400 : 56000, state, data);
  if (type == "rule") {
    data.set_image(state.picture("tasks/rules"));
    data.set_type(22);
    data.set_param("{}");
  }
  reply.set_content(data);
}

// --- Invitations

struct Invitations {
  // The values 0, 1 and 2 go to the client as they are in showInvitations, so their order is part
  // of the reply's format.
  enum Step { kOpen, kDue, kCollected };
  /// Of each guest: phone, level, membership, purchase.
  std::vector<std::array<Step, 4>> guests = {{kCollected, kDue, kDue, kOpen},
                                             {kCollected, kOpen, kOpen, kOpen},
                                             {kCollected, kCollected, kCollected, kCollected}};
  int spent = 0;

  int count(Step step) const {
    int sum = 0;
    for (const auto& guest : guests) sum += std::ranges::count(guest, step);
    return sum;
  }
  // Worked out from the steps each time, so collecting needs no counter of its own. The guests
  // above have 6 collected steps, which make 60 points before anything is spent.
  int usable() const { return count(kCollected) * kPointsPerStep - spent; }
  static constexpr int kCoinsPerStep = 100, kPointsPerStep = 10;
};
struct Prize {
  const char* name;
  int points, coin, svipDays;
};
constexpr Prize kPrizes[] = {{"云币礼包", 30, 500, 0}, {"SVIP 日卡", 60, 0, 1}, {"SVIP 周卡", 300, 0, 7}};

ptc::InviteSelfInfo describeHost(State& state) {
  const Invitations& invitations = state.part<Invitations>();
  ptc::InviteSelfInfo own;
  own.set_invite_code("NV86K2");
  own.set_got_coin(invitations.count(Invitations::kCollected) * Invitations::kCoinsPerStep);
  own.set_not_have_coin(invitations.count(Invitations::kDue) * Invitations::kCoinsPerStep);
  // Adding spent back gives all points ever earned; exchanging a prize lowers only the usable
  // ones.
  own.set_got_point(invitations.usable() + invitations.spent);
  own.set_usable_point(invitations.usable());
  own.set_rule(state.serve("/invitations", "text/html; charset=utf-8",
                           "<title>奖励规则</title><p>好友每达成一项，你获得 100 云币和 10 积分。</p>"));
  own.set_invate_url(own.get_rule());
  own.set_share_title("一起来玩 Norva");
  own.set_share_content("好游戏，点开就玩");
  for (const Prize& prize : kPrizes) {
    auto& award = own.get_exchange().emplace_back();
    // Counts from 1 because the entry is already in the list; exchange subtracts 1 to index
    // kPrizes.
    award.set_id(static_cast<int>(own.get_exchange().size()));
    award.set_name(prize.name);
    award.set_point(prize.points);
    award.set_coin(prize.coin);
    award.set_svip(prize.svipDays * kDay);
    // With 60 usable points the first two prizes can be had and the one for 300 can't. exchange
    // applies the same limit again.
    award.set_usable(prize.points <= invitations.usable());
  }
  return own;
}

void showInvitations(const Query&, State& state, ptc::GetInviteInfo::response& reply) {
  const auto award = [](const char* step) {
    ptc::InviteAward record;
    record.set_desc(step);
    record.set_coin(Invitations::kCoinsPerStep);
    record.set_point(Invitations::kPointsPerStep);
    return record;
  };
  ptc::InviteReward awards;
  awards.set_bind_mobile(award("绑定手机"));
  awards.set_level(award("升到 5 级"));
  awards.set_vip(award("开通会员"));
  awards.set_buy_game(award("购买游戏"));
  ptc::GetInviteInfo::response::Result::InviteUserInfo guests;
  guests.set_reward(awards);
  for (const auto& steps : state.part<Invitations>().guests) {
    // The size is read before the guest is added, so it is the guest's index from 0. The array
    // must hold a player for each entry of Invitations::guests.
    const Player& player = players()[std::array{0, 7, 5}[guests.get_data().size()]];  // whom the steps fit
    auto& guest = guests.get_data().emplace_back();
    describePlayer(player, state.url, guest);
    // Now the guest is in the list, so ids start at 1, as collect expects.
    guest.set_id(static_cast<int>(guests.get_data().size()));
    guest.set_account_id(player.id);
    guest.set_bind_mobile(steps[0]);
    guest.set_level(steps[1]);
    guest.set_vip(steps[2]);
    guest.set_buy_game(steps[3]);
  }
  ptc::GetInviteInfo::response::Result result;
  result.set_account_info(describeHost(state));
  result.set_users_info(guests);
  reply.set_result(result);
}

void collect(const Query& query, State& state, ptc::GetInviteReward::response& reply) {
  auto& guests = state.part<Invitations>().guests;
  // An id of 0 gives -1, which becomes the largest size_t and fails the range test below, just
  // like an id that is too high.
  const size_t index = query.number("id") - 1;
  const int due = index < guests.size() ? std::ranges::count(guests[index], Invitations::kDue) : 0;
  if (due == 0) return refuse(reply, 1, "没有可领取的奖励");
  // The due steps are counted before this, since afterwards none are left. The first guest has
  // two, so 200 coins are paid and 20 points become usable.
  std::ranges::replace(guests[index], Invitations::kDue, Invitations::kCollected);
  give(state, due * Invitations::kCoinsPerStep);
}

void exchange(const Query& query, State& state, ptc::ExchangeInviteReward::response& reply) {
  Invitations& invitations = state.part<Invitations>();
  const size_t index = query.number("id") - 1;
  // The range test guards the table access after it. With 60 points, taking the prize for 30
  // leaves 30, and the one for 60 is then refused.
  if (index >= std::size(kPrizes) || kPrizes[index].points > invitations.usable()) return refuse(reply, 1, "积分不足");
  invitations.spent += kPrizes[index].points;
  if (kPrizes[index].svipDays > 0) extend(state.svipUntil, kPrizes[index].svipDays * kDay);
  // Runs for SVIP prizes too, though they carry 0 coins, because give also pushes the user after
  // the membership was extended.
  give(state, kPrizes[index].coin);
}

// --- Adverts

void offerVideo(const Query&, State& state, ptc::GetVideoAdDialogInfo::response& reply) {
  // This is a copy, so it has to be set back into the reply once it is filled.
  auto offer = reply.get_advert_data();
  offer.set_advert_img(state.picture("tasks/video"));
  offer.set_advert_text("每看完一个视频，获得 10 云币");
  reply.set_advert_data(offer);
}

void countWallCoins(const Query&, State&, ptc::GetCoinByYoumi::response& reply) {
  reply.set_coin(0);
}

void allowVideo(const Query&, State&, ptc::GetCanPlayVideoAd::response& reply) {
  reply.set_show_type(1);
}

void followVideo(const Query& query, State& state, ptc::GetVideoAdAward::response& reply) {
  constexpr int kWatched = 2;
  // Other statuses pay nothing and leave the reply untouched.
  if (query.number("status") != kWatched) return;
  give(state, 10);
  reply.set_msg("获得 10 云币");
}

}  // namespace

// Uses the same isWaiting as reward, so the counts drop as soon as a task is claimed. At the start
// both are 1, from tasks 1 and 4.
ptc::get_reddot_list::response::red_dot_list::type5 waitingRewards(const State& state) {
  const auto count = [&](TaskKind kind) -> int {
    return std::ranges::count_if(kTasks, [&](const Task& task) { return task.kind == kind && isWaiting(task, state); });
  };
  ptc::get_reddot_list::response::red_dot_list::type5 counts;
  counts.set_daily_task_unreward_count(count(kDaily));
  counts.set_grow_task_unreward_count(count(kGrowth));
  return counts;
}

void addTasksActions(Actions& actions) {
  actions.add("Task/get_task_list", replying(listTasks));
  actions.add("Task/get_task_reward", replying(reward));
  actions.add("achievement/get_achievement_tabs", replying(listAchievementTabs));
  actions.add("achievement/get_achievement_by_type", replying(showAchievements));
  actions.add("Yue/center", replying(showInvitations));
  actions.add("Yue/get_reward", replying(collect));
  actions.add("Yue/exchange", replying(exchange));
  actions.add("Video/get_encourage_video_info", replying(offerVideo));
  actions.add("video/encourage_video_rules", replying(allowVideo));
  actions.add("video/encourage_video_report", replying(followVideo));
  actions.add("outApp/get_coin_by_account", replying(countWallCoins));
  actions.acknowledge({"Task/view_task_list", "banner/advert_entrance_click"});
}

}  // namespace demo
