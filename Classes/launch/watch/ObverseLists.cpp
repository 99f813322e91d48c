/*
 * Turns the running games into rows: sorted games, with adverts among them on phones, or one entry
 * for each title with its count.
 */
#include "launch/watch/ObverseLists.h"

#include "core/Utils.h"

void ObverseGameList::updateGames(const std::vector<ObservableGame>& games, bool toTop, AdEntity& adverts) {
  const std::vector<ObservableGame> sorted = sortedForList(games);
  show(Utils::ISPHONE ? withAdverts(sorted, adverts) : sorted);
  if (toTop) jumpToTop();
}

void ObverseGameCateList::updateGames(const std::vector<ObservableGame>& games, bool toTop) {
  show(groupByTitle(games));
  if (toTop) jumpToTop();
}
