#include "pay/coupons/CouponUse.h"

#include "Android/Toast.h"
#include "core/Global.h"
#include "core/entries/Catalog.h"
#include "core/entries/Pay.h"
#include "core/entries/Saves.h"
#include "core/entries/Social.h"
#include "core/events/Pay.h"
#include "core/screen/AdChecks.h"
#include "core/text/NorvaLanguage.h"
#include "protocol/WebProtocol7.h"
#include "ui/ServerRequest.h"
#include "ui/dialog/DialogMessage.h"

namespace {

constexpr int oneself = -1;

void ExchangeByCardTick(Node* owner, const ptc::CardTickEntity& coupon, int receiver) {
  ptc::UseCouponExchangetGame request;
  request.set_user_coupon_id(coupon.get_user_coupon_id());
  request.set_to_account_id(receiver);
  if (!coupon.get_games().empty() && coupon.get_games().front() > 0) request.set_game_id(coupon.get_games().front());
  askServer(owner, {Global::WEB_M_COUPON, Global::WEB_A_USE_COUPON_EXCHANGE}, request, [receiver](const auto&) {
    PopToast(tr(receiver > 0 ? "exchanget_success_tips" : "exchanget_gift_success_tips"));
    screens::forgetMyGames();
    emit(events::exchange_success_action);
  });
}

void giveAway(Node* owner, const ptc::CardTickEntity& coupon) {
  screens::pickFriend([=, alive = owner->aliveFlag()](const ptc::userinfo& receiver, Dialog* picker) {
    if (!*alive) return picker->dismiss();
    const auto give = [=, picker = RefPtr<Dialog>(picker), id = receiver.get_id()] {
      picker->dismiss();
      ExchangeByCardTick(owner, coupon, id);
    };
    askUser(aboveAll(owner), sf(tr("coupin_gift_confirm"), receiver.get_nickname(), coupon.get_title()),
            {{tr("common_cancel")}, {tr("common_sure"), give}});
  });
}

void ShowExchangeDialog(Node* owner, const ptc::CardTickEntity& coupon) {
  const auto use = [=] {
    ExchangeByCardTick(owner, coupon, oneself);
    if (coupon.get_sub_type() == COUPON_FOR_GAME) CheckSpotAd("use_coupon");
  };
  const std::string question = sf(tr("use_card_dialog_tips"), coupon.get_title());
  if (coupon.get_support_give() == 1)
    askUser(aboveAll(owner), question,
            {{tr("coupon_gift"), [=] { giveAway(owner, coupon); }}, {tr("use_lab_myself"), use, true}});
  else
    askUser(aboveAll(owner), question, {{tr("common_cancel")}, {tr("use_lab"), use, true}});
}

void getModList(Node* owner, const ptc::CardTickEntity& coupon) {
  ptc::GetModListByCoupon request;
  request.set_coupon_id(coupon.get_id());
  askServer(owner, {Global::WEB_M_COUPON, "get_modlist_by_coupon"}, request,
            [coupon](const ptc::GetModListByCoupon::response& reply) {
              const auto& mods = reply.get_result();
              if (mods.size() == 1) screens::openSaveMarketAt(mods[0].get_game_id(), mods[0].get_chargepoint_id());
              if (mods.size() > 1) screens::openCouponGames(coupon, mods);
            });
}

}  // namespace

void useCoupon(Node* owner, const ptc::CardTickEntity& coupon) {
  if (coupon.get_status() >= 1) return PopToast(tr("card_disenable_toast_tips"));
  if (const int status = coupon.get_coupon_status())
    return PopToast(tr(status == 1 ? "card_used_tips" : "card_exceed_tips"));
  const int kind = coupon.get_sub_type();
  const std::vector<int>& games = coupon.get_games();
  if (games.size() > 1) {
    screens::openCouponGames(coupon, {});
  } else if (games.size() == 1) {
    if (kind == COUPON_FOR_GAME) ShowExchangeDialog(owner, coupon);
    if (kind == COUPON_OFF_GAME) screens::openGamePage(games.front());
  } else {
    if (kind == COUPON_FOR_GOODS) ShowExchangeDialog(owner, coupon);
    if (kind == COUPON_OFF_MEMBERSHIP) screens::openBuyVip();
    if (kind == COUPON_FOR_MOD) getModList(owner, coupon);
    if (kind == COUPON_OFF_ANYTHING) tellUser(aboveAll(owner), tr("coupon_use_tips1"));
  }
}
