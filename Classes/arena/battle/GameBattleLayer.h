#pragma once

#include "arena/battle/GameBattleHeadInfo.h"
#include "arena/battle/PastBattles.h"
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
  void onEnter() override;
  void update(float seconds) override;

  enum : int { waiting = -2, idle = -1 };
  /// One of these, or seconds; those are ignored while a count runs.
  void setCountDown(int count);
  /// 0 when no count runs. At its end "00" stays until the lobby ends it.
  float secondsLeft() const;
  bool hasBegun() const { return hasBegun_; }

 private:
  void showSeconds();

  const GameSceneParam* const session_;
  GlyphLabel* label_ = nullptr;
  ImageView* waitingPicture_ = nullptr;
  int count_ = idle;
  bool hasBegun_ = false;
  double end_ = 0;  // by the clock, which goes on below another screen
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
  void catchUp();
  void resultArrived(const std::string& json);
  void showResult(const ptc::NLSType10& result);
  void lookForResult();
  void kicked(const DiriziDara::KickedReason& reason);
  void askHowToGoOn(const std::string& message);

  GameSceneParam* const session_;
  std::array<GameBattleHeadInfo*, 2> heads_{};
  GameBattleCountDown* countDown_ = nullptr;
  PastBattles past_{*session_};
  bool introduced_ = false;  // the two players, in this battle
  bool linkWasLost_ = false;
};
