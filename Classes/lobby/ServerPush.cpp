/*
 * Sorts what the service pushes to this account by its subtype and acts on it. Each handler that
 * needs the JSON parses it itself and drops what can't be read; the other subtypes are bare
 * signals that lead to an event or a report. Notices go from showNotice into one queue for the
 * whole process, which shows a single dialog at a time and takes the next when that one ends. What
 * a game on the screen may be disturbed by is asked when a notice comes, when its turn comes, and
 * when a screen opens beneath it.
 */
#include "lobby/ServerPush.h"

#include <algorithm>
#include <deque>

#include "Android/Apps.h"
#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/ChatLists.h"
#include "core/entries/Lobby.h"
#include "core/events/Catalog.h"
#include "core/events/Core.h"
#include "core/events/Social.h"
#include "core/events/Video.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "core/user/SignOut.h"
#include "core/user/UserProfile.h"
#include "lobby/speed/RegionSpeed.h"
#include "protocol/WebProtocol6.h"
#include "ui/Spending.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/PressRules.h"

/// How a notice shows; the last two while no game runs.
enum NoticeDisplay { SHOW_TOAST, SHOW_DIALOG, SHOW_DIALOG_OR_TOAST, SHOW_DIALOG_OR_NOTHING };

// Level, fluxer level and balance are read before the update, because afterwards the old values to
// compare with are gone.
static void takeUser(const std::string& json) {
  ptc::userinfo user;
  if (!user.from_json(json)) return;
  const int level = MyUser::getLevel();
  const int fluxerLevel = MyUser::getFluxerLevel();
  const auto balance = knownBalance();
  MyUser::BeginSet();
  MyUser::update(user);
  if (MyUser::getFluxerLevel() != fluxerLevel)
    forgetSpeeds();  // the premium streaming mode asks other speeds of a region
  // The stored token is emptied before the new login is asked for, so the forbidden one isn't kept
  // in the profile.
  if (user.get_forbidden_login() == 1) {
    UserProfile::setLoginToken("");
    ptc::RequestRelogin(tr("disenable_login_tips"));
  }
  MyUser::EndSet();
  spending::noticeOthers(balance);
  if (MyUser::getLevel() == level) return emit(events::UPDATE_USERINFO_ACTION);
  // The flag is set before the event goes out, so a listener that runs at once already finds it.
  homeTabsOutdated = true;
  emit(events::HOMEPAGESCENE_UPDATE_INDEX_CONTENT);
}

/// Over a game only the most important ones are dialogs. True when this one isn't, and is dealt with.
static bool leavesGameAlone(const ptc::NLSType3& notice) {
  // Over a game, type 2 becomes a toast and type 3 is dropped, both with true; type 1 gives false
  // and stays a dialog.
  if (runningScreenKind() != ScreenKind::game || notice.get_display_type() == SHOW_DIALOG) return false;
  if (notice.get_display_type() == SHOW_DIALOG_OR_TOAST) PopToast(notice.get_toast());
  return true;
}

/// Notices take turns, and equal ones come once: nobody who was away closes fifty. Those that wait end with the login.
class Notices {
 public:
  void add(const ptc::NLSType3& notice) {
    // Only the text is compared, so two notices that differ just in their button count as equal.
    // The shown one counts only while its dialog lives, as shown_ keeps its value after that.
    const auto isSame = [&](const ptc::NLSType3& other) { return other.get_toast() == notice.get_toast(); };
    if ((isBusy() && isSame(shown_)) || std::ranges::any_of(waiting_, isSame)) return;
    waiting_.push_back(notice);
    // The name keeps this to one entry for each login, however many notices come.
    if (!loginRequests().isTaken("notices")) loginRequests().atEnd([this] { waiting_.clear(); }, "notices");
    showNext();
  }

 private:
  // The flag is null before the first dialog, and being shared it can still be read once the
  // dialog is gone.
  bool isBusy() const { return dialogAlive_ && *dialogAlive_; }

  void showNext() {
    if (isBusy()) return;
    while (!waiting_.empty() && leavesGameAlone(waiting_.front())) waiting_.pop_front();
    if (waiting_.empty()) return;
    shown_ = waiting_.front();
    waiting_.pop_front();
    std::vector<Choice> choices{{tr("common_sure")}};
    // The button's action holds its own copy of the notice, as shown_ is overwritten by the next
    // one.
    if (!shown_.get_button_name().empty())
      choices.push_back({shown_.get_button_name(), [notice = shown_] {
                           screens::GoAnyWhere(notice.get_button_function(), notice.get_button_action());
                         }});
    DialogMessage* dialog = askUser(aboveAll(), shown_.get_toast(), choices);
    noteUnaskedDialog();
    // A start that was loading when it came may bring a game.
    on(dialog, events::GLOBAL_SCENE_ONENTER, [this, dialog] {
      // A notice of type 2 turns into a toast here before its dialog closes.
      if (leavesGameAlone(shown_)) dialog->dismiss();
    });
    dialogAlive_ = dialog->aliveFlag();
    // The next dialog is opened from a later task, not from within the end of this one.
    dialog->lifetime().atEnd([this] { postToMainThread([this] { showNext(); }); });
  }

  ptc::NLSType3 shown_;
  std::shared_ptr<const bool> dialogAlive_;
  std::deque<ptc::NLSType3> waiting_;
};

static void showNotice(const std::string& json) {
  ptc::NLSType3 notice;
  if (!notice.from_json(json) || notice.get_toast().empty()) return;
  // A missing type counts as a toast; one outside 0 to 3 is dropped below.
  const int display = notice.has_display_type() ? notice.get_display_type() : SHOW_TOAST;
  if (display == SHOW_TOAST) return PopToast(notice.get_toast());
  if (display < SHOW_TOAST || display > SHOW_DIALOG_OR_NOTHING || leavesGameAlone(notice)) return;

  static auto* notices = new Notices;  // dialogs may outlive main()
  notices->add(notice);
}

static void takeRelation(const std::string& json) {
  ptc::NLSType11 change;
  if (!change.from_json(json) || change.get_friend_account_id() <= 0) return;
  ChatLists::takeRelationChange(change);
  emit(events::update_friend_online_status, nullptr);
}

void takeServerPush(const DiriziDara::NlsNotify& push) {
  enum SubType { userRecord = 1, message = 3, recharge = 5, video = 9, relation = 11, systemMessages = 12 };
  switch (push.subType) {
    case userRecord:
      return takeUser(push.json);
    case message:
      // The JSON is copied, since the task may run after the push is gone.
      return postToMainThread([json = push.json] { showNotice(json); });
    case recharge:
      return AnalyticsEvent("RechargeSuccess");
    case video:
      return emit(events::account_convert_video);
    case relation:
      return takeRelation(push.json);
    case systemMessages:  // they come through the chat
      return sendReport(ptc::TimSystemMessageNow());
  }
}
