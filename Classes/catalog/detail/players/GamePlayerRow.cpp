/*
 * Builds a player's row from the measures that a subclass passes in, and fills it from a ranking
 * entry. The free functions beside it word a player's result, open the profile and store the
 * player for the chat. init() creates the parts, so it must have run before showPlayer or
 * showRules.
 */
#include "catalog/detail/players/GamePlayerRow.h"

#include "Android/Apps.h"
#include "core/ChatLists.h"
#include "core/NodeTools.h"
#include "core/entries/Social.h"
#include "core/text/Dates.h"
#include "core/text/Figures.h"
#include "core/text/NorvaLanguage.h"
#include "ui/Build.h"
#include "ui/player/PlayerMarks.h"

// The account id of a place that no player holds. It gets no avatar address, a time of 0 and no
// profile.
static constexpr int nobody = -1;

bool GamePlayerRow::init() {
  if (!Tile::init()) return false;
  // Bound by position, not by name: reordering the fields of Shape would silently swap the
  // measures.
  const auto [size, avatarX, textX, nameWidth] = shape_;
  setContentSize(size);
  addPicture(this, "gamedetail_rank_line.png", {0, 0, anchor::bottomLeft, {size.width, 2}});
  leftRule_ = addPicture(this, "gamedetail_rank_line.png", {0, 0, anchor::bottomLeft, {2, size.height}});
  // Hidden until a subclass asks for it. GamedetailRankUserItem never does, so it shows only the
  // line at its foot.
  showRules(false);
  ImageView* ground = addNineSlice(this, "image/transparency_img.png", {0, 0, anchor::bottomLeft, size});
  setLook(pictures(ground, "image/transparency_img.png", "image/gamelist_item_select.png"));
  avatar_ = add(this, Avatar::create(80), {avatarX, size.height / 2, anchor::center});
  name_ = add(this, NameRow::create(26, nameWidth), {textX, 70, anchor::left});
  constexpr Size badge{60, 27};
  addPicture(this, "gamedetail_rank_userlevel_bk.png", {textX, 30, anchor::left, badge});
  // The level is centred on its badge, and the note starts 10 beyond it: with textX 115 they stand
  // at 145 and 185.
  level_ = addText(this, "", 24, {textX + badge.width / 2, 30, anchor::center});
  note_ = addText(this, "", 26, {textX + badge.width + 10, 30, anchor::left}, colors::grey);
  return true;
}

void GamePlayerRow::showRules(bool inRightColumn) {
  leftRule_->setVisible(inRightColumn);
}

void GamePlayerRow::showPlayer(const ptc::GameRankEntity& player) {
  const Membership membership = membershipOf(player.get_vip(), player.get_svip());
  avatar_->show(membership, player.get_account_id() == nobody ? "" : player.get_avatar(), titlePicture(player));
  name_->show(player.get_nickname(), membership, player.get_faith_level(), player.get_faith_icon());
  level_->setString(std::to_string(countOf(player.get_level())));
  // From VIP level 2 on, the level is written in yellow.
  level_->setTextColor(player.get_vip() < 2 ? Color::white : Color{251, 227, 57, 255});
}

void GamedetailRankUserItem::setData(const ptc::GameRankEntity& player) {
  showPlayer(player);
  note_->setString(rankText(player));
}

std::string rankText(const ptc::GameRankEntity& player) {
  if (!player.get_rank_str().empty()) return player.get_rank_str();
  const std::string time = player.get_account_id() == nobody ? "0" : LongTime2hourStr(player.get_all_total_play_time());
  return sf(tr("all_rungame_time_lab"), time);
}

void openRankedPlayer(int account) {
  // A vacant place is neither counted in the statistics nor opened.
  if (account == nobody) return;
  AnalyticsEvent("GameDetailRankToUserProfile");
  screens::openProfile(account);
}

void rememberPlayer(const ptc::GameRankEntity& player) {
  // Starts from the record the chat already has, so that fields the ranking lacks keep their
  // values.
  ptc::userinfo user = ChatLists::getUserinfoById(player.get_account_id());
  user.set_id(player.get_account_id());
  user.set_avatar(player.get_avatar());
  user.set_nickname(player.get_nickname());
  user.set_svip_level(player.get_svip());
  user.set_vip_level(player.get_vip());
  user.set_level(player.get_level());
  user.set_account_title_image(
      GetUserTitleImage(player.get_account_title_image(), player.get_account_title_gif_image()));
  user.set_account_title_name(player.get_account_title_name());
  // Ids of 0 or less, and so vacant places, are not stored.
  if (user.get_id() > 0) ChatLists::SaveUserinfo(user);
}
