#pragma once

#include <stop_token>

#include "protocol/WebProtocol1.h"

struct SearchQuery {
  std::string keyword;
  /// With both above 0, the games above the first level and up to the second are found as well.
  int startLevel = -1, endLevel = -1;
};

/// The games that have the keyword in a name or a tag, whatever the case of its letters, in the order in which they are
/// shown. Any thread; what was found so far when it is stopped.
std::vector<const ptc::gameentity*> searchGames(const std::vector<ptc::gameentity>& games, const SearchQuery& query,
                                                const std::stop_token& stop = {});

/// Tells the service to which game a search has led. A game from the hot list has no keyword.
void reportHotSearch(int game, const std::optional<std::string>& keyword);
