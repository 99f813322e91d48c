#pragma once

// What all screens of the card arena agree on about ninjas, their stars and their skins. Tiers are for the cards: team
// screens go by the level itself.

#include <string>
#include <vector>

#include "protocol/Send.h"
#include "protocol/WebProtocol1.h"

using Ninja = ptc::NinJaInfoEntity;
using NinjaSkin = ptc::NinJaSkinEntity;

/// The game that groups its stars in tiers.
constexpr int tieredNinjaGame = 166;
constexpr int starsPerTier = 5;

/// Each of the two games has a module of its own.
ptc::WebAction ninjaAction(int game, const std::string& action);

int starTier(int game, int level);
int starsShown(int game, int level);
/// Whether the next upgrade from this level recruits the ninja or opens a tier.
bool upgradeRecruits(int game, int level);

std::string largeTierPicture(int tier);
std::string smallTierPicture(int tier);

bool isUsable(const NinjaSkin& skin);
/// One that is owned for a time is still sold, to extend that.
bool isForSale(const NinjaSkin& skin);
/// An empty record when the ninja has none.
NinjaSkin defaultSkin(const Ninja& ninja);
/// The default one, those owned for good, then by the time that is left.
std::vector<NinjaSkin> skinsInDisplayOrder(const Ninja& ninja);
