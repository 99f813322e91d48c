/*
 * Shows the user's own head, name and id, six boxes with figures from the arena record, and a
 * button to the past fights. The boxes are made in init and filled by setData, matched purely by
 * their order. setData may be called repeatedly, also with an empty record, and it is what makes
 * the button work.
 */
#include "arena/hall/ArenaUserSelftInfoLayout.h"

#include "arena/hall/ArenaHistoryScene.h"
#include "core/NumberedActions.h"
#include "core/text/Figures.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/Membership.h"
#include "core/user/MyUser.h"
#include "ui/Build.h"
#include "ui/player/Avatar.h"
#include "ui/player/NameRow.h"

bool ArenaUserInfo::init() {
  if (!Layout::init()) return false;
  setContentSize(302, 128);
  addNineSlice(this, "image/gamelist_item_normal.png", {0, 0, anchor::bottomLeft, getContentSize()});
  addText(this, title_, 32, {20, 78, anchor::bottomLeft}, colors::grey);
  value_ = addText(this, "-", 44, {151, 20, anchor::bottom})->setOneLine(280);
  return true;
}

// An empty text leaves what is there: the dash from init, or the last value.
void ArenaUserInfo::setContentStr(const std::string& text) {
  if (!text.empty()) value_->setString(text);
}

bool ArenaUserSelftInfoLayout::init() {
  if (!Layout::init()) return false;
  setContentSize(664, 739);
  add(this, Avatar::create(110, 126), {85, 646, anchor::center})->showOwn();
  NameRow* name = add(this, NameRow::create(32, 470), {173, 667});
  name->showOwn();
  if (isMember(Membership::vip)) name->getName()->setTextColor({255, 252, 66, 255});
  addText(this, sf("ID:%d", MyUser::getAccountID()), 32, {173, 609, anchor::bottomLeft});
  // This order must match the texts in setData; a title moved here alone would head the wrong
  // figure.
  for (const std::string& title : {tr("arena_my_grade"), tr("arena_my_rank"), tr("arena_gamecount"),
                                   tr("arena_win_count"), tr("arena_best_grade"), tr("arena_best_win_count")}) {
    // Two columns, filled row by row downwards: the fourth box, index 3, gets column 1 and row 1
    // and stands at 343, 286.
    const int column = boxes_.size() % 2, row = boxes_.size() / 2;
    boxes_.push_back(add(this, ArenaUserInfo::create(title), {20.f + 323 * column, 434.f - 148 * row}));
  }
  history_ = addButton(this, plainButton, tr("arena_gamehistory_btn_title"), {332, 13, anchor::bottom, {372, 128}});
  history_->setRightFocusWidget(rankingTab_);
  return true;
}

void ArenaUserSelftInfoLayout::setData(const ptc::GetArenaInfo::response::ArenaInfo::MyArenaInfo& record,
                                       const ptc::gameentity& game) {
  // The ids are copied, so the button does not need the game after this call.
  history_->addClickEventListener([arena = game.get_fight_game_id(), id = game.get_game_id()](Widget*) {
    openScreen<ArenaHistoryScene>(arena, id);
  });
  const std::string texts[] = {figureOf(record.get_score()),         record.get_rank_str(),
                               figureOf(record.get_fight_count()),   figureOf(record.get_win_count()),
                               figureOf(record.get_highest_score()), figureOf(record.get_longest_co_win_num())};
  for (size_t box = 0; box < boxes_.size(); ++box) boxes_[box]->setContentStr(texts[box]);
}
