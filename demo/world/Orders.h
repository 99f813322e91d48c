#pragma once

// Orders that are paid with money. Nobody pays: they count as paid after a while.

#include "demo/world/Shop.h"

namespace demo {

struct Order {
  std::string id, name, channel;
  int cents = 0;
  Sale sale = {-1};  ///< what the gold buys at once, if anything
  int64_t paidAt = 0;

  int gold() const { return cents * kGoldPerYuan / 100; }
};

struct Orders {
  std::vector<Order> all;
  double secondsToPay = 6;
  int64_t codeRedeemedAt = 0;
};

/// Gives it its id and name.
Order place(Order order, State& state);
/// Credits the order's gold, buys its goods with that, and has the lobby tell. Nothing for one that is paid.
void pay(const std::string& order, State& state);
/// The address of a QR picture that says that this is a demo.
std::string qrPicture(State& state);

}  // namespace demo
