#pragma once

// The teams of ninjas that the service keeps for the user.

#include <optional>
#include <string>

namespace ptc {
class NinjaTeamConfig;
}

enum Team { lastTeam, teamA, teamB };

bool hasAnyTeam(const ptc::NinjaTeamConfig& config);
/// The team as the lobby's join request takes it. Nothing for one without a lead or its first helper.
std::optional<std::string> ninjaTeamText(const ptc::NinjaTeamConfig& teams, int choice);
