#pragma once

#include "demo/State.h"

namespace ptc {
class gameserial;
}

namespace demo {

/// The extension that is sold under this id; null when there is none.
const ptc::gameserial* serialOfOffer(int offer, const State& state);

}  // namespace demo
