/*
 * Handles the daily sign-in, the paid repair of a broken streak, and the wallet that announces
 * both. The three share SignIns, which holds the days of the streak, the days missed and whether
 * today is done. signIn and renew call pushUser last, when coins and experience have their new
 * values.
 */
#include "demo/Actions.h"
#include "demo/world/Account.h"
#include "demo/world/Shop.h"
#include "demo/world/SignIn.h"
#include "protocol/WebProtocol4.h"

namespace demo {

namespace {

constexpr int kRenewalGold = 30, kDailyCoins = 50, kDailyExperience = 10, kRenewalExperience = 20;

void showWallet(const Query&, State& state, ptc::my_wallet::response& reply) {
  const SignIns& signIns = state.part<SignIns>();
  ptc::my_wallet::response::my_wallet_info wallet;
  wallet.set_coin(state.coin);
  wallet.set_is_sign_today(signIns.today);
  wallet.set_continuously_day(signIns.days);
  wallet.set_last_continuously_day(signIns.days);
  wallet.set_is_continue(signIns.missed > 0);
  wallet.set_interrupt_day(signIns.missed);
  wallet.set_renew_gold(kRenewalGold);
  // Tells what renew would pay: two missed days give 100 coins. Both use the same constants, so
  // the announcement and the payment agree.
  wallet.set_gift_coin(kDailyCoins * signIns.missed);
  wallet.set_gift_exp(kRenewalExperience);
  reply.set_my_wallet_info(wallet);
}

void signIn(const Query&, State& state, ptc::sign_in::response& reply) {
  SignIns& signIns = state.part<SignIns>();
  if (signIns.today) return refuse(reply, 1, "今天已经签过到了");
  // Missed days start the streak again at 1, while 4 days with none missed become 5. Fields not
  // named here return to their defaults, so the old missed is not carried over.
  signIns = {.days = signIns.missed > 0 ? 1 : signIns.days + 1, .today = true};
  state.coin += kDailyCoins;
  state.exp += kDailyExperience;
  ptc::sign_in::response::record record;
  record.set_add_exp(kDailyExperience);
  if (state.accountId == kReturningAccount) {
    auto& coupons = state.part<Purse>().coupons;
    coupons.push_back({510, Coupon::kForGame, "《银杏小镇》畅玩券", "兑换 1 天游戏时间", {20}});
    ptc::GainCoupon gained;
    gained.set_title("欢迎回来");
    gained.set_desc("送你一张卡券");
    gained.get_coupon() = {cardOf(coupons.back(), state)};
    record.set_gain_coupon(gained);
  }
  reply.set_record(record);
  reply.set_msg("签到成功，获得 " + std::to_string(kDailyCoins) + " 云币");
  pushUser(state);
}

void renew(const Query&, State& state, ptc::renew_signin::response& reply) {
  SignIns& signIns = state.part<SignIns>();
  // The price is taken before anything is granted, so a refusal leaves streak, coins and
  // experience as they were.
  if (!takePrice(state, "补签", "签到", kRenewalGold)) return refuse(reply, -108, "余额不足");
  state.coin += kDailyCoins * signIns.missed;
  state.exp += kRenewalExperience;
  // Missed days now count as signed: 4 and 2 give 6. The coins have to be worked out before this
  // line, because it resets missed.
  signIns = {.days = signIns.days + signIns.missed};
  ptc::renew_signin::response::record record;
  record.set_add_exp(kRenewalExperience);
  reply.set_record(record);
  reply.set_msg("补签成功");
  pushUser(state);
}

}  // namespace

void addSignInActions(Actions& actions) {
  actions.add("Signin/my_wallet", replying(showWallet));
  actions.add("Checkin/checkin", replying(signIn));
  actions.add("Checkin/renew_signin", replying(renew));
}

}  // namespace demo
