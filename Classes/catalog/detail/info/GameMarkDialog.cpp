/*
 * Lists a game's tags in a dialog, one row for each, and passes a chosen one to the callback or
 * else searches for it.
 */
#include "catalog/detail/info/GameMarkDialog.h"

#include "core/entries/Catalog.h"
#include "core/text/NorvaLanguage.h"
#include "ui/Build.h"
#include "ui/controls/GameVieoMoreOptionDilaogItem.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"

bool GameMarkDialog::init() {
  if (!Dialog::init()) return false;
  constexpr size_t mostRows = 6;
  Layout* panel = addFrame(this, {1154, 792}, tr("gameinfo_mark_btn_title"), 690);
  list_ = add(panel, ListView::create(), {577, 357, anchor::center});
  // Grows by 100 for each tag up to six; eight tags still give 600, and the rest is reached by
  // scrolling.
  list_->setContentSize(1016, 100 * static_cast<float>(std::min(tags_.size(), mostRows)));
  list_->setBackgroundImage("rechargeitem_bk.png");
  list_->setBackgroundNineSlice(true);
  for (const std::string& tag : tags_) {
    auto* row = GameVieoMoreOptionDilaogItem::create(tag);
    addText(row, tr("gameinfo_more_game_lab"), 36, {910, 50, anchor::right});
    row->addClickEventListener([this, tag](Widget*) { choose(tag); });
    list_->pushBackItem(row);
  }
  return true;
}

void GameMarkDialog::onEnter() {
  Dialog::onEnter();
  if (Widget* first = list_->getItem(0)) FocusManager::ChangeFocus(first);
}

void GameMarkDialog::choose(const std::string& tag) {
  // Works on a copy, which outlives the dialog if the callback removes it. With a callback there
  // is neither a search nor a dismissal here.
  if (const auto onChoice = onChoice_) return onChoice(tag);
  screens::searchFor(tag);
  dismiss();
}
