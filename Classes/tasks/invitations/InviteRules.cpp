/*
 * Turns the server's figures about an invited player or an award into states, icons and words.
 * tasksOf is the base: hasCollectable and isAllCollected count states in its array, so the list,
 * the dialog and the click on a row agree on what is due.
 */
#include "tasks/invitations/InviteRules.h"

#include "core/text/Figures.h"
#include "core/text/NorvaLanguage.h"

std::array<InviteTask, 4> tasksOf(const ptc::InviteAccountInfo& account) {
  const auto task = [](int state, const char* open, const char* collectable) -> InviteTask {
    // Values other than collectable (1) and collected (2) count as open, 0 and 7 alike. Collected
    // tasks share one icon.
    if (state == InviteTask::collected) return {InviteTask::collected, "invite_finish_icon.png"};
    if (state == InviteTask::collectable) return {InviteTask::collectable, collectable};
    return {InviteTask::open, open};
  };
  return {task(account.get_bind_mobile(), "invite_bind_phone_normal.png", "invite_bind_phone_finish.png"),
          task(account.get_level(), "invite_level_normal.png", "invite_level_finial.png"),
          task(account.get_vip(), "invite_buy_svip_normal.png", "invite_buy_svip_finial.png"),
          task(account.get_buy_game(), "invite_recharge_gold_normal.png", "invite_recharge_gold_finish.png")};
}

bool hasCollectable(const ptc::InviteAccountInfo& account) {
  return std::ranges::count(tasksOf(account), InviteTask::collectable, &InviteTask::state) > 0;
}

bool isAllCollected(const ptc::InviteAccountInfo& account) {
  return std::ranges::count(tasksOf(account), InviteTask::collected, &InviteTask::state) == 4;
}

AwardLook lookOf(const PointAward& award) {
  constexpr int day = 24 * 3600;
  // The first kind above 0 wins: membership time, then exp, else coins, even if those are 0. Only
  // exactly 2678400 and 604800 seconds read as a month and a week.
  if (const int seconds = award.get_svip(); seconds > 0)
    return {"svip_icon.png", tr(seconds == 31 * day  ? "invite_award_month_lab"
                                : seconds == 7 * day ? "invite_award_week_lab"
                                                     : "invite_award_day_lab")};
  if (award.get_exp() > 0) return {"norva_exp.png", sf("x%d", award.get_exp())};
  return {"norva_yuncoin.png", sf("x%d", countOf(award.get_coin()))};
}
