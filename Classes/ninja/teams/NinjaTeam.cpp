/*
 * Keeps members in the order of picking, which makes the first one the lead, and writes the team
 * as text.
 */
#include "ninja/teams/NinjaTeam.h"

#include "arena/Teams.h"

void NinjaTeam::add(const Ninja& ninja) {
  if (!isFull()) members_.push_back(ninja);
}

void NinjaTeam::undo() {
  if (!members_.empty()) members_.pop_back();
}

std::vector<Ninja> NinjaTeam::candidatesAmong(const std::vector<Ninja>& ninjas) const {
  std::vector<Ninja> candidates = ninjas;
  std::erase_if(candidates, [this](const Ninja& ninja) {
    // Support ninjas cannot lead but may help. Once there is a lead, a ninja whose group is
    // already in the team drops out, the members themselves included.
    if (members_.empty()) return ninja.get_is_support() != 0;
    return std::ranges::any_of(members_,
                               [&](const Ninja& member) { return member.get_self_group() == ninja.get_self_group(); });
  });
  return candidates;
}

// The configuration is a copy, so the caller's last team stays unchanged.
std::string NinjaTeam::json(ptc::NinjaTeamConfig config, Tokens tokens) const {
  if (!canFight()) return "";
  ptc::NinjaTeamEntity team;
  team.set_lead(members_.front());
  team.get_teammate().assign(members_.begin() + 1, members_.end());
  team.set_use_token(tokens);
  config.set_last_team(team);
  return ninjaTeamText(config, lastTeam).value_or("");
}
