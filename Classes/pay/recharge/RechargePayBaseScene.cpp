#include "pay/recharge/RechargePayBaseScene.h"

#include "pay/Look.h"
#include "pay/recharge/OrderStatus.h"

bool RechargePayBaseScene::init() {
  if (!NorvaScene::init()) return false;
  setBackEnable(true);
  widgets_ = build();
  widgets_.refresh->addClickEventListener([this](Widget*) { GetOrderStatus(order_, true, kitOrder_); });
  addUsualHints(this);
  RegisterEventListener(this);
  loadOrderData();
  return true;
}

void RechargePayBaseScene::onEnter() {
  NorvaScene::onEnter();
  focusUnlessTaken(widgets_.firstFocus);
}
