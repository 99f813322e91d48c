#pragma once

// What others ask of friends, chat, profiles, comments, sharing and reports. Dialogs open over the running screen.

#include "core/Screens.h"

class Dialog;

namespace ptc {
class ChatMessageEntity;
class CommentEntity;
class ReportEntity;
class chargepoint_entity;
class skin;
class userinfo;
}  // namespace ptc

namespace screens {

// --- Chat

/// Tells above every screen of new messages.
inline Entry<Node*()> createChatNotice("createChatNotice");
inline Entry<void()> showChat("showChat");
inline Entry<void(const ptc::userinfo& partner)> showChatWith("showChatWith");
/// Over a game: partners can be invited to the room that the message describes.
inline Entry<void(const ptc::ChatMessageEntity& invitation)> showChatInRoom("showChatInRoom");
inline Entry<bool(const Dialog* dialog)> isChat("isChat");
inline Entry<bool()> isChatOpen("isChatOpen");
/// Asks for a line of the room's chat, and keeps it among the user's phrases.
inline Entry<void(std::function<bool(const std::string& line)> onLine)> askRoomChatLine("askRoomChatLine");

// --- Friends

/// 0 recent chats, 1 friends, 2 followed, 3 fans, 4 search, 5 black list.
inline Entry<void(int tab)> openFriends("openFriends");
/// The picker stays open until the caller dismisses it.
inline Entry<void(std::function<void(const ptc::userinfo& picked, Dialog* picker)> onPick)> pickFriend("pickFriend");
/// Picks the receiver of one of the offers; `direct` gives the first one without a choice.
inline Entry<void(const std::vector<ptc::chargepoint_entity>& offers, bool direct)> giveToFriend("giveToFriend");
inline Entry<void(const std::vector<ptc::chargepoint_entity>& svip, const std::vector<ptc::chargepoint_entity>& vip)>
    giveMembershipToFriend("giveMembershipToFriend");
inline Entry<void(const ptc::ChatMessageEntity& invitation)> inviteFriendsToRoom("inviteFriendsToRoom");

// --- Profiles

inline Entry<void(int account)> openProfile("openProfile");
/// The user's own page in a skin of the shop, which can be bought there.
inline Entry<void(const ptc::skin& skin, const ptc::chargepoint_entity& offer)> tryProfileSkin("tryProfileSkin");
/// Fetches the user's skins and lets them pick one. `onSave` gets its id: the one in use when none was picked, and
/// "default" for the built-in look. Nothing is reported to the service.
inline Entry<void(const std::string& saveTitle, std::function<void(const std::string& skin)> onSave)> pickProfileSkin(
    "pickProfileSkin");
/// The card with the relation's buttons, for where the profile page would take the user out of a game.
inline Entry<void(const ptc::userinfo& player)> showPlayerCard("showPlayerCard");
inline Entry<void()> showSetBackground("showSetBackground");
inline Entry<void()> showMessagePrivacy("showMessagePrivacy");
inline Entry<void()> showProfilePrivacy("showProfilePrivacy");

// --- Comments

/// Another player's comment, to like or to report.
inline Entry<void(const ptc::CommentEntity& comment, int game)> showComment("showComment");
/// The bullet comments of a video of the service's `type`; further pages are appended to `rows`. The caller may listen
/// for the dialog's end.
inline Entry<Dialog*(std::shared_ptr<std::vector<ptc::userinfo>> rows, int video, const std::string& type)>
    showDanmuList("showDanmuList");

// --- Sharing and reports

inline Entry<void(Node* parent, const std::string& title, const std::string& text, const std::string& picture,
                  const std::string& link)>
    showShare("showShare");

struct Shared {
  std::string title, text, picture, link;
};
/// Under a heading of the caller's.
inline Entry<void(const std::string& heading, const Shared& content)> showShareTitled("showShareTitled");
inline Entry<void(const std::string& inviteCode, const Shared& content)> showShareInvitation("showShareInvitation");
/// The caller may listen for the dialog's end.
inline Entry<Dialog*(int video, const std::string& videoName, const std::string& gameName, const std::string& picture,
                     const std::string& link)>
    showShareVideo("showShareVideo");
/// `onAnswer` runs when the service has answered the complaint. The caller may listen for the dialog's end.
inline Entry<Dialog*(const std::vector<ptc::ReportEntity>& reasons, int video, std::function<void()> onAnswer)>
    showReportVideo("showReportVideo");

}  // namespace screens
