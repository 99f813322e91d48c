/*
 * Keeps a list of chat rows in step with the message store. A full update gathers one partner's
 * messages, compares them with what is on show and rebuilds the rows if they differ, while the
 * append methods add a single row at the end. All of them go through addRow, which also records a
 * key for each message, and that record is what the next full update compares with.
 */
#include "social/chat/MessageRows.h"

#include "core/ChatLists.h"
#include "core/text/Dates.h"
#include "core/text/Texts.h"
#include "core/threads/Timing.h"
#include "social/Players.h"
#include "social/chat/ChatMessageListDialogItem.h"
#include "ui/Build.h"

namespace {

constexpr int mostRows = 300;  // of a conversation that goes on and on

/// A time that the calendar can show, whatever the message says.
int64_t timeOf(const ptc::ChatMessageEntity& message) {
  return std::clamp<int64_t>(message.get_timestamp(), 0, UINT32_MAX);
}

std::string keyOf(const ptc::ChatMessageEntity& message) {
  // Of what the user has written the history has another time than this device.
  const int64_t which = message.get_isSelf() == 1 ? message.get_to() : message.get_timestamp();
  return std::to_string(message.get_from()) + ' ' + std::to_string(which) + ' ' + message.get_uuid() +
         message.get_text();
}

}  // namespace

void MessageRows::UpdateChatListView(int partner) {
  std::vector<const ptc::ChatMessageEntity*> messages;
  for (const auto& message : ChatLists::messagesOf(partner))
    if (message.get_from() == partner || message.get_to() == partner) messages.push_back(&message);
  for (const auto& [id, message] : ChatLists::Unconfirmed)
    if (message.get_to() == partner) messages.push_back(&message);
  // Messages with equal times keep the order they were gathered in, so the stored ones stay before
  // the unconfirmed ones.
  std::ranges::stable_sort(messages, {}, [](const auto* message) { return message->get_timestamp(); });
  // Drops the oldest: of 70 messages the first 20 go. With fewer than 50 the minimum is the size
  // itself, so nothing is erased.
  messages.erase(messages.begin(), messages.end() - std::min(messages.size(), shownAtFirst));
  // A history may say nothing new: what is read, heard or has the focus stays.
  if (!messages.empty() &&
      std::ranges::equal(messages, shown_, {}, [](const auto* message) { return keyOf(*message); }))
    return;

  removeAllItems();
  lastDateRowTime_.reset();
  senders_.clear();
  shown_.clear();
  for (const auto* message : messages) addDatedRow(*message);
  ChatListScroolBottom();
}

void MessageRows::appendSent(const ptc::ChatMessageEntity& message) {
  // The cached records serve one rebuild; a new message looks its sender up afresh.
  senders_.clear();
  addDatedRow(message);
  ChatListScroolBottom();
}

void MessageRows::appendReceived(const ptc::ChatMessageEntity& message) {
  senders_.clear();
  addRow(message);
  ChatListScroolBottom();
}

void MessageRows::ChatListScroolBottom() {
  while (getItemCount() > mostRows) removeItem(0);
  jumpToBottom();
}

void MessageRows::addDatedRow(const ptc::ChatMessageEntity& message) {
  // Measured from the last time row, not from the previous message: after a row at 1000, a message
  // at 1300 gets none and one at 1301 does.
  if (!lastDateRowTime_ || timeOf(message) - *lastDateRowTime_ > 300) addDateRow(timeOf(message));
  addRow(message)->setAvatarClick([this, from = message.get_from()] { onAvatar_(from); });
}

ChatMessageListDialogItem* MessageRows::addRow(const ptc::ChatMessageEntity& message) {
  const int from = message.get_from();
  shown_.push_back(keyOf(message));
  // Keeps the keys of the newest 50, the same window a full update takes, so the two still match
  // after messages were appended.
  if (shown_.size() > shownAtFirst) shown_.erase(shown_.begin());
  const auto [sender, isNew] = senders_.try_emplace(from);
  if (isNew) {
    if (const ptc::userinfo* listed = ChatLists::findConversation(from)) sender->second = *listed;
    // The id is set even if no conversation was found, since the lookup below has nothing else to
    // go by.
    sender->second.set_id(from);
    sender->second = bestRecordOf(sender->second);
  }
  auto* row = ChatMessageListDialogItem::create(message, sender->second);
  row->setLeftFocusWidget(left_.get());
  pushBackItem(row);
  return row;
}

void MessageRows::addDateRow(int64_t time) {
  constexpr float middle = ChatMessageListDialogItem::width / 2;
  lastDateRowTime_ = time;
  const std::string text =
      LongTime2YMD(time) == LongTime2YMD(getCurrentTime()) ? LongTime2HM(time) : LongTime2YMDHM(time);
  Layout* row = addLayout(this, {0, 0, {}, {ChatMessageListDialogItem::width, 45}});
  addNineSlice(row, "chat_message_date_bk.png", {middle, 0, anchor::bottom, {GetTextDisplayLength(text, 26) + 40, 35}});
  addText(row, text, 26, {middle, 17.5}, colors::grey);
}

void MessageRows::setLeftNeighbour(Widget* widget) {
  // Kept for rows that are added later; those already in the list are changed here.
  left_ = widget;
  for (Widget* row : getItems()) row->setLeftFocusWidget(widget);
}
