#pragma once

#include <thread>

#include "catalog/search/GameSearch.h"
#include "core/Base.h"

class GameListItemLayout;
class PagedGrid;
struct ServerFailure;

/// The games that a search finds. It runs on a thread of its own, over a list that is fetched once in a run.
class SearchResultList : public Layout {
 public:
  using Games = std::shared_ptr<const std::vector<ptc::gameentity>>;
  /// Null until it has come.
  inline static Games _gamelistArray;

  static SearchResultList* create() { return make<SearchResultList>(); }
  bool init() override;
  void onEnter() override;

  /// Searches for this, in place of what it was searching for.
  void setSearchString(const SearchQuery& query);
  /// The service isn't told where this search leads.
  void setIsFromSearchHot(bool fromHotWord) { fromHotWord_ = fromHotWord; }
  int getResultCount() const { return static_cast<int>(results_.size()); }

 private:
  void fetchGameList();
  void getGameList();
  void gameListFailed(const ServerFailure& failure);
  void startSearch();
  void loadSearchResult(Games searched, std::vector<const ptc::gameentity*> found);
  void fill(GameListItemLayout* item, const ptc::gameentity& game);

  std::optional<SearchQuery> query_;
  bool fromHotWord_ = false;
  int triesLeft_ = 0;  // to fetch the list; none while nobody fetches it
  Games searched_;     // in which the results lie
  std::vector<const ptc::gameentity*> results_;
  unsigned latestSearch_ = 0;
  std::jthread thread_;
  PagedGrid* grid_ = nullptr;
};
