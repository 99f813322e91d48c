#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "net/http/ClientInfo.h"
#include "net/http/HttpGet.h"
#include "protocol/Record.h"
#include "protocol/TokenRenewal.h"

namespace ptc {

constexpr int LOGIN_EXPIRED = -1024, ACCOUNT_BANNED = 100000005;  ///< results ("ret") that a reply may give
constexpr int NO_RESULT = -1;         ///< the result of a reply that names none, or whose own says nothing
constexpr int REPLY_UNREADABLE = -5;  ///< the callback's code when the body is no reply of this request

/// Code 0 with the reply, which lives only during the call and may be taken apart, or another code without one.
template <class R>
using Callback = std::function<void(int code, const std::string& body, typename R::response* reply)>;

/// A module of the web API and what it is asked to do.
struct WebAction {
  std::string module, action;
};

/// How texts go into the URL: as they are, or percent-encoded where they would end their pair.
enum class Texts { AsTheyAre, Guarded };

/// The web API's address with the fields that are set.
std::string requestURL(const void* request, Fields fields, Texts texts);

/// Tells the user that the login has expired and leads back to the login.
void RequestRelogin(const std::string& message);
/// Whether the login has got another token since one was taken for a request. Its refusal says nothing then.
bool isReplaced(const std::string& token);
void logResult(int code, const std::string& body);

class user_login;

/// What every request can do besides its accessors. The schema says which of them are repeatable, and for most its
/// webAction().
template <class Self>
class Request {
 public:
  /// Whether it does no harm when it reaches the service twice.
  static constexpr bool repeatable = false;

  /// Texts stand in it as they were set: what users typed, or what links, devices and other apps gave, goes
  /// through UrlEncode before it is set.
  std::string getURL(Texts texts = Texts::AsTheyAre) const {
    return requestURL(static_cast<const Self*>(this), Self::fields(), texts);
  }

  /// Sends the request and calls back on the main thread. From any thread; the request is not needed any
  /// more. Screens rather use send(), which stops with them.
  template <class R = Self>
  engine::RefPtr<HttpGet> perform(Callback<R> callback, int timeoutMilliseconds, Texts texts = Texts::AsTheyAre) const {
    auto transfer = HttpGet::create(getURL(texts), {}, timeoutMilliseconds);
    transfer->setRepeatable(Self::repeatable);
    const auto reply = std::make_shared<typename R::response>();
    transfer->setReader([reply](int code, const std::string& body) {
      logResult(code, body);
      return code == 0 && !reply->from_json(body) ? REPLY_UNREADABLE : code;
    });
    transfer->setCompleteFunc(receiver<R>(transfer.get(), reply, std::move(callback), texts, Self::repeatable));
    transfer->async();
    return transfer;
  }

 private:
  template <class R>
  HttpText::CompleteFunc receiver(HttpGet* transfer, std::shared_ptr<typename R::response> reply, Callback<R> callback,
                                  Texts texts, bool mayRepeat) const {
    return [=, request = static_cast<const Self&>(*this)](int code, const std::string& body) {
      if (code != 0 || reply->get_ret() != LOGIN_EXPIRED)
        return callback(code, body, code == 0 ? reply.get() : nullptr);

      // The service may refuse an old token before the answer that brings the new one is here. Only then does it show
      // whether the login has expired.
      auto judge = [=, transfer = engine::RefPtr(transfer)]() mutable {
        if (transfer->getCanceled()) return;
        bool hadOldToken = false;
        if constexpr (requires { request.get_logintoken(); }) {
          hadOldToken = request.has_logintoken() && isReplaced(request.get_logintoken());
          if (hadOldToken) request.set_logintoken(ClientInfo::get().loginToken());
        }
        if (!hadOldToken) {
          RequestRelogin(reply->get_msg());
        } else if (mayRepeat && !ClientInfo::get().loginToken().empty()) {
          return transfer->repeat(request.getURL(texts),
                                  request.template receiver<R>(transfer.get(), reply, callback, texts, false));
        } else {
          reply->set_ret(NO_RESULT);  // an ordinary failure
          reply->set_msg("");
        }
        callback(0, body, reply.get());
      };
      if constexpr (std::is_same_v<Self, user_login>)
        judge();  // it may bring the new token, and would wait for itself
      else
        TokenRenewal::whenOver(judge);
    };
  }
};

}  // namespace ptc
