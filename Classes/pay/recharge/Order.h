#pragma once

#include "protocol/AllProtocols.h"
#include "ui/ServerRequest.h"
#include "ui/WhenShown.h"

class AnyImageView;

/// An order that the service has made.
struct Order {
  std::string id, goodName;
  std::string kitId;  ///< of the order that `payHere` pays, where that is another one
  std::string price;  ///< with its currency, if the service says: what was asked for may be out of date
  std::string qrPicture;
  std::string qrText;  ///< where the service sends no picture
  std::function<void()> payHere;
  bool payAtOnce = false;
};

/// A payment's own screen comes a moment after it was asked for: until then nothing opens one again.
std::function<void()> openingOnce(std::function<void()> open);
/// For a press that would first ask the service.
bool isPaymentOpening();

bool hasOrder(const ptc::Get_Order_Data::response& reply);

/// The request, but a reply that brings no order counts as unreadable: nothing could be paid.
template <class Request, auto hasOrder>
struct OrderRequest : Request {
  struct response : Request::response {
    bool from_json(const std::string& text) {
      return Request::response::from_json(text) && (this->get_ret() != 0 || hasOrder(*this));
    }
  };
  RefPtr<HttpGet> perform(ptc::Callback<OrderRequest> callback, int timeout, ptc::Texts texts) const {
    return Request::template perform<OrderRequest>(std::move(callback), timeout, texts);
  }
};

/// Below another screen the reply waits: it may open the payment at once.
template <auto hasOrder, class Request, class F>
void askForOrder(Node* owner, const Request& request, F onReply, HttpFailureBehavior behavior,
                 OnFailure onFailure = {}) {
  const auto take = [=](const typename Request::response& reply) {
    whenShown(owner, "order", [=] { onReply(reply); });
  };
  askServer(owner, OrderRequest<Request, hasOrder>{request}, take, behavior, std::move(onFailure));
}

void showQrCode(AnyImageView* view, const Order& order);
