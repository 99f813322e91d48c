/*
 * Loads, orders and shows one list of players. load gives the grid getFriendList as its source of
 * pages, ask fetches one in the subclass's way, and takePage puts the reply into users_, which the
 * tiles are filled from. Friends and followed players come in one piece and are sorted again when
 * states change, while fans and blocked players come in pages of twenty. The recent list is never
 * fetched and gets its players through setData.
 */
#include "social/friends/FriendGrid.h"

#include "core/ChatLists.h"
#include "core/events/Social.h"
#include "core/text/NorvaLanguage.h"
#include "lobby/NLS.h"
#include "social/Players.h"
#include "social/friends/FriendChatItem.h"
#include "ui/focus/FocusManager.h"

constexpr int rowsPerPage = 20;

bool FriendGrid::init() {
  if (!Layout::init()) return false;
  setContentSize(shape_.view);
  // The user is a copy, so the fresh remark name reaches the tile and the pick, while users_ keeps
  // the one that came with the list.
  const auto fill = [this](FriendChatItem* item, ptc::userinfo user) {
    user.set_remark_name(bestRecordOf(user).get_remark_name());  // it may have changed since the list came
    if (list_ == FriendList::blocked) item->setGray();
    item->setData(user);
    item->addClickEventListener([this, user](Widget*) { onPick_(user); });
  };
  grid_ = add(this, PagedGrid::create(shape_, gridItems<FriendChatItem>(users_, fill)), {0, 0});
  const Point middle{shape_.view.width / 2, shape_.view.height / 2 + 70};
  grid_->setEmptyText(tr("friend_list_empty_tips"), 70);
  addFriend_ = addButton(this, plainButton, tr(list_ == FriendList::friends ? "add_friend_lab" : "add_acction_lab"),
                         {middle.x, middle.y - 286, anchor::top, {288, 128}});
  addFriend_->setVisible(false);

  on(this, events::update_friend_online_status, [this] {
    scheduleOnce("sort", 0, [this](float) { sortAnew(); });  // once for several
  });
  return true;
}

void FriendGrid::sortAnew() {
  if (!isWhole()) return;
  const std::vector<int> before = accountsOf(users_);
  sortFriends(users_);
  // The tiles show their states themselves, and a reload takes a tile from under the finger.
  if (accountsOf(users_) != before) showAnew(before);
  statesChanged();
}

// users_ already holds the new list here, while the grid still shows the old one. So the focus has
// to be read before the reload. With before {7, 9, 4}, index 1 focused and now {4, 7, 9}, player 9
// is found at index 2. If the old list was empty, the button is asked for the focus instead of a
// tile.
void FriendGrid::showAnew(const std::vector<int>& before) {
  const int focused = grid_->getFocusedIndex();
  const Widget* item = before.empty() ? addFriend_ : grid_->getItem(focused);
  const bool hasFocus = item && item->isFocused() && FocusManager::getFocusMode() == FocusManager::FOCUS_MODE_KEY;
  grid_->reload();
  addFriend_->setVisible(users_.empty() && isWhole());
  if (!hasFocus) return;
  if (before.empty() || users_.empty()) return RequestFirestItemFocuse();
  const std::vector<int> now = accountsOf(users_);
  grid_->focusItem(static_cast<int>(std::ranges::find(now, before[focused]) - now.begin()));
}

void FriendGrid::onEnter() {
  Layout::onEnter();
  if (loads_ == 0) return load();
  grid_->reload();
  if (!users_.empty()) NLS::getInstance()->QueryAccountStatus(accountsOf(users_));  // it tells them only when asked
}

void FriendGrid::relationChanged(int account, Relation now) {
  constexpr std::pair<Relation, FriendList> lists[] = {{Relation::followed, FriendList::followed},
                                                       {Relation::blocked, FriendList::blocked},
                                                       {Relation::fan, FriendList::fans},
                                                       {Relation::friends, FriendList::friends}};
  // True when the new relation is the one this list holds. A player who leaves is found in users_
  // instead: in the followed list, a change to friends loads anew only if the account is listed
  // there.
  const bool joins = std::ranges::count(lists, std::pair(now, list_));
  if (account > 0 && (joins || std::ranges::count(accountsOf(users_), account)))
    scheduleOnce("load", 0, [this](float) { load(); });  // once for several
}

void FriendGrid::load() {
  if (list_ == FriendList::recent) return;
  // Counted up before the pages are set, so that requests from here on carry the new number and
  // late replies to older ones fail the comparison in getFriendList.
  ++loads_;
  grid_->setPages(isWhole() ? SIZE_MAX : rowsPerPage, [this](int page) { getFriendList(page); });
}

void FriendGrid::getFriendList(int page) {
  ptc::GetChatFriendList request;
  request.set_type(static_cast<int>(list_));
  if (!isWhole()) {
    request.set_rows(rowsPerPage);
    request.set_page(page);
  }
  ask(request, [this, load = loads_, page](const Reply& reply) {
    if (load == loads_) takePage(page, reply.get_content());
  });
}

void FriendGrid::takePage(int page, const std::vector<ptc::userinfo>& arrived) {
  for (const ptc::userinfo& user : arrived) ChatLists::SaveUserinfo(user);
  askForStates(accountsOf(arrived));
  // Page 1 starts a new gathering, and a filled anew_ means that one is still going on. Once the
  // lists are swapped anew_ is empty, and further pages go straight to users_.
  const bool isAnew = page == 1 || !anew_.empty();
  if (page == 1) anew_.clear();
  std::vector<ptc::userinfo>& list = isAnew ? anew_ : users_;
  const std::vector<int> before = accountsOf(users_);
  list.insert(list.end(), arrived.begin(), arrived.end());
  // With 45 players shown, page 1 brings 20 and page 2 makes 40, both fewer than 45, so more is
  // asked for. Page 3 makes 60 and the new list takes over. A page with fewer than twenty is the
  // last and ends the wait early.
  if (isAnew && !isWhole() && arrived.size() == rowsPerPage && anew_.size() < users_.size()) {
    grid_->pageArrived(arrived.size());
    return grid_->loadMore();
  }
  if (isAnew) users_ = std::exchange(anew_, {});
  if (isSorted()) sortFriends(users_);
  showAnew(before);
  grid_->pageArrived(arrived.size());
  if (isWhole() && users_.empty()) statesChanged();  // nobody's state will come
}

void FriendGrid::setData(std::vector<ptc::userinfo> users) {
  const std::vector<int> before = accountsOf(users_);
  users_ = std::move(users);
  showAnew(before);
}

void FriendGrid::setNeighbours(Widget* left, Widget* up) {
  grid_->setNeighbours(left, nullptr, up);
  addFriend_->setLeftFocusWidget(left);
  addFriend_->setUpFocusWidget(up);
}

void FriendGrid::RequestFirestItemFocuse() {
  if (addFriend_->isVisible()) FocusManager::ChangeFocus(addFriend_);
  grid_->focusItem(0);
}
