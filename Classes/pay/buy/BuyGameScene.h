#pragma once

#include "core/screen/NorvaScene.h"
#include "protocol/WebProtocol2.h"

class BuyGameSceneInfoLayout;
class TabColumn;

/// Where a game's play time is bought: a tab for each way to pay that the game has.
class BuyGameScene : public NorvaScene {
 public:
  using Game = ptc::get_gameinfo::response::game;

  static BuyGameScene* create(const Game& game, bool onLastTab) { return make<BuyGameScene>(game, onLastTab); }
  explicit BuyGameScene(Game game, bool onLastTab = false) : game_(std::move(game)), onLastTab_(onLastTab) {}
  bool init() override;
  void onEnter() override;

  void GetFluxerFreeTime();
  void RefreshGameinfo(std::function<void()> then = nullptr);
  /// Holds the reading that it belongs to until it has ended.
  void GetRecommendList(std::function<void()> reading = nullptr);

 private:
  void addTopRow();
  void addPanels();
  void SelectRechargeType(int tab, bool entered);
  void showBalances();

  Game game_;
  bool onLastTab_;
  TabColumn* column_ = nullptr;
  std::vector<BuyGameSceneInfoLayout*> panels_;
  Button* vip_ = nullptr;
  RichText* gold_ = nullptr;
  RichText* coin_ = nullptr;
};
