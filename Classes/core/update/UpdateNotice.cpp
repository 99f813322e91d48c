#include "core/update/UpdateNotice.h"

#include "core/Screens.h"
#include "core/events/Core.h"
#include "core/update/NorvaUpdateTipsDialog.h"
#include "core/update/Updater.h"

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

static void showTips(NorvaScene* screen) {
  ptc::updateinfo::response reply;
  if (UpdateNotice::updateTipsShown || Updater::getInstance()->getCheckResponse(reply) != 0) return;
  auto* dialog = NorvaUpdateTipsDialog::create(screen);
  dialog->setVersionInfo(reply.get_ver().get_latest().get_desc());
  dialog->show();
  UpdateNotice::updateTipsShown = true;
}

void followUpdates(NorvaScene* screen) {
  Updater* updater = Updater::getInstance();
  on(screen, events::updater_event_checkfinish, [=] {
    if (isLeftInPeace(screen)) return;
    if (updater->needUpdate() && updater->isForceUpdate())
      showTips(screen);
    else if (kindOf(screen) == ScreenKind::checkUpdate)
      UpdateNotice::updateTipsShown = true;  // the screen tells by itself
  });
  on(screen, events::updater_event_downloadfinish, [=] {
    const ScreenKind kind = kindOf(screen);
    if (isLeftInPeace(screen)) return;
    if (!updater->isForceUpdate()) {
      if (kind != ScreenKind::welcome && kind != ScreenKind::checkUpdate) showTips(screen);
    } else if (UpdateNotice::installWhenDownloaded) {
      updater->setup();
    }
  });
  on(screen, events::norvaupdatetips_event_yes, [=] {
    if (!updater->isForceUpdate() || updater->isDownloadFinish())
      updater->setup();
    else
      UpdateNotice::installWhenDownloaded = true;
  });
}

void checkUpdate(NorvaScene* screen) {
  Updater* updater = Updater::getInstance();
  if (isLeftInPeace(screen)) {
    if (updater->isBusy()) updater->stopDownload();
    return;
  }
  if (!updater->isChecked()) return updater->checkAndDownload();
  if (!updater->needUpdate() || UpdateNotice::updateTipsShown) return;
  if (updater->isForceUpdate() || updater->isMarketUpdate() || updater->isDownloadFinish()) showTips(screen);
}
