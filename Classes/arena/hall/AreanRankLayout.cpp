/*
 * Lays a ranking out page by page: players go into the rows behind those already filled, so the
 * running count filled_ is both the list position of the next player and the index from which the
 * rank is shown. Blank plates stand in the list from the start and are used up before new rows are
 * made. Nothing is asked for until getRankData is called, and its reply goes through the private
 * setData to the rows.
 */
#include "arena/hall/AreanRankLayout.h"

#include "Android/Apps.h"
#include "core/entries/Social.h"
#include "core/text/Figures.h"
#include "core/text/NorvaLanguage.h"
#include "ui/focus/FocusManager.h"
#include "ui/player/PlayerMarks.h"
#include "video/VideoCard.h"

constexpr Color memberGold{255, 252, 66, 255};

bool ArenaRankItem::init() {
  if (!Tile::init()) return false;
  setContentSize(637, 100);
  setFocusEnabled(false);
  addCardGround(this, {0, 0, anchor::bottomLeft, getContentSize()});
  return true;
}

void ArenaRankItem::setData(int index, const ArenaRankEntity& player) {
  // Indexes 0 to 2 get a medal picture, so index 2 loads gamedetail_rank_3.png; index 3 is the
  // first drawn in digits, as "4".
  constexpr int medals = 3, female = 1, male = 2;
  // Blank plates refuse the focus in init; a row may take it once it has a player.
  setFocusEnabled(true);
  if (index < medals)
    addPicture(this, sf("gamedetail_rank_%d.png", index + 1), {12, 50, anchor::left});
  else
    add(this, GlyphLabel::create(std::to_string(index + 1), "image/rankpostionnumber.png", 21, 28),
        {38, 50, anchor::center});
  showHead(add(this, Avatar::create(80), {118, 50, anchor::center}), player);
  auto* name = add(this, NameRow::create(32, 460), {166, 51});
  showName(name, player);
  const Color color = player.get_vip_level() > 0 ? memberGold : Color::white;
  name->getName()->setTextColor(color);

  const Place plate{166, 13, anchor::bottomLeft, {60, 27}};
  addNineSlice(this, "gamedetail_rank_userlevel_bk.png", plate);
  addText(this, figureOf(player.get_level()), 24, {196, 26.5}, color);
  // Another gender value shows no icon, and the score moves left into its place, from 269 to 237.
  const bool hasGender = player.get_gender() == female || player.get_gender() == male;
  if (hasGender)
    addPicture(this, player.get_gender() == male ? "boy_icon.png" : "game_female.png", {237, 13, anchor::bottomLeft});
  std::string score = sf(tr("arena_rank_total"), countOf(player.get_score()));
  if (player.get_star_num() > 0) score += sf(tr("arena_rank_ninja_ghost_total_lab"), player.get_star_num());
  const float left = hasGender ? 269 : 237;
  addText(this, score, 26, {left, 26.5, anchor::left}, colors::grey)->setOneLine(getContentSize().width - left - 10);

  // The id is copied, as the player belongs to the reply and not to the row.
  addClickEventListener([account = player.get_account_id()](Widget*) {
    AnalyticsEvent("ArenaRankToUserProfile");
    screens::openProfile(account);
  });
}

bool AreanRankLayout::init() {
  constexpr int emptyRows = 10;
  if (!PagedList::init()) return false;
  setContentSize(664, 739);
  build({14, 0, anchor::bottomLeft, {650, 725}}, tr("game_rank_list_empty_tips"), {332, 369.5},
        [this] { getRankData(); });
  list_->setItemsMargin(14);
  for (int row = 0; row < emptyRows; ++row) list_->pushBackItem(ArenaRankItem::create());
  return true;
}

void AreanRankLayout::getRankData() {
  ptc::GetArenaRankList request;
  request.set_fight_game_id(arena_);
  request.set_game_id(game_);
  fetch(request, [this](const auto& reply) {
    setData(reply.get_ranklist().get_fight_game_rank_data());
    return reply.get_ranklist().get_fight_game_rank_data().size();
  });
}

void AreanRankLayout::setData(const std::vector<ArenaRankEntity>& players) {
  for (const ArenaRankEntity& player : players) {
    // A page of 20 uses up the ten blank plates, then adds ten rows.
    if (!list_->getItem(filled_)) list_->pushBackItem(ArenaRankItem::create());
    auto* row = static_cast<ArenaRankItem*>(list_->getItem(filled_));
    row->setData(filled_, player);
    row->setLeftFocusWidget(tabs_[0]);
    row->setRightFocusWidget(tabs_[2]);
    if (&player == &players.front()) row->setUpFocusWidget(tabs_[1]);
    // On a page that is turned away the focus would be lost to the user.
    if (filled_++ == 0 && isVisible()) FocusManager::ChangeFocus(row);
  }
  while (list_->getItemCount() > filled_) list_->removeItem(filled_);
}
