#pragma once

// What others ask of purchases and recharging. A null parent is the screen on show.

#include "core/Purchase.h"
#include "core/Sale.h"
#include "core/Screens.h"
#include "protocol/WebProtocol2.h"

class Dialog;
class GameSceneParam;

using ChargePoints = std::vector<ptc::chargepoint_entity>;

namespace screens {

// --- Buying with the balance

/// Buys behind a waiting dialog, tells the user how it went, and after a refusal offers what there is to do. `onDone`
/// (may be empty) hears every answer of the service first; it isn't called when none came.
inline Entry<void(const Sale& sale, Node* parent, Currency currency, std::function<void(const Purchase&)> onDone)>
    BuyChargePointUtils("BuyChargePointUtils");
/// Asks the user, then buys it with gold for the friend.
inline Entry<void(const ptc::chargepoint_entity& offer, const ptc::userinfo& receiver)> GiftChargepoint(
    "GiftChargepoint");

// --- The balance is too low

/// The gold doesn't reach for it, so nothing is asked of the service: offers to pay with money, or to recharge,
/// whichever there is.
inline Entry<void(const Sale& sale)> BlanceLess("BlanceLess");
/// The plain `RechargeScene`.
inline Entry<void()> openRecharge("openRecharge");

// --- Play time

/// `BuyGameScene`. Its last tab is the Fluxer mode's when the game has that.
inline Entry<void(const ptc::get_gameinfo::response::game& game, bool onLastTab)> openBuyGame("openBuyGame");
/// `BuyGameDialog`: only the choice, the caller buys.
inline Entry<void(Node* parent, const ChargePoints& offers, std::function<void(const Sale&, Currency)> onChoice,
                  bool giftAllowed, bool fluxerTitle)>
    showBuyGame("showBuyGame");
/// The choice and the purchase, in a game or on the way into one.
inline Entry<void(const ChargePoints& offers, bool svipOnly, bool giftAllowed, bool fluxerTitle)> GameBuyDialog(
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
