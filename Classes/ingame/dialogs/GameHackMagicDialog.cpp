/*
 * Lets the player pick an item from a category and emits its use, after a query has told which
 * categories are usable. init() builds empty lists and subscribes before onEnter() sends the
 * query, and takeAnswer() fills the category list once. From then on the focus drives the dialog:
 * a category that gains it has its items listed by listItems(), and a press on an item ends in
 * use(), which emits the id and closes the dialog. Until answer_ is set, no category counts as
 * usable.
 */
#include "ingame/dialogs/GameHackMagicDialog.h"

#include "Android/Toast.h"
#include "core/user/MyUser.h"
#include "ingame/dialogs/GameHackMagicEntries.h"
#include "ui/Keys.h"
#include "ui/Listen.h"
#include "ui/controls/LoadState.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/FocusMoves.h"
#include "ui/focus/PressRules.h"

using DiriziDara::QueryGameBusinessResult;

// A category that the answer doesn't list counts as unusable, like one listed with 0.
static bool QueryGameBusinessValid(const QueryGameBusinessResult& answer, int key) {
  const auto category = std::ranges::find(answer.categories, key, &QueryGameBusinessResult::Category::key);
  return category != answer.categories.end() && category->usable != 0;
}

bool GameHackMagicDialog::init() {
  if (!GameDialog::init()) return false;
  Layout* panel = addLargeFrame(tr("game_hack_magic"));
  addLastItem(panel);
  categoryList_ = add(panel, ListView::create(), {80, 110, anchor::bottomLeft, {410, 415}});
  itemList_ = add(panel, ListView::create(), {490, 110, anchor::bottomLeft, {580, 415}});
  itemList_->setBackgroundImage("game_hackmagic_second_menu_background.png");
  itemList_->setBackgroundNineSlice(true);
  for (ListView* list : {categoryList_, itemList_}) list->setScrollBarEnabled(false);
  addFoot(panel);
  state_ = add(panel, LoadState::create(""), {575, 317});

  on<I_GsNotify::kGameBusiness>(this, [this](const QueryGameBusinessResult& answer) { takeAnswer(answer); });
  onFocusMoved(this, [this](Widget* gained) { focusMoved(gained); });
  return true;
}

void GameHackMagicDialog::onEnter() {
  GameDialog::onEnter();
  if (!answer_) ask();
}

void GameHackMagicDialog::ask() {
  constexpr float patience = 10;
  state_->begins("items", true);
  emit(events::GAME_STANDARD_QUERY_GAMEBUSINESS_STATUS);
  scheduleOnce("answer", patience, [this](float) { takeFailure(); });
}

void GameHackMagicDialog::takeFailure() {
  // A refusal can come before the ten seconds are over, and the timer would then report a second
  // failure. answer_ stays empty, so a late good answer still fills the lists.
  unschedule("answer");
  state_->failed("items", tr("game_business_query_failure"), [this] { ask(); });
}

void GameHackMagicDialog::addLastItem(Node* panel) {
  last_ = add(panel, make<GameHackMagicLast>(), {575, 590, anchor::center});
  last_->addClickEventListener(
      [this](Widget*) { lastItem_ > 0 ? use(lastItem_) : PopToast(tr("game_business_no_last_business_tips")); });
  last_->setFocusChangedCallback([this](Widget* lost, Widget* gained) {
    // Coming up from a row, down leads back to that same row.
    if (gained == last_ && lost && GetParentWithType<ListView>(lost)) last_->setDownFocusWidget(lost);
  });
  onKey(last_, BUTTON_Y, [this] { last_->click(); });
}

void GameHackMagicDialog::addFoot(Node* panel) {
  add(panel, make<GameHackMagicNoConfim>(session_), {80, 62, anchor::left});
  // The foot is laid out from right to left: if the coin's box starts at 1030, the gold amount
  // ends at 1020.
  const auto before = [](const Node* node) { return Place{node->getBoundingBox().x - 10, 62, anchor::right}; };
  const Node* coin = addPicture(panel, "norva_kcoin.png", {1070, 62, anchor::right});
  const Node* gold = addText(panel, std::to_string(MyUser::getGold()), 36, before(coin), colors::price);
  addText(panel, tr("game_business_now_yue"), 36, before(gold));
}

void GameHackMagicDialog::takeAnswer(const QueryGameBusinessResult& answer) {
  if (answer_) return;  // an earlier dialog's query may be answered here too
  if (answer.result != 0) return takeFailure();
  unschedule("answer");
  state_->arrived("items");
  // Set before any row is made: isUsable() reads it, and without it every category would look
  // closed.
  answer_ = answer;
  // Ticked, one press pays, and the last used one comes under the finger.
  if (session_->getGameBusinessNoConfim()) noteUnaskedOffer();
  // An id whose item the session doesn't know leaves lastItem_ alone, so a press there still
  // brings the toast.
  if (const int id = session_->getGameBusinessLastID(); const auto* item = session_->getGameBusinessByID(id)) {
    lastItem_ = id;
    last_->show(*item, isUsable(*session_->getGameBusinessMenuByID(id)));
    EventDispatcher::getInstance().endPresses(last_);  // meant for a row that named no item
  }
  categories_ = session_->getGameBusinessMenus();
  // Rows keep the order of categories_, since listItems() uses a row's index to find its category.
  for (const auto& category : categories_) {
    auto* entry = make<GameHackMagicFirstMenu>(category.get_name(), isUsable(category));
    entry->addClickEventListener([](Widget*) {
      if (FocusManager::getFocusMode() != FocusManager::FOCUS_MODE_KEY) return;
      FocusManager::getInstance()->MoveRight();
      noteQuestion();  // the next press may pay
    });
    categoryList_->pushBackItem(entry);
  }
  if (!categories_.empty()) FocusManager::ChangeFocus(categoryList_->getItem(0));
}

void GameHackMagicDialog::focusMoved(Widget* gained) {
  // On an item, getIndex() gives a negative number: the list stays, and its category turns from
  // focused to marked. Going back to that category doesn't rebuild the list either.
  if (const int category = categoryList_->getIndex(gained); category >= 0 && category != listed_) listItems(category);
  for (Widget* item : categoryList_->getItems()) {
    using Entry = GameHackMagicEntry;
    static_cast<Entry*>(item)->setMenuState(item == gained                            ? Entry::focused
                                            : item == categoryList_->getItem(listed_) ? Entry::marked
                                                                                      : Entry::normal);
  }
}

void GameHackMagicDialog::listItems(int index) {
  listed_ = index;
  const auto& category = categories_[index];
  Widget* heading = categoryList_->getItem(index);
  const auto addSpace = [this] { addLayout(itemList_, {0, 0, {}, {10, 10}}); };
  itemList_->removeAllItems();
  addSpace();
  for (const auto& item : category.get_items()) {
    auto* entry = make<GameHackMagicSecondMenu>(item, isUsable(category));
    entry->addClickEventListener([this, id = item.get_id()](Widget*) { use(id); });
    entry->setLeftFocusWidget(heading);
    itemList_->pushBackItem(entry);
  }
  // Index 0 is the space above, so 1 is the first item. The lower space comes after this, or an
  // empty category would lead the focus to it.
  heading->setRightFocusWidget(itemList_->getItem(1));
  addSpace();
}

bool GameHackMagicDialog::isUsable(const GameSceneParam::BusinessMenu& category) const {
  return answer_ && QueryGameBusinessValid(*answer_, category.get_game_cate_id());
}

void GameHackMagicDialog::use(int itemId) {
  const auto* category = session_->getGameBusinessMenuByID(itemId);
  // Unusable items can be pressed too; they get the toast, and the dialog stays open.
  if (!category || !isUsable(*category)) return PopToast(tr("game_business_cannot_used"));
  emit(events::scene::GAME_STANDARD_USE_GAMEBUSINESS, itemId);
  dismiss();
}
