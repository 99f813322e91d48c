#pragma once

#include "arena/battle/BattleResultDialogs.h"
#include "video/VideoNameDialog.h"

/// Keeps a battle's video under a name of the user's, for gold. Saving and giving up both end the game.
class SaveVideoDialog : public VideoNameDialog {
 public:
  static SaveVideoDialog* create(const BattleOutcome& outcome, bool fromRewards) {
    return make<SaveVideoDialog>(outcome, fromRewards);
  }
  SaveVideoDialog(BattleOutcome outcome, bool fromRewards) : outcome_(std::move(outcome)), fromRewards_(fromRewards) {}
  bool init() override;

 private:
  void save(const std::string& name);
  void lookForIt(std::function<void()> known);
  void end(const std::string& message);
  void cancel();

  const BattleOutcome outcome_;
  const bool fromRewards_;
};
