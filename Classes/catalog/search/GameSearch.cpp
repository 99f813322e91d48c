/*
 * Picks the games that fit a query and reports the game to which a search has led. The result
 * points into the caller's list, which must stay unchanged for as long as the pointers are used.
 */
#include "catalog/search/GameSearch.h"

#include "core/Analytics.h"
#include "core/text/Encoding.h"
#include "protocol/WebProtocol2.h"

static bool matches(const ptc::gameentity& game, const SearchQuery& query) {
  const auto hasKeyword = [&](const std::string& text) {
    // Folds only A to Z; other bytes, such as those of accented letters in UTF-8, must match
    // exactly.
    const auto lower = [](char c) { return 'A' <= c && c <= 'Z' ? c + ('a' - 'A') : c; };
    const auto same = [lower](char a, char b) { return lower(a) == lower(b); };
    return query.keyword.empty() ||
           std::search(text.begin(), text.end(), query.keyword.begin(), query.keyword.end(), same) != text.end();
  };
  const bool inLevels =
      query.startLevel > 0 && query.startLevel < game.get_level() && game.get_level() <= query.endLevel;
  // An empty keyword fits every game, whatever the levels.
  return inLevels || hasKeyword(game.get_game_name()) || hasKeyword(game.get_game_name_en()) ||
         std::ranges::any_of(game.get_tags(), hasKeyword);
}

std::vector<const ptc::gameentity*> searchGames(const std::vector<ptc::gameentity>& games, const SearchQuery& query,
                                                const std::stop_token& stop) {
  std::vector<const ptc::gameentity*> found;
  for (const ptc::gameentity& game : games) {
    if (stop.stop_requested()) return found;
    if (matches(game, query)) found.push_back(&game);
  }
  // Ids below 1000 come first, each group from high to low: 5, 2000, 999, 1000 become 999, 5,
  // 2000, 1000. A stopped pass returns unsorted.
  std::ranges::sort(found, std::greater(), [](const ptc::gameentity* game) {
    return std::pair{game->get_game_id() < 1000, game->get_game_id()};
  });
  return found;
}

void reportHotSearch(int game, const std::optional<std::string>& keyword) {
  ptc::hotsearchreport report;
  report.set_gameid(std::to_string(game));
  if (keyword) report.set_keyword(UrlEncode(*keyword));
  sendReport(report);
}
