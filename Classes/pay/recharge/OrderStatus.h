#pragma once

// How the client learns that an order was paid. Nothing is polled: the lobby tells, the user asks, or the client does
// when the user comes back.

#include "core/Base.h"
#include "protocol/WebProtocol2.h"
#include "ui/ServerRequest.h"

using OrderState = ptc::get_order_data::response::orderinfo;

/// Asks for the order's state and takes its balances over, also when whoever asked has gone. When it isn't paid `other`
/// may be (empty for none). A payment is reported to the Java side once, however often it is asked for. `paid` is the
/// order that was, or empty.
void checkOrder(const std::string& order, const std::string& other,
                std::function<void(const OrderState& state, const std::string& paid, bool isNews)> onState,
                OnFailure onFailure);
/// Checks each order that the lobby calls paid, wherever the user is, and has them told of it: see events::orderPaid.
void followPaidOrders(Lifetime& client);

/// Checks the order. A paid one's result page takes the place of the screen that asked, if that is still on top.
void GetOrderStatus(const std::string& order, bool showUnpaid, const std::string& other = "");
/// The same for the order's own page, unnoticed unless it was paid.
void closeIfPaid(const std::string& order, const std::string& other);
/// While the node shows, the result page of whatever is paid takes its screen's place.
void RegisterEventListener(Node* node);
