/*
 * Connects the social screens and dialogs to the rest of the client. Three functions fill the
 * entries in screens:: with lambdas that create them, so callers need not know the classes, and
 * registerSocial() runs these and adds the numbered actions. Dialogs that belong to a game's room
 * are tied to the running virtual scene. Two entries, for the profile skin and for privacy, ask
 * the server before they show anything.
 */
#include "social/Register.h"

#include "core/NumberedActions.h"
#include "core/entries/Social.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "protocol/WebProtocol8.h"
#include "social/chat/ChatMessageDialog.h"
#include "social/chat/ChatNewMessageLayer.h"
#include "social/chat/GameChatInputDialog.h"
#include "social/comments/CommentInfoDialog.h"
#include "social/comments/DanmuListDialog.h"
#include "social/friends/FriendListDialog.h"
#include "social/friends/MyFriendChatScene.h"
#include "social/messages/MessageListScene.h"
#include "social/profile/PlayerCards.h"
#include "social/profile/SetBackgroudDialog.h"
#include "social/profile/SetFriendPermissionDialog.h"
#include "social/profile/SkinDialog.h"
#include "social/profile/UserProfileScene.h"
#include "social/reports/ReportReasonDialog.h"
#include "social/share/ShareDialogs.h"
#include "ui/ServerRequest.h"
#include "ui/WhenShown.h"
#include "ui/player/SkinManagement.h"

namespace {

// Returns the dialog after showing it, so that a caller can go on to set a title, an owner or a
// callback in the same expression.
template <class D, class... Arguments>
D* show(Arguments&&... arguments) {
  D* dialog = make<D>(std::forward<Arguments>(arguments)...);
  dialog->show();
  return dialog;
}

/// Whatever concerns a game's room makes no sense once the game has ended.
template <class D>
D* endWithScreen(D* dialog) {
  dialog->ownedBy(Director::getInstance().getRunningVirtualScene());
  return dialog;
}

/// A message, banner or notification may ask for it while it shows. Of two, one would miss what arrives.
bool isChatOpen() {
  // Looks at the direct children of the running scene only; a chat dialog placed deeper wouldn't
  // be found.
  return std::ranges::any_of(Director::getInstance().getRunningScene()->getChildren(), [](const auto& child) {
    return dynamic_cast<ChatMessageDialog*>(child.get()) != nullptr;
  });
}

void registerChat() {
  screens::createChatNotice = ChatNewMessageLayer::create;
  screens::showChat = [] {
    // Without a partner or room there is nothing to switch to, so an open chat is simply left as
    // it is.
    if (!isChatOpen()) ChatMessageDialog::create()->show();
  };
  screens::showChatWith = [](const ptc::userinfo& partner) { ChatMessageDialog::create(nullptr, partner)->show(); };
  screens::showChatInRoom = [](const ptc::ChatMessageEntity& room) {
    ChatMessageDialog::create(nullptr, room)->show();
  };
  screens::isChatOpen = isChatOpen;
  screens::isChat = [](const Dialog* dialog) { return dynamic_cast<const ChatMessageDialog*>(dialog) != nullptr; };
  screens::askRoomChatLine = [](auto onLine) {
    // endWithScreen() hands back the dialog with its own type, which is what lets the callback be
    // set here.
    endWithScreen(show<GameChatInputDialog>())->setOnCompleteFunc(std::move(onLine));
  };

  // The tab is passed on to the scene as it comes, also from the numbered action below.
  screens::openFriends = [](int tab) { openScreen<MyFriendChatScene>(tab); };
  screens::pickFriend = [](auto onPick) { FriendListDialog::create(std::move(onPick))->show(); };
  screens::giveToFriend = [](const auto& offers, bool direct) {
    FriendListDialog::createForGift(offers, direct)->show();
  };
  screens::giveMembershipToFriend = [](const auto& svip, const auto& vip) {
    FriendListDialog::createForMembership(svip, vip)->show();
  };
  screens::inviteFriendsToRoom = [](const auto& room) {
    endWithScreen(FriendListDialog::createForInvitation(room))->show();
  };
}

// Asks for the user's skins and offers them with the current one. The lambdas capture by value
// because the title, the callback and the reply's id are needed after this call, and later the
// reply, are gone.
void pickProfileSkin(const std::string& saveTitle, std::function<void(const std::string&)> onSave) {
  SkinManagement::getInstance()->getUserSkin([=](const ptc::GetUserSkin::response& reply) {
    const std::string current = reply.get_content().get_now_skin_id();
    const auto save = [=](const ptc::skin& picked) {
      // Saving without a pick keeps the current skin. With "12" current and nothing picked, "12"
      // is saved; with "0" or nothing current, it is "default"; a picked "7" is saved as "7".
      const std::string id = picked.get_skin_id().empty() ? current : picked.get_skin_id();
      onSave(id.empty() || id == "0" ? "default" : id);
    };
    make<SkinDialog>(reply.get_content().get_skins(), current, saveTitle, save)
        ->ownedBy(Director::getInstance().getRunningVirtualScene())
        ->show();
  });
}

/// The dialog sends the whole choice, which another device may have changed.
void showPrivacy(SetFriendPermissionDialog::Subject subject) {
  // Taken before the request, so that the answer and the dialog belong to the screen where the
  // user asked, even if another has come up since.
  Node* screen = Director::getInstance().getRunningVirtualScene();
  askServer(screen, ptc::GetFriendPermisstion(), [=](const ptc::GetFriendPermisstion::response& reply) {
    // Both permissions are stored whichever subject was asked for, and before the dialog is
    // created, so that it can start from fresh values.
    UserProfile::setFriendMsgPermission(reply.get_content().get_new_message_remind());
    UserProfile::setFriendPagePermission(reply.get_content().get_personal_info_lookup());
    whenShown(screen, "privacy", [subject] { show<SetFriendPermissionDialog>(subject); });
  });
}

void registerProfiles() {
  screens::openProfile = [](int account) { openScreen<UserProfileScene>(account); };
  screens::tryProfileSkin = [](const ptc::skin& skin, const ptc::chargepoint_entity& offer) {
    // A trial opens the user's own profile, with the skin and the offer to buy it handed along.
    openScreen<UserProfileScene>(MyUser::getAccountID(), TestSkinShade::Trial{skin, offer});
  };
  screens::pickProfileSkin = pickProfileSkin;
  screens::showPlayerCard = [](const ptc::userinfo& player) { show<UserProfileInGameDialog>(player); };
  screens::showSetBackground = [] { show<SetBackgroudDialog>(); };
  screens::showMessagePrivacy = [] { showPrivacy(SetFriendPermissionDialog::Subject::messages); };
  screens::showProfilePrivacy = [] { showPrivacy(SetFriendPermissionDialog::Subject::profile); };
}

void registerCommentsAndSharing() {
  screens::showComment = [](const ptc::CommentEntity& comment, int game) { show<CommentInfoDialog>(comment, game); };
  screens::showDanmuList = [](DanmuListDialog::Rows rows, int video, const std::string& type) {
    // Made by hand and not with show(), because this one comes in by slideIn(). The caller gets
    // the dialog back to work with it further.
    auto* list = make<DanmuListDialog>(std::move(rows), video, type);
    list->slideIn();
    return list;
  };

  using Words = const std::string&;
  screens::showShare = [](Node* parent, Words title, Words text, Words picture, Words link) {
    // The four strings are copied into Shared in the order title, text, picture, link. The entries
    // below that take a Shared expect it filled the same way.
    show<ShareDialog>(parent, screens::Shared{title, text, picture, link});
  };
  screens::showShareTitled = [](Words heading, const screens::Shared& content) {
    // These two have no parent to pass on; the heading, or the code below, is set once the dialog
    // is shown.
    show<ShareDialog>(nullptr, content)->SetTitle(heading);
  };
  screens::showShareInvitation = [](Words code, const screens::Shared& content) {
    show<ShareDialog>(nullptr, content)->SetInviteCode(code);
  };
  screens::showShareVideo = [](int video, Words name, Words game, Words picture, Words link) {
    // The translated text is a format that takes the game's name. The result goes where Shared has
    // its title, and the video's name goes where it has its text.
    auto* dialog =
        show<ShareVideoDialog>(screens::Shared{sf(tr("gamevideo_share_content"), game), name, picture, link});
    dialog->setVideoId(video);
    return dialog;
  };
  screens::showReportVideo = [](const auto& reasons, int video, auto onAnswer) {
    // The dialog is returned so that the caller can hold on to it.
    return show<ReportVideoDialog>(reasons, video, onAnswer);
  };
}

}  // namespace

// The entries are filled before the actions are added, since the actions for profile and friends
// call through them.
void registerSocial() {
  registerChat();
  registerProfiles();
  registerCommentsAndSharing();

  using Parameters = SystemMessage::actionParams;
  clientActions().addScreen<MessageListScene>({26, "messages"});
  clientActions().add<Parameters>({50, "profile", {takes::number("account_id")}}, [](const Parameters& page) {
    // An account below 1, as when the parameter is 0, means the user's own profile; 345 opens that
    // player's.
    screens::openProfile(page.get_account_id() < 1 ? MyUser::getAccountID() : page.get_account_id());
  });
  clientActions().add<Parameters>({52, "friends", {takes::number("social_type")}},
                                  [](const Parameters& friends) { screens::openFriends(friends.get_social_type()); });
}
