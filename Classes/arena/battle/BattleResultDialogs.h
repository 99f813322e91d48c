#pragma once

#include "arena/battle/BattleDialog.h"
#include "protocol/WebProtocol1.h"

class GameSceneParam;

/// What the dialogs after a battle pass on to each other.
struct BattleOutcome {
  ptc::NLSType10 result = {};
  const GameSceneParam* session;
  Node* owner;  ///< ends no later than the session, and the dialogs with it
};

class BattleOutcomeDialog : public BattleDialog {
 protected:
  explicit BattleOutcomeDialog(BattleOutcome outcome);
  /// Exit, rematch, or keep the video if it is known which.
  void addNextSteps(Layout* panel, float y, bool fromRewards);

  const BattleOutcome outcome_;
};

class GameBattleResultDialog : public BattleOutcomeDialog {
 public:
  static GameBattleResultDialog* create(const BattleOutcome& outcome) { return make<GameBattleResultDialog>(outcome); }
  explicit GameBattleResultDialog(const BattleOutcome& outcome) : BattleOutcomeDialog(outcome) {}
  bool init() override;
};

/// The cards that a battle in a card arena has brought.
class GameBattleRewardDialog : public BattleOutcomeDialog {
 public:
  static GameBattleRewardDialog* create(const BattleOutcome& outcome) { return make<GameBattleRewardDialog>(outcome); }
  explicit GameBattleRewardDialog(const BattleOutcome& outcome) : BattleOutcomeDialog(outcome) {}
  bool init() override;
};
