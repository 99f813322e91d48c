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
//   ptc::send(lifetime(), {Global::WEB_M_RANK, Global::WEB_A_GET_RANKLIST}, request,
//             [this](int code, const std::string& body, const ptc::get_ranklist::response* reply) { ... },
//             "rank");

namespace ptc {

constexpr int REQUEST_TIMEOUT = 10'000;

/// Sends the request as it was filled. It is stopped when its owner ends, and in a slot also when the next
/// one starts; then the callback never runs. Main thread only.
template <class R>
void send(engine::Lifetime& owner, const R& request, Callback<std::type_identity_t<R>> callback,
          const std::string& slot = {}) {
  const auto id = std::make_shared<engine::Lifetime::Id>();
  const auto transfer = request.perform(
      [&owner, id, callback = std::move(callback)](int code, const std::string& body,
                                                   const typename R::response* reply) {
        owner.forget(*id);
        callback(code, body, reply);
      },
      REQUEST_TIMEOUT, Texts::Guarded);
  *id = owner.atEnd([transfer] { transfer->stop(); }, slot);
}

/// A module of the web API and what it is asked to do.
struct WebAction {
  std::string module, action;
};

/// Fills in the action, the device id and the login token first.
template <class R>
void send(engine::Lifetime& owner, const WebAction& action, R request, Callback<std::type_identity_t<R>> callback,
          const std::string& slot = {}) {
  const ClientInfo& client = ClientInfo::get();
  request.set_m(action.module);
  request.set_a(action.action);
  if constexpr (requires { request.set_deviceid({}); }) request.set_deviceid(client.deviceId());
  if constexpr (requires { request.set_logintoken({}); }) request.set_logintoken(client.loginToken());
  send(owner, request, std::move(callback), slot);
}

}  // namespace ptc
