#pragma once

// What others ask of purchases and recharging. A null parent is the screen on show.

#include "core/Purchase.h"
#include "core/Screens.h"
#include "protocol/WebProtocol2.h"

class Dialog;
class GameSceneParam;

using ChargePoints = std::vector<ptc::chargepoint_entity>;

/// Where money is paid when the balance is short.
enum class PayPlace {
  orderPage,  ///< on a screen of its own
  inGame,     ///< in a dialog with a QR picture, while the game goes on
};

namespace screens {

// --- Buying with the balance

/// Buys behind a waiting dialog and tells the user how it went. `onDone` (may be empty) hears every answer of the
/// service first; it isn't called when none came.
inline Entry<void(const ptc::chargepoint_entity& item, Node* parent, Currency currency,
                  std::function<void(const Purchase&)> onDone)>
    BuyChargePointUtils("BuyChargePointUtils");
/// Asks the user, then buys it with gold for the friend.
inline Entry<void(const ptc::chargepoint_entity& item, const ptc::userinfo& receiver)> GiftChargepoint(
    "GiftChargepoint");

// --- The balance is too low

/// Offers to pay with money, or to recharge: whichever this edition can.
inline Entry<void(const ptc::chargepoint_entity& item)> BlanceLess("BlanceLess");
/// The same while a game runs.
inline Entry<void(const ptc::chargepoint_entity& item)> GameBuyKCoinDialog("GameBuyKCoinDialog");
/// `GameNoEnoughMoneyDialog`. With `useBalance` the gold that is there lowers the price.
inline Entry<void(PayPlace place, const ptc::chargepoint_entity& item, Node* parent, bool useBalance)>
    showNoEnoughMoney("showNoEnoughMoney");
/// The plain `RechargeScene`; that is all that `BlanceLessToRechargeBuy` does, too.
inline Entry<void()> openRecharge("openRecharge");
/// `RechargeScene` set to buy this; the plain one in editions that can only recharge gold.
inline Entry<void(const ptc::chargepoint_entity& item)> openRechargeFor("openRechargeFor");

// --- Play time

/// `BuyGameScene`. Its last tab is the Fluxer mode's when the game has that.
inline Entry<void(const ptc::get_gameinfo::response::game& game, bool onLastTab)> openBuyGame("openBuyGame");
/// `BuyGameDialog`: only the choice, the caller buys.
inline Entry<void(Node* parent, const ChargePoints& offers,
                  std::function<void(const ptc::chargepoint_entity&, Currency)> onChoice, bool giftAllowed,
                  bool fluxerTitle)>
    showBuyGame("showBuyGame");
/// The choice and the purchase, in a game or on the way into one.
inline Entry<void(const ChargePoints& offers, bool isVipGame, bool giftAllowed, bool fluxerTitle)> GameBuyDialog(
    "GameBuyDialog");
/// `BuyGameToFriendDialog` on the screen on show; the choice goes to `GiftChargepoint`.
inline Entry<void(const ChargePoints& offers, const ptc::userinfo& receiver)> showGiftGameTime("showGiftGameTime");

// --- Memberships

/// `BuyVipScene`
inline Entry<void()> openBuyVip("openBuyVip");
/// `BuyVipDialog`
inline Entry<void(bool svipFirst)> showBuyVip("showBuyVip");
/// `BuyVipDialog` for a gift, on the screen on show; the choice goes to `GiftChargepoint`.
inline Entry<void(const ChargePoints& svip, const ChargePoints& vip, const ptc::userinfo& receiver)> showGiftVip(
    "showGiftVip");
/// `GameBuySVIPDialog`, the one for a running game.
inline Entry<void(bool svipOnly)> showGameBuySVIP("showGameBuySVIP");
/// `VipPrerogativeScene`; an id that no privilege has shows the first.
inline Entry<void(int privilege)> openVipPrerogatives("openVipPrerogatives");

// --- Coupons and records

/// `CardTickManagerScene`
inline Entry<void()> openCoupons("openCoupons");
/// `CouponGameListScene`. Without mods it asks the service for the coupon's games.
inline Entry<void(const ptc::CardTickEntity& coupon, const std::vector<ptc::ModEntityForCoupon>& mods)> openCouponGames(
    "openCouponGames");
/// `DiscountCouponDialog`, which buys by itself and then closes `caller` (may be null).
inline Entry<void(Node* parent, const ptc::chargepoint_entity& item, Dialog* caller)> showCouponChoice(
    "showCouponChoice");
/// `MyPointCardManagerScene`
inline Entry<void()> openPointCards("openPointCards");
/// `PayHistoryScene`
inline Entry<void()> openPayHistory("openPayHistory");

// --- Around a session

/// Asks the service and keeps the answer in `Global::IsUseHevc`. From any thread; `done` always runs, on the main one.
inline Entry<void(const GameSceneParam& session, std::function<void()> done)> GetCanUseHevcFun("GetCanUseHevcFun");
/// Leaves the game scene, runs `done` (may be empty) and queues for another battle; or offers more play time.
inline Entry<void(const GameSceneParam& session, std::function<void()> done)> RematchBattle("RematchBattle");

}  // namespace screens
