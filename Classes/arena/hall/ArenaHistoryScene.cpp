/*
 * Loads the user's fights in an arena and shows them as table rows, each with a popup that leads
 * to the opponent's profile. The reply is stored in fights_, from which the table fills its rows
 * on reload. Rows can be filled again with another fight, so their click reads the current
 * opponent, and setData first clears away a popup left from the fight before.
 */
#include "arena/hall/ArenaHistoryScene.h"

#include "core/Analytics.h"
#include "core/entries/Social.h"
#include "core/text/Dates.h"
#include "core/text/Figures.h"
#include "core/text/NorvaLanguage.h"
#include "core/threads/Timing.h"
#include "ui/FitWidth.h"
#include "ui/ServerRequest.h"
#include "ui/controls/LoadState.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/hints/JoystickTipsWidget.h"
#include "ui/list/PagedGrid.h"
#include "ui/list/RowPopup.h"
#include "ui/player/PlayerMarks.h"
#include "video/FocusKeeper.h"

// Takes the opponent's id by value when it is made, so its choice does not look back at the row.
class ArenaHistoryItemLayout::Popup : public RowPopup {
 public:
  explicit Popup(int opponent) : opponent_(opponent) {}

  bool init() override {
    if (!RowPopup::init()) return false;
    // The profile opens from the lambda's copy of the id, not from a member of the popup that has
    // just been closed.
    addChoice(tr("arena_rival_info"), 230, [this, opponent = opponent_] {
      close();
      screens::openProfile(opponent);
    });
    return true;
  }

 private:
  const int opponent_;
};

bool ArenaHistoryItemLayout::init() {
  if (!Tile::init()) return false;
  setContentSize(1815, 118);
  // At 165 the highlight is higher than the row's 118 and reaches 23.5 beyond it above and below.
  auto* highlight =
      addNineSlice(this, "adv_set_item_bk.png", {907.5, 59, anchor::center, {1790, 165}}, Rect{36, 36, 25, 25});
  result_ = addPicture(this, "", {146, 59});
  avatar_ = add(this, Avatar::create(80), {313.5, 59, anchor::center});
  name_ = add(this, NameRow::create(36, 520), {365.5, 59, anchor::left});
  theirScore_ = addText(this, "", 36, {976, 59});  // all of it under the popup
  ownScore_ = addText(this, "", 36, {1214.5, 59});
  date_ = addText(this, "", 36, {1469.5, 59});
  addPicture(this, "speed_operator.png", {1628.5, 59, anchor::left});
  separator_ = addPicture(this, "gamedetail_rank_line.png", {907.5, 1, anchor::center, {1645, 2}});
  setLook([highlight](bool pressed) { highlight->setVisible(pressed); });
  // opponent_ is read at the click, so this one listener fits whatever fight setData has put in
  // the row.
  addClickEventListener([this](Widget*) { make<Popup>(opponent_)->slideInto(this); });
  return true;
}

void ArenaHistoryItemLayout::setData(const FightHistoryEntity& fight, bool isLast) {
  // A popup still open would lead to the opponent of the fight shown before.
  RowPopup::removeFrom(this);
  opponent_ = fight.get_op_aid();
  const Membership membership = membershipOf(fight.get_op_vip_level(), fight.get_op_svip_level());
  avatar_->show(membership, fight.get_op_avatar(),
                titlePicture(fight.get_op_account_title_image(), fight.get_op_account_title_gif_image()));
  name_->show(fight.get_op_nickname(), membership, fight.get_op_faith_level(), fight.get_op_faith_icon());
  if (membership != Membership::none) name_->getName()->setTextColor({255, 252, 66, 255});
  // 3 is a draw and 1 a win; any other value is shown as a loss.
  result_->loadTexture(fight.get_result() == 3   ? "arenahistory_draw_icon.png"
                       : fight.get_result() == 1 ? "arenahistory_win_icon.png"
                                                 : "arenahistory_lose_icon.png");
  theirScore_->setString(figureOf(fight.get_op_score()));
  // A change of 12 adds " + 12" and 0 adds " + 0", while -8 brings its own sign and adds "-8". If
  // the field is absent, the score stands alone.
  const int change = fight.get_changed_score();
  const std::string gain = fight.has_changed_score() ? sf(change >= 0 ? " + %d" : "%d", change) : "";
  ownScore_->setString(figureOf(fight.get_my_score()) + gain);
  // Has to follow setString, as the width depends on the text.
  fitWidth(ownScore_, 250);
  const int64_t time = fight.get_timestamp();
  // Fights of the current year are dated without the year.
  date_->setString(LongTime2Year(time) == LongTime2Year(getCurrentTime()) ? LongTime2MD(time) : LongTime2YMD(time));
  separator_->setVisible(!isLast);
}

bool ArenaHistoryScene::init() {
  if (!NorvaScene::init()) return false;
  setBackEnable(true);
  addFocusKeeper(this);
  addScreenTitle(this, tr("arena_fighthistory_title"));
  // The column titles stay hidden until a reply brings fights, so they never head an empty table.
  titles_ = addLayout(this, {0, 889});
  titles_->setVisible(false);
  addText(titles_, tr("arena_rival_result"), 36, {122, 0, anchor::bottomLeft});
  addText(titles_, tr("arena_rival_nick"), 36, {462, 0, anchor::bottomLeft});
  addText(titles_, tr("arena_rival_score"), 36, {955, 0, anchor::bottomLeft});
  addText(titles_, tr("arena_score_change"), 36, {1192, 0, anchor::bottomLeft});
  addText(titles_, tr("arena_gamedate"), 36, {1445, 0, anchor::bottomLeft});
  panel_ = addNineSlice(this, "advset_item_bk.png", {960, 146, anchor::bottom, {1740, 707}});
  // The last row is told by its address, which works because the fight is a reference into
  // fights_; a copy would never match, and the last separator would stay.
  const auto fill = [this](ArenaHistoryItemLayout* row, const FightHistoryEntity& fight) {
    row->setData(fight, &fight == &fights_.back());
  };
  // Cells are 123 high and rows 118, which leaves a gap of 5.
  table_ = add(this,
               PagedGrid::create({.view = {1815, 707},
                                  .cell = {1815, 123},
                                  .band = GridShape::Band{146, 154, 796, 826},
                                  .bar = Point{1790, 353.5}},
                                 gridItems<ArenaHistoryItemLayout>(fights_, fill)),
               {52.5, 146});
  emptyHint_ = addEmptyHint(this, tr("pay_history_empty_tips"), {960, 620});
  addHintBar(this, {BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER});
  // Asked for last, since the reply uses the titles, panel, hint and table made above.
  getData();
  NorvaAnalytics(32);
  return true;
}

void ArenaHistoryScene::getData() {
  ptc::GetArenaHistory request;
  request.set_fight_game_id(arena_);
  request.set_game_id(game_);
  askServer(
      this, request,
      [this](const ptc::GetArenaHistory::response& reply) {
        fights_ = reply.get_fight_game_detail();
        titles_->setVisible(!fights_.empty());
        panel_->setVisible(!fights_.empty());
        emptyHint_->setEmpty(fights_.empty());
        // The rows must be rebuilt from the new fights before the first can take the focus.
        table_->reload();
        table_->focusItem(0);
      },
      FAILURE_ON_PAGE);
}
