/*
 * Draws a game's cell in a list and keeps its "new" mark in step with what the user has seen. init
 * builds the parts once, and setData fills them again for another game, so a cell can be reused.
 * The mark depends on the service's flag and on ReddotManager's stored state; it is worked out in
 * setData and again whenever the cell enters the screen. Call setData before showExpirationLab or
 * setLeftInfo, as it clears the corner label.
 */
#include "tasks/GameListItemLayout.h"

#include "core/NodeTools.h"
#include "core/text/NorvaLanguage.h"
#include "tasks/ReddotManager.h"
#include "ui/Build.h"
#include "ui/picture/AnyImageView.h"

void showNewMark(ImageView* mark, int game, bool markedByService) {
  const ReddotManager* seen = ReddotManager::getInstance();
  // The manager answers whether the game was seen, hence the negation. A game below 1 gets no
  // mark, even if the service flags it.
  const bool isNew = game >= 1 && !seen->getNewGameStatus(game);
  const bool hasNew = game >= 1 && (markedByService || !seen->getNewSerialStatus(game));
  // A new game wins over new saves: if both hold, the icon for a new game is shown.
  mark->loadTexture(isNew ? "new_save_flag_icon.png" : "is_new_mode_icon.png");
  mark->setVisible(isNew || hasNew);
}

bool GameListItemLayout::init() {
  if (!Tile::init()) return false;
  setContentSize(size);
  ImageView* ground = addNineSlice(this, "image/gamelist_item_normal.png", {0, 0, anchor::bottomLeft, size});
  setLook([this,
           look = pictures(ground, "image/gamelist_item_normal.png", "image/gamelist_item_select.png")](bool pressed) {
    // The callback is read at the time of the press, so it may be set after init. The local copy
    // keeps it alive if it sets another one while it runs.
    look(pressed);
    if (const FocusCallback callback = focusCallback_) callback(pressed, this);
  });
  cover_ = addCover();
  // Both covers lie at the same place, and showExpirationLab shows one of them at a time.
  greyCover_ = addCover();
  NodeToGray(greyCover_);
  newMark_ = addPicture(this, "new_save_flag_icon.png", {405, 285, anchor::topRight});
  newMark_->setVisible(false);
  cornerGround_ = addNineSlice(this, "gameitem_superscript_bk.png", {5, 285, anchor::topLeft, {91, 40}});
  cornerLabel_ = addText(this, "", 26, {15, 265, anchor::left});
  memberMark_ = addPicture(this, "vip_icon.png", {10, 15, anchor::bottomLeft, {27, 27}});
  name_ = addText(this, "", 30, {10, 13, anchor::bottomLeft, {400, 38}}, Color::white, HorizontalAlignment::left);
  // Has to follow the covers and the corner's parts, as it uses them all.
  showExpirationLab(false);
  return true;
}

AnyImageView* GameListItemLayout::addCover() {
  return add(this, AnyImageView::create(), {5, 60, anchor::bottomLeft, {400, 225}});
}

void GameListItemLayout::onEnter() {
  Tile::onEnter();
  showNewMark(newMark_, gameId_, markedByService_);  // the user may have seen the game meanwhile
}

void GameListItemLayout::onExit() {
  markedByService_ = false;  // it has been seen
  Tile::onExit();
}

void GameListItemLayout::setData(const ptc::gameentity& game) {
  gameId_ = game.get_game_id();
  markedByService_ = game.get_is_reddot() > 0;
  showExpirationLab(false);
  // Both covers get the picture, so switching to grey later needs no further loading.
  for (AnyImageView* cover : {cover_, greyCover_}) cover->reuse("game_title_pic_default.png", game.get_title_pic());
  showNewMark(newMark_, gameId_, markedByService_);
  const bool forMembers = game.get_vip_level() >= 1;
  // The SVIP icon is chosen by its own level, but whether a mark shows depends on the VIP level
  // alone.
  memberMark_->loadTexture(game.get_svip_level() >= 1 ? "svip_icon.png" : "vip_icon.png");
  memberMark_->setVisible(forMembers);
  showName(game.get_game_name(), forMembers);
}

void GameListItemLayout::showName(const std::string& name, bool besideMark) {
  // The mark covers 10 to 37, so a name beside it starts at 42.
  name_->setPositionX(besideMark ? 42 : 10);
  name_->setContentSize(besideMark ? 370 : 400, name_->getContentSize().height);
  name_->setString(name);
}

void GameListItemLayout::showExpirationLab(bool show) {
  setLeftInfo(show ? tr("game_expiration_lab") : "");
  cover_->setVisible(!show);
  greyCover_->setVisible(show);
}

void GameListItemLayout::setLeftInfo(const std::string& text) {
  cornerLabel_->setString(text);
  // The text must be set first, as its width is measured here. The ground starts at 5 and the
  // label at 15, so 20 more leaves 10 on both sides.
  cornerGround_->setContentSize(cornerLabel_->getContentSize().width + 20, 40);
  cornerGround_->setVisible(!text.empty());
}
