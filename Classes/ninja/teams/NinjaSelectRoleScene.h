#pragma once

#include "ninja/teams/TeamBuildingScene.h"

class Dialog;

/// Builds a team of the user's own ninjas, which can be kept as team A or B.
class NinjaSelectRoleScene : public TeamBuildingScene {
 public:
  enum TEAM_TYPE { TEAM_NONE = 0, TEAM_A = 1, TEAM_B = 2 };

  /// With a slot, the start first offers to keep the team there.
  explicit NinjaSelectRoleScene(const ptc::gameentity& game, TEAM_TYPE slot = TEAM_NONE)
      : TeamBuildingScene(game, {}), slot_(slot) {}
  bool init() override;

  ssize_t numberOfCellsInTableView(TableView* table) override {
    return TeamBuildingScene::numberOfCellsInTableView(table) + 1;
  }

 private:
  void startClicked() override;
  void lockButtons() override;
  void fillExtraCard(NinjaListItemLayout* card) override;

  void getNinJaList();
  void getNinjaTeamConfig();
  std::string getTeamJson() const { return team_.json(config_, NinjaTeam::unsaid); }
  /// The request ends with its owner.
  void SaveTeamInfo(int slot, Node* owner, std::function<void()> onSaved);

  TEAM_TYPE slot_;
  std::vector<ptc::NinjaPlaygroud> playgrounds_;
  std::vector<ptc::NinjaSub> substitutes_;
  GameDetailMaskBtn* setDefault_ = nullptr;
};
