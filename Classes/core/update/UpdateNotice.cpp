/*
 * Decides when a screen tells of an update, from the updater's events and from its own entering.
 * Two flags shared by all screens carry the state: whether the user has been told, and whether a
 * finished package is to be installed without asking again. Both followUpdates and checkUpdate end
 * in showTips, which refuses a second notice.
 */
#include "core/update/UpdateNotice.h"

#include <algorithm>

#include "Android/Toast.h"
#include "core/Screens.h"
#include "core/events/Core.h"
#include "core/text/NorvaLanguage.h"
#include "core/update/NorvaUpdateTipsDialog.h"
#include "core/update/Updater.h"
#include "ui/focus/PressRules.h"

static bool isLeftInPeace(const NorvaScene* screen) {
  switch (kindOf(screen)) {
    case ScreenKind::queue:
    case ScreenKind::game:
    case ScreenKind::observeList:
    case ScreenKind::rooms:
      return true;
    default:
      return false;
  }
}

/// A notice waits for its answer, maybe below another screen. One that has gone with its screen comes again.
static void showTips(NorvaScene* screen) {
  const auto waitsOn = [](const auto& shown) { return shown->getChildByName(UpdateNotice::dialogName) != nullptr; };
  ptc::updateinfo::response reply;
  if (UpdateNotice::updateTipsShown || std::ranges::any_of(Director::getInstance().getSceneStack(), waitsOn) ||
      Updater::getInstance()->getCheckResponse(reply) != 0)
    return;
  auto* dialog = NorvaUpdateTipsDialog::create(screen);
  dialog->setName(UpdateNotice::dialogName);
  // Set on dismissal and not on showing, so a notice that is lost unanswered doesn't count as
  // told.
  dialog->setOnDismissListener([](Dialog*) { return UpdateNotice::updateTipsShown = true; });
  dialog->setVersionInfo(reply.get_ver().get_latest().get_desc());
  dialog->show();
  noteUnaskedDialog();
}

void followUpdates(NorvaScene* screen) {
  Updater* updater = Updater::getInstance();
  on(screen, events::updater_event_checkfinish, [=] {
    if (isLeftInPeace(screen)) return;
    if (updater->needUpdate() && updater->isForceUpdate()) {
      // Otherwise showTips would hold back a forced update because an earlier notice was
      // dismissed.
      UpdateNotice::updateTipsShown = false;  // whatever was answered before
      showTips(screen);
    } else if (kindOf(screen) == ScreenKind::checkUpdate) {
      UpdateNotice::updateTipsShown = true;  // the screen tells by itself
    }
  });
  on(screen, events::updater_event_downloadfinish, [=] {
    const ScreenKind kind = kindOf(screen);
    if (isLeftInPeace(screen)) return;
    // Read and cleared in one step, so a later download doesn't install unasked. The test above
    // comes first, so a queue or game leaves the wish standing.
    if (std::exchange(UpdateNotice::installWhenDownloaded, false))
      updater->setup();
    else if (!updater->isForceUpdate() && kind != ScreenKind::welcome && kind != ScreenKind::checkUpdate)
      showTips(screen);
  });
  on(screen, events::norvaupdatetips_event_yes, [=] {
    UpdateNotice::updateTipsShown = true;
    if (!updater->needUpdate()) return;  // a game in between has made it forget, and it asks again
    if (!updater->isForceUpdate() && kindOf(screen) == ScreenKind::checkUpdate) return;  // its progress installs it
    if (updater->isDownloadFinish()) return updater->setup();
    // The handler of the finished download picks this up and installs.
    UpdateNotice::installWhenDownloaded = true;
    if (!updater->isForceUpdate()) PopToast(tr("checkupdate_checkupdateprogressdialog_tip"));  // its package has gone
  });
  on(screen, events::updater_event_downloadfailed, [=] {
    // A download that nobody waits for fails without a word.
    if (!updater->isForceUpdate() && std::exchange(UpdateNotice::installWhenDownloaded, false))
      PopToast(tr("checkupdate_checkupdateprogressdialog_dlfailedtip"));
  });
  on(screen, events::norvaupdatetips_event_no, [] { UpdateNotice::installWhenDownloaded = false; });
}

void checkUpdate(NorvaScene* screen) {
  Updater* updater = Updater::getInstance();
  if (isLeftInPeace(screen)) {
    // Stopping resets the updater, so isChecked is false and the next screen outside this group
    // asks the service again.
    if (updater->isBusy()) updater->stopDownload();
    return;
  }
  if (!updater->isChecked()) return updater->checkAndDownload();
  if (!updater->needUpdate() || UpdateNotice::updateTipsShown) return;
  // An optional update whose package is still on its way is held back here; the event of the
  // finished download shows it.
  if (updater->isForceUpdate() || updater->isMarketUpdate() || updater->isDownloadFinish()) showTips(screen);
}
