#pragma once

#include "protocol/WebProtocol1.h"

// Where the user wants to be matched. One choice serves all arenas.

using Regions = std::vector<ptc::Region>;

std::vector<int> chosenArenaRegions();
std::vector<int> leftOutArenaRegions();

/// Whatever their speed, by id.
Regions regionsHosting(Regions all, int game);
/// Those of them that are fast enough for a battle, the fastest first.
std::vector<int> candidateRegions(const Regions& all, int game);
/// A region that isn't there is slower than all.
void sortFastestFirst(std::vector<int>& ids, const Regions& all);

/// Whether one of them is gone or has no measured speed.
bool CheckRegion(const std::vector<int>& chosen, const Regions& all);
/// Makes the stored choice that of today's candidates: all that the user hasn't left out.
void renewArenaRegions(const Regions& all, int game);
