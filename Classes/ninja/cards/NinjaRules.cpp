/*
 * Turns the plain numbers of the service into what the card screens show: stars, ground pictures,
 * and which skins count as owned or sold. The functions keep no state and work from their
 * arguments alone. Skins are read or copied, so the ninja passed in keeps its own order.
 */
#include "ninja/cards/NinjaRules.h"

#include <algorithm>

#include "core/Global.h"
#include "pay/NinjaPictures.h"

static bool hasPicture(int tier) {
  return tier >= 1 && tier <= 5;
}

ptc::WebAction ninjaAction(int game, const std::string& action) {
  return {game == tieredNinjaGame ? Global::WEB_M_G166 : Global::WEB_M_G16, action};
}

int starTier(int game, int level) {
  return game == tieredNinjaGame && level > 0 ? std::max(1, level / starsPerTier) : level;
}

// In the tiered game the count starts over after five: level 5 gives (5 - 1) % 5 + 1 = 5 stars,
// level 6 gives 1.
int starsShown(int game, int level) {
  constexpr int most = 64;  // more than any screen has room for, whatever the service says
  if (level <= 0) return 0;
  return game == tieredNinjaGame ? (level - 1) % starsPerTier + 1 : std::min(level, most);
}

bool upgradeRecruits(int game, int level) {
  return level <= 0 || (game == tieredNinjaGame && level % starsPerTier == 0);
}

std::string largeTierPicture(int tier) {
  return hasPicture(tier) ? GetNinjaBackground(tier, NINJA_BACKGROUND_FULL) : "image/ninja_no_person.png";
}

std::string smallTierPicture(int tier) {
  return hasPicture(tier) ? GetNinjaBackground(tier, NINJA_BACKGROUND_200) : "image/ninja_background_default_200.png";
}

bool isUsable(const NinjaSkin& skin) {
  return skin.get_default() == 1 || skin.get_permanent() == 1 || skin.get_valid_time() > 0;
}

bool isForSale(const NinjaSkin& skin) {
  return skin.get_default() != 1 && skin.get_permanent() != 1 && skin.get_chargepoint().get_gold() >= 0;
}

NinjaSkin defaultSkin(const Ninja& ninja) {
  const auto found = std::ranges::find(ninja.get_skins(), 1, [](const NinjaSkin& skin) { return skin.get_default(); });
  return found == ninja.get_skins().end() ? NinjaSkin() : *found;
}

std::vector<NinjaSkin> skinsInDisplayOrder(const Ninja& ninja) {
  std::vector<NinjaSkin> skins = ninja.get_skins();
  // True counts as greater, so the time decides only between skins alike in both flags; equal ones
  // keep their order.
  std::ranges::stable_sort(skins, std::greater(), [](const NinjaSkin& skin) {
    return std::tuple(skin.get_default() == 1, skin.get_permanent() == 1, skin.get_valid_time());
  });
  return skins;
}
