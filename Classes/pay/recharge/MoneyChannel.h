#pragma once

// The ways to pay with money, and their orders.

#include <optional>

#include "pay/Price.h"
#include "ui/ServerRequest.h"

enum PAYTYPE {
  PAYTYPE_ALIPAY = 0,
  PAYTYPE_WECHAT = 1,
  PAYTYPE_QQ = 5,
  PAYTYPE_PAYPAL = 6,
  PAYTYPE_PARTNER = 7,
  PAYTYPE_GOOGLE = 8,
};

/// What is to be paid: an offer, or without one an amount of gold.
struct Bill {
  ChargePoint item = {};
  std::string price = {};  ///< "12.50"; an offer has its own
  std::string label = {};  ///< shown as the price unless it is empty
  std::string currencyCode = {};
  std::string goodsCode = {};
};

/// What an order is asked for with.
struct OrderTerms {
  std::optional<std::string> price;
  std::optional<int> chargePoint;
  int coupon = 0, receiver = 0;
  std::string currencyCode;
  bool onPage = true;  ///< an order page also tells where the user is, and on what
};
OrderTerms termsOf(const Bill& bill);

/// An order that the service has made.
struct Order {
  std::string id, goodName;
  std::string price;  ///< as the service has it, if it says
  std::string qrPicture;
  std::string qrText;  ///< where the service sends no picture
  std::function<void()> payHere;
  std::string idWhenPaidHere;
  bool payAtOnce = false;
};

struct MoneyChannel {
  using OnOrder = std::function<void(const Order&)>;

  PAYTYPE type;
  std::vector<std::string_view> methods;  ///< the service's keys for it
  /// Its order page, or what it has in place of one.
  void (*open)(const Bill& bill);

  // Only those that pay by QR picture have these.
  void (*order)(Node* owner, const OrderTerms& terms, HttpFailureBehavior behavior, OnOrder, OnFailure) = nullptr;
  const char* picture = nullptr;
  const char* focusedPicture = nullptr;
  HttpFailureBehavior failureOnPage = FAILURE_SILENT, failureInGame = FAILURE_RETRY;
};

// Null for one that isn't known.
const MoneyChannel* findChannel(std::string_view method);
const MoneyChannel* findChannel(int type);

class AnyImageView;
void showQrCode(AnyImageView* view, const Order& order);
