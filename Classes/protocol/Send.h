#pragma once

#include <memory>
#include <utility>

#include "base/Lifetime.h"
#include "net/http/ClientInfo.h"
#include "protocol/Request.h"

// How screens ask the web API:
//
//   ptc::get_ranklist request;
//   request.set_game_id(game);
//   ptc::send(lifetime(), request,
//             [this](int code, const std::string& body, const ptc::get_ranklist::response* reply) { ... },
//             "rank");

namespace ptc {

constexpr int REQUEST_TIMEOUT = 10'000;

/// A request whose type serves one action alone, which the schema names.
template <class R>
concept Addressed = requires {
  R::webAction();
};

/// With the action, the device id and the login token.
template <class R>
R filled(const WebAction& action, R request) {
  const ClientInfo& client = ClientInfo::get();
  request.set_m(action.module);
  request.set_a(action.action);
  if constexpr (requires { request.set_deviceid({}); }) request.set_deviceid(client.deviceId());
  if constexpr (requires { request.set_logintoken({}); }) request.set_logintoken(client.loginToken());
  return request;
}

/// The same by the schema. Types that serve several actions are left as they are.
template <class R>
R filled(const R& request) {
  if constexpr (Addressed<R>)
    return filled(R::webAction(), request);
  else
    return request;
}

/// Sends the request as it was filled. It is stopped when its owner ends, and in a slot also when the next
/// one starts; then the callback never runs. The transfer lives until the callback has run. Main thread only.
template <class R>
const Http* sendAsFilled(engine::Lifetime& owner, const R& request, Callback<std::type_identity_t<R>> callback,
                         const std::string& slot = {}) {
  const auto id = std::make_shared<engine::Lifetime::Id>();
  const auto transfer = request.perform(
      [&owner, id, callback = std::move(callback)](int code, const std::string& body, typename R::response* reply) {
        owner.forget(*id);
        callback(code, body, reply);
      },
      REQUEST_TIMEOUT, Texts::Guarded);
  *id = owner.atEnd([transfer] { transfer->stop(); }, slot);
  return transfer.get();
}

/// Fills in the action, the device id and the login token first. Types that serve several actions are told theirs, or
/// come filled.
template <class R>
const Http* send(engine::Lifetime& owner, const R& request, Callback<std::type_identity_t<R>> callback,
                 const std::string& slot = {}) {
  return sendAsFilled(owner, filled(request), std::move(callback), slot);
}
template <class R>
const Http* send(engine::Lifetime& owner, const WebAction& action, const R& request,
                 Callback<std::type_identity_t<R>> callback, const std::string& slot = {}) {
  return sendAsFilled(owner, filled(action, request), std::move(callback), slot);
}

}  // namespace ptc
