/*
 * Keeps orders and has them pay themselves by timer: `place` numbers an order, stores it in the
 * state and schedules `pay` with its id. `pay` credits the gold, spends it through `sell` and
 * notifies the lobby. The QR picture is the same for every order.
 */
#include "demo/world/Orders.h"

#include <png.h>
#include <qrencode.h>

#include <atomic>

namespace demo {

namespace {

// Each module becomes 9 by 9 pixels inside a white margin of 4 modules: 21 modules would give (21
// + 8) * 9 = 261 pixels a side.
std::string qrPng(const char* text) {
  constexpr int kScale = 9, kQuiet = 4;
  const std::unique_ptr<QRcode, void (*)(QRcode*)> code(QRcode_encodeString8bit(text, 0, QR_ECLEVEL_M), QRcode_free);
  const int side = (code->width + 2 * kQuiet) * kScale;
  std::vector<uint8_t> pixels(static_cast<size_t>(side) * side, 0xff);
  for (int y = 0; y < code->width * kScale; ++y)
    for (int x = 0; x < code->width * kScale; ++x)
      if (code->data[y / kScale * code->width + x / kScale] & 1)
        pixels[(y + kQuiet * kScale) * side + x + kQuiet * kScale] = 0;

  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = image.height = side;
  image.format = PNG_FORMAT_GRAY;
  png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
  std::string png(size, '\0');
  // `size` goes in as the upper bound and comes back as the length written. When libpng fails, the
  // result is empty.
  png.resize(png_image_write_to_memory(&image, png.data(), &size, 0, pixels.data(), 0, nullptr) ? size : 0);
  return png;
}

}  // namespace

Order place(Order order, State& state) {
  static std::atomic<int> count = 1000;  // a client may outlive several services
  order.id = "D" + std::to_string(std::time(nullptr)) + std::to_string(++count);
  const std::optional<Goods> goods = findGoods(order.sale.goods, state);
  order.name = goods ? goods->offer.get_name() : std::to_string(order.gold()) + " 金币";
  Orders& orders = state.part<Orders>();
  orders.all.push_back(order);
  // The timer captures the id, not a reference, because `all` may grow and move its orders before
  // it fires.
  state.later(orders.secondsToPay, [id = order.id](State& then) { pay(id, then); });
  return order;
}

void pay(const std::string& id, State& state) {
  std::vector<Order>& orders = state.part<Orders>().all;
  const auto order = std::ranges::find(orders, id, &Order::id);
  if (order == orders.end() || order->paidAt > 0) return;
  order->paidAt = std::time(nullptr);
  // The gold has to come first, since `sell` checks the balance. If the sale is refused, the gold
  // stays with the user, and `pushUser` announces it here instead of `sell`.
  state.gold += order->gold();
  if (order->sale.goods <= 0 || sell(order->sale, state).code != 0) pushUser(state);
  ptc::NLSType5 notice;
  notice.set_order_id(id);
  notice.set_status(1);
  state.push(5, notice.to_json(ptc::Unset::LeaveOut));
}

std::string qrPicture(State& state) {
  static const std::string png = qrPng("Norva demo: nothing to pay. 这是演示订单，无需付款。");
  return state.serve("/orders/qr.png", "image/png", png);
}

}  // namespace demo
