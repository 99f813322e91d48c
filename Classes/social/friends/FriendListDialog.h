#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/dialog/Dialog.h"

/// Picks one of the user's friends, followed players or fans. It stays open until the function dismisses it.
class FriendListDialog : public Dialog {
 public:
  using OnPick = std::function<void(const ptc::userinfo& picked, Dialog* picker)>;
  using ChargePoints = std::vector<ptc::chargepoint_entity>;

  static FriendListDialog* create(OnPick onPick);
  /// `direct` gives the first offer without a choice.
  static FriendListDialog* createForGift(const ChargePoints& offers, bool direct);
  static FriendListDialog* createForMembership(const ChargePoints& svip, const ChargePoints& vip);
  static FriendListDialog* createForInvitation(const ptc::ChatMessageEntity& room);

  FriendListDialog(std::string title, OnPick onPick) : title_(std::move(title)), onPick_(std::move(onPick)) {}
  bool init() override;

 private:
  const std::string title_;
  OnPick onPick_;
};
