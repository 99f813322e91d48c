/*
 * Draws a game's tile and works out the discount that the grid prints on it. setData fills the
 * tile and first undoes what the game before may have left, so one tile can serve several games in
 * turn. The caller then adds a corner label through showExpirationLab or setLeftInfo, which share
 * one label and background.
 */
#include "catalog/GameListItemLayout.h"

#include "core/NodeTools.h"
#include "core/NorvaLanguage.h"
#include "tasks/ReddotManager.h"
#include "ui/AnyImageView.h"
#include "ui/Build.h"

bool GameListItemLayout::init() {
  if (!Tile::init()) return false;
  setContentSize(size);
  const std::string normal = "image/gamelist_item_normal.png";
  ImageView* background = addNineSlice(this, normal, {0, 0, anchor::bottomLeft, size});
  setLook(pictures(background, normal, "image/gamelist_item_select.png"));

  for (AnyImageView** cover : {&cover_, &greyCover_})
    *cover = add(this, AnyImageView::create(), {5, 60, anchor::bottomLeft, {400, 225}});
  // Two covers lie on the same spot and one is greyed here for good, so expiry only switches which
  // of them is visible.
  NodeToGray(greyCover_);
  greyCover_->setVisible(false);
  newMark_ = addPicture(this, "new_save_flag_icon.png", {405, 285, anchor::topRight});
  name_ = addText(this, "", 30, {10, 28, anchor::left});
  vipMark_ = addPicture(this, "vip_icon.png", {10, 15, anchor::bottomLeft, {27, 27}});
  labelBack_ = addNineSlice(this, "gameitem_superscript_bk.png", {5, 285, anchor::topLeft, {91, 40}});
  label_ = addText(this, "", 26, {15, 265, anchor::left});
  for (Node* mark : std::initializer_list<Node*>{newMark_, vipMark_, labelBack_, label_}) mark->setVisible(false);
  return true;
}

void GameListItemLayout::onEnter() {
  Tile::onEnter();
  // On entering, the marks are read again without the service's flag; -1 means that no game has
  // been set.
  if (gameId_ != -1) showNewMark(false);
}

void GameListItemLayout::setData(const ptc::gameentity& game) {
  gameId_ = game.get_game_id();
  showExpirationLab(false);
  for (AnyImageView* cover : {cover_, greyCover_}) {
    // Covers up the picture of the game before until the new one has loaded.
    cover->loadTexture("game_title_pic_default.png", PictureSource::frame);
    cover->setImageURL(game.get_title_pic());
  }
  newMark_->setVisible(false);
  if (gameId_ >= 1) showNewMark(game.has_is_reddot() && game.get_is_reddot() > 0);

  const bool isVip = game.get_vip_level() >= 1;
  vipMark_->setVisible(isVip);
  if (isVip) vipMark_->loadTexture(game.get_svip_level() >= 1 ? "svip_icon.png" : "vip_icon.png");
  // The mark ends at 10 + 27 = 37, so the name begins 5 further on.
  name_->setPosition(Point{isVip ? 42.f : 10.f, 28});
  name_->setString(game.get_game_name());
}

void GameListItemLayout::showNewMark(bool markedByService) {
  const ReddotManager& dots = *ReddotManager::getInstance();
  // A false status is what counts as new, and a new game's picture wins over the one for the other
  // two reasons.
  const bool isNew = !dots.getNewGameStatus(gameId_);
  newMark_->setVisible(isNew || markedByService || !dots.getNewSerialStatus(gameId_));
  newMark_->loadTexture(isNew ? "new_save_flag_icon.png" : "is_new_mode_icon.png");
}

void GameListItemLayout::showExpirationLab(bool show) {
  // setLeftInfo shows the label, so the visibility has to be set after it.
  setLeftInfo(tr("game_expiration_lab"));
  label_->setVisible(show);
  labelBack_->setVisible(show);
  cover_->setVisible(!show);
  greyCover_->setVisible(show);
}

void GameListItemLayout::setLeftInfo(const std::string& text) {
  label_->setString(text);
  label_->setVisible(true);
  labelBack_->setContentSize(Size{label_->getContentSize().width + 20, 40});
  labelBack_->setVisible(true);
}

int bestDiscount(const ptc::gameentity& game) {
  int best = 0;
  const auto compare = [&](int before, int now) {
    // Without an original price there is nothing to divide by.
    if (before <= 0) return;
    // From 80 to 70 is 12.5, which gives 12; from 3 to 1 is about 66.67, which gives 67. A price
    // that went up comes out negative and loses to the 0 in best.
    const float exact = 100 - static_cast<float>(now) / static_cast<float>(before) * 100;
    const int whole = static_cast<int>(exact);
    // Exactly one half is not rounded up.
    best = std::max(best, whole + (exact * 10 - static_cast<float>(whole * 10) > 5 ? 1 : 0));
  };
  for (const ptc::chargepoint_entity& price : game.get_chargepoints()) {
    compare(price.get_origin_gold(), price.get_raw_gold());
    compare(price.get_origin_coin(), price.get_raw_coin());
  }
  return best;
}
