#pragma once

#include "core/Events.h"

namespace ptc {
class chargepoint_entity;
}

namespace events {

/// Bought with the balance.
inline constexpr EventOf<ptc::chargepoint_entity> buy_chargepoint_success_action{"buy_chargepoint_success_action"};

}  // namespace events
