#pragma once

#include "core/Base.h"
#include "protocol/WebProtocol1.h"

class ChatMessageListDialogItem;

/// The messages of the open conversation, with the time between those that lie far apart.
class MessageRows : public ListView {
 public:
  using OnAvatar = std::function<void(int account)>;
  static constexpr size_t shownAtFirst = 50;

  static MessageRows* create(OnAvatar onAvatar) { return make<MessageRows>(std::move(onAvatar)); }
  explicit MessageRows(OnAvatar onAvatar) : onAvatar_(std::move(onAvatar)) {}

  /// The latest of those in the store and on their way.
  void UpdateChatListView(int partner);
  // Both scroll to it.
  void appendSent(const ptc::ChatMessageEntity& message);
  void appendReceived(const ptc::ChatMessageEntity& message);
  /// Where the focus goes from a row to the left.
  void setLeftNeighbour(Widget* widget);

 private:
  void ChatListScroolBottom();
  /// Below its time if that is due; its avatar leads to the sender.
  void addDatedRow(const ptc::ChatMessageEntity& message);
  ChatMessageListDialogItem* addRow(const ptc::ChatMessageEntity& message);
  void addDateRow(int64_t time);

  const OnAvatar onAvatar_;
  std::vector<std::string> shown_;  // who wrote what and when
  std::optional<int64_t> lastDateRowTime_;
  std::map<int, ptc::userinfo> senders_;  // read from the cache once for many rows
  RefPtr<Widget> left_;
};
