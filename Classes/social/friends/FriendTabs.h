#pragma once

#include "social/friends/FriendGrid.h"

class Dialog;
class Tabs;

/// A list of players in a dialog. Loads without keeping the user waiting.
class ChatMessageDialogFriendGridview : public FriendGrid {
 public:
  ChatMessageDialogFriendGridview(FriendList list, OnPick onPick);
  bool init() override;

 private:
  void ask(const ptc::GetChatFriendList& request, std::function<void(const Reply&)> onReply) override;
  bool isSorted() const override { return true; }
};

/// Friends, followed players and fans under three tabs, to pick one from.
class FriendTabs : public Layout {
 public:
  /// The dialog goes when an empty list leads to the search. The lists end a little below the tabs.
  static FriendTabs* create(Dialog* dialog, float tabsY, OnPick onPick) {
    return make<FriendTabs>(dialog, tabsY, std::move(onPick));
  }
  FriendTabs(Dialog* dialog, float tabsY, OnPick onPick) : dialog_(dialog), tabsY_(tabsY), onPick_(std::move(onPick)) {}
  bool init() override;

  void takeFocus();
  void setLeftNeighbour(Widget* widget);

 private:
  void showPage(int index);
  void findFriends();

  Dialog* const dialog_;
  const float tabsY_;
  const OnPick onPick_;
  Tabs* tabButtons_ = nullptr;
  PageView* pickerPages_ = nullptr;
  std::vector<FriendGrid*> friendGrids_;
  std::vector<ImageView*> tabMarks_;
};
