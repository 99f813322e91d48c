/*
 * Turns the ninja teams that the service keeps into the JSON text of a join request. sentAs()
 * copies what lead and helpers have in common, and ninjaTeamText() adds the rest. A ninja counts
 * as present when its id is above 0.
 */
#include "arena/Teams.h"

#include <algorithm>
#include <functional>

#include "protocol/WebProtocol1.h"

namespace {

using Ninja = ptc::NinJaInfoEntity;

bool isThere(const Ninja& ninja) {
  return ninja.get_ninja_id() > 0;
}

template <class Sent>
Sent sentAs(const Ninja& ninja) {
  Sent sent;
  sent.set_RoleIndex(ninja.get_ninja_id());
  sent.set_Skin(ninja.get_skin().get_pos());
  sent.set_x(ninja.get_x());
  sent.set_y(ninja.get_y());
  return sent;
}

}  // namespace

// Looks at leads only, so ninjaTeamText() can still return nothing for a team that counts here.
bool hasAnyTeam(const ptc::NinjaTeamConfig& config) {
  return isThere(config.get_last_team().get_lead()) || isThere(config.get_a_team().get_lead()) ||
         isThere(config.get_b_team().get_lead());
}

std::optional<std::string> ninjaTeamText(const ptc::NinjaTeamConfig& teams, int choice) {
  using Entity = ptc::NinjaCardArenaEntity;
  const auto& team = choice == teamA   ? teams.get_a_team()
                     : choice == teamB ? teams.get_b_team()
                                       : teams.get_last_team();
  std::vector<Ninja> helpers = team.get_teammate();
  // Tested before the gaps are erased: helper ids 0, 5 give nothing, while 5, 0, 7 pass and become
  // 5, 7.
  if (!isThere(team.get_lead()) || helpers.empty() || !isThere(helpers.front())) return {};
  std::erase_if(helpers, std::not_fn(isThere));

  Entity entity;
  auto lead = sentAs<Entity::MainNinja>(team.get_lead());
  lead.set_RoleLevel(team.get_lead().get_star_level());
  lead.set_Map(teams.get_bg_g_index());
  lead.set_Substitution(teams.get_sub_g_index());
  entity.set_lead(lead);
  // Two helpers at most; the minimum keeps resize() from adding a blank one to a single helper.
  helpers.resize(std::min<size_t>(helpers.size(), 2));
  for (const Ninja& helper : helpers)
    entity.get_teammate().emplace_back(sentAs<Entity::HelperNinja>(helper)).set_AttackType(helper.get_AttackType());
  entity.set_use_token(choice == lastTeam ? team.get_use_token() : -1);
  return entity.to_json();
}
