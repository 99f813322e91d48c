/*
 * Shows the release notes with two buttons and turns the answer into an action. What the updater
 * knows is copied on entering, and the copies decide what the refusing button says and what both
 * answers do. Refusing ends the client or emits an event; accepting opens the market, or starts
 * the download and emits an event.
 */
#include "core/update/NorvaUpdateTipsDialog.h"

#include "Android/Apps.h"
#include "core/Analytics.h"
#include "core/entries/Settings.h"
#include "core/events/Core.h"
#include "core/text/NorvaLanguage.h"
#include "core/update/UpdateFrame.h"
#include "core/update/Updater.h"
#include "ui/controls/NorvaButton.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"

bool NorvaUpdateTipsDialog::init() {
  if (!Dialog::init()) return false;
  setDismissOnBackKey(false)->setDismissOnTouchOutside(false);
  Layout* panel = addInsetFrame(this, tr("norvaupdatetipsdialog_title"));
  notes_ = addReleaseNotes(panel);
  refuse_ = add(panel, makeDialogButton("", [this] { refuse(); }), {390, 92, anchor::center});
  accept_ = add(panel, makeDialogButton<NorvaButton>(tr("checkupdate_update"), [this] { accept(); }),
                {754, 92, anchor::center});
  NorvaAnalytics(120);
  return true;
}

void NorvaUpdateTipsDialog::onEnter() {
  Dialog::onEnter();
  if (const Updater* updater = Updater::getInstance(); updater->needUpdate()) {  // a game in between makes it forget
    forced_ = updater->isForceUpdate();
    market_ = updater->isMarketUpdate();
  }
  // The button was made without a title because its text depends on forced_, which is known from
  // here on. Its size follows the text.
  const std::string refusal = tr(forced_ ? "checkupdate_exitapp" : "checkupdate_later");
  refuse_->setTitleText(refusal);
  refuse_->setContentSize(dialogButtonSize(refusal));
  FocusManager::ChangeFocus(accept_);
}

void NorvaUpdateTipsDialog::setVersionInfo(const std::string& notes) {
  notes_->setString(plainReleaseNotes(notes));
}

void NorvaUpdateTipsDialog::refuse() {
  NorvaAnalytics(184, refuse_->getTitleText());
  const bool forced = forced_;  // the dialog ends here
  dismiss();
  if (forced)
    Director::getInstance().end();
  else
    emit(events::norvaupdatetips_event_no);
}

void NorvaUpdateTipsDialog::accept() {
  NorvaAnalytics(184, tr("checkupdate_update"));
  // The market delivers this version itself, so no download starts and no event is emitted.
  if (market_) {
    UpdateForMarket();
    if (!forced_) dismiss();  // who comes back without a forced one is still asked
    return;
  }
  // If the package is already there, this announces it as finished before the event below is
  // emitted.
  Updater::getInstance()->startDownload();
  if (forced_ && runningScreenKind() != ScreenKind::checkUpdate) screens::replaceWithCheckUpdate();
  emit(events::norvaupdatetips_event_yes);
}
