/*
 * Changes, reads and offers the relation between the user and another player. A change goes
 * through uploadRelationAction() to the server, and takeChange() then stores the new relation in
 * ChatLists, brings the messaging service's black list into line and emits an event. Whenever the
 * outcome is in doubt, readAnew() asks the server what holds now. The names from readingOf() and
 * slotOf() mark requests under way, so sending and asking must use the same ones.
 */
#include "social/Relations.h"

#include "Android/Im.h"
#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/ChatLists.h"
#include "core/entries/Input.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/SignOut.h"
#include "protocol/WebProtocol6.h"
#include "social/chat/ChatSender.h"
#include "social/profile/RemarkDialog.h"
#include "ui/ServerRequest.h"
#include "ui/dialog/Dialog.h"

namespace {

// What follows a change that the server has accepted. The toast is a key for tr(), not the text
// itself.
struct Outcome {
  RelationChangeAction action;
  const char* toast;
  int report;  // 0: none
};
// Each action that can be sent needs a row, because takeChange() uses what it finds without
// checking for the end.
constexpr Outcome outcomes[] = {
    {RelationChangeAction::follow, "userprofile_follow_success", 163},
    {RelationChangeAction::unfollow, "userprofile_cancel_follow_success", 164},
    {RelationChangeAction::removeFan, "userprofile_remove_fan_success", 165},
    {RelationChangeAction::block, "userprofile_add_blacklist_success", 166},
    {RelationChangeAction::unblock, "userprofile_remove_from_blacklist", 0},
};

/// The messaging service has a black list of its own.
void setBlocked(int account, bool blocked) {
  if (!blocked) return ImRemoveByBlackList(std::to_string(account));
  ImAddToBlackList(std::to_string(account));
  // Only blocking removes the conversation; unblocking doesn't bring it back.
  ChatLists::removeConversation(account);
}

std::string readingOf(int account) {
  return "relation to " + std::to_string(account);
}

/// Another device may have changed it, or this one without hearing the answer: the line is often still down then.
void readAnew(int account) {
  tryUntilDone(readingOf(account), [account](const std::function<void(bool)>& answered) {
    ptc::GetUserRelation request;
    request.set_account_id(std::to_string(account));
    const auto take = [=](int, const std::string&, const ptc::GetUserRelation::response* reply) {
      // No reply at all counts as unanswered, and the reading is tried again. A reply with an
      // error code ends the attempts and changes nothing.
      answered(reply != nullptr);
      if (!reply || reply->get_ret() != 0) return;
      // Wrapped as the kind of message that takeRelationChange() accepts.
      ptc::NLSType11 change;
      change.set_friend_account_id(account);
      change.set_new_relation(reply->get_content().get_rel());
      ChatLists::takeRelationChange(change);
      // Read back from ChatLists after it took the change, so that the black list follows what is
      // stored there.
      setBlocked(account, relationOf(account) == Relation::blocked);
      emit(events::update_friend_online_status, nullptr);
    };
    ptc::send(loginRequests(), request, take, readingOf(account));
  });
}

void takeChange(RelationChange change, RelationPlace place, const ptc::ReportRelationChange::response& reply) {
  // The request may succeed and the change still be refused. What is stored here may then be
  // wrong, so it is read again.
  if (const int refusal = reply.get_content().get_res(); refusal != 0) {
    toastFailure({0, refusal, reply.get_content().get_msg()});
    return readAnew(change.account);
  }

  const Outcome& outcome = *std::ranges::find(outcomes, change.action, &Outcome::action);
  if (outcome.report && (place == RelationPlace::chat || place == RelationPlace::card)) NorvaAnalytics(outcome.report);
  // Unblocking has no report, so in the chat it passes without a toast, while from a card it shows
  // one. Following shows its toast in both and is reported as 163.
  if (outcome.report || place != RelationPlace::chat) PopToast(tr(outcome.toast));

  // Before the event, so that those who hear it already find the new relation.
  ChatLists::setRelation(change.account, reply.get_content().get_rel());
  if (change.action == RelationChangeAction::unblock || change.action == RelationChangeAction::block)
    setBlocked(change.account, change.action == RelationChangeAction::block);
  // Or an answer that is on its way would bring back what was before.
  if (loginRequests().isTaken(readingOf(change.account))) readAnew(change.account);
  emit(events::CHAT_RELATION_UPDATE_SUCCESS, change);
}

ptc::ReportRelationChange requestFor(RelationChange change) {
  ptc::ReportRelationChange request;
  request.set_account_id(std::to_string(change.account));
  request.set_action(std::to_string(static_cast<int>(change.action)));
  return request;
}

// The filled request's URL serves as the name, so the same change always gives the same slot.
std::string slotOf(RelationChange change) {
  return ptc::filled(requestFor(change)).getURL();
}

}  // namespace

Relation relationOf(int account) {
  return static_cast<Relation>(ChatLists::statusOf(account).relation);
}

void dismissWhenBlocked(Dialog* dialog, int account) {
  // A dialog opened on a player who is already blocked stays open; only a block that comes later
  // closes it.
  if (relationOf(account) == Relation::blocked) return;
  on(dialog, events::update_friend_online_status, [=] {
    if (relationOf(account) == Relation::blocked) dialog->dismiss();
  });
}

std::vector<std::string> moreEntriesOf(Relation relation, RelationPlace place) {
  using enum Relation;
  // A value outside the known relations gets no menu at all.
  if (relation < none || relation > friends) return {};
  const bool inChat = place == RelationPlace::chat, isBlocked = relation == blocked;
  // Friends count as both followed and fan, so they get the entries for ending either.
  const bool isFollowed = relation == followed || relation == friends, isFan = relation == fan || relation == friends;
  const bool canFollow = !isFollowed && !isBlocked;
  const bool inSession = place == RelationPlace::session || place == RelationPlace::mastersSession;
  const bool lacksButtons = inChat || place == RelationPlace::mastersSession;
  // Moves the remark further down the menu. A blocked player in the chat gets: close conversation,
  // remove from blacklist, remark, report.
  const bool remarkLater = (inChat && relation == none) || (lacksButtons && isBlocked);
  const bool noRemark = place == RelationPlace::card && relation == none;

  // The order here is the order in the menu. The remark stands twice, but its two conditions
  // exclude each other, so it is offered at most once.
  const std::pair<const char*, bool> entries[] = {
      {"chat_follow_ta", lacksButtons && canFollow},
      {"userprofile_send_msg", inSession ? !isBlocked : !inChat && canFollow},
      {"chat_send_common", inChat && !isBlocked},
      {"chat_see_profile", inChat && !isBlocked},
      {"userprofile_revise_remarks", !remarkLater && !noRemark},
      {"chat_close_current_conversition", inChat},
      {"userprofile_remove_from_blacklist", lacksButtons && isBlocked},
      {"userprofile_revise_remarks", remarkLater},
      {"userprofile_cancel_follow", isFollowed},
      {"userprofile_remove_fun", isFan},
      {"userprofile_put_blacklist", !isBlocked},
      {"userprofile_report_message", true},
  };
  std::vector<std::string> keys;
  for (const auto& [key, offered] : entries)
    if (offered) keys.emplace_back(key);
  return keys;
}

bool isUnderWay(RelationChange change) {
  return loginRequests().isTaken(slotOf(change));
}

void uploadRelationAction(Node* owner, RelationChange change, RelationPlace place) {
  if (screens::refusesPress()) return;
  using Reply = ptc::ReportRelationChange::response;
  const ptc::ReportRelationChange request = requestFor(change);
  // In the chat the request belongs to the owner. Elsewhere it goes to loginRequests() without the
  // owner, so its answer is taken even if the screen has closed.
  if (place == RelationPlace::chat)
    return askServer(
        owner, request, [=](const Reply& reply) { takeChange(change, place, reply); },
        [=] { readAnew(change.account); });

  if (isUnderWay(change)) return;  // pressed again
  // Counts changes to all players together. If a block is sent as 1 and an unfollow as 2, the
  // answer to 1 finds latest at 2 and has its relation read again, while the answer to 2 stands.
  static int latest = 0;
  const auto take = [=, number = ++latest](int code, const std::string&, const Reply* reply) {
    const bool succeeded = reply && reply->get_ret() == 0;
    succeeded ? takeChange(change, place, *reply) : toastFailure(serverRequest::endOf(code, reply));
    if (!succeeded || number != latest) readAnew(change.account);  // the answers to two changes may cross
  };
  ptc::send(loginRequests(), request, take, slotOf(change));
}

void askForRelation(Node* owner, int account, std::function<void(Relation)> onAnswer, HttpFailureBehavior behavior,
                    std::function<void()> onFailure) {
  ptc::GetUserRelation request;
  request.set_account_id(std::to_string(account));
  askServer(
      owner, request,
      [account, onAnswer = std::move(onAnswer)](const ptc::GetUserRelation::response& reply) {
        // Stored first and then read back, so the callback gets the same relation that everyone
        // else sees.
        ChatLists::setRelation(account, reply.get_content().get_rel());
        onAnswer(relationOf(account));
      },
      behavior,
      [onFailure] {
        // The callback is optional and may be empty.
        if (onFailure) onFailure();
      });
}

void hearRelationEvents(Node* node, int account, RelationPlace place) {
  // The change and the remark bring their own account along; the one given to this function serves
  // only for messages.
  on(node, events::USER_PROFILE_CHANGE_RELATION, [=](const RelationChange& change, Event& event) {
    event.stop();
    uploadRelationAction(node, change, place);
  });
  on(node, events::USER_PROFILE_REMARK_DIALOG, [](const NamedAccount& player, Event& event) {
    event.stop();
    RemarkDialog::create(player.name, player.account)->show();
  });
  if (place == RelationPlace::chat) return;  // it shows what it sends
  on(node, events::USER_PROFILE_SEND_MSG, [node, account](const std::string& text, Event& event) {
    event.stop();
    // The text is captured by value, since the permission may come after the event is over.
    ifMayWriteTo(node, account, [=] { sendMessage(account, textMessage(text)); });
  });
}
