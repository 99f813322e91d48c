#pragma once

#include "core/entries/Video.h"
#include "protocol/WebProtocol1.h"
#include "ui/list/PagedGrid.h"

class GameDetailVideoListItemLayout;
class ListAdverts;

/// The page of the short videos that players have shared of a game.
class GameDetailVideoGridView : public Layout {
 public:
  /// The tabs above it, to its left and to its right, for the focus.
  static GameDetailVideoGridView* create(Widget* tab, Widget* left, Widget* right) {
    return make<GameDetailVideoGridView>(tab, left, right);
  }
  GameDetailVideoGridView(Widget* tab, Widget* left, Widget* right) : tab_(tab), left_(left), right_(right) {}
  bool init() override;
  void onEnter() override;

  /// The first page unless it is there; others follow as the user scrolls.
  void getGameVideoByGameid(int game);

 private:
  void askForPage(int game, int page);
  void fill(GameDetailVideoListItemLayout* item, int index);
  void clicked(Widget* item, int index);

  Widget *const tab_, *const left_, *const right_;
  const ShortVideos videos_ = std::make_shared<std::vector<ptc::GameShortVideoEntity>>();  // the player holds it, too
  ListAdverts* adverts_ = nullptr;
  PagedGrid* grid_ = nullptr;
};
