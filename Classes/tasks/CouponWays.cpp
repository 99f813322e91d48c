/*
 * Takes a coupon to the place where it can be spent, and carries out an exchange. followCoupon
 * checks status, then kind, then the number of games, and either opens a screen, shows a toast or
 * runs one of the caller's two functions. It doesn't exchange anything itself: the caller's
 * function does that through exchangeCoupon, which sends the request and tells of the result by an
 * event.
 */
#include "tasks/CouponWays.h"

#include "Android/Toast.h"
#include "core/Utils.h"
#include "core/entries/Catalog.h"
#include "core/entries/Pay.h"
#include "core/entries/Saves.h"
#include "core/events/Pay.h"
#include "core/text/NorvaLanguage.h"
#include "ui/Spending.h"
#include "ui/WhenShown.h"

// Fetches the mods of a coupon that names no game. One mod opens its own page, several open a list
// to choose from, and an empty reply opens nothing. The coupon is copied into the closures, so
// they don't depend on the caller's object.
static void getModList(Node* owner, const ptc::CardTickEntity& coupon) {
  ptc::GetModListByCoupon request;
  request.set_coupon_id(coupon.get_id());
  askServer(owner, request, [owner, coupon](const ptc::GetModListByCoupon::response& reply) {
    whenShown(owner, "coupon", [coupon, mods = reply.get_result()] {
      if (mods.size() == 1) screens::openSaveMarketAt(mods[0].get_game_id(), mods[0].get_chargepoint_id());
      if (mods.size() > 1) screens::openCouponGames(coupon, mods);
    });
  });
}

void followCoupon(Node* owner, const ptc::CardTickEntity& coupon, const std::function<void()>& exchange,
                  const std::function<void()>& explain) {
  if (coupon.get_status() >= 1) return PopToast(tr("card_disenable_toast_tips"));
  if (const int status = coupon.get_coupon_status(); coupon.has_coupon_status() && status != 0)
    return PopToast(tr(status == 1 ? "card_used_tips" : "card_exceed_tips"));
  const int kind = coupon.get_sub_type();
  // The check by range works because the kinds run from 1 to 6 without a gap; a kind of 0 or 7
  // gets the toast.
  if (kind < COUPON_FOR_GOODS || kind > COUPON_OFF_ANYTHING) return PopToast(tr("homepage_not_implement"));
  const std::vector<int>& games = coupon.get_games();
  if (games.size() > 1) {
    screens::openCouponGames(coupon, {});
  } else if (games.size() == 1) {
    if (kind == COUPON_FOR_GAME) exchange();
    if (kind == COUPON_OFF_GAME) screens::openGamePage(games.front());
  } else {
    if (kind == COUPON_FOR_GOODS) exchange();
    // Without membership screens the caller's explanation stands in for them.
    if (kind == COUPON_OFF_MEMBERSHIP) hasMembershipScreens() ? screens::openBuyVip() : explain();
    if (kind == COUPON_FOR_MOD) getModList(owner, coupon);
    if (kind == COUPON_OFF_ANYTHING) explain();
  }
}

void exchangeCoupon(const ptc::UseCouponExchangetGame& request, std::function<void()> onExchanged) {
  // While this is false the call ends here: nothing is sent and onExchanged doesn't run.
  if (!spending::hasPaused()) return;
  const auto exchanged = [onExchanged](const ptc::UseCouponExchangetGame::response&) {
    screens::forgetMyGames();
    emit(events::exchange_success_action);
    onExchanged();
  };
  const auto refused = [](const ServerFailure& failure) {
    // Code 0 also sends the event, but onExchanged runs only after a real reply.
    if (failure.code == 0) emit(events::exchange_success_action);
  };
  spend(nullptr, request, exchanged, refused);
}
