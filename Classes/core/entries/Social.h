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
inline Entry<void()> showChat("showChat", ScreenEntry::clicked);
inline Entry<void(const ptc::userinfo& partner)> showChatWith("showChatWith", ScreenEntry::clicked);
/// Over a game: partners can be invited to the room that the message describes.
inline Entry<void(const ptc::ChatMessageEntity& invitation)> showChatInRoom("showChatInRoom", ScreenEntry::clicked);
inline Entry<bool(const Dialog* dialog)> isChat("isChat");
/// Asks for a line of the room's chat, and keeps it among the user's phrases.
inline Entry<void(std::function<void(const std::string& line)> onLine)> askRoomChatLine("askRoomChatLine",
                                                                                        ScreenEntry::clicked);
inline Entry<void()> openSystemMessages("openSystemMessages", ScreenEntry::clicked);

// --- Friends

/// 0 recent chats, 1 friends, 2 followed, 3 fans, 4 search, 5 black list.
inline Entry<void(int tab)> openFriends("openFriends", ScreenEntry::clicked);
/// The picker stays open until the caller dismisses it.
inline Entry<void(std::function<void(const ptc::userinfo& picked, Dialog* picker)> onPick)> pickFriend(
    "pickFriend", ScreenEntry::clicked);
/// Picks the receiver of one of the offers; `direct` gives the first one without a choice.
inline Entry<void(const std::vector<ptc::chargepoint_entity>& offers, bool direct)> giveToFriend("giveToFriend",
                                                                                                 ScreenEntry::clicked);
inline Entry<void(const std::vector<ptc::chargepoint_entity>& svip, const std::vector<ptc::chargepoint_entity>& vip)>
    giveMembershipToFriend("giveMembershipToFriend", ScreenEntry::clicked);
inline Entry<void(const ptc::ChatMessageEntity& invitation)> inviteFriendsToRoom("inviteFriendsToRoom",
                                                                                 ScreenEntry::clicked);

// --- Profiles

inline Entry<void(int account)> openProfile("openProfile", ScreenEntry::clicked);
/// The user's own page in a skin of the shop, which can be bought there.
inline Entry<void(const ptc::skin& skin, const ptc::chargepoint_entity& offer)> tryProfileSkin("tryProfileSkin",
                                                                                               ScreenEntry::clicked);
/// Fetches the user's skins and lets them pick one. `onSave` gets its id: the one in use when none was picked, and
/// "default" for the built-in look. Nothing is reported to the service.
inline Entry<void(const std::string& saveTitle, std::function<void(const std::string& skin)> onSave)> pickProfileSkin(
    "pickProfileSkin", ScreenEntry::clicked);
/// The card with the relation's buttons, for where the profile page would take the user out of a game.
inline Entry<void(const ptc::userinfo& player)> showPlayerCard("showPlayerCard", ScreenEntry::clicked);
/// The card over a video. Null while there is none; the caller may listen for its end.
inline Entry<Dialog*(const ptc::userinfo& player)> showVideoPlayerCard("showVideoPlayerCard", ScreenEntry::clicked);
inline Entry<void()> showSetBackground("showSetBackground", ScreenEntry::clicked);
inline Entry<void()> showMessagePrivacy("showMessagePrivacy", ScreenEntry::clicked);
inline Entry<void()> showProfilePrivacy("showProfilePrivacy", ScreenEntry::clicked);

// --- Comments

inline Entry<void(const std::string& gameName, int game)> openGameComments("openGameComments", ScreenEntry::clicked);
/// Another player's comment, to like or to report.
inline Entry<void(const ptc::CommentEntity& comment, int game)> showComment("showComment", ScreenEntry::clicked);
/// The bullet comments of a video; further pages are appended to `rows`. The caller may listen for the dialog's end.
inline Entry<Dialog*(std::shared_ptr<std::vector<ptc::userinfo>> rows, int video, bool arenaVideo)> showDanmuList(
    "showDanmuList", ScreenEntry::clicked);

// --- Sharing and reports

inline Entry<void(Node* parent, const std::string& title, const std::string& text, const std::string& picture,
                  const std::string& link)>
    showShare("showShare");

struct Shared {
  std::string title, text, picture, link;
};
/// Under a heading of the caller's.
inline Entry<void(const std::string& heading, const Shared& content)> showShareTitled("showShareTitled",
                                                                                      ScreenEntry::clicked);
inline Entry<void(const std::string& inviteCode, const Shared& content)> showShareInvitation("showShareInvitation",
                                                                                             ScreenEntry::clicked);
/// The caller may listen for the dialog's end.
inline Entry<Dialog*(int video, const std::string& videoName, const std::string& gameName, const std::string& picture,
                     const std::string& link)>
    showShareVideo("showShareVideo", ScreenEntry::clicked);
/// `onAnswer` runs when the service has answered the complaint. The caller may listen for the dialog's end.
inline Entry<Dialog*(const std::vector<ptc::ReportEntity>& reasons, int video, std::function<void()> onAnswer)>
    showReportVideo("showReportVideo", ScreenEntry::clicked);

}  // namespace screens
