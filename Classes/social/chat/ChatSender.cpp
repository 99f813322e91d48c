/*
 * Builds text, voice and invitation messages, checks whether the user may write, and sends. A
 * caller passes its action through ifMayWriteTo, which first settles a ban and then the relation
 * to the recipient; the action runs at once or after a fresh record has been read. sendMessage
 * itself checks nothing, so these checks have to come before it.
 */
#include "social/chat/ChatSender.h"

#include "Android/Im.h"
#include "Android/Toast.h"
#include "base/Clock.h"
#include "core/ChatLists.h"
#include "core/entries/Account.h"
#include "core/entries/Input.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "social/Relations.h"
#include "ui/ServerRequest.h"
#include "ui/WhileAlive.h"

bool isBannedFromChat() {
  return MyUser::getChatDisEnable() == 1;
}

static void banDialog() {
  screens::showBan(screens::Ban::chat, MyUser::getBanReason());
}

void ifNotBanned(Node* owner, std::function<void()> goOn) {
  if (!isBannedFromChat()) return goOn();
  constexpr float patience = 12;  // seconds; a login that ends meanwhile tells nobody
  const auto finish = serverRequest::wait(owner, Director::getInstance().getRunningScene(), patience);
  // The same limit as for the wait. A reply after 13 seconds can still bring up the ban, but no
  // longer runs the action.
  const double latest = Clock::seconds() + patience;
  screens::readOwnRecord(whileAlive(owner, [finish, latest, goOn = std::move(goOn)](bool) {
    finish();
    if (isBannedFromChat()) return banDialog();
    if (Clock::seconds() < latest) goOn();  // else the user may have pressed again
  }));
}

void ifMayWriteTo(Node* owner, int account, std::function<void()> write) {
  if (screens::refusesPress()) return;
  // The relation is read inside the callback, so after a wait the current one counts.
  ifNotBanned(owner, [account, write = std::move(write)] {
    if (relationOf(account) == Relation::blocked) return PopToast(tr("chat_msg_cannot_send"));
    if (account > 0) write();
  });
}

ptc::ChatMessageEntity textMessage(const std::string& text) {
  ptc::ChatMessageEntity message;
  message.set_type("Text");
  message.set_text(text);
  return message;
}

ptc::ChatMessageEntity voiceMessage(const std::string& transcript, const std::string& fileId, int seconds) {
  ptc::ChatMessageEntity message = textMessage(transcript);
  message.set_type("Voice");
  message.set_uuid(fileId);
  message.set_duration(seconds);
  return message;
}

ptc::ChatMessageEntity invitationMessage(ptc::ChatMessageEntity room) {
  const std::string game = room.get_short_game_name(), name = room.get_room_name(), password = room.get_roompwd();
  room.set_text(password.empty() ? sf(tr("chat_message_invite_msg_2_lab"), game, name)
                                 : sf(tr("chat_message_invite_msg_1_lab"), game, name, password));
  room.set_type("Text");
  // The room's other fields stay in the message, so it carries the room along with the sentence.
  room.set_isInvite(1);
  return room;
}

ptc::ChatMessageEntity sendMessage(int account, ptc::ChatMessageEntity message) {
  message.set_from(MyUser::getAccountID());
  message.set_to(account);
  // Taken before the store's version replaces the message: what goes out is the caller's message
  // plus sender and recipient. The id comes from the store's version and travels beside the JSON.
  const std::string json = message.to_json();

  message = ChatLists::addSent(message);
  const std::string id = messageIdOf(message);
  LOG(INFO) << "Message " << id << " to " << account << ": " << message.get_text().size() << " bytes";
  ImSendMessageToUser(std::to_string(account), json, id);
  return message;
}
