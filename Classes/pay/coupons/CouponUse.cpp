/*
 * Turns a click on a coupon into a question and then into an exchange. followCoupon gets two
 * callbacks, one that opens the question and one that only shows a hint. From the question the
 * coupon is used by its owner or given to a friend, and both ways end in ExchangeByCardTick.
 */
#include "pay/coupons/CouponUse.h"

#include "Android/Toast.h"
#include "core/entries/Social.h"
#include "core/screen/AdChecks.h"
#include "core/text/NorvaLanguage.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/player/PlayerMarks.h"

namespace {

constexpr int oneself = -1;

void ExchangeByCardTick(const ptc::CardTickEntity& coupon, int receiver) {
  ptc::UseCouponExchangetGame request;
  request.set_user_coupon_id(coupon.get_user_coupon_id());
  request.set_to_account_id(receiver);
  // Only the first game of the coupon is sent, and only if its id is positive; otherwise the
  // request names no game.
  if (!coupon.get_games().empty() && coupon.get_games().front() > 0) request.set_game_id(coupon.get_games().front());
  exchangeCoupon(request,
                 [receiver] { PopToast(tr(receiver > 0 ? "exchanget_success_tips" : "exchanget_gift_success_tips")); });
}

void giveAway(Node* owner, const ptc::CardTickEntity& coupon) {
  screens::pickFriend([=, alive = owner->aliveFlag()](const ptc::userinfo& receiver, Dialog* picker) {
    // The owner may have gone while the friend was being picked; then nothing is asked and only
    // the picker closes.
    if (!*alive) return picker->dismiss();
    // The reference keeps the picker alive until the question is answered, as it is dismissed only
    // after a yes.
    const auto give = [=, picker = RefPtr<Dialog>(picker), id = receiver.get_id()] {
      picker->dismiss();
      ExchangeByCardTick(coupon, id);
    };
    askUser(aboveAll(owner), sf(tr("coupin_gift_confirm"), shownName(receiver.get_nickname()), coupon.get_title()),
            {{tr("common_cancel")}, {tr("common_sure"), give}});
  });
}

void ShowExchangeDialog(Node* owner, const ptc::CardTickEntity& coupon) {
  const auto use = [=] {
    ExchangeByCardTick(coupon, oneself);
    if (coupon.get_sub_type() == COUPON_FOR_GAME) CheckSpotAd("use_coupon");
  };
  const std::string question = sf(tr("use_card_dialog_tips"), coupon.get_title());
  if (coupon.get_support_give() == 1)
    askUser(aboveAll(owner), question,
            {{tr("coupon_gift"), [=] { giveAway(owner, coupon); }}, {tr("use_lab_myself"), use, true}});
  else
    askUser(aboveAll(owner), question, {{tr("common_cancel")}, {tr("use_lab"), use, true}});
}

}  // namespace

void useCoupon(Node* owner, const ptc::CardTickEntity& coupon) {
  // Both callbacks refer to this function's parameters and so may only be called before it
  // returns.
  followCoupon(
      owner, coupon, [&] { ShowExchangeDialog(owner, coupon); },
      [&] { tellUser(aboveAll(owner), tr("coupon_use_tips1")); });
}
