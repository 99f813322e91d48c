#pragma once

#include "arena/battle/BattleDialog.h"
#include "stream/GameUser.h"

class GameSceneParam;
class NameRow;

/// Neither touched nor focused.
Widget* addBattleHead(Node* parent, const GameUser& user, Point center);
void showName(NameRow* row, const GameUser& user);

/// Tells who fights whom, for ten seconds or until the lobby goes on.
class BattleIntroDialog : public BattleDialog {
 protected:
  explicit BattleIntroDialog(const GameSceneParam& session);
  Layout* addIntroFrame(float versusY);

  const std::array<GameUser, 2> seats_;
};

/// The two players, when both have chosen their roles.
class GameBattleRoleChooseFinishDialog : public BattleIntroDialog {
 public:
  static GameBattleRoleChooseFinishDialog* create(const GameSceneParam& session) {
    return make<GameBattleRoleChooseFinishDialog>(session);
  }
  explicit GameBattleRoleChooseFinishDialog(const GameSceneParam& session) : BattleIntroDialog(session) {}
  bool init() override;
};

/// The two ninja teams of a card arena.
class GameBattleGroupDialog : public BattleIntroDialog {
 public:
  static GameBattleGroupDialog* create(const GameSceneParam& session) { return make<GameBattleGroupDialog>(session); }
  explicit GameBattleGroupDialog(const GameSceneParam& session) : BattleIntroDialog(session) {}
  bool init() override;
};
