#pragma once

#include "core/Base.h"
#include "protocol/WebProtocol1.h"

/// Cuts a long name, so that the price always shows.
std::string offerText(const std::string& name, const ptc::GoodsType& goods);

/// Buys with gold, and offers a recharge when that doesn't suffice. All ends with the screen.
void buyGoods(Node* screen, const ptc::GoodsType& goods, std::function<void()> onBought);
