#pragma once

#include "catalog/played/PlayedCells.h"

/// Played games in a row from the latest on, with a line below them that marks the days. Only the cells around the
/// screen exist, and they are used again.
class TimeLine : public Layout, private TableViewDataSource, private TableViewDelegate {
 public:
  using Game = PlayListItemLayout::Game;

  static TimeLine* create() { return make<TimeLine>(); }
  ~TimeLine() override;
  bool init() override;

  /// The first one gets the focus.
  void setGames(const std::vector<Game>& games);
  bool isEmpty() const { return entries_.empty(); }

 private:
  struct Entry {
    Game game;
    std::string day;
    bool isFirstOfDay;
  };

  Size tableCellSizeForIndex(TableView* table, ssize_t index) override;
  ssize_t numberOfCellsInTableView(TableView*) override;
  TableViewCell* tableCellAtIndex(TableView* table, ssize_t index) override;
  void scrollViewDidScroll(TableView*) override;

  void fill(PlayListItemLayout* item, int entry);
  /// Null when it is far from the screen.
  PlayListItemLayout* getItem(int entry) const;
  void keepInView(Widget* focused);
  void selectDay(const std::string& day);

  TableView* table_ = nullptr;
  std::vector<Entry> entries_;
  std::string selectedDay_;
  RefPtr<Widget> focused_;  // the last one in here that got the focus
  float offset_ = 0;
  bool passingOn_ = false;  // the focus, which then scrolls nothing
};
