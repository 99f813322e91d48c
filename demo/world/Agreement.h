#pragma once

#include "demo/State.h"

namespace demo {

/// Returns the page's address.
inline std::string serveAgreement(State& state) {
  return state.serve("/agreement", "text/html; charset=utf-8",
                     "<title>用户协议</title><p>这是演示，不收取任何费用。</p>");
}

}  // namespace demo
