/*
 * Builds a menu of actions on one player and turns the chosen entry into an event, a question or
 * another dialog. Entries are known by their text keys: MoreItem::chosen looks the key up in two
 * tables and then compares it with those that need code of their own. Changes of relation are not
 * carried out here but emitted with the account.
 */
#include "social/profile/MoreDialog.h"

#include "core/ChatLists.h"
#include "core/Global.h"
#include "core/events/Social.h"
#include "core/text/NorvaLanguage.h"
#include "social/MenuRow.h"
#include "social/Players.h"
#include "social/Relations.h"
#include "social/profile/FollowDialog.h"
#include "social/reports/ReportUserDialog.h"
#include "ui/Build.h"
#include "ui/Keys.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/FocusManager.h"

namespace {

// An entry that is confirmed before it acts. The three strings are text keys; the action is
// emitted if the user picks the answer.
struct Question {
  const char *entry, *text, *answer;
  RelationChangeAction action;
};
constexpr Question questions[] = {
    {"userprofile_cancel_follow", "userprofile_cancel_follow_tip", "userprofile_no_more_follow",
     RelationChangeAction::unfollow},
    {"userprofile_remove_fun", "userprofile_remove_fun_tip", "userprofile_remove", RelationChangeAction::removeFan},
    {"userprofile_put_blacklist", "userprofile_put_blacklist_tip", "userprofile_pull_blacklist",
     RelationChangeAction::block},
};

// Entries whose events carry no data, so that the key alone settles what to emit.
constexpr std::pair<const char*, EventOf<>> plainEntries[] = {
    {"userprofile_send_msg", events::USER_PROFILE_CHAT},
    {"chat_send_common", events::OPEN_SEND_COMMON_SENTENCE},
    {"chat_close_current_conversition", events::USER_PROFILE_CLOSE},
    {"chat_room_master_invite_item_str", events::INVITE_FRIEND_TO_ROOM_GAME_ACTION},
};

/// The evidence for a report: the latest first.
std::string recentMessages(int account) {
  const auto& messages = ChatLists::messagesOf(account);
  std::string json;
  // Walks back from the end of the list and stops after 50: of 60 messages it takes indexes 59
  // down to 10. No messages give "[]".
  for (size_t i = 0; i < std::min<size_t>(messages.size(), 50); ++i)
    json += (i ? "," : "") + messages[messages.size() - 1 - i].to_json();
  return "[" + json + "]";
}

class MoreItem : public MenuRow {
 public:
  MoreItem(Node* owner, const std::string& entry, int account, std::string name)
      : MenuRow(tr(entry), {1016, 102}), owner_(owner), entry_(entry), account_(account), name_(std::move(name)) {}
  bool init() override {
    clickOnKey(this, keys::right);
    return MenuRow::init();
  }

 private:
  void chosen() const override;

  Node* const owner_;
  const std::string entry_;
  const int account_;
  const std::string name_;
};

void MoreItem::chosen() const {
  // Gives back a function instead of emitting at once, so that a question can hold it until it is
  // answered. The account is copied in, so the function does not depend on this row.
  const auto change = [account = account_](RelationChangeAction action) {
    return [=] { emit(events::USER_PROFILE_CHANGE_RELATION, RelationChange{action, account}); };
  };
  for (const Question& question : questions)
    if (entry_ == question.entry)
      askUser(aboveAll(owner_), tr(question.text),
              {{tr("common_cancel")}, {tr(question.answer), change(question.action)}});
  // There is no early return after a match: the keys compared in this method all differ, so one
  // entry sets off one action. An unknown key does nothing.
  for (const auto& [key, event] : plainEntries)
    if (entry_ == key) emit(event);

  if (entry_ == "userprofile_revise_remarks") emit(events::USER_PROFILE_REMARK_DIALOG, NamedAccount{name_, account_});
  // The closing parentheses call the function straight away: unblocking is not confirmed first.
  if (entry_ == "userprofile_remove_from_blacklist") change(RelationChangeAction::unblock)();
  if (entry_ == "chat_follow_ta") FollowDialog::create(account_, true)->ownedBy(owner_)->show();
  if (entry_ == "userprofile_report_message") ReportUserDialog::create(account_, recentMessages(account_))->show();
  if (entry_ == "chat_see_profile") {
    // Playing and watching both count as being in a game, which selects a different event for
    // showing the profile.
    const bool inGame =
        Global::getGameState() == Global::GAME_PLAYING || Global::getObserveState() == Global::GAME_PLAYING;
    emit(inGame ? events::USER_PROFILE_INFO_IN_GAME : events::USER_PROFILE_PUSH_NEW);
  }
}

}  // namespace

bool MoreDialog::init() {
  if (!BigDialogMessage::init()) return false;
  ownedBy(owner_);
  dismissWhenBlocked(this, account_);
  setName("MoreDialog");
  setTitle(shownName(name_));
  ListView* list = add(getContainer(), ListView::create(), {574.5, 72, anchor::bottom, {1016, 577}});
  for (const std::string& entry : entries_) list->pushBackItem(make<MoreItem>(owner_, entry, account_, name_));
  // An empty menu has no first item to take the focus.
  if (!entries_.empty()) FocusManager::ChangeFocus(list->getItem(0));
  return true;
}
