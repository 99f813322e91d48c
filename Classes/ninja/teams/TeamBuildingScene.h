#pragma once

#include "core/Base.h"
#include "core/screen/NorvaScene.h"
#include "ninja/teams/NinjaTeam.h"
#include "ui/Build.h"

class ArenaJoin;
class GameDetailMaskBtn;
class GridView;
class NinjaListItemLayout;
class TeamPanel;

/// Builds a team from a grid of ninjas, and starts a fight with it. Subclasses bring the ninjas and the buttons.
class TeamBuildingScene : public NorvaScene, public TableViewDataSource {
 public:
  Size cellSizeForTable(TableView*) override { return {250, 355}; }
  ssize_t numberOfCellsInTableView(TableView*) override { return std::ssize(offered_); }
  TableViewCell* tableCellAtIndex(TableView* table, ssize_t index) override;

 protected:
  TeamBuildingScene(ptc::gameentity game, ptc::NinjaTeamConfig config)
      : game_(std::move(game)), config_(std::move(config)) {}
  /// For init(): all but the buttons other than undo and start, which lie at this height.
  bool build(const std::string& title, float buttonsY, bool reportsRegionChoice);
  /// While it is locked a click does nothing.
  GameDetailMaskBtn* addLockable(const std::string& title, Point place, std::function<void()> onClick);

  void showNinjas(std::vector<Ninja> ninjas);
  void StartGame(NinjaTeam::Tokens tokens);

  virtual void startClicked() = 0;
  /// After every change of the team.
  virtual void lockButtons();
  /// For a cell beyond the ninjas.
  virtual void fillExtraCard(NinjaListItemLayout*) {}
  /// The lobby has the request.
  virtual void leave();

  int gameId() const { return game_.get_game_id(); }

  const ptc::gameentity game_;
  ptc::NinjaTeamConfig config_;
  NinjaTeam team_;
  ArenaJoin* join_ = nullptr;
  GameDetailMaskBtn* start_ = nullptr;

 private:
  void choose(Ninja ninja);
  void chooseSkin(const Ninja& ninja);
  void take(const Ninja& ninja);
  void join(const Ninja& ninja);
  void chooseHelperType(const Ninja& ninja);
  void ReSelectNinja();
  void teamChanged();
  void ReloadGridViewData();
  void scrollGridTo(const Rect& card);

  std::vector<Ninja> ninjas_, offered_;
  GridView* grid_ = nullptr;
  TeamPanel* panel_ = nullptr;
  GameDetailMaskBtn* undo_ = nullptr;
};
