#include "social/friends/FriendGrid.h"

#include "core/Global.h"
#include "core/events/Social.h"
#include "core/text/NorvaLanguage.h"
#include "social/Players.h"
#include "social/friends/FriendChatItem.h"
#include "ui/focus/FocusManager.h"

constexpr int rowsPerPage = 20;

bool FriendGrid::init() {
  if (!Layout::init()) return false;
  setContentSize(shape_.view);
  const auto fill = [this](FriendChatItem* item, ptc::userinfo user) {
    // A covered list doesn't hear of a remark that is made on a profile.
    if (std::ranges::count(covered_, user.get_id()) > 0) user.set_remark_name(bestRecordOf(user).get_remark_name());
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
  if (const std::vector<int> now = accountsOf(users_); now != before) {
    const int focused = grid_->getFocusedIndex();
    const Widget* item = grid_->getItem(focused);
    const bool hasFocus = item && item->isFocused() && FocusManager::getFocusMode() == FocusManager::FOCUS_MODE_KEY;
    grid_->reload();
    // The focus goes along with its player, or Enter would choose another.
    if (hasFocus) grid_->focusItem(static_cast<int>(std::ranges::find(now, before[focused]) - now.begin()));
  }
  statesChanged();
}

void FriendGrid::onEnter() {
  Layout::onEnter();
  if (loads_ == 0) return load();
  covered_ = accountsOf(users_);
  grid_->reload();
}

void FriendGrid::relationChanged(int account, Relation now) {
  constexpr std::pair<Relation, FriendList> lists[] = {{Relation::followed, FriendList::followed},
                                                       {Relation::blocked, FriendList::blocked},
                                                       {Relation::fan, FriendList::fans},
                                                       {Relation::friends, FriendList::friends}};
  const bool joins = std::ranges::count(lists, std::pair(now, list_));
  if (account > 0 && (joins || std::ranges::count(accountsOf(users_), account)))
    scheduleOnce("load", 0, [this](float) { load(); });  // once for several
}

void FriendGrid::load() {
  if (list_ == FriendList::recent) return;
  ++loads_;
  for (int i = 0; i < std::ssize(users_); ++i)
    if (const Widget* item = grid_->getItem(i)) hadFocus_ |= item->isFocused();
  users_.clear();
  covered_.clear();
  hadFocus_ |= addFriend_->isVisible() && addFriend_->isFocused();
  addFriend_->setVisible(false);
  grid_->reload();
  grid_->setPages(isWhole() ? SIZE_MAX : rowsPerPage, [this](int page) { getFriendList(page); });
}

void FriendGrid::getFriendList(int page) {
  ptc::GetChatFriendList request;
  request.set_type(static_cast<int>(list_));
  if (!isWhole()) {
    request.set_rows(rowsPerPage);
    request.set_page(page);
  }
  ask(request, [this, load = loads_](const Reply& reply) {
    if (load != loads_) return;
    const std::vector<ptc::userinfo>& arrived = reply.get_content();
    users_.insert(users_.end(), arrived.begin(), arrived.end());
    usersArrived(arrived);
    grid_->pageArrived(arrived.size());
    showWhetherEmpty();
    if (std::exchange(hadFocus_, false)) RequestFirestItemFocuse();
    askForStates(accountsOf(arrived));
  });
}

void FriendGrid::setData(std::vector<ptc::userinfo> users) {
  users_ = std::move(users);
  grid_->reload();
  showWhetherEmpty();
}

void FriendGrid::showWhetherEmpty() {
  addFriend_->setVisible(users_.empty() && isWhole());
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
