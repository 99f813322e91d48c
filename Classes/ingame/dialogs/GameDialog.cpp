/*
 * Builds the framed panels and the yes-and-no row that dialogs over a game put their content in.
 */
#include "ingame/dialogs/GameDialog.h"

Layout* GameDialog::addLargeFrame(const std::string& title) {
  Layout* panel = addFrame(this, {1150, 785}, title);
  setBackgroundType(BACKGROUND_NONE);
  return panel;
}

Layout* GameDialog::addSmallFrame(const std::string& title) {
  return addFrame(this, {1100, 735}, title);
}

void GameDialog::addYesAndNo(Node* panel, std::function<void()> confirm) {
  addButton(panel, plainButton, tr("game_menu_no"), {330, 105, anchor::center}, [this] { dismiss(); });
  addButton(panel, plainButton, tr("game_menu_yes"), {820, 105, anchor::center}, [this, confirm] {
    // Runs while the dialog still exists, so the function may use its members.
    confirm();
    dismiss();
  });
}
