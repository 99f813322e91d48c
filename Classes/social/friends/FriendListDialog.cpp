/*
 * Shows the user's lists in a dialog and takes the picked player where purpose_ says: to the
 * caller's function, to a gift after a trial purchase, or to an invitation after a question. init
 * sets room_ only if the purpose is a room, and from then on room_ tells invitations from gifts.
 * An invitation's message id waits in sent_ until the status of its sending arrives.
 */
#include "social/friends/FriendListDialog.h"

#include "Android/Toast.h"
#include "core/ChatLists.h"
#include "core/Global.h"
#include "core/Sale.h"
#include "core/entries/Pay.h"
#include "core/events/Social.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "social/Players.h"
#include "social/chat/ChatSender.h"
#include "social/chat/RoomInvitations.h"
#include "social/friends/FriendTabs.h"
#include "ui/Build.h"
#include "ui/ServerRequest.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/PressRules.h"

// The direct way reads offers.front(), which needs at least one offer. tryGift sees to that by
// returning early on an empty list.
FriendListDialog* FriendListDialog::createForGift(const ChargePoints& offers, bool direct) {
  const auto give = [=](const ptc::userinfo& receiver) {
    direct ? screens::GiftChargepoint(offers.front(), receiver) : screens::showGiftGameTime(offers, receiver);
  };
  return make<FriendListDialog>(Gift{offers, give});
}

// Only one of the lists goes through the trial, the second if the first is empty, but the gift
// screen gets both.
FriendListDialog* FriendListDialog::createForMembership(const ChargePoints& svip, const ChargePoints& vip) {
  const auto give = [=](const ptc::userinfo& receiver) { screens::showGiftVip(svip, vip, receiver); };
  return make<FriendListDialog>(Gift{svip.empty() ? vip : svip, give});
}

bool FriendListDialog::init() {
  if (!Dialog::init()) return false;
  if (const auto* room = std::get_if<ptc::ChatMessageEntity>(&purpose_)) room_ = add(this, OwnRoom::create(*room), {});
  Layout* panel = addFrame(this, {1483, 934});
  addTitleBar(panel, tr(room_ ? "game_menu_room_invite_chat" : "friend_list_gift_dialog_title"),
              {24, 831, anchor::bottomLeft, {1435, titleBarHeight}});
  initFriendLayout(panel);
  on(this, events::update_chat_send_msg_status, [this](const ChatMessageStatus& result) {
    // erase returns 0 for a message that isn't from this dialog, so other chats' messages show no
    // toast. A failed invitation is taken out too, without a word.
    if (sent_.erase(result.name) && result.state == 0) PopToast(tr("chat_message_invite_send_success_tips"));
  });
  return true;
}

void FriendListDialog::initFriendLayout(Node* panel) {
  const auto pick = [this](const ptc::userinfo& user) { GiftFriendToGame(user); };
  add(panel, FriendTabs::create(this, 730, pick), {741.5, 27, anchor::bottom})->takeFocus();
}

// A caller's function gets every pick, even the assistant account, which gifts and invitations
// pass over. With no function and no room the purpose can only be a Gift, so std::get doesn't
// throw.
void FriendListDialog::GiftFriendToGame(const ptc::userinfo& picked) {
  if (const auto* onPick = std::get_if<OnPick>(&purpose_)) return (*onPick)(picked, this);
  if (picked.get_id() == assistantAccount) return;
  room_ ? invite(picked) : tryGift(std::get<Gift>(purpose_), picked);
}

/// The service says first whether the player may get such a gift.
void FriendListDialog::tryGift(const Gift& gift, const ptc::userinfo& receiver) {
  if (gift.offers.empty()) return;
  // The first offer with both a gold price and an id is tried, or else the first of all. With
  // valid ids and prices of 0, 0 and 50 it is the third.
  const auto priced =
      std::ranges::find_if(gift.offers, [](const auto& offer) { return offer.get_gold() > 0 && offer.get_id() > 0; });
  ptc::purchase_chargepoint trial;
  trial.set_chargepointid(idToBuy(priced == gift.offers.end() ? gift.offers.front() : *priced));
  trial.set_money("gold");
  trial.set_buy_type("try");
  trial.set_to_account_id(receiver.get_id());
  trial.set_odditional_info(UrlEncode(Global::GetOdditionalInfo()));
  // The reply comes after this method has returned, and give runs after the dialog is dismissed,
  // so the function and the receiver are copied into the lambda.
  askServer(this, trial, [this, give = gift.give, receiver](const ptc::purchase_chargepoint::response&) {
    dismiss();
    give(receiver);
    noteUnaskedOffer();  // an answer has brought it
  });
}

void FriendListDialog::invite(const ptc::userinfo& guest) {
  room_->offer(guest, [this, guest](Dialog* question) {
    // The message goes out only once writing to the guest is allowed. Just the question closes
    // then; the list stays open for further guests.
    ifMayWriteTo(question, guest.get_id(), [=, this] {
      sent_.insert(messageIdOf(sendMessage(guest.get_id(), room_->invitation())));
      question->dismiss();
    });
  });
}
