#pragma once

#include "core/Base.h"
#include "protocol/WebProtocol5.h"

/// Hands the Java side's billing what it needs to have purchases verified.
void setUpGooglePlay(const std::string& pem);
/// Makes an order for the goods and starts its purchase there.
void LoadOrderData(const std::string& goodsCode);

/// An order with the build's own payment partner, still without what is to be paid.
ptc::Get_Order_Data partnerOrder();
