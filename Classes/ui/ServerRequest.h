#pragma once

// Asking the web API while the user waits.
//
//   ptc::GetAllComplain request;
//   askServer(this, request, [this](const ptc::GetAllComplain::response& reply) { reasons_ = reply.get_data(); });
//
// The schema names the action. Only types that serve several are told theirs, before the request.

#include <concepts>
#include <optional>

#include "core/Base.h"
#include "protocol/Send.h"

/// How the user hears that a request has failed.
enum HttpFailureBehavior {
  FAILURE_SILENT = 0,
  FAILURE_TOAST = 1,
  FAILURE_MESSAGE = 2,
  FAILURE_RETRY = 3,  ///< a message that offers to ask again
  /// Where a list or page would be: why it isn't, and a button that asks again (ui/controls/LoadState.h). For all that
  /// loads one. Once it is there a failure is a toast.
  FAILURE_ON_PAGE = 4,
  FAILURE_RETRY_ON_PAGE = 5,  ///< the message, and when it has been closed the same
  FAILURE_PLAIN_TOAST = 6,    ///< without the number of the service's result
};

/// Why a request has brought no good reply.
struct ServerFailure {
  int code = 0;              ///< of the transfer; 0 when the service has answered
  int ret = 0;               ///< the service's result, if it has answered ...
  std::string message = {};  ///< ... and its text
};

/// Waiting dialogs put the number of the service's result behind its words, but for a banned account.
enum class Wording { plain, numbered };
/// Empty for a success, and for an expired login, of which the user reads in its own dialog.
std::string failureText(const ServerFailure& failure, Wording wording = Wording::plain);
void toastFailure(const ServerFailure& failure, Wording wording = Wording::plain);

/// What to do about a failure besides telling of it: a function with or without the failure.
class OnFailure {
 public:
  OnFailure() = default;
  template <std::invocable F>
  OnFailure(F function) : function_([function = std::move(function)](const ServerFailure&) mutable { function(); }) {}
  template <std::invocable<const ServerFailure&> F>
  OnFailure(F function) : function_(std::move(function)) {}
  explicit operator bool() const { return function_ != nullptr; }
  void operator()(const ServerFailure& failure) const {
    if (function_) function_(failure);
  }

 private:
  std::function<void(const ServerFailure&)> function_;
};

namespace serverRequest {

/// Keeps the user waiting on this parent until the function that it gives is called, or the owner ends; with a limit
/// not longer than so many seconds.
std::function<void()> wait(Node* owner, Node* parent, std::optional<float> limit = {});

/// Of what a callback is given. A success has neither code nor result.
template <class Reply>
ServerFailure endOf(int code, const Reply* reply) {
  return reply ? ServerFailure{0, reply->get_ret(), reply->get_msg()} : ServerFailure{code, 0, ""};
}
void report(const ServerFailure& failure, HttpFailureBehavior behavior, Node* owner, Node* parent,
            std::function<void()> retry);

template <class R>
using Send = std::function<void(ptc::Callback<R>)>;

/// Its name on the page that it fills.
template <class R>
std::string nameOf() {
  return typeid(R).name();
}
inline bool isOnPage(HttpFailureBehavior behavior) {
  return behavior == FAILURE_ON_PAGE || behavior == FAILURE_RETRY_ON_PAGE;
}
void pageBegins(Node* page, const std::string& request, bool showsSpinner);
void pageArrived(Node* page, const std::string& request);
void reportOnPage(const std::string& request, const ServerFailure& failure, HttpFailureBehavior behavior, Node* page,
                  Node* parent, std::function<void()> retry);

/// Without a parent for the waiting dialog the page shows that it loads.
template <class R>
void run(Node* owner, Node* parent, HttpFailureBehavior behavior, Send<R> send, ptc::Callback<R> callback) {
  const auto finish = parent ? wait(owner, parent) : [] {};
  if (isOnPage(behavior)) pageBegins(owner, nameOf<R>(), !parent);
  const auto alive = owner->aliveFlag();
  send([=](int code, const std::string& body, typename R::response* reply) {
    const ServerFailure failure = endOf(code, reply);
    const bool isGood = reply && reply->get_ret() == 0;
    callback(code, body, reply);
    finish();
    if (!*alive) return;
    const auto retry = [=] { run<R>(owner, parent, behavior, send, callback); };
    if (!isOnPage(behavior)) return report(failure, behavior, owner, parent, retry);
    if (isGood) return pageArrived(owner, nameOf<R>());
    reportOnPage(nameOf<R>(), failure, behavior, owner, parent, retry);
  });
}

/// For a page that may ask the very same again: whether an answer is no older than those that it has had.
std::function<bool()> newestOnPage(Node* page, const std::string& request);

/// A good reply goes to one function, every other outcome to the other. One that doesn't count goes nowhere.
template <class R, class F>
ptc::Callback<R> sortOut(F onReply, OnFailure onFailure = {}, std::function<bool()> counts = {}) {
  return [onReply = std::move(onReply), onFailure = std::move(onFailure), counts = std::move(counts)](
             int code, const std::string& body, typename R::response* reply) {
    if (!reply || reply->get_ret() != 0) return onFailure(endOf(code, reply));
    if (counts && !counts()) return;
    if constexpr (std::is_invocable_v<const F&, typename R::response&, const std::string&>)
      onReply(*reply, body);
    else
      onReply(*reply);
  };
}

}  // namespace serverRequest

/// Sends the request behind a waiting dialog on the parent; without one above everything. The
/// callback gets every outcome and runs before a failure is shown. When the parent ends the request does, too.
template <class R>
void PerformHttpRequestInDialogWaiting(const R& request, ptc::Callback<std::type_identity_t<R>> callback,
                                       HttpFailureBehavior behavior, Node* parent = nullptr) {
  if (!parent) parent = Director::getInstance().getRunningScene();
  const auto send = [request, parent](ptc::Callback<R> done) { ptc::send(parent->lifetime(), request, done); };
  serverRequest::run<R>(parent, parent, behavior, send, std::move(callback));
}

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

/// Fills in the action, the device and the login, and waits above everything. The function gets a good reply only,
/// which it may take apart, with its text if it wants that. Any other outcome goes to `onFailure`, before the user is
/// told of it. All ends with the owner.
template <class R, class F>
void askServer(Node* owner, const ptc::WebAction& action, const R& request, F onReply,
               HttpFailureBehavior behavior = FAILURE_TOAST, OnFailure onFailure = {}) {
  const auto send = [owner, action, request](ptc::Callback<R> done) {
    ptc::send(owner->lifetime(), action, request, done);
  };
  std::function<bool()> counts;
  if (serverRequest::isOnPage(behavior))
    counts = serverRequest::newestOnPage(owner, ptc::filled(action, request).getURL());
  serverRequest::run<R>(owner, Director::getInstance().getRunningScene(), behavior, send,
                        serverRequest::sortOut<R>(std::move(onReply), std::move(onFailure), std::move(counts)));
}

/// With a toast for a failure.
template <class R, class F>
void askServer(Node* owner, const ptc::WebAction& action, const R& request, F onReply, OnFailure onFailure) {
  askServer(owner, action, request, std::move(onReply), FAILURE_TOAST, std::move(onFailure));
}

/// Loads a list or page without keeping the user waiting: it shows itself that it loads, or why it hasn't come, with a
/// button that asks again. The next load of the same kind stops this one.
template <class R, class F>
void loadPage(Node* page, const ptc::WebAction& action, const R& request, F onReply, OnFailure onFailure = {}) {
  const auto send = [page, action, request](ptc::Callback<R> done) {
    ptc::send(page->lifetime(), action, request, done, "load " + serverRequest::nameOf<R>());
  };
  serverRequest::run<R>(page, nullptr, FAILURE_ON_PAGE, send,
                        serverRequest::sortOut<R>(std::move(onReply), std::move(onFailure)));
}

template <ptc::Addressed R, class F>
void askServer(Node* owner, const R& request, F onReply, HttpFailureBehavior behavior = FAILURE_TOAST,
               OnFailure onFailure = {}) {
  askServer(owner, R::webAction(), request, std::move(onReply), behavior, std::move(onFailure));
}

template <ptc::Addressed R, class F>
void askServer(Node* owner, const R& request, F onReply, OnFailure onFailure) {
  askServer(owner, R::webAction(), request, std::move(onReply), FAILURE_TOAST, std::move(onFailure));
}

template <ptc::Addressed R, class F>
void loadPage(Node* page, const R& request, F onReply, OnFailure onFailure = {}) {
  loadPage(page, R::webAction(), request, std::move(onReply), std::move(onFailure));
}
