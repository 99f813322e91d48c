/*
 * Asks the service for an order's state, and once the order is paid, refreshes what the payment
 * may have changed and tells the user. A lobby push, the refresh button and a return to the order
 * page all lead to checkOrder(). Its set of reported orders lets one caller see a payment as news,
 * and that caller reports it to the statistics. The user then gets a result page or, through
 * events::orderPaid, a toast.
 */
#include "pay/recharge/OrderStatus.h"

#include "Android/Apps.h"
#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/Global.h"
#include "core/NodeTools.h"
#include "core/entries/Catalog.h"
#include "core/events/Pay.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/Balance.h"
#include "core/user/SignOut.h"
#include "pay/recharge/RechargeSuccessScene.h"
#include "ui/Listen.h"
#include "ui/ServerRequest.h"
#include "ui/WhenShown.h"

static constexpr int paidStatus = 1;

void checkOrder(const std::string& order, const std::string& other,
                std::function<void(const OrderState&, const std::string&, bool)> onState, OnFailure onFailure) {
  ptc::get_order_data request;
  request.set_order_id(UrlEncode(order));
  // The balance is noted when the request leaves, not when the reply comes, so keepBalance() can
  // tell what was known before.
  const auto take = [=, before = knownBalance()](int code, const std::string&,
                                                 const ptc::get_order_data::response* reply) {
    if (!reply || reply->get_ret() != 0) return onFailure(serverRequest::endOf(code, reply));
    // Shared by all calls and kept until the process ends. After a restart a paid order counts as
    // news once more.
    static std::set<std::string> reported;
    const OrderState& state = reply->get_order();
    const bool paid = state.get_status() == paidStatus;
    const bool isNews = paid && reported.insert(order).second;
    keepBalance(state, before);
    if (isNews) {
      readBalance([](bool) {});  // it may have bought a membership
      AnalyticsPay(state.get_rmb(), state.get_rmb(), state.get_payment_type());
      screens::forgetMyGames();  // it may have bought one
      emit(events::UPDATE_BUYGAMESCENE_INFO);
    }
    // The second call gets an empty `other`, so it ends there. onState then hears of the second
    // order alone.
    if (!paid && !other.empty()) return checkOrder(other, "", onState, onFailure);
    onState(state, paid ? order : "", isNews);
  };
  ptc::send(loginRequests(), request, take);
}

static void report(const OrderState& state) {
  constexpr int paymentAction = 51;
  NorvaAnalytics(paymentAction, Global::getChannelName() + "-" + state.get_good_name() + "-" + state.get_pay_channel());
}

void followPaidOrders(Lifetime& client) {
  const auto tell = [](const OrderState& state, const std::string& paid, bool isNews) {
    if (!isNews) return;  // whoever has asked for it tells
    report(state);
    emit(events::orderPaid, {paid, state.get_good_name()});
  };
  const auto failed = [](const ServerFailure& failure) {
    if (failure.code == 0) toastFailure(failure);
  };
  on<I_NlsNotify::kPush>(client, [=](const DiriziDara::NlsNotify& push) {
    constexpr int orderChanged = 5;
    ptc::NLSType5 order;
    // The push is no more than a hint. Even when it says paid, the service is asked again, since
    // the balances and the news come from that reply.
    if (push.subType != orderChanged || !order.from_json(push.json) || order.get_status() != paidStatus) return;
    if (!order.get_order_id().empty()) checkOrder(order.get_order_id(), "", tell, failed);
  });
  // Comes after the pages' listeners: the one from RegisterEventListener() stops the event when it
  // opens a result page, and the toast is for the other screens.
  constexpr int last = 2;
  on(
      client, events::orderPaid, [] { PopToast(tr("game_menu_move_game_zhifubao_success_tips")); }, last);
}

static void askWhetherPaid(const std::string& order, bool showUnpaid, const std::string& other, bool isOwnPage) {
  Node* asker = topScreen();
  if (order.empty() || !asker) return;
  const auto show = [=, screen = ScreenMark()](const OrderState& state, const std::string& paid, bool isNews) {
    if (isNews) report(state);
    // The user has moved on since the question was sent. News still goes out as an event for
    // whatever shows now; anything else is dropped.
    if (!screen.isOnTop()) {
      if (isNews) emit(events::orderPaid, {paid, state.get_good_name()});
      return;
    }
    constexpr char unpaidShows[] = "the toast of an unpaid order shows";
    constexpr float toastSeconds = 4;
    if (paid.empty()) {
      if (!showUnpaid) return;
      PopToast(tr("unpaycomplete"));
      // An empty callback that marks the four seconds of the toast. If a paid answer comes within
      // them, the success toast replaces the one that says unpaid.
      return asker->scheduleOnce(unpaidShows, toastSeconds, [](float) {});
    }
    if (asker->isScheduled(unpaidShows)) PopToast(tr("game_menu_move_game_zhifubao_success_tips"));  // in its place
    Director::getInstance().replaceScene(RechargeSuccessScene::create(state.get_good_name(), paid));
  };
  // With showUnpaid each failure is shown, for closeIfPaid() none, and for other callers those
  // with code 0.
  const auto failed = [=](const ServerFailure& failure) {
    if (showUnpaid || (failure.code == 0 && !isOwnPage)) toastFailure(failure);
  };
  checkOrder(order, other, show, failed);
}

void GetOrderStatus(const std::string& order, bool showUnpaid, const std::string& other) {
  askWhetherPaid(order, showUnpaid, other, false);
}

void closeIfPaid(const std::string& order, const std::string& other) {
  askWhetherPaid(order, false, other, true);
}

void RegisterEventListener(Node* node) {
  on(node, events::orderPaid, [node](const PaidOrder& order, Event& event) {
    Node* top = topScreen();
    if (node != top && !ContainChild(top, node)) return;  // it is about to leave the stage
    event.stop();
    Director::getInstance().replaceScene(RechargeSuccessScene::create(order.goodName, order.id));
  });
}
