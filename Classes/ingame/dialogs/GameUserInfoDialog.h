#pragma once

#include "ingame/dialogs/GameDialog.h"

/// The card of one player of the session, with what the user can do about them.
class GameUserInfoDialog : public GameDialog {
 public:
  /// The room's master may also kick the player and take their seat.
  static GameUserInfoDialog* create(GameSceneParam* session, int account, bool master) {
    return make<GameUserInfoDialog>(session, account, master);
  }
  GameUserInfoDialog(GameSceneParam* session, int account, bool master)
      : session_(session), account_(account), master_(master) {}
  bool init() override;
  void onEnter() override;

 private:
  void askAboutPlayer();
  void addCard(const GameUser& user);
  std::vector<Button*> addButtons(const std::vector<std::pair<std::string, OnClick>>& buttons);
  void addMastersButtons(const GameUser& user);
  void addRelationButtons();
  void showMore();

  GameSceneParam* const session_;
  const int account_;
  const bool master_;
  ptc::userinfo profile_;
  Layout* panel_ = nullptr;
  bool asked_ = false;
};
