#pragma once

// The ways to pay with money, and their orders.

#include <optional>

#include "pay/Price.h"
#include "pay/recharge/Order.h"
#include "ui/ServerRequest.h"

enum PAYTYPE {
  PAYTYPE_ALIPAY = 0,
  PAYTYPE_WECHAT = 1,
  PAYTYPE_QQ = 5,
  PAYTYPE_PAYPAL = 6,
  PAYTYPE_PARTNER = 7,
  PAYTYPE_GOOGLE = 8,
};

/// How money buys an offer for which the gold doesn't reach. The one place that tells editions apart.
enum class MoneyWay {
  own,        ///< by an order of its own
  recharge,   ///< by the recharge screen, set to buy it
  goldFirst,  ///< gold is recharged, and then spent
};
MoneyWay moneyWay();
/// What the service answers in place of the ways to pay, where it takes no money for the offer itself.
inline constexpr int rechargeInstead = 102301004;

/// What is to be paid with money: a sale, or without one an amount of gold.
struct Bill {
  Sale sale = {};
  std::string price = {};  ///< "12.50"; a sale has its own
  std::string label = {};  ///< shown as the price where the order names none
  std::string currencyCode = {};
  std::string goodsCode = {};
};

/// What an order is asked for with.
struct OrderTerms {
  std::optional<std::string> price;
  std::optional<int> chargePoint;
  int coupon = 0, receiver = 0;
  std::string currencyCode;
  std::string priceText;  ///< for the user
  bool onPage = true;     ///< an order page also tells where the user is, and on what
};
OrderTerms termsOf(const Bill& bill);

struct MoneyChannel {
  using OnOrder = std::function<void(const Order&)>;

  PAYTYPE type;
  std::vector<std::string_view> methods;  ///< the service's keys for it
  /// Its order page, or what it has in place of one.
  void (*open)(const Bill& bill);

  // Only those that pay by QR picture have these.
  std::function<void(Node* page, const OrderTerms& terms, const OnOrder&)> order = nullptr;
  /// Shows the order above the game. The dialog that asks for it is closed once something takes its place.
  std::function<void(const OrderTerms& terms, const std::function<void()>& closeCaller)> orderInGame = nullptr;
  const char* picture = nullptr;
  const char* focusedPicture = nullptr;
};

// Null for one that isn't known.
const MoneyChannel* findChannel(std::string_view method);
const MoneyChannel* findChannel(int type);
