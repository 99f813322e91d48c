#pragma once

#include "protocol/WebProtocol1.h"
#include "protocol/WebProtocol2.h"
#include "ui/list/PagedGrid.h"

class AdvertFetch;
class GameListItemLayout;

/// The games of one category. Those of last time show at once, while the service is asked anew. Where the service left
/// a place for an advertisement, one comes in when there is any.
class GameListGridView : public PagedGrid {
 public:
  /// The category of the games that the user has bought.
  static constexpr int ownGames = 8;

  /// Hears, with true, whenever a game is pressed or highlighted.
  using FocusEntered = std::function<void(bool)>;

  static GameListGridView* create(FocusEntered entered = nullptr) { return make<GameListGridView>(std::move(entered)); }
  explicit GameListGridView(FocusEntered entered);
  bool init() override;
  void onEnter() override;

  /// For a grid that has its parent. The button lies left of the grid. `focusFirst`: the first game gets the focus once
  /// it is there.
  void GetGameList(int category, bool focusFirst, Widget* categoryButton);
  void setData(std::vector<ptc::gameentity> entries);
  /// The last request brought nothing.
  bool hasFailed() const { return failed_; }
  void setCategoryButton(Widget* button);
  void SelectLastFocuse() { focusLast(); }

 private:
  using Reply = ptc::get_gamelist::response;

  /// Stands for a list that is on its way.
  bool isPlaceholder() const;
  void focusFirstGame();
  void showStored(const std::string& stored);
  void take(const Reply& reply, const std::string& body);
  void mergeAdverts();
  void fill(GameListItemLayout* item, const ptc::gameentity& game, int index);
  void clicked(const Widget* item, const ptc::gameentity& game);

  const FocusEntered focusEntered_;
  std::vector<ptc::gameentity> entries_;
  int category_ = -1;
  std::string storeKey_;
  bool failed_ = false;
  AdvertFetch* adverts_ = nullptr;
  RefPtr<Widget> categoryButton_;
};
