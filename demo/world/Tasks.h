#pragma once

#include "demo/State.h"
#include "protocol/WebProtocol5.h"

namespace demo {

/// How many rewards wait, by the kind of task.
ptc::get_reddot_list::response::red_dot_list::type5 waitingRewards(const State& state);

}  // namespace demo
