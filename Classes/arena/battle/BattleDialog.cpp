/*
 * Builds the panel that battle dialogs share, and turns off closing by back key, outside touch
 * and, through an empty key set, controller.
 */
#include "arena/battle/BattleDialog.h"

#include "core/events/Stream.h"
#include "ui/dialog/DialogFrame.h"

Layout* BattleDialog::addBattleFrame(const std::string& title, BackgroundType background) {
  Layout* panel = addFrame(this, {1150, 785});
  addTitleBar(panel, title, 682);
  setBackgroundType(background)->setDismissOnBackKey(false)->setDismissOnTouchOutside(false);
  setDismissOnControllerKey(std::set<int>());
  on(this, events::GAMESCENE_STANDARD_EXITSCENE, [this] { dismiss(); });
  return panel;
}
