/*
 * Shows how a game moves to another device, with the focus on Cancel so that a hasty press moves
 * nothing.
 */
#include "ingame/dialogs/GameMoveGameDialog.h"

#include "core/Analytics.h"
#include "core/user/MyUser.h"
#include "lobby/NLS.h"
#include "ui/focus/FocusManager.h"

bool GameMoveGameDialog::init() {
  if (!GameDialog::init()) return false;
  Layout* panel = addSmallFrame(tr("game_menu_move_game_title"));
  addPicture(panel, "image/game_move_game_tips.png", {550, 470});
  addText(panel, tr("game_menu_move_game_tips"), 26, {550, 270, anchor::center, {700, 90}});
  FocusManager::ChangeFocus(
      addButton(panel, plainButton, tr("common_cancel"), {375, 130, anchor::center}, [this] { dismiss(); }));
  addButton(panel, plainButton, tr("game_menu_move_game_title"), {725, 130, anchor::center}, [this] { move(); });
  return true;
}

void GameMoveGameDialog::move() {
  NorvaAnalytics(176);
  // Without valid SVIP the membership offer takes the dialog's place. With it, the dialog closes
  // only once the lobby was sent the notice; otherwise it stays open for another try.
  if (!MyUser::getSVIPValid())
    offerMembershipInGame(tr("game_menu_move_game_nosvip"), true);
  else if (!sentToLobby(NLS::getInstance()->NotifyRunningGame()))
    return;
  dismiss();
}
