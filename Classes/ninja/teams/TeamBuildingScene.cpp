/*
 * Runs the screen on which a team is put together: a grid of candidates on the left, the team on
 * the right, and buttons to undo and start. A subclass calls build() first and later showNinjas(),
 * which needs the widgets that build() creates. A click on a card goes through choose(), then the
 * skin dialog if there isn't exactly one usable skin, then the type dialog for a helper, and ends
 * in join(). Each change of team_ is followed by teamChanged(), which brings the panel, the locks
 * and the grid back in line with it. StartGame() passes the team to ArenaJoin, which calls leave()
 * once the request is sent.
 */
#include "ninja/teams/TeamBuildingScene.h"

#include "Android/Toast.h"
#include "arena/join/ArenaJoin.h"
#include "core/Analytics.h"
#include "core/events/Ninja.h"
#include "core/text/NorvaLanguage.h"
#include "ninja/cards/NinjaListItemLayout.h"
#include "ninja/cards/NinjaScreen.h"
#include "ninja/teams/FirestEnterSelectNinjaDialog.h"
#include "ninja/teams/NinjaSelectSkinDialog.h"
#include "ninja/teams/SelectNinjaHelperTypeDialog.h"
#include "ninja/teams/TeamPanel.h"
#include "ui/controls/GameDetailMaskBtn.h"
#include "ui/controls/LoadState.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/FocusSearch.h"
#include "ui/list/GridView.h"

namespace {

constexpr Size gridSize{1030, 797};
// The visible band of the grid in screen coordinates: 125 up to 125 + 797 = 922. scrollGridTo()
// measures cards against it.
constexpr float gridBottom = 125, gridTop = gridBottom + gridSize.height;

// The guide's steps, by the place in the team.
constexpr int skinStep[] = {2, 4, 7}, typeStep[] = {0, 5, 8}, takenStep[] = {3, 6, 9};

constexpr char hasJoined[] = "a ninja has just joined";

}  // namespace

bool TeamBuildingScene::build(const std::string& title, float buttonsY, bool reportsRegionChoice) {
  if (!NorvaScene::init()) return false;
  addNinjaFrame(this, title);
  addNineSlice(this, "advset_item_bk.png", {90, gridBottom, anchor::bottomLeft, gridSize});
  grid_ = add(this, GridView::create(this, gridSize), {105, gridBottom, anchor::bottomLeft});
  grid_->setColumns(4);
  grid_->setRowsAround(1);
  grid_->setVerticalFillOrder(TableView::VerticalFillOrder::topDown);
  add(this, LoadState::create(), {605, 523});
  panel_ = add(this, make<TeamPanel>(), {});
  undo_ = addLockable(tr("ninja_reselect_role_btn_title"), {1172, buttonsY}, [this] { ReSelectNinja(); });
  start_ = addLockable(tr("ninja_startgame_btn_title"), {1529, buttonsY}, [this] { startClicked(); });
  // Both start locked, as there is no team yet; lockButtons() opens them later.
  for (GameDetailMaskBtn* button : {undo_, start_}) {
    button->setUpFocusWidget(button);
    button->showLockIcon(true);
  }
  join_ = add(
      this, ArenaJoin::create(game_, {.reportsRegionChoice = reportsRegionChoice, .onSent = [this] { leave(); }}), {});
  NorvaAnalytics(113);
  return true;
}

GameDetailMaskBtn* TeamBuildingScene::addLockable(const std::string& title, Point place,
                                                  std::function<void()> onClick) {
  auto* button = add(this, GameDetailMaskBtn::create(), {place.x, place.y});
  button->setTitleText(title);
  button->addClickEventListener([button, onClick = std::move(onClick)](Widget*) {
    if (!button->isLock()) onClick();
  });
  return button;
}

// May be called again with a fresh list. The team stays as it is and only the candidates are
// worked out anew; the first card takes the focus here only if there were no ninjas before.
void TeamBuildingScene::showNinjas(std::vector<Ninja> ninjas) {
  const bool isFirst = ninjas_.empty();
  ninjas_ = std::move(ninjas);
  teamChanged();
  if (isFirst) FocusManager::ChangeFocus(cardAt(grid_, 0));
  if (isTeamGuideDue()) make<FirestEnterSelectNinjaDialog>(this, grid_)->show();
}

// --- The grid

TableViewCell* TeamBuildingScene::tableCellAtIndex(TableView* table, ssize_t index) {
  TableViewCell* cell = table->dequeueCell();
  if (!cell) {
    // Done once for each new cell. A reused cell already has its card and its focus watcher, so
    // only the data and the click are set below.
    cell = TableViewCell::create();
    auto* card = add(cell, make<NinjaListItemLayout>(gameId()), {0, 0, anchor::bottomLeft});
    card->setTag(cardTag);
    whenFocused(card, [this](const Rect& box) { scrollGridTo(box); });
  }
  auto* card = static_cast<NinjaListItemLayout*>(cell->getChildByTag(cardTag));
  // Happens only if a subclass reports more cells than there are candidates; the check also keeps
  // offered_[index] within its range.
  if (index >= std::ssize(offered_)) {
    fillExtraCard(card);
    return cell;
  }
  card->setData(offered_[index], false);
  if (team_.size() > 0) card->setNinjaBk("image/ninja_helper_default_bk.png");
  // The ninja is read from the card at the time of the click, so the listener doesn't depend on an
  // index that a reload may have given to another ninja.
  card->addClickEventListener([this, card](Widget*) { choose(card->getOrignData()); });
  return cell;
}

void TeamBuildingScene::scrollGridTo(const Rect& card) {
  if (card.y > gridBottom && card.top() < gridTop) return;
  // A card whose lower edge is at 100 moves up by 125 - 100 = 25, to the edge of the band. One
  // whose top is at 930 moves by 922 - 930 - 20 = -28, which leaves its top at 902, with 20 to
  // spare.
  const float way = card.y <= gridBottom ? gridBottom - card.y : gridTop - card.top() - 20;
  grid_->setContentOffset(grid_->getContentOffset() + Point{0, way}, true);
}

void TeamBuildingScene::ReloadGridViewData() {
  offered_ = team_.candidatesAmong(ninjas_);
  grid_->reloadData();
  if (findFocusedBeside(grid_).empty()) FocusManager::ChangeFocus(cardAt(grid_, 0));
}

// --- Choosing

void TeamBuildingScene::choose(Ninja ninja) {
  if (isScheduled(hasJoined)) return;  // the second of two quick taps: it was meant for the ninja that was here
  LOG(INFO) << "Ninja " << ninja.get_ninja_id() << " of group " << ninja.get_self_group() << ", support "
            << ninja.get_is_support();
  if (team_.isFull()) return static_cast<void>(tellUser(this, tr("ninja_selectrole_done_tips")));
  // The ninja is this function's own copy, so dropping unusable skins leaves the grid's data
  // whole. Exactly one skin left is taken without asking; several, but also none, lead to the
  // dialog.
  std::erase_if(ninja.get_skins(), std::not_fn(isUsable));
  if (ninja.get_skins().size() != 1) return chooseSkin(ninja);
  ninja.set_skin(ninja.get_skins().front());
  take(ninja);
}

void TeamBuildingScene::chooseSkin(const Ninja& ninja) {
  emit(events::firest_enter_step_action, skinStep[team_.size()]);
  auto* dialog = NinjaSelectSkinDialog::create(this, ninja, team_.size() > 0, gameId());
  dialog->setOnConfirm([this, dialog](const NinjaListItemLayout* card) {
    if (!card) return PopToast(tr("ninja_not_select_skin"));
    // Holds the dialog until the function returns, since the card is still read after the
    // dismissal.
    const RefPtr<Dialog> keep(dialog);
    dialog->dismiss();
    take(card->getData());
  });
  dialog->show();
}

void TeamBuildingScene::take(const Ninja& ninja) {
  // The first ninja is the lead and joins at once; later ones are helpers and need a fighting type
  // first.
  team_.size() > 0 ? chooseHelperType(ninja) : join(ninja);
}

void TeamBuildingScene::join(const Ninja& ninja) {
  // Read before add() raises the size: the lead reports takenStep[0] = 3, the first helper
  // takenStep[1] = 6.
  const int place = team_.size();
  team_.add(ninja);
  teamChanged();
  // The empty callback serves only as a clock. For 0.3 seconds isScheduled() is true and choose()
  // ignores clicks, while the reloaded grid may show another ninja in the same spot.
  scheduleOnce(hasJoined, 0.3f, [](float) {});
  emit(events::firest_enter_step_action, takenStep[place]);
}

void TeamBuildingScene::chooseHelperType(const Ninja& ninja) {
  // Index 0 of typeStep isn't reached, because take() lets the lead join without this dialog.
  emit(events::firest_enter_step_action, typeStep[team_.size()]);
  auto* dialog = SelectNinjaHelperTypeDialog::create(this, ninja);
  dialog->setOnConfirm([this, dialog](const Ninja& helper) {
    // Both the helper passed in and this function are members of the dialog. Without the extra
    // reference, dismiss() could destroy them before join() has copied the helper.
    const RefPtr<Dialog> keep(dialog);
    dialog->dismiss();
    join(helper);
  });
  dialog->show();
}

void TeamBuildingScene::ReSelectNinja() {
  team_.undo();
  teamChanged();
}

void TeamBuildingScene::teamChanged() {
  panel_->show(team_);
  lockButtons();
  ReloadGridViewData();
}

void TeamBuildingScene::lockButtons() {
  undo_->showLockIcon(team_.size() == 0);
  start_->showLockIcon(!team_.canFight());
}

// --- The fight

void TeamBuildingScene::StartGame(NinjaTeam::Tokens tokens) {
  join_->StartGame(team_.json(config_, tokens));
}

void TeamBuildingScene::leave() {
  Director::getInstance().removeScene(this);
}
