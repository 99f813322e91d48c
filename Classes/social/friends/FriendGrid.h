#pragma once

#include "protocol/Send.h"
#include "protocol/WebProtocol6.h"
#include "social/Relations.h"
#include "ui/Build.h"
#include "ui/list/PagedGrid.h"

/// As the service counts. The recent partners aren't its business.
enum class FriendList { recent = 0, friends = 1, followed = 2, fans = 3, blocked = 5 };

using OnPick = std::function<void(const ptc::userinfo&)>;

/// One list of players in two columns. Fetches itself when it first comes on stage.
class FriendGrid : public Layout {
 public:
  bool init() override;
  void onEnter() override;

  void setData(std::vector<ptc::userinfo> users);
  /// What the button of an empty list of friends or followed players does.
  void setToAddFriendGridviewCallback(OnClick onClick) { addFriend_->addClickEventListener(onClick); }
  void setNeighbours(Widget* left, Widget* up);
  /// Or the button of an empty list.
  void RequestFirestItemFocuse();

 protected:
  using Reply = ptc::GetChatFriendList::response;

  FriendGrid(FriendList list, const GridShape& shape, OnPick onPick)
      : list_(list), shape_(shape), onPick_(std::move(onPick)) {}
  /// Loads the list anew if the player joins or leaves it.
  void relationChanged(int account, Relation now);
  /// The function wants a good reply.
  virtual void ask(const ptc::GetChatFriendList& request, std::function<void(const Reply&)> onReply) = 0;
  virtual void statesChanged() {}
  /// Those lists come whole, and follow their players' states.
  bool isWhole() const { return list_ == FriendList::friends || list_ == FriendList::followed; }
  virtual bool isSorted() const { return isWhole(); }

  const FriendList list_;
  std::vector<ptc::userinfo> users_;

 private:
  void sortAnew();
  /// The focus goes along with its player, or Enter would choose another. `before`: who was in the list.
  void showAnew(const std::vector<int>& before);
  /// From the first page. What is there stays until as much has come, so that the user keeps their place.
  void load();
  void getFriendList(int page);
  void takePage(int page, const std::vector<ptc::userinfo>& arrived);

  const GridShape shape_;
  const OnPick onPick_;
  PagedGrid* grid_ = nullptr;
  Button* addFriend_ = nullptr;
  std::vector<ptc::userinfo> anew_;  // what has come of a list that is read anew
  int loads_ = 0;                    // a page of an earlier one is dropped
};
