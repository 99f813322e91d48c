/*
 * A button whose resting picture and title colour follow its lock; the visible lock icon is itself
 * the state that isLock reads.
 */
#include "ui/controls/GameDetailMaskBtn.h"

#include "ui/Build.h"

bool GameDetailMaskBtn::init() {
  if (!Tile::init()) return false;
  setContentSize(303, 128);
  background_ = addPicture(this, "button_normal.png", {0, 0, anchor::bottomLeft});
  title_ = addText(this, "", 36, {151.5, 64});
  lock_ = addPicture(this, "button_gamebtn_lock.png", {58, 64, anchor::center, {36, 36}});
  redPoint_ = addPicture(this, "redpoint_img.png", {230, 70, anchor::bottomLeft});
  showRedPoint(false);
  // Gives the button its first look, and needs background, title and lock to be there already.
  showLockIcon(false);
  return true;
}

void GameDetailMaskBtn::showLockIcon(bool locked) {
  lock_->setVisible(locked);
  title_->setTextColor(locked ? Color{255, 255, 255, 153} : Color::white);
  setLook(pictures(background_, locked ? "button_disenable.png" : "button_normal.png", "button_select.png"));
}
