#pragma once

#include "catalog/games/StoredList.h"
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

  using Games = std::vector<ptc::gameentity>;
  /// Hears, with true, whenever a game is pressed or highlighted.
  using FocusEntered = std::function<void(bool)>;

  static GameListGridView* create(FocusEntered entered = nullptr) { return make<GameListGridView>(std::move(entered)); }
  explicit GameListGridView(FocusEntered entered);
  bool init() override;
  void onEnter() override;

  /// For a grid that has its parent. The button lies left of the grid. `focusFirst`: the first game gets the focus once
  /// it is there.
  void GetGameList(int category, bool focusFirst, Widget* categoryButton);
  void setData(Games games);
  /// The last request brought nothing.
  bool hasFailed() const { return failed_; }
  void setCategoryButton(Widget* button);
  void SelectLastFocuse() { focusLast(); }

 private:
  using Reply = ptc::get_gamelist::response;
  struct Stored {
    std::string body;
    Reply reply;
  };

  /// Stands for a list that is on its way.
  bool isPlaceholder() const;
  void focusFirstGame();
  void readStored();
  void showStored();
  void showPlaceholders();
  void take(Reply& reply, const std::string& body);
  void mergeAdverts();
  void fill(GameListItemLayout* item, const ptc::gameentity& game, int index);
  void clicked(const Widget* item, const ptc::gameentity& game);

  const FocusEntered focusEntered_;
  std::shared_ptr<Games> games_;                 // a worker may be reading them, too
  std::vector<const ptc::gameentity*> entries_;  // the same
  int category_ = -1;
  StoredList list_;
  std::shared_ptr<Stored> reading_;  // a long list, until it shows or a newer one has come
  std::string shownBody_;            // of the stored list, until the service has answered
  bool failed_ = false;
  AdvertFetch* adverts_ = nullptr;
  RefPtr<Widget> categoryButton_;
};
