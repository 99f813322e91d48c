#pragma once

#include "streaming/LobbyRecords.h"
#include "ui/dialog/Dialog.h"

/// The account plays or watches already, here or elsewhere: asks whether to go on here, to stop it, or to go back to
/// the queue. It lies above all screens with the moveGameDialogTag.
class DialogMoveGame : public Dialog {
 public:
  enum MoveGameResult {
    MOVE_GAME_STOP,
    MOVE_GAME_CONTINUE,
    MOVE_GAME_OPEN_SVIP,
    MOVE_GAME_GOTO_QUEUE,
    MOVE_GAME_GOTO_ARENA_QUEUE,
    MOVE_GAME_NONE,
  };

  static DialogMoveGame* create() { return make<DialogMoveGame>(); }
  bool init() override;

  /// Called once, however the dialog is dismissed.
  void SetOnResultFunc(std::function<void(MoveGameResult)> onResult) { onResult_ = std::move(onResult); }
  /// After show(), and again when something has changed. Dismisses the dialog when there is nothing to move.
  void SetRunningGames(const DiriziDara::NlsRunningGames& games, const std::string& gameName);
  int getSession() const { return session_; }

 private:
  std::function<void(MoveGameResult)> onResult_;
  MoveGameResult result_ = MOVE_GAME_NONE;
  int session_ = -1;  // what it asks about
};
