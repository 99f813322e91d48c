/*
 * Two dialogs over the shared updater: one shows release notes as plain text, the other follows a
 * download that is started elsewhere. The progress dialog asks the updater each frame and also
 * hears the failure event, and both ways of failing end in one question that offers a retry. The
 * notes can be set only after init(), which creates their text.
 */
#include "settings/updates/CheckUpdateDialogs.h"

#include "core/events/Core.h"
#include "core/text/NorvaLanguage.h"
#include "core/update/UpdateFrame.h"
#include "core/update/Updater.h"
#include "ui/Build.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/FocusManager.h"
#include "ui/hints/ProcessWidget.h"

bool CheckUpdateInfoDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addInsetFrame(this, tr("checkupdate_checkupdateinfodialog_title"));
  notes_ = addReleaseNotes(panel);
  FocusManager::ChangeFocus(addButton(panel, plainButton, tr("common_sure"), {572, 92}, [this] { dismiss(); }));
  return true;
}

void CheckUpdateInfoDialog::setVersionInfo(const std::string& notes) {
  notes_->setString(plainReleaseNotes(notes));
}

bool CheckUpdateProgressDialog::init() {
  if (!Dialog::init()) return false;
  // With both ways out closed to the user, update() and fail() alone have to dismiss it.
  setDismissOnBackKey(false)->setDismissOnTouchOutside(false);
  Layout* panel = addInsetFrame(this, tr("checkupdate_checkupdateprogressdialog_title"));
  addText(panel, tr("checkupdate_checkupdateprogressdialog_tip"), 30, {572, 492});
  bar_ =
      add(panel, ProcessWidget::create(ProcessWidget::PROCESS_STRIP_HORIZONTAL), {572, 392, anchor::center, {960, 40}});
  on(this, events::updater_event_downloadfailed, [this] { fail(); });
  scheduleUpdate();
  return true;
}

void CheckUpdateProgressDialog::fail() {
  // Stopped first, so that no further frame gets here and asks a second time.
  unscheduleUpdate();
  dismiss();
  // Asked on the parent, since this dialog is already being dismissed.
  askUser(parentNode(), tr("checkupdate_checkupdateprogressdialog_dlfailedtip"),
          {{tr("common_cancel")}, {tr("common_retry"), retry_, true}});
}

void CheckUpdateProgressDialog::update(float) {
  Updater* updater = Updater::getInstance();
  if (!updater->needUpdate() || !updater->isDownloadFinish()) {
    // Below another screen the download may fail unheard, a game stops it, and without a network it never began. No key
    // would close the dialog then.
    if (!updater->needUpdate() || !updater->isBusy()) return fail();
    return bar_->setPercent(std::min(1.f, updater->getDownloadProgress()));
  }
  unscheduleUpdate();
  dismiss();
  if (!updater->isForceUpdate()) updater->setup();  // a forced one is installed by the screen's base
}
