#pragma once

// Asking the web API while the user waits.
//
//   ptc::GetAllComplain request;
//   askServer(this, {Global::WEB_M_VIDEO, "get_all_complain_reason"}, request,
//             [this](const ptc::GetAllComplain::response& reply) { reasons_ = reply.get_data(); });

#include "core/Base.h"
#include "protocol/Send.h"

/// How the user hears that a request has failed.
enum HttpFailureBehavior {
  FAILURE_SILENT = 0,
  FAILURE_TOAST = 1,
  FAILURE_MESSAGE = 2,
  FAILURE_RETRY = 3,  ///< a message that offers to ask again
};

namespace serverRequest {

/// Keeps the user waiting on this parent until the function that it gives is called, or the owner ends.
std::function<void()> wait(Node* owner, Node* parent);

/// Empty for a success, and where others tell the user: of an expired login and a banned account.
std::string failureText(int code, int ret, const std::string& message);
void report(const std::string& failure, HttpFailureBehavior behavior, Node* parent, std::function<void()> retry);

template <class R>
using Send = std::function<void(ptc::Callback<R>)>;

template <class R>
void run(Node* owner, Node* parent, HttpFailureBehavior behavior, Send<R> send, ptc::Callback<R> callback) {
  const auto finish = wait(owner, parent);
  const auto alive = owner->aliveFlag();
  send([=](int code, const std::string& body, const typename R::response* reply) {
    const std::string failure =
        reply ? failureText(code, reply->get_ret(), reply->get_msg()) : failureText(code, 0, "");
    callback(code, body, reply);
    finish();
    if (!*alive) return;
    report(failure, behavior, parent, [=] {
      if (*alive) run<R>(owner, parent, behavior, send, callback);
    });
  });
}

}  // namespace serverRequest

/// Sends the request as it was filled, behind a waiting dialog on the parent; without one above everything. The
/// callback gets every outcome and runs before a failure is shown. When the parent ends the request does, too.
template <class R>
void PerformHttpRequestInDialogWaiting(const R& request, ptc::Callback<std::type_identity_t<R>> callback,
                                       HttpFailureBehavior behavior, Node* parent = nullptr) {
  if (!parent) parent = Director::getInstance().getRunningScene();
  const auto send = [request, parent](ptc::Callback<R> done) { ptc::send(parent->lifetime(), request, done); };
  serverRequest::run<R>(parent, parent, behavior, send, std::move(callback));
}

/// Fills in the action, the device and the login first.
template <class R>
void PerformHttpRequestInDialogWaiting(const ptc::WebAction& action, const R& request,
                                       ptc::Callback<std::type_identity_t<R>> callback, HttpFailureBehavior behavior,
                                       Node* parent = nullptr) {
  if (!parent) parent = Director::getInstance().getRunningScene();
  const auto send = [action, request, parent](ptc::Callback<R> done) {
    ptc::send(parent->lifetime(), action, request, done);
  };
  serverRequest::run<R>(parent, parent, behavior, send, std::move(callback));
}

/// Fills in the action, the device and the login, and waits above everything. The function gets a good reply only, with
/// its text if it wants that. It ends with its owner, as the request does.
template <class R, class F>
void askServer(Node* owner, const ptc::WebAction& action, const R& request, F onReply,
               HttpFailureBehavior behavior = FAILURE_TOAST) {
  const auto send = [owner, action, request](ptc::Callback<R> done) {
    ptc::send(owner->lifetime(), action, request, done);
  };
  const auto callback = [onReply = std::move(onReply)](int, const std::string& body,
                                                       const typename R::response* reply) {
    if (!reply || reply->get_ret() != 0) return;
    if constexpr (std::is_invocable_v<const F&, const typename R::response&, const std::string&>)
      onReply(*reply, body);
    else
      onReply(*reply);
  };
  serverRequest::run<R>(owner, Director::getInstance().getRunningScene(), behavior, send, callback);
}
