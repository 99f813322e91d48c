/*
 * Puts friends, followed players and fans on three pages under tabs and hands a picked player to
 * the caller. Opening a tab turns to its page and turning a page opens its tab, so both ways meet
 * in showPage. An empty list's button may lead to the search, for which a running game has to be
 * left first.
 */
#include "social/friends/FriendTabs.h"

#include "core/Global.h"
#include "core/entries/Social.h"
#include "core/text/NorvaLanguage.h"
#include "lobby/NLS.h"
#include "ui/Build.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/FocusManager.h"
#include "ui/tabs/Tabs.h"

ChatMessageDialogFriendGridview::ChatMessageDialogFriendGridview(FriendList list, OnPick onPick)
    : FriendGrid(list,
                 {.view = {1256, 723},
                  .columns = 2,
                  .cell = {628, 169},
                  .item = {314, 84.5, anchor::center},
                  .band = GridShape::Band{158, 188, 703, 733},
                  .bar = Point{1253, 361.5},
                  .ahead = 194},
                 std::move(onPick)) {}

bool ChatMessageDialogFriendGridview::init() {
  if (!FriendGrid::init()) return false;
  // The event's account is all that is used; the relation itself is looked up when the event
  // arrives.
  on(this, events::CHAT_RELATION_UPDATE_SUCCESS,
     [this](const RelationChange& change) { relationChanged(change.account, relationOf(change.account)); });
  return true;
}

void ChatMessageDialogFriendGridview::ask(const ptc::GetChatFriendList& request,
                                          std::function<void(const Reply&)> onReply) {
  loadPage(this, request, std::move(onReply));
}

bool FriendTabs::init() {
  if (!Layout::init()) return false;
  setContentSize(Size{1256, tabsY_ + 76});
  // The pages' top edge lies 10 below the tabs. With tabsY_ at 730 they reach from -3 to 720.
  pickerPages_ = add(this, PageView::create(), {0, tabsY_ - 733, anchor::bottomLeft, {1256, 723}});
  tabButtons_ = add(this, Tabs::create(), {});
  tabButtons_->setRest(0);
  tabButtons_->setColors(Color::white, colors::grey);

  constexpr std::pair<FriendList, const char*> lists[] = {
      {FriendList::friends, "my_friend_lab"}, {FriendList::followed, "my_flow_lab"}, {FriendList::fans, "my_fans_lab"}};
  for (const auto& [list, title] : lists) {
    // The number of grids made so far serves as the index, which gives 143.5, 468.5 and 793.5. So
    // x must be worked out before this round's grid is added.
    const float x = 143.5f + 325 * static_cast<float>(friendGrids_.size());
    Button* tab = addButton(this, {"", "cat_select_bk.png", ""}, tr(title), {x, tabsY_, anchor::bottomLeft, {325, 76}});
    tabMarks_.push_back(addNineSlice(this, "", {x, tabsY_ - 4, anchor::bottomLeft, {325, 6}}));
    // Linked before the tab is added itself, or the last tab would be the tab's own neighbour.
    tab->setLeftFocusWidget(tabButtons_->getTab(tabButtons_->getCount() - 1));
    tabButtons_->addTab(tab);
    FriendGrid* grid = friendGrids_.emplace_back(make<ChatMessageDialogFriendGridview>(list, onPick_));
    grid->setNeighbours(nullptr, tab);
    grid->setToAddFriendGridviewCallback([this] { findFriends(); });
    pickerPages_->addPage(grid);
  }
  tabButtons_->setOnOpen([this](int index, bool entered) {
    showPage(index);
    if (entered) friendGrids_[index]->RequestFirestItemFocuse();
  });
  tabButtons_->setOnEnter([this] { friendGrids_[tabButtons_->getShown()]->RequestFirestItemFocuse(); });
  pickerPages_->addPageTurnedListener([this](PageView*) { tabButtons_->open(pickerPages_->getCurrentPageIndex()); });
  // Must follow the setting of the listeners: the marks were made without a picture and get one
  // only through showPage.
  tabButtons_->open(0);
  return true;
}

void FriendTabs::showPage(int index) {
  // When the user has turned the page themselves the index is already right, and leaving it alone
  // ends the circle between pages and tabs.
  if (pickerPages_->getCurrentPageIndex() != index) pickerPages_->setCurrentPageIndex(index);
  for (ImageView* mark : tabMarks_)
    mark->loadTexture(mark == tabMarks_[index] ? "buygame_type_select_bk.png" : "buygame_type_normal_bk.png");
}

void FriendTabs::takeFocus() {
  FocusManager::ChangeFocus(tabButtons_->getTab(0));
}

// Only the first tab gets the neighbour, since the others lead to the tab before them. The grids
// need their tab passed again, because setNeighbours sets both directions at once.
void FriendTabs::setLeftNeighbour(Widget* widget) {
  tabButtons_->getTab(0)->setLeftFocusWidget(widget);
  for (int i = 0; i < tabButtons_->getCount(); ++i) friendGrids_[i]->setNeighbours(widget, tabButtons_->getTab(i));
}

void FriendTabs::findFriends() {
  const auto open = [this] {
    constexpr int search = 4;
    screens::openFriends(search);
    dialog_->dismiss();
  };
  if (Global::getGameState() == Global::GAME_NONE) return open();
  // Runs after findFriends has returned, so it holds open as a copy. The game's scene is popped
  // before the friends screen opens, or popScene could take the new screen. The kind is checked
  // because the dialog may stand over a screen that isn't the game.
  const auto leaveGame = [open] {
    NLS::getInstance()->AbandonGames(true, true);
    if (runningScreenKind() == ScreenKind::game) Director::getInstance().popScene();
    open();
  };
  askUser(aboveAll(this), tr("chat_add_friend_tips_by_gameing"),
          {{tr("common_cancel")}, {tr("common_continue"), leaveGame, true}});
}
