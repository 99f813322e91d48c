#include "pay/recharge/Order.h"

#include "ui/picture/AnyImageView.h"
#include "ui/picture/QrCode.h"

std::function<void()> openingOnce(std::function<void()> open) {
  constexpr int64_t opensWithin = 1000;
  return [open = std::move(open), last = std::make_shared<int64_t>(-opensWithin)] {
    const int64_t now = Clock::milliseconds();
    if (now - *last < opensWithin) return;
    *last = now;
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
