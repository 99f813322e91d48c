#pragma once

#include "arena/battle/GameBattleHeadInfo.h"
#include "core/entries/Arena.h"

namespace DiriziDara {
struct KickedReason;
}

/// The seconds until a battle begins; before that, word that the opponent isn't there yet.
class GameBattleCountDown : public Layout {
 public:
  static GameBattleCountDown* create(const GameSceneParam* session) { return make<GameBattleCountDown>(session); }
  explicit GameBattleCountDown(const GameSceneParam* session) : session_(session) {}
  bool init() override;
  void update(float seconds) override;

  enum : int { waiting = -2, idle = -1 };
  /// One of these, or seconds; those are ignored while a count runs.
  void setCountDown(int count);

 private:
  const GameSceneParam* const session_;
  GlyphLabel* label_ = nullptr;
  ImageView* waitingPicture_ = nullptr;
  int count_ = idle;
};

/// Lies over the stream of a battle: the two players, the count-down, and the dialogs before and after the fight, as
/// the lobby calls for them. These end with the layer.
class GameBattleLayer : public Layer {
 public:
  /// The session is the game scene's, which holds the layer.
  static GameBattleLayer* create(GameSceneParam* session) { return make<GameBattleLayer>(session); }
  explicit GameBattleLayer(GameSceneParam* session) : session_(session) { gGameBattleResultOpend = false; }
  bool init() override;

 private:
  void setDisplayMode(GameBattleHeadInfo::DisplayMode mode);
  void rolesChosen();
  void resultArrived(const std::string& json);
  void kicked(const DiriziDara::KickedReason& reason);

  GameSceneParam* const session_;
  std::array<GameBattleHeadInfo*, 2> heads_{};
  bool introduced_ = false;  // the two players, in this battle
};
