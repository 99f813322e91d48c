// The user's ninjas, their skins and teams, playgrounds, substitutes and tokens.

#include "demo/Actions.h"
#include "demo/world/Ninjas.h"
#include "demo/world/Shop.h"
#include "protocol/WebProtocol7.h"
#include "streaming/demo/DemoService.h"

namespace demo {
namespace {

// Ids of goods: each kind from its own number on.
constexpr int kSkins = 30000, kPlaygrounds = 30500, kSubstitutes = 30600, kTokens = 30700, kEnd = 30800;

// Places count from 1 and the array from 0, so place 3 is element 2 and its goods have the id
// 30503.
constexpr std::array kPlaygroundNames{"竹林道场", "云顶山门", "夜市屋顶", "落日沙丘", "月下古城"};
constexpr std::array kSubstituteNames{"木桩", "稻草人", "不倒翁", "雪人"};

// Choices and teams of the user; stars, souls, skins and tokens are kept apart from these, in
// NinjaHoldings.
struct Setting {
  int playground = 1, substitute = 1;  ///< by their places from 1; the first of each is free
  // Holds whole goods ids, so playgrounds and substitutes share one set without clashing.
  // Playground 2, id 30502, is owned from the start.
  std::set<int> bought = {kPlaygrounds + 2};
  // By name: saveTeam writes "a_team" and "b_team", noteBattles writes "last_team".
  std::map<std::string, ptc::NinjaCardArenaEntity> teams;
};

// Has to pass before kNinjas[id - 1] is read with an id from outside.
bool isNinja(int id) {
  return id >= 1 && id <= std::ssize(kNinjas);
}

// Looks up without adding an entry, as the index operator would; a missing ninja counts as 0.
int countOf(const std::map<int, int>& counts, int ninja) {
  return counts.contains(ninja) ? counts.at(ninja) : 0;
}

/// 0 for one that has all its stars.
int soulsNeeded(int ninja, const State& state) {
  // Each star costs ten souls more than the one before: with 2 stars the next takes 10 * 3 = 30.
  const int stars = countOf(state.part<NinjaHoldings>().stars, ninja);
  return stars < kMostStars ? 10 * (stars + 1) : 0;
}

bool canUpgrade(int ninja, const State& state) {
  const int needed = soulsNeeded(ninja, state);
  // Without the first test a ninja with all its stars could be upgraded, since any number of souls
  // meets a need of 0.
  return needed > 0 && countOf(state.part<NinjaHoldings>().souls, ninja) >= needed;
}

// --- What is sold

Goods goodsOf(int id, const std::string& kind, const std::string& name, int gold, int formerGold,
              std::function<void(State&)> deliver, bool isOwned = false) {
  Goods goods{offerOf(id, name, gold), std::move(deliver), isOwned};
  goods.offer.set_type_name(kind);
  goods.offer.set_origin_gold(formerGold);
  return goods;
}

// Works out the goods from the id alone and returns nothing for an id that isn't on sale. The
// descriptions below take their offers from here too, so the price shown and the price charged
// can't drift apart.
std::optional<Goods> sellToNinjas(int id, const State& state) {
  if (id < kSkins || id >= kEnd) return {};
  // Captures the id by value because the function is run later, after this call has ended, and on
  // the State it is then given.
  const auto keep = [id](State& state) { state.part<Setting>().bought.insert(id); };
  const bool isKept = state.part<Setting>().bought.contains(id);
  if (id < kPlaygrounds) {
    // Id 30052 is skin 52, so ninja 5 and place 2, at 120 + 60 * 2 = 240 instead of 360. This
    // relies on skinId putting the place in the last digit.
    const int skin = id - kSkins, ninja = skin / 10, place = skin % 10;
    // The ninja is checked first, as its number is then used as an index. Place 0 is the default
    // skin, which isn't sold.
    if (!isNinja(ninja) || place < 1 || place >= kNinjas[ninja - 1].skins) return {};
    return goodsOf(
        id, "皮肤", skinName(ninja, place), 120 + 60 * place, place == 2 ? 360 : 180,
        [skin](State& state) { state.part<NinjaHoldings>().skins.insert(skin); },
        state.part<NinjaHoldings>().skins.contains(skin));
  }
  // Place 1 is free and so never on sale. A substitute's id gives a place far beyond the names
  // here, 102 for 30602, and falls through to the next test.
  if (const int place = id - kPlaygrounds; place > 1 && place <= std::ssize(kPlaygroundNames))
    return goodsOf(id, "场景", kPlaygroundNames[place - 1], 200, place == 4 ? 300 : 200, keep, isKept);
  if (const int place = id - kSubstitutes; place > 1 && place <= std::ssize(kSubstituteNames))
    return goodsOf(id, "替身", kSubstituteNames[place - 1], 80, 80, keep, isKept);
  // Only single tokens and packs of ten exist: ten cost 240 instead of 300. Ownership is left at
  // false, for tokens are used up and bought again.
  if (const int count = id - kTokens; count == 1 || count == 10)
    return goodsOf(id, "令牌", std::to_string(count) + " 枚令牌", count == 1 ? 30 : 240, 30 * count,
                   [count](State& state) { state.part<NinjaHoldings>().tokens += count; });
  return {};
}

// --- Records

ptc::NinJaInfoEntity describeNinja(int id, const State& state) {
  // The id must be a ninja's; at() throws for any other.
  const Ninja& ninja = kNinjas.at(id - 1);
  const NinjaHoldings& own = state.part<NinjaHoldings>();
  ptc::NinJaInfoEntity record;
  record.set_ninja_id(id);
  record.set_name(ninja.name);
  // Four ninjas to a row: ninja 6 stands at x 1, y 1.
  record.set_x((id - 1) % 4);
  record.set_y((id - 1) / 4);
  record.set_is_support(ninja.onlyHelps);
  record.set_self_group(id);
  record.set_star_level(countOf(own.stars, id));
  record.set_pieces(countOf(own.souls, id));
  record.set_up_pieces(soulsNeeded(id, state));
  record.set_can_upgrade(canUpgrade(id, state));
  // Place 0 belongs to everyone who sees the ninja, so it is permanent without being among the
  // owned skins.
  for (int place = 0; place < ninja.skins; ++place) {
    const bool owned = own.skins.contains(skinId(id, place));
    ptc::NinJaSkinEntity& skin = record.get_skins().emplace_back();
    skin.set_skin_id(skinId(id, place));
    skin.set_pos(place);
    skin.set_default(place == 0);
    skin.set_permanent(place == 0 || owned);
    skin.set_name(skinName(id, place));
    skin.set_skill(ninja.skill);
    skin.set_ultra_skill(ninja.ultraSkill);
    skin.set_pic(ninjaPicture(state, id, place));
    skin.set_str(place == 0 ? "默认" : owned ? "永久" : "");
    // Place 0 gets no offer, since sellToNinjas returns nothing for it; a skin already owned still
    // gets one.
    if (const auto goods = sellToNinjas(kSkins + skinId(id, place), state)) skin.set_chargepoint(goods->offer);
  }
  return record;
}

// A template because the lead and the teammates may be of different types. Both the ninja and the
// skin come from the client's JSON, and describeTeam later uses them as indices without another
// check.
template <class Member>
bool isKnown(const Member& member) {
  const int id = member.get_RoleIndex();
  return isNinja(id) && member.get_Skin() >= 0 && member.get_Skin() < kNinjas[id - 1].skins;
}

// One unknown member rejects the whole team. A team with a lead and no teammates passes, as all_of
// holds for an empty list.
std::optional<ptc::NinjaCardArenaEntity> readTeam(const std::string& json) {
  ptc::NinjaCardArenaEntity team;
  if (!team.from_json(json) || !isKnown(team.get_lead())) return {};
  if (!std::ranges::all_of(team.get_teammate(), [](const auto& helper) { return isKnown(helper); })) return {};
  return team;
}

// A name with no stored team gives an empty record rather than an error.
ptc::NinjaTeamEntity describeTeam(const std::string& name, const State& state) {
  const auto& teams = state.part<Setting>().teams;
  ptc::NinjaTeamEntity record;
  if (!teams.contains(name)) return record;
  const ptc::NinjaCardArenaEntity& team = teams.at(name);
  const auto dressed = [&](const auto& member) {
    ptc::NinJaInfoEntity ninja = describeNinja(member.get_RoleIndex(), state);
    ninja.set_skin(ninja.get_skins().at(member.get_Skin()));
    // A token shows the team with all its stars; only this copy changes, not what the user holds.
    if (team.get_use_token() == 1) ninja.set_star_level(kMostStars);
    return ninja;
  };
  record.set_lead(dressed(team.get_lead()));
  for (const auto& helper : team.get_teammate())
    record.get_teammate().emplace_back(dressed(helper)).set_AttackType(helper.get_AttackType());
  record.set_use_token(team.get_use_token() == 1);
  return record;
}

/// What playgrounds and substitutes have in common.
template <class Item>
void describeItem(Item& item, int kind, int place, const std::string& picture, const State& state) {
  // The client gets an index from 0 beside the id from 1.
  item.set_g_index(place - 1);
  item.set_pic(state.picture("ninja/" + picture + std::to_string(place)));
  item.set_permanent(state.part<Setting>().bought.contains(kind + place));
  if (const auto goods = sellToNinjas(kind + place, state)) item.set_chargepoint(goods->offer);
}

// Takes over the teams reported by the lobby's battles. It has to run before teams or tokens are
// shown, which is why ninjaTeams and listSpecial begin with it.
void noteBattles(State& state) {
  // There may be no lobby, and then there is nothing to note.
  if (!state.lobby) return;
  for (const std::string& json : state.lobby->takeBattleTeams())
    if (const auto team = readTeam(json)) {
      // Each readable team overwrites the one before, so the last in the list remains. A battle
      // with a token costs one, but the count never drops below 0.
      state.part<Setting>().teams["last_team"] = *team;
      int& tokens = state.part<NinjaHoldings>().tokens;
      if (team->get_use_token() == 1 && tokens > 0) --tokens;
    }
}

// --- Actions

void listNinjas(const Query&, State& state, ptc::getNinjaList::response& reply) {
  for (const Ninja& ninja : kNinjas) reply.get_info().push_back(describeNinja(ninja.id, state));
}

void upgrade(const Query& query, State& state, ptc::NinjaLevelUp::response& reply) {
  const int id = query.number("ninja_id");
  if (!canUpgrade(id, state)) return refuse(reply, 1, "忍魂不足");
  NinjaHoldings& own = state.part<NinjaHoldings>();
  // Souls go before the star is added, because the price depends on the stars. With 2 stars and 35
  // souls, 30 are taken and 5 stay; in the other order 40 would be taken.
  own.souls[id] -= soulsNeeded(id, state);
  ++own.stars[id];
}

void listForTeams(const Query&, State& state, ptc::getSelectNinjaList::response& reply) {
  ptc::getSelectNinjaList::response::Info info;
  // Only ninjas with at least one star can be picked for a team.
  for (const auto& [id, stars] : state.part<NinjaHoldings>().stars)
    if (stars > 0) info.get_ninjas().push_back(describeNinja(id, state));
  for (int place = 1; place <= std::ssize(kPlaygroundNames); ++place) {
    ptc::NinjaPlaygroud& playground = info.get_bg().emplace_back();
    playground.set_bg_id(place);
    playground.set_name(kPlaygroundNames[place - 1]);
    describeItem(playground, kPlaygrounds, place, "playground-", state);
  }
  for (int place = 1; place <= std::ssize(kSubstituteNames); ++place) {
    ptc::NinjaSub& substitute = info.get_sub().emplace_back();
    substitute.set_sub_id(place);
    substitute.set_sub_name(kSubstituteNames[place - 1]);
    describeItem(substitute, kSubstitutes, place, "substitute-", state);
  }
  info.set_setting(ninjaTeams(state));
  reply.set_info(info);
}

void listSpecial(const Query&, State& state, ptc::getSpecialNinjaList::response& reply) {
  // Done first so that the number of tokens below already lacks those spent in battle.
  noteBattles(state);
  ptc::getSpecialNinjaList::response::Info info;
  // Shown with all their stars whatever the user has, as a preview of what a token gives.
  for (const int id : {9, 10, 11, 12})
    info.get_ninjas().emplace_back(describeNinja(id, state)).set_star_level(kMostStars);
  ptc::getSpecialNinjaList::response::Info::TokenChargepoint offers;
  // The results are used untested, so sellToNinjas must go on selling packs of exactly 1 and 10.
  offers.set_one(sellToNinjas(kTokens + 1, state)->offer);
  offers.set_ten(sellToNinjas(kTokens + 10, state)->offer);
  info.set_chargepoint(offers);
  info.set_token_num(state.part<NinjaHoldings>().tokens);
  reply.set_info(info);
}

void saveTeam(const Query& query, State& state, ptc::SaveNinjaTeam::response& reply) {
  const std::string name = query.text("team");
  const auto team = readTeam(query.text("content"));
  // The client can save only these two names; "last_team" is left to noteBattles. A refusal leaves
  // the stored team as it was.
  if (!team || (name != "a_team" && name != "b_team")) return refuse(reply, 1, "队伍无效");
  state.part<Setting>().teams[name] = *team;
}

void saveSetting(const Query& query, State& state, ptc::NinjaPlayGroudConfigSave::response& reply) {
  Setting& setting = state.part<Setting>();
  const int playground = query.number("bg_id"), substitute = query.number("sub_id");
  // The first place is free and isn't in the bought set, so it needs its own test.
  const auto owns = [&](int kind, int place) { return place == 1 || setting.bought.contains(kind + place); };
  // Both are checked before either is stored, so a refusal never leaves half a change.
  if (!owns(kPlaygrounds, playground) || !owns(kSubstitutes, substitute)) return refuse(reply, 1, "尚未拥有");
  setting.playground = playground;
  setting.substitute = substitute;
}

}  // namespace

// Needs a State it can change, since noting battles may replace the last team and spend tokens.
ptc::NinjaTeamConfig ninjaTeams(State& state) {
  noteBattles(state);
  const Setting& setting = state.part<Setting>();
  ptc::NinjaTeamConfig config;
  config.set_account_id(state.accountId);
  config.set_bg_id(setting.playground);
  config.set_bg_g_index(setting.playground - 1);
  config.set_sub_id(setting.substitute);
  config.set_sub_g_index(setting.substitute - 1);
  config.set_last_team(describeTeam("last_team", state));
  config.set_a_team(describeTeam("a_team", state));
  config.set_b_team(describeTeam("b_team", state));
  return config;
}

bool canUpgradeAnyNinja(const State& state) {
  // Stops at the first ninja with enough souls for its next star.
  return std::ranges::any_of(kNinjas, [&](const Ninja& ninja) { return canUpgrade(ninja.id, state); });
}

void addNinjaActions(Actions& actions) {
  addSeller(sellToNinjas);
  actions.add("G16/my_ninja", replying(listNinjas));
  actions.add("G16/upgrade_ninja", replying(upgrade));
  actions.add("G16/select_ninjas", replying(listForTeams));
  actions.add("G16/special_ninja", replying(listSpecial));
  actions.add("G16/save_team", replying(saveTeam));
  actions.add("G16/save_setting", replying(saveSetting));
  // Puts the same actions under a second module. This must follow the lines above, as the result
  // of find is used untested.
  for (const std::string name : {"my_ninja", "upgrade_ninja", "select_ninjas", "special_ninja", "save_team"})
    actions.add(("G166/" + name).c_str(), *actions.find("G16/" + name));
}

}  // namespace demo
