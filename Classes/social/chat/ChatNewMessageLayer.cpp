/*
 * Turns arriving messages into notices that slide in over the running screen. A batch goes from
 * the chat store into pending_ and waits there until its senders' records and relations are
 * settled. PushQueue then filters it by the user's wishes into queue_, from which update shows one
 * notice per frame. Events about records and relations call PushQueue again; a chat that opens or
 * closes, notices switched off or a lost account empty both lists and remove what shows.
 */
#include "social/chat/ChatNewMessageLayer.h"

#include "core/ChatLists.h"
#include "core/entries/Social.h"
#include "core/events/Core.h"
#include "core/events/Social.h"
#include "core/events/Ui.h"
#include "core/screen/ChatIntake.h"
#include "core/text/IdLists.h"
#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "net/http/ServiceTime.h"
#include "social/Players.h"
#include "social/Relations.h"
#include "social/chat/RightBottomMessageTips.h"
#include "social/profile/SetFriendPermissionDialog.h"
#include "ui/Build.h"

namespace {

constexpr size_t mostWaiting = 20;  // of a flood only the latest would be seen
constexpr int64_t inaccuracy = 60;  // in seconds: so far ahead the device's clock counts as right

// The enum gives the stored mode its meaning by position: with 1, notices stop only while a game
// screen runs; with 2 they stop everywhere.
bool wantsNotices() {
  enum { everywhere, notInGames, never };
  const int mode = UserProfile::getDefaultReceiveMsgType();
  return mode != never && !(mode == notInGames && runningScreenKind() == ScreenKind::game);
}

/// Until the service has said whom the user wants to hear of, all may but those on the black list.
bool mayAnnounce(int sender) {
  const Relation relation = relationOf(sender);
  if (!UserProfile::hasFriendMsgPermission()) return relation != Relation::blocked;
  return permittedRelations(UserProfile::getFriendMsgPermission()).contains(static_cast<int>(relation));
}

}  // namespace

std::string previewOf(const ptc::ChatMessageEntity& message) {
  const std::string text = firstUnits(message.get_text(), 200);
  // For other types the text is the transcript, which may be empty; a general sentence then takes
  // its place.
  if (message.get_type() != "Text") {
    if (text.empty()) return tr("homepage_you_receive_a_voice_message");
    return tr("homepage_you_receive_a_voice_message_title") + text +
           tr("homepage_you_receive_a_voice_message_title_end");
  }
  // An action's title takes precedence over the text.
  std::string preview = message.get_action_title().empty() ? text : firstUnits(message.get_action_title(), 200);
  if (message.get_isInvite() != 1) return preview;
  const std::string flag = tr("chat_message_invite_tmp_flag");
  for (size_t at; (at = preview.find(flag)) != std::string::npos;) preview.erase(at, flag.size());
  return preview;
}

bool ChatNewMessageLayer::init() {
  if (!Layout::init()) return false;
  setContentSize(Director::designSize);
  setName("CHATNEWMESSAGELAYER");

  on(this, events::update_chat_message_list, [this](int isNew) {
    if (isNew == 1) takeBatch();
  });
  on(this, events::update_chat_avatar_action, [this] {
    for (QueueItem& item : pending_) item.hasRecord = true;
    PushQueue();
  });
  on(this, events::update_friend_online_status, [this] { PushQueue(); });
  // Makes one handler for each direction. The floor of 0 matters when an exit comes without a
  // counted enter: at -1, the next chat to open would bring the count to 0 only, and notices would
  // appear over it.
  const auto countChats = [this](int step) {
    return [this, step](Dialog* dialog) {
      if (!screens::isChat(dialog)) return;
      openChats_ = std::max(0, openChats_ + step);
      forgetAll();
    };
  };
  on(this, events::DIALOG_ENTER_EVENT, countChats(1));
  on(this, events::DIALOG_EXIT_EVENT, countChats(-1));
  on(this, events::UserProfile_EventCuscomName, [this](std::string_view key) {
    if (key == UserProfile::CustomDefaultReceiveMsgType && !wantsNotices()) forgetAll();
  });
  on(this, events::MyUser_EventCuscomName, [this] {
    if (MyUser::getAccountID() < 0) forgetAll();
  });
  scheduleUpdate();
  return true;
}

void ChatNewMessageLayer::onEnter() {
  Layout::onEnter();
  // Zero means that no start time is set yet. Entering again keeps the earlier one.
  if (ChatLists::s_StartTime == 0) ChatLists::announceFrom(serviceTime());
}

void ChatNewMessageLayer::forgetAll() {
  pending_.clear();
  queue_.clear();
  removeAllChildren();
}

void ChatNewMessageLayer::takeBatch() {
  if (openChats_ > 0 || !wantsNotices()) return;
  if (!UserProfile::hasFriendMsgPermission()) GetFriendPermission();
  std::set<int> strangers, unknown;
  ChatLists::announceFrom(std::min(ChatLists::s_StartTime, serviceTime()));  // the calendar was set back
  for (const ptc::ChatMessageEntity& message : ChatLists::TempChatMessageList) {
    const int sender = message.get_from();
    // With a start time of 1000, a message stamped 940 still passes and one stamped 939 is skipped
    // as old.
    if (message.get_isSelf() == 1 || message.get_timestamp() < ChatLists::s_StartTime - inaccuracy) continue;
    const bool hasRecord = !ChatLists::getUserinfoById(sender).get_avatar().empty();
    if (!hasRecord) unknown.insert(sender);
    if (!ChatLists::isRelationKnown(sender)) strangers.insert(sender);
    // The oldest makes room first, so pending_ doesn't outgrow the limit.
    if (pending_.size() == mostWaiting) pending_.erase(pending_.begin());
    pending_.push_back({sender, previewOf(message), hasRecord});
  }
  askForRecords({unknown.begin(), unknown.end()});
  getUserOnlineStatus(listOf({strangers.begin(), strangers.end()}));
  PushQueue();
}

// Empties pending_ before the loop, because the loop itself puts back what must still wait, in the
// same order. Messages whose sender is known but not wanted are dropped here for good.
void ChatNewMessageLayer::PushQueue() {
  for (const QueueItem& item : std::exchange(pending_, {})) {
    if (!item.hasRecord || !ChatLists::isRelationKnown(item.sender))
      pending_.push_back(item);
    else if (mayAnnounce(item.sender))
      queue_.push_back(item);
  }
  while (queue_.size() > mostWaiting) queue_.pop_front();
}

void ChatNewMessageLayer::update(float) {
  if (queue_.empty()) return;
  const QueueItem item = std::move(queue_.front());
  queue_.pop_front();
  ptc::userinfo sender;
  sender.set_id(item.sender);

  const bool inGame = runningScreenKind() == ScreenKind::game;
  auto* tips = RightBottomMessageTips::create(bestRecordOf(sender), item.preview, inGame);
  const float height = tips->getContentSize().height;
  // Both places lie just outside the screen. With a height of 100, the notice in a game starts
  // with its top at 1180 and slides down to 1080; the other starts with its bottom at -100 and
  // slides up to 0.
  add(this, tips, inGame ? Place{960, 1080 + height, anchor::top} : Place{1920, -height, anchor::bottomRight});
  Action* slide = action::moveBy(0.5f, {0, inGame ? -height : height});
  // Runs when the new notice has arrived, so the older ones stay visible until it covers them. The
  // loop stops at the new notice and leaves later ones alone.
  const auto hideOlder = [this, tips] {
    for (const auto& older : getChildren()) {
      if (older.get() == tips) break;
      older->setVisible(false);
    }
  };
  tips->runAction(inGame ? slide : action::sequence({slide, action::call(hideOlder)}));
}
