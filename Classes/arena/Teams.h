#pragma once

#include "protocol/WebProtocol1.h"

/// Among the last one, A and B.
inline bool hasAnyTeam(const ptc::NinjaTeamConfig& config) {
  return config.get_last_team().get_lead().get_ninja_id() > 0 || config.get_a_team().get_lead().get_ninja_id() > 0 ||
         config.get_b_team().get_lead().get_ninja_id() > 0;
}
