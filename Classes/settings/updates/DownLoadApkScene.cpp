/*
 * Starts its package in the shared downloader and asks it each frame how far it has come. A
 * finished package goes to the installer; a failed or displaced one gives a failure message whose
 * retry runs start() again.
 */
#include "settings/updates/DownLoadApkScene.h"

#include "Android/Toast.h"
#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"
#include "settings/InfoFrame.h"
#include "settings/updates/DownLoadApk.h"
#include "ui/controls/LoadState.h"
#include "ui/hints/ProcessWidget.h"

bool DownLoadApkScene::init() {
  if (!NorvaScene::init()) return false;
  addInfoFrame(this, tr("download_lab"));
  addPicture(this, "image/norvagame_title.png", {960, 800, anchor::bottom});
  addText(this, CutStringWithEnd(description_, 340), 32, {960, 632})->setMaxLineWidth(1400);
  Layout* progress = addLayout(this, {});
  add(this, LoadState::create(), {960, 392})->standFor(progress);
  bar_ = add(progress, ProcessWidget::create(ProcessWidget::PROCESS_STRIP_HORIZONTAL),
             {960, 432, anchor::center, {960, 40}});
  percent_ = addText(progress, "", 32, {960, 352});
  start();
  return true;
}

void DownLoadApkScene::start() {
  DownLoadApk::getInstance()->startDownload(url_);
  // Needed at each start, since update() unschedules itself at the end.
  scheduleUpdate();
}

void DownLoadApkScene::update(float) {
  DownLoadApk* download = DownLoadApk::getInstance();
  const bool isOwn = download->getAddress() == url_;  // another screen may have taken its place with another package
  const float progress = isOwn ? download->getDownloadProgress() : 0;
  bar_->setPercent(progress);
  // The fraction 0.5 is shown as "50.00%".
  percent_->setString(sf("%.2f%s", progress * 100, "%"));
  // Asked, not heard: it may have ended while the screen was covered.
  if (isOwn && download->isDownloading()) return;
  // Before either outcome, so that the failure or the installation happens once for each start.
  unscheduleUpdate();
  if (!isOwn || !download->isDownloadFinish()) {
    LoadState::of(this)->failed("package", tr("checkupdate_checkupdateprogressdialog_dlfailedtip"),
                                [this] { start(); });
    return;
  }
  PopToast(tr("installing_tips"));
  download->setup();
  // Otherwise startDownload() would take the same address as finished and not fetch it again.
  download->reset();
}
