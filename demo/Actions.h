#pragma once

#include <functional>
#include <map>
#include <string>

#include "demo/Query.h"
#include "demo/State.h"
#include "protocol/Record.h"

namespace ptc {
class Region;
}

namespace demo {

/// Answers a request with JSON text.
using Action = std::function<std::string(const Query&, State&)>;
using Actions = std::map<std::string, Action>;

/// An action that fills a reply of the web API. What it leaves alone is not sent: to the client, a field that is there
/// often means "on".
template <class Reply>
Action replying(void (*fill)(const Query&, State&, Reply&)) {
  return [fill](const Query& query, State& state) {
    Reply reply;
    reply.set_ret(0);
    reply.set_msg("");
    fill(query, state, reply);
    return reply.to_json(ptc::Unset::LeaveOut);
  };
}

template <class Reply>
void refuse(Reply& reply, int code, const std::string& message) {
  reply.set_ret(code);
  reply.set_msg(message);
}

/// One of the service's regions, which count from 1.
ptc::Region regionOf(int id, const State& state);

void addAccountActions(Actions& actions);
void addClientActions(Actions& actions);
void addGameActions(Actions& actions);
void addHomeActions(Actions& actions);

}  // namespace demo
