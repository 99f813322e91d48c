#pragma once

#include "social/friends/FriendGrid.h"

/// A list of the friends screen. Leads to the players' pages, and loads anew when a relation changes.
class ChatFriendGridView : public FriendGrid {
 public:
  static ChatFriendGridView* create(FriendList list) { return make<ChatFriendGridView>(list); }
  explicit ChatFriendGridView(FriendList list);
  bool init() override;

 private:
  void ask(const ptc::GetChatFriendList& request, std::function<void(const Reply&)> onReply) override;
  void statesChanged() override;

  Text* online_ = nullptr;
};
