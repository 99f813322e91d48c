/*
 * Reads a task's state, progress and rewards from the strings that the server sends. Nothing is
 * stored here, so a row and its list get the same answer about the same task.
 */
#include "tasks/list/TaskRules.h"

#include <cstdlib>

#include "core/text/NorvaLanguage.h"

// The reward date outranks the completion date; an empty one and "0" both mean that there is none.
TaskState stateOf(const Task& task) {
  const auto isSet = [](const std::string& date) { return !date.empty() && date != "0"; };
  if (isSet(task.get_get_reward_date())) return TaskState::rewarded;
  return isSet(task.get_complete_date()) ? TaskState::complete : TaskState::open;
}

static std::string shortNumber(const std::string& decimal) {
  const long long number = std::atoll(decimal.c_str());
  if (number < 1000) return std::to_string(number);
  if (number >= 1'000'000) return std::to_string(number / 1000) + "K";
  // Rounds down, so progress never looks further than it is: 1534 gives 1.534K, 15349 gives 15.34K
  // and 153499 gives 153.4K.
  const int step = number < 10'000 ? 1 : number < 100'000 ? 10 : 100;  // four digits
  return sf("%gK", (number - number % step) / 1000.0);
}

std::string progressText(const Task& task) {
  if (task.get_accumulate_value().empty() || task.get_accumulate_goal().empty()) return "";
  return shortNumber(task.get_accumulate_value()) + "/" + shortNumber(task.get_accumulate_goal());
}

std::vector<TaskReward> rewardsOf(const Task& task) {
  const auto amount = [](const std::string& text) { return std::atoll(text.c_str()) > 0 ? " x " + text : ""; };
  // Without an id above 0 and a name the text is empty, and erase_if below drops the reward. The
  // order of the others is the one on the row.
  const auto named = [](int id, const std::string& gap, const std::string& name) {
    return id > 0 && !name.empty() ? gap + name : "";
  };
  std::vector<TaskReward> rewards = {
      {"norva_kcoin.png", amount(task.get_gain_gold())},
      {"norva_yuncoin.png", amount(task.get_gain_coin())},
      {"norva_exp.png", amount(task.get_gain_exp())},
      {"task_item_accounttitle_icon.png", named(task.get_gain_title_id(), " ", task.get_gain_title_title())},
      {"task_item_ninjascroll_icon.png", named(task.get_gain_scroll_id(), " ", task.get_gain_scroll_title())},
      {"norva_chargepoint.png", task.get_gain_chargepoint_name()},
      {"task_item_user_title_icon.png", task.get_gain_title()},
      {"task_item_coupon_cion.png", named(task.get_gain_coupon_id(), "", task.get_gain_coupon_title())}};
  std::erase_if(rewards, [](const TaskReward& reward) { return reward.text.empty(); });
  return rewards;
}
