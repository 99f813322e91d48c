#include "pay/recharge/RechargePayBaseScene.h"

#include "core/events/Core.h"
#include "pay/Look.h"
#include "pay/recharge/OrderStatus.h"

bool RechargePayBaseScene::init() {
  if (!NorvaScene::init()) return false;
  setBackEnable(true);
  widgets_ = build();
  widgets_.refresh->addClickEventListener([this](Widget*) { GetOrderStatus(order_, true, kitOrder_); });
  addUsualHints(this);
  RegisterEventListener(this);
  // From the payment app; the lobby's news may have been lost meanwhile.
  on(this, events::GLOBAL_APPLICATION_ENTER_FOREGROUND, [this] { closeIfPaid(order_, kitOrder_); });
  loadOrderData();
  return true;
}

void RechargePayBaseScene::onEnter() {
  NorvaScene::onEnter();
  closeIfPaid(order_, kitOrder_);
  focusUnlessTaken(widgets_.firstFocus);
}
