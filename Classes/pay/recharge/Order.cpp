/*
 * Keeps a payment from being opened twice in quick succession, and tells whether a reply brings an
 * order and from which of its two forms the QR code is shown.
 */
#include "pay/recharge/Order.h"

#include "ui/picture/AnyImageView.h"
#include "ui/picture/QrCode.h"

static constexpr char paymentOpens[] = "a payment opens";

bool isPaymentOpening() {
  return Director::getInstance().getRunningScene()->isScheduled(paymentOpens);
}

std::function<void()> openingOnce(std::function<void()> open) {
  return [open = std::move(open)] {
    constexpr float opensWithin = 1;
    if (isPaymentOpening()) return;
    // The empty callback is just a mark: for one second isPaymentOpening() finds it on the running
    // scene. It is set before open(), which may put another scene there.
    Director::getInstance().getRunningScene()->scheduleOnce(paymentOpens, opensWithin, [](float) {});
    open();
  };
}

bool hasOrder(const ptc::Get_Order_Data::response& reply) {
  const auto& orders = reply.get_pay_data().get_pay_config();
  const auto exists = [](const ptc::OrderInfo& order) { return !order.get_order_id().empty(); };
  return exists(orders.get_vemuro()) || exists(orders.get_quorvane()) || exists(orders.get_kelmorastudin()) ||
         exists(orders.get_merux()) || exists(orders.get_googleplay());
}

void showQrCode(AnyImageView* view, const Order& order) {
  order.qrText.empty() ? view->setImageURL(order.qrPicture) : showQrCode(view, order.qrText);
}
