#pragma once

#include <variant>

#include "protocol/WebProtocol1.h"
#include "ui/dialog/Dialog.h"

class OwnRoom;

/// Picks one of the user's friends, followed players or fans: for the caller, for a gift, or for an invitation.
class FriendListDialog : public Dialog {
 public:
  using OnPick = std::function<void(const ptc::userinfo& picked, Dialog* picker)>;
  using ChargePoints = std::vector<ptc::chargepoint_entity>;
  struct Gift {
    ChargePoints offers;
    std::function<void(const ptc::userinfo& receiver)> give;
  };
  /// A message stands for the room to invite to.
  using Purpose = std::variant<OnPick, Gift, ptc::ChatMessageEntity>;

  /// It stays open until the function dismisses it.
  static FriendListDialog* create(OnPick onPick) { return make<FriendListDialog>(std::move(onPick)); }
  /// `direct` gives the first offer without a choice.
  static FriendListDialog* createForGift(const ChargePoints& offers, bool direct);
  static FriendListDialog* createForMembership(const ChargePoints& svip, const ChargePoints& vip);
  static FriendListDialog* createForInvitation(const ptc::ChatMessageEntity& room) {
    return make<FriendListDialog>(room);
  }
  explicit FriendListDialog(Purpose purpose) : purpose_(std::move(purpose)) {}
  bool init() override;

 private:
  void initFriendLayout(Node* panel);
  void GiftFriendToGame(const ptc::userinfo& picked);
  void tryGift(const Gift& gift, const ptc::userinfo& receiver);
  void invite(const ptc::userinfo& guest);

  const Purpose purpose_;
  OwnRoom* room_ = nullptr;
  std::set<std::string> sent_;  // invitations on their way
};
