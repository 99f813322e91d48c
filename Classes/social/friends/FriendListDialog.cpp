#include "social/friends/FriendListDialog.h"

#include "Android/Toast.h"
#include "core/ChatLists.h"
#include "core/Global.h"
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

/// The service says first whether the player may get such a gift.
static FriendListDialog* pickReceiver(const ChargePoints& offers, std::function<void(const ptc::userinfo&)> give) {
  return FriendListDialog::create([=](const ptc::userinfo& receiver, Dialog* picker) {
    if (receiver.get_id() == assistantAccount || offers.empty()) return;
    const auto priced =
        std::ranges::find_if(offers, [](const auto& offer) { return offer.get_gold() > 0 && offer.get_id() > 0; });
    ptc::purchase_chargepoint trial;
    trial.set_chargepointid((priced == offers.end() ? offers.front() : *priced).get_chargepoint_id());
    trial.set_money("gold");
    trial.set_buy_type("try");
    trial.set_to_account_id(receiver.get_id());
    trial.set_odditional_info(UrlEncode(Global::GetOdditionalInfo()));
    askServer(picker, {Global::WEB_M_MONEY, Global::WEB_A_PURCHASE}, trial,
              [=](const ptc::purchase_chargepoint::response&) {
                picker->dismiss();
                give(receiver);
              });
  });
}

FriendListDialog* FriendListDialog::create(OnPick onPick) {
  return make<FriendListDialog>(tr("friend_list_gift_dialog_title"), std::move(onPick));
}

FriendListDialog* FriendListDialog::createForGift(const ChargePoints& offers, bool direct) {
  return pickReceiver(offers, [=](const ptc::userinfo& receiver) {
    if (!direct) return screens::showGiftGameTime(offers, receiver);
    ptc::chargepoint_entity gift = offers.front();
    if (gift.get_chargepoint_id() == -1) gift.set_chargepoint_id(gift.get_id());
    screens::GiftChargepoint(gift, receiver);
  });
}

FriendListDialog* FriendListDialog::createForMembership(const ChargePoints& svip, const ChargePoints& vip) {
  return pickReceiver(svip.empty() ? vip : svip,
                      [=](const ptc::userinfo& receiver) { screens::showGiftVip(svip, vip, receiver); });
}

FriendListDialog* FriendListDialog::createForInvitation(const ptc::ChatMessageEntity& room) {
  auto* dialog = make<FriendListDialog>(tr("game_menu_room_invite_chat"), nullptr);
  OwnRoom* own = add(dialog, OwnRoom::create(room), {});
  const auto sent = std::make_shared<std::set<std::string>>();
  dialog->onPick_ = [own, sent](const ptc::userinfo& guest, Dialog*) {
    if (guest.get_id() == assistantAccount) return;
    own->offer(guest, [guest, sent](const ptc::ChatMessageEntity& invitation) {
      if (!mayWriteTo(guest.get_id())) return;
      ChatLists::SaveUserinfo(guest);
      sent->insert(messageIdOf(sendMessage(guest.get_id(), invitation)));
    });
  };
  on(dialog, events::update_chat_send_msg_status, [sent](const ChatMessageStatus& result) {
    if (sent->erase(result.name) && result.state == 0) PopToast(tr("chat_message_invite_send_success_tips"));
  });
  return dialog;
}

bool FriendListDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addFrame(this, {1483, 934});
  addTitleBar(panel, title_, {24, 831, anchor::bottomLeft, {1435, titleBarHeight}});
  const auto pick = [this](const ptc::userinfo& user) { onPick_(user, this); };
  add(panel, FriendTabs::create(this, 730, pick), {741.5, 27, anchor::bottom})->takeFocus();
  return true;
}
