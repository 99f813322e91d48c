/*
 * Draws one tile of the video grid, for a video or for an advert. init builds all views once, and
 * setData then sets each part that differs between the two, visibility included. So a tile that
 * showed an advert can take a video next without leftovers.
 */
#include "catalog/detail/videos/GameDetailVideoListItemLayout.h"

#include "core/text/NorvaLanguage.h"
#include "ui/Build.h"
#include "ui/FitWidth.h"
#include "ui/controls/LabelFadeout.h"
#include "ui/picture/AnyImageView.h"
#include "ui/player/PlayerMarks.h"
#include "video/VideoCard.h"
#include "video/centre/ListAdverts.h"

bool GameDetailVideoListItemLayout::init() {
  if (!Tile::init()) return false;
  constexpr float foot = 28;
  setContentSize(417, 333);
  ImageView* ground =
      addNineSlice(this, "image/gamelist_item_normal.png", {0, 0, anchor::bottomLeft, getContentSize()});
  setLook(pictures(ground, "image/gamelist_item_normal.png", "image/gamelist_item_select.png"));
  cover_ = add(this, AnyImageView::create(), {8, 104, anchor::bottomLeft, {400, 221}});
  // Made without a parent because the mark's size depends on it: words 100 wide give a mark of
  // 120, with 10 free on either side.
  Text* advert = addText(nullptr, tr("ad_lab_vip_not_at_tips"), 26, {10, 20, anchor::left});
  advertMark_ = addNineSlice(this, "gameitem_superscript_bk.png",
                             {8, 325, anchor::topLeft, {advert->getContentSize().width + 20, 40}});
  advertMark_->addChild(advert);
  title_ = add(this, LabelFadeout::create(), {14, 58, anchor::bottomLeft, {390, 42}});
  title_->setFontSize(30);
  addPicture(this, "gamedetail_rank_line.png", {8, 53, anchor::bottomLeft, {400, 2}});
  author_ = add(this, NameRow::create(26, 270), {14, foot, anchor::left});
  likes_ = addText(this, "", 26, {403, foot, anchor::right}, colors::grey);
  likeIcon_ = addPicture(this, "gamevideocenter_support_icon.png", {0, foot, anchor::right});
  return true;
}

void GameDetailVideoListItemLayout::setData(const ptc::GameShortVideoEntity& video) {
  const bool advert = isAdvert(video);
  cover_->reuse("game_title_pic_default.png", video.get_short_pic());
  advertMark_->setVisible(advert);
  // An advert uses the fields differently: the game's name is the title, and the video's name goes
  // where the author stands.
  title_->setString(advert ? video.get_short_game_name() : video.get_video_name());
  if (advert)
    author_->show(video.get_video_name(), Membership::none);
  else
    showName(author_, video);
  likes_->setString(std::to_string(likesOf(video)));
  // Has to come before the icon is placed, which goes by the final width.
  fitWidth(likes_, 80);
  likes_->setVisible(!advert);
  likeIcon_->setVisible(!advert);
  // A number 60 wide ends at 403 and begins at 343, so the icon ends at 336.
  likeIcon_->setPositionX(likes_->getBoundingBox().x - 7);
}
