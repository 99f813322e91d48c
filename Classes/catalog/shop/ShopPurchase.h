#pragma once

#include "core/Events.h"
#include "protocol/WebProtocol1.h"

namespace events {
/// The service has refused to sell: another device may have bought it, or the price is another one.
inline constexpr EventOf<> goods_outdated{"goods_outdated"};
}  // namespace events

/// Cuts a long name, so that the price always shows.
std::string offerText(const std::string& name, const ptc::GoodsType& goods);

/// Buys with gold, and offers a recharge when that doesn't suffice. All ends with the screen.
void buyGoods(Node* screen, const ptc::GoodsType& goods, std::function<void()> onBought);
