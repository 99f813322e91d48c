#pragma once

#include <functional>
#include <initializer_list>
#include <map>
#include <string>

#include "demo/Query.h"
#include "demo/State.h"
#include "protocol/Record.h"

namespace demo {

/// Answers a request with JSON text.
using Action = std::function<std::string(const Query&, State&)>;

constexpr const char* kDone = R"({"ret":0,"msg":""})";

/// The table of what the service does.
class Actions {
 public:
  /// "User/login", or a path such as "/upload.php".
  struct Name {
    Name(const char* text, const char* file = __builtin_FILE(), int line = __builtin_LINE())
        : text(text), place(file + (":" + std::to_string(line))) {}
    std::string text, place;
  };

  /// Throws, naming both rows, when the action is there already.
  void add(const Name& name, Action action);
  /// Reports that need no answer but success.
  void acknowledge(std::initializer_list<Name> names);
  /// Null for an unknown one.
  const Action* find(const std::string& name) const;

 private:
  struct Row {
    Action action;
    std::string place;
  };
  std::map<std::string, Row> rows_;
};

/// Those of all subsystems, from the files in actions/.
Actions allActions();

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

/// An action that changes something and answers with success.
inline Action doing(void (*act)(const Query&, State&)) {
  return [act](const Query& query, State& state) {
    act(query, state);
    return std::string(kDone);
  };
}

template <class Reply>
void refuse(Reply& reply, int code, const std::string& message) {
  reply.set_ret(code);
  reply.set_msg(message);
}

}  // namespace demo
