/*
 * Keeps a column of partners in step with the page beside it. Item 0 is the picker, so partner i
 * sits in item i + 1 throughout. Focus on an item starts a timer that reports the choice after
 * half a second; a click reports it at once and stops the timer. Each update reuses the items for
 * other partners, so focus and current page are tracked by account and set again afterwards.
 */
#include "social/chat/ConversationColumn.h"

#include "social/Players.h"
#include "ui/Build.h"
#include "ui/Keys.h"
#include "ui/dialog/Dialog.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/FocusMoves.h"

static const std::string restTimer = "SelectTab", recordTimer = "records";

bool ConversationColumn::init() {
  if (!Layout::init()) return false;
  setContentSize(Size{119, 884});
  columnBackground_ = addNineSlice(this, "chat_message_dialog_column_end.png", {0, 0, anchor::bottomLeft});
  columnLine_ = addLine(this, {119, 0, anchor::bottomRight});
  list_ = add(this, LongList::create(), {0, 2, anchor::bottomLeft, {119, 882}});
  list_->setScrollBarEnabled(false);
  UpdateConverstationListView({});

  onFocusMoved(this, [this](Widget* gained) { focusMoved(gained); });
  return true;
}

ConversationItem* ConversationColumn::makeItem() {
  ConversationItem* item = ConversationItem::create();
  item->addClickEventListener([this, item](Widget*) {
    unschedule(restTimer);
    // A copy, since the choice may reorder the column and so give this item another partner's
    // data.
    onChoice_(ptc::userinfo(item->getConverstationData()), true);
  });
  // A finger may scroll, and its click opens at once. Where the list moves under it, the one that it was on still
  // opens, but not beneath a menu, which is about the conversation that shows.
  item->addTouchEventListener([this](Widget* touched, TouchPhase phase) {
    if (phase == TouchPhase::began) FocusManager::ChangeFocus(touched);
    const bool opens = phase == TouchPhase::dropped && findTopDialog() == GetParentWithType<Dialog>(this);
    opens ? focusMoved(touched) : unschedule(restTimer);
  });
  // Or the key would lead into the conversation with the one before.
  onFocusedKey(item, keys::right, [this, item] {
    const bool opens = isScheduled(restTimer) && item != getCurrentItem();
    if (opens) item->click();
    return opens;
  });
  return item;
}

// Notes who has the focus before the items get new data, then moves the focus to that partner's
// new item, or to the picker's if the partner is gone.
void ConversationColumn::UpdateConverstationListView(std::vector<ptc::userinfo> partners) {
  const int focused = partners_.empty() ? -1 : list_->getIndex(FocusManager::GetFocusWidget());
  const int focusedPartner = focused > 0 ? itemAt(focused)->getConverstationData().get_id() : -1;
  partners_ = std::move(partners);
  const int count = static_cast<int>(partners_.size()) + 1;
  list_->setItemCount(count, [this] { return makeItem(); });

  for (int i = 1; i < count; ++i) itemAt(i)->setData(partners_[i - 1]);
  // A walk still under way counts by the old list, so it must stop before a new one starts.
  unschedule(recordTimer);
  askForAvatars(0, {});
  setCurrent(currentPeerId_);
  showRest();
  // Or Enter would open somebody else's conversation. This one opens only if it was about to.
  const bool opens = isScheduled(restTimer);
  // Moving the focus starts the rest timer through focusMoved, hence the look at the timer before
  // and the stop after.
  if (focusedPartner > 0) FocusManager::ChangeFocus(itemOf(focusedPartner));
  if (!opens) unschedule(restTimer);
}

// Works through the partners in slices and carries the accounts without an avatar along. With 120
// partners it covers 0 to 49, 50 to 99 and 100 to 119, and only the last step sends the request.
void ConversationColumn::askForAvatars(size_t first, std::vector<int> missing) {
  constexpr size_t atOnce = 50;  // a record that isn't in memory takes long to read
  const size_t end = std::min(first + atOnce, partners_.size());
  for (size_t i = first; i < end; ++i)
    if (bestRecordOf(partners_[i]).get_avatar().empty()) missing.push_back(partners_[i].get_id());
  if (end == partners_.size()) return askForRecords(missing);
  scheduleOnce(recordTimer, 0, [=, this](float) { askForAvatars(end, missing); });
}

void ConversationColumn::putFirst(const ptc::userinfo& partner) {
  // The partner is copied before the list is replaced, and left out of the rest, so nobody appears
  // twice.
  std::vector<ptc::userinfo> partners{partner};
  std::ranges::copy_if(partners_, std::back_inserter(partners),
                       [&](const ptc::userinfo& other) { return other.get_id() != partner.get_id(); });
  UpdateConverstationListView(std::move(partners));
  list_->jumpToTop();
}

void ConversationColumn::setCurrent(int account) {
  currentPeerId_ = account;
  // An account that isn't listed marks no item, not even the picker's.
  for (int i = 0; i < list_->getItemCount(); ++i)
    itemAt(i)->setIsCurrentPage(i == 0 ? account < 1 : partners_[i - 1].get_id() == account);
}

ConversationItem* ConversationColumn::itemOf(int account) const {
  const auto found = std::ranges::find(partners_, account, [](const ptc::userinfo& user) { return user.get_id(); });
  return itemAt(found == partners_.end() ? 0 : static_cast<int>(found - partners_.begin()) + 1);
}

void ConversationColumn::focusMoved(Widget* gained) {
  unschedule(restTimer);
  if (list_->getIndex(gained) < 0) return;
  const ptc::userinfo partner = static_cast<ConversationItem*>(gained)->getConverstationData();
  // Holds the partner, not the item, which may show somebody else when the timer fires.
  scheduleOnce(restTimer, 0.5f, [this, partner](float) { onChoice_(partner, false); });
}

void ConversationColumn::setLit(bool lit) {
  lit_ = lit;
  showRest();
}

void ConversationColumn::showRest() {
  // What the items leave free below them. If an item is 117 high, three leave 533; eight would
  // need 936, so the result is held at 0 and the background hidden.
  const float height = std::max(0.f, 884 - static_cast<float>(list_->getItemCount()) * ConversationItem::size.height);
  columnBackground_->setContentSize(Size{119, height});
  columnBackground_->setVisible(lit_ && height > 0);
  columnLine_->setContentSize(Size{2, height});
}
