/*
 * Connects the pay screens with the rest of the client, which can then open them without knowing
 * their classes. registerPay hooks its listeners onto one lifetime, fillEntries assigns the
 * functions in screens, and addActions registers numbered actions for the client and for web
 * pages. Some actions call those screens entries when they run, so the entries must be filled
 * before an action is carried out. Actions that order or buy an offer go through payForOffer,
 * which fetches the offer before the recharge screen opens.
 */
#include "pay/Register.h"

#include "Android/Apps.h"
#include "core/NumberedActions.h"
#include "core/entries/Pay.h"
#include "core/events/Core.h"
#include "core/screen/GoAnyWhere.h"
#include "pay/Buy.h"
#include "pay/LowBalance.h"
#include "pay/Session.h"
#include "pay/buy/BuyGameDialog.h"
#include "pay/buy/BuyGameScene.h"
#include "pay/buy/BuyGameToFriendDialog.h"
#include "pay/buy/GameBuyDialog.h"
#include "pay/buy/PackageScene.h"
#include "pay/coupons/CardTickManagerScene.h"
#include "pay/coupons/CouponGameListScene.h"
#include "pay/coupons/DiscountCouponDialog.h"
#include "pay/coupons/MyPointCardManagerScene.h"
#include "pay/recharge/OrderStatus.h"
#include "pay/recharge/PayPalProofs.h"
#include "pay/recharge/RechargeScene.h"
#include "pay/records/PayHistoryScene.h"
#include "pay/vip/BuyVipDialog.h"
#include "pay/vip/BuyVipScene.h"
#include "pay/vip/GameBuySVIPDialog.h"
#include "pay/vip/VipPrerogativeScene.h"

namespace {

using RechargeParams = ptc::get_messagelist::response::messagelist::message_entity::actionv2Params;

// Each entry is a plain assignment, so a second call of registerPay replaces it rather than adding
// to it. The lambdas settle what callers needn't know, such as the screen's class or a null
// parent.
void fillEntries() {
  screens::BuyChargePointUtils = BuyChargePointUtils;
  screens::GiftChargepoint = GiftChargepoint;

  screens::BlanceLess = BlanceLess;
  screens::openRecharge = [] { openScreen<RechargeScene>(); };

  screens::openBuyGame = [](const BuyGameScene::Game& game, bool onLastTab) {
    openScreen<BuyGameScene>(game, onLastTab);
  };
  screens::showBuyGame = [](Node* parent, const ChargePoints& offers, auto onChoice, bool gift, bool fluxerTitle) {
    BuyGameDialog::create(parent, offers, std::move(onChoice), gift, fluxerTitle)->show();
  };
  screens::GameBuyDialog = GameBuyDialog;
  screens::showGiftGameTime = [](const ChargePoints& offers, const ptc::userinfo& receiver) {
    auto* dialog = make<BuyGameToFriendDialog>(nullptr, offers, receiver);
    // The receiver is copied, as the dialog calls back after this function has returned.
    dialog->setCallBack([receiver](const ChargePoint& item) { GiftChargepoint(item, receiver); });
    dialog->show();
  };

  screens::openBuyVip = [] { openScreen<BuyVipScene>(); };
  screens::showBuyVip = [](bool svipFirst) { make<BuyVipDialog>(nullptr, svipFirst)->show(); };
  screens::showGiftVip = [](const ChargePoints& svip, const ChargePoints& vip, const ptc::userinfo& receiver) {
    auto* dialog = make<BuyVipDialog>(nullptr, svip, vip, receiver);
    // This dialog was given the receiver itself, so GiftChargepoint needs no lambda around it to
    // supply one.
    dialog->setBuyCallback(GiftChargepoint);
    dialog->show();
  };
  screens::showGameBuySVIP = [](bool svipOnly) { GameBuySVIPDialog::create(nullptr, svipOnly)->show(); };
  screens::openVipPrerogatives = [](int privilege) { openScreen<VipPrerogativeScene>(privilege); };

  screens::openCoupons = [] { openScreen<CardTickManagerScene>(); };
  screens::openCouponGames = [](const auto& coupon, const auto& mods) {
    openScreen<CouponGameListScene>(coupon, mods);
  };
  screens::showCouponChoice = [](Node* parent, const ChargePoint& item, Dialog* caller) {
    DiscountCouponDialog::create(parent, item, caller)->show();
  };
  screens::openPointCards = [] { openScreen<MyPointCardManagerScene>(); };
  screens::openPayHistory = [] { openScreen<PayHistoryScene>(); };

  screens::GetCanUseHevcFun = GetCanUseHevcFun;
  screens::RematchBattle = RematchBattle;
}

void payForOffer(const ActionParams& offer, GoldMethod method) {
  // The ids are copied out here, because the posted lambda may run when the reference is gone. An
  // id of 0 or less asks for nothing. The screen opens from the callback of GetChargePointInfo, as
  // it needs the Sale that arrives there.
  const int id = offer.get_chargepoint_id(), payType = offer.get_paytype_id();
  if (id <= 0) return;
  postToMainThread(
      [=] { GetChargePointInfo(id, [=](const Sale& sale) { openScreen<RechargeScene>(payType, method, sale); }); });
}

void addActions() {
  NumberedActions& actions = clientActions();
  actions.add<ActionParams>({2, "package", {takes::number("pack_id")}},
                            [](const auto& p) { openScreen<PackageScene>(p.get_pack_id()); });
  actions.add({5, "membership"}, [](const std::string&) {
    AnalyticsEvent("EnterBuyVipSceneWithHome");
    screens::openBuyVip();
  });
  // Shared by action 8 of both sets, and either value may be missing. The client's action passes
  // on whatever the getters give then; the web page's opens the plain recharge screen unless it
  // has both.
  const std::vector<Parameter> card = {takes::number("paytype_id").optional(), takes::text("moneycode").optional()};
  actions.add<RechargeParams>({8, "recharge", card}, [](const auto& p) {
    AnalyticsEvent("EnterRechargeSceneWithHome");
    openScreen<RechargeScene>(p.get_paytype_id(), p.get_moneycode());
  });
  // The gold method is fixed to money here, while action 36 below takes it from its own
  // parameters.
  actions.add<ActionParams>(
      {9, "order an offer", {takes::number("chargepoint_id"), takes::number("paytype_id")}, Risk::misleads},
      [](const auto& p) { payForOffer(p, GoldMethod::money); });
  actions.add<ActionParams>({23, "privileges", {takes::number("vip_sub").orElse(0)}},
                            [](const auto& p) { screens::openVipPrerogatives(p.get_vip_sub()); });
  actions.addScreen<PayHistoryScene>({27, "payments"});
  actions.add<ActionParams>(
      {36,
       "buy an offer",
       {takes::number("chargepoint_id"), takes::number("paytype_id"), takes::number("gold_method")},
       Risk::spends},
      [](const auto& p) { payForOffer(p, static_cast<GoldMethod>(p.get_gold_method())); });
  actions.addScreen<CardTickManagerScene>({47, "coupons"});
  actions.addScreen<MyPointCardManagerScene>({61, "point cards"});

  // A web page isn't the home page, whose events those are.
  pageActions().addScreen<BuyVipScene>({5, "membership"});
  pageActions().add<RechargeParams>({8, "recharge", card}, [](const auto& p) {
    if (p.has_paytype_id() && p.has_moneycode())
      openScreen<RechargeScene>(p.get_paytype_id(), p.get_moneycode());
    else
      screens::openRecharge();
  });
}

}  // namespace

void registerPay() {
  // Allocated and not deleted, so no destructor runs for it at exit. Being static, it is the same
  // object on a second call, and ending it first keeps the listeners below from piling up.
  static Lifetime& client = *new Lifetime;
  client.end();  // of the one before, in tests
  // A login stores the account first or its token: not before both.
  on(client, events::MyUser_EventCuscomName, [] { postToMainThread(sendPayPalProofs); });
  // Unlike the login's listener, this one and the next don't put the sending off to a later turn
  // of the main thread.
  on(client, events::GLOBAL_APPLICATION_ENTER_FOREGROUND, sendPayPalProofsNow);
  on(client, events::NetworkStateFlag, sendPayPalProofsNow);
  followPaidOrders(client);
  fillEntries();
  addActions();
}
