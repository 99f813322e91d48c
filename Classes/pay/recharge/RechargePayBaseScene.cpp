#include "pay/recharge/RechargePayBaseScene.h"

#include "core/events/Core.h"
#include "pay/Look.h"
#include "pay/recharge/OrderStatus.h"
#include "ui/Listen.h"

bool RechargePayBaseScene::init() {
  if (!NorvaScene::init()) return false;
  setBackEnable(true);
  widgets_ = build();
  widgets_.refresh->addClickEventListener([this](Widget*) { GetOrderStatus(order_, true, kitOrder_); });
  addUsualHints(this);
  RegisterEventListener(this);
  // The lobby's news may have been lost, with the user in the payment app or in an outage. After that the client asks
  // it for running games.
  const auto check = [this] { closeIfPaid(order_, kitOrder_); };
  on(this, events::GLOBAL_APPLICATION_ENTER_FOREGROUND, check);
  on<I_NlsNotify::kRunningGames>(this, check);
  loadOrderData();
  return true;
}

void RechargePayBaseScene::onEnter() {
  NorvaScene::onEnter();
  closeIfPaid(order_, kitOrder_);
  focusUnlessTaken(widgets_.firstFocus);
}
