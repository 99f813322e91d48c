#pragma once

#include "ninja/teams/TeamBuildingScene.h"

/// Builds a team of ninjas that the user doesn't own; a fight with them costs a token.
class SelectSpecialNinjaScene : public TeamBuildingScene {
 public:
  SelectSpecialNinjaScene(const ptc::gameentity& game, const ptc::NinjaTeamConfig& config)
      : TeamBuildingScene(game, config) {}
  bool init() override;

 private:
  void startClicked() override;
  void lockButtons() override;
  void leave() override;

  /// `known` may be empty.
  void getNinJaList(std::function<void()> known = nullptr);
  void showTokens(int tokens);
  void ShowBuyTokenDialog();
  void BuyToken(const ptc::chargepoint_entity& offer, int count);

  int tokens_ = 0;
  ptc::chargepoint_entity oneToken_, tenTokens_;
  Text* count_ = nullptr;
};
