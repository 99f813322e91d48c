/*
 * Builds a bubble around the text of one tip, and on each update turns being hidden by a parent
 * into being hidden itself.
 */
#include "ingame/overlays/GameTip.h"

#include "ingame/InGame.h"
#include "ui/controls/SettingBtn.h"

bool GameTip::init() {
  if (!Layout::init()) return false;
  setBackgroundImage("game_tip_background.png");
  setBackgroundNineSlice(true);
  setCascadeOpacityEnabled(true);
  addPicture(this, "game_tip_icon.png", {48, 38.5});
  const Text* label = addText(this, text_, 36, {90, 38.5, anchor::left}, colors::chosen)->setOneLine(1400);
  // The text starts at 90, so a label 400 wide gives a bubble of 525 with 35 to spare.
  setContentSize(Size{label->getContentSize().width + 125, 77});
  scheduleUpdate();
  return true;
}

void GameTip::update(float) {
  if (isVisible() && !isVisibleInTree()) setVisible(false);
}
