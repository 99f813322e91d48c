/*
 * Draws one cell of the video centre as a game, a stage, a video, an advert or a battle. The
 * children are made once in init. Filling a cell goes through begin, which clears what the last
 * entry may have left, and then sets the parts that its kind needs. The category is fixed when the
 * cell is made and decides its height, so a cell can't move to a grid of another category.
 */
#include "video/centre/GameVideoListItemLayout.h"

#include "core/Global.h"
#include "core/Utils.h"
#include "core/text/Dates.h"
#include "core/text/Figures.h"
#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"
#include "core/threads/Timing.h"
#include "ui/FitWidth.h"
#include "ui/controls/LabelFadeout.h"
#include "ui/player/PlayerMarks.h"
#include "video/centre/ListAdverts.h"

namespace {

// The given length holds only for the other clients; English ones and Tibrexo take 20 whatever the
// caller asks for.
std::string cutTitle(const std::string& title, int chineseLength) {
  return CutStringWithEnd(title, IsEnglishClient() || IsTibrexo() ? 20 : chineseLength);
}

}  // namespace

// Several types may share a category, and one that isn't listed becomes unknown rather than an
// error.
VideoCategory categoryOf(const std::string& type) {
  static const std::map<std::string, VideoCategory> known = {
      {Global::WEB_GET_NEW_VIDEO, VideoCategory::latest},
      {Global::WEB_GET_HOT_VIDEO, VideoCategory::liked},
      {Global::WEB_GET_FAST_VIDEO, VideoCategory::liked},
      {Global::WEB_GET_GAME_VIDEO, VideoCategory::games},
      {Global::WEB_GET_FIGHT_VIDEO_CENTER, VideoCategory::gamesWithBattles},
      {"rayman_challenge", VideoCategory::stages},
      {"darksoul_challenge", VideoCategory::stages},
      {"custom_made", VideoCategory::battles}};
  const auto category = known.find(type);
  return category == known.end() ? VideoCategory::unknown : category->second;
}

bool GameVideoListItemLayout::init() {
  if (!Tile::init()) return false;
  // At 290 the title's middle lies at y 30, where the bottom line at 27 would cover it; at 329 it
  // lies at 69 and leaves room for both.
  const float height = isLow(category_) ? 290 : 329;
  setContentSize(410, height);
  addCardGround(this, {0, 0, anchor::bottomLeft, getContentSize()});
  thumbnail_ = add(this, AnyImageView::create(), {5, height - 5, anchor::topLeft, {400, 225}});
  newBadge_ = addPicture(thumbnail_, "new_save_flag_icon.png", {400, 225, anchor::topRight});
  corner_ = add(thumbnail_, CornerLabel::create(), {400, 225, anchor::topRight});
  title_ = add(this, NameRow::create(30, 390), {10, height - 260, anchor::left});
  author_ = add(this, NameRow::create(26, 256), {10, 27, anchor::left});
  subtitle_ = addLine(this, 26, {10, 27, anchor::left, {390, 30}}, colors::grey);
  likeIcon_ = addPicture(this, "gamevideocenter_support_icon.png", {0, 27, anchor::right});
  rightText_ = addText(this, "", 26, {400, 27, anchor::right}, colors::grey);
  return true;
}

// The title isn't cleared here, so whoever calls this has to set it.
void GameVideoListItemLayout::begin(const std::string& picture) {
  thumbnail_->reuse("game_title_pic_default.png", picture);
  for (Node* part : std::initializer_list<Node*>{newBadge_, corner_, author_, likeIcon_}) part->setVisible(false);
  subtitle_->setString("");
  rightText_->setString("");
}

void GameVideoListItemLayout::setData(const ptc::GameShortVideoEntity& entry) {
  if (category_ == VideoCategory::games || category_ == VideoCategory::gamesWithBattles) return showGame(entry);
  if (category_ == VideoCategory::stages) {
    begin(entry.get_stage_pic_url());
    title_->show(cutTitle(entry.get_stage_title(), 12), Membership::none);
    return newBadge_->setVisible(entry.has_new_flag() && entry.get_new_flag() != 0);
  }
  // Games and stages have returned by now, so the second test catches battles and unknown: an
  // entry of this type in those categories is drawn as an advert.
  const bool advert = isAdvert(entry) || (category_ != VideoCategory::latest && category_ != VideoCategory::liked);
  showVideo(entry, entry, advert);
  if (advert) return;
  if (category_ == VideoCategory::liked) return showLikes(likesOf(entry));
  const int64_t time = entry.get_convert_time();
  // Days are compared, not spans of time: a video from 23:50 already shows its date at 00:10.
  rightText_->setString(LongTime2YMD(time) == LongTime2YMD(getCurrentTime()) ? LongTime2HM(time) : LongTime2MD(time));
}

void GameVideoListItemLayout::setData(const ptc::ArenaVideoListItemEntity& battle) {
  // The second player stands for the uploader whenever the first isn't the owner, without a check
  // of his id.
  const bool byFirst = battle.get_p1_account_info().get_account_id() == battle.get_video_owner();
  const bool advert = battle.get_game_id() < 1;
  showVideo(battle, byFirst ? battle.get_p1_account_info() : battle.get_p2_account_info(), advert);
  if (!advert) showLikes(likesOf(battle));
}

void GameVideoListItemLayout::showGame(const ptc::GameShortVideoEntity& game) {
  begin(game.get_title_pic());
  // From VIP level 1 the title is cut at 11 instead of 12; where cutTitle takes 20, this makes no
  // difference.
  showMarked(title_, game, cutTitle(game.get_game_name(), game.get_vip_level() < 1 ? 12 : 11));
  title_->getName()->setTextColor(Color::white);
  if (isLow(category_)) return;
  rightText_->setString(sf(tr("gamevideo_all_lab"), countOf(game.get_video_num())));
  fitWidth(rightText_, 190);
  // Has to follow fitWidth, which may narrow the right text. If that is 120 wide it starts at 280,
  // and the subtitle gets 260 and ends at 270, which leaves a gap of 10.
  subtitle_->setContentSize(380 - rightText_->getBoundingBox().width, 30);
  subtitle_->setString(sf(tr("gamevideo_today_lab"), countOf(game.get_today_video_num())));
}

template <class Video, class Player>
void GameVideoListItemLayout::showVideo(const Video& video, const Player& player, bool isAdvert) {
  begin(video.get_short_pic());
  corner_->show(isAdvert ? tr("ad_lab_vip_not_at_tips") : video.get_short_game_name());
  title_->show(isAdvert ? video.get_short_game_name() : video.get_video_name(), Membership::none);
  // The author stays hidden as begin left it, because the subtitle takes the same place.
  if (isAdvert) return subtitle_->setString(video.get_video_name());
  author_->setVisible(true);
  showName(author_, player);
}

void GameVideoListItemLayout::showLikes(int likes) {
  rightText_->setString(std::to_string(likes));
  fitWidth(rightText_, 95);
  likeIcon_->setVisible(true);
  // Placed by the text's final width: 95 wide, it starts at 305, and the icon's right edge comes
  // to 300.
  likeIcon_->setPositionX(rightText_->getBoundingBox().x - 5);
}
