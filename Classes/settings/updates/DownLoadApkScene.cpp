#include "settings/updates/DownLoadApkScene.h"

#include "Android/Toast.h"
#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"
#include "settings/InfoFrame.h"
#include "settings/updates/DownLoadApk.h"
#include "ui/Build.h"
#include "ui/hints/ProcessWidget.h"

bool DownLoadApkScene::init() {
  if (!NorvaScene::init()) return false;
  addInfoFrame(this, tr("download_lab"));
  addPicture(this, "image/norvagame_title.png", {960, 800, anchor::bottom});
  addText(this, CutStringWithEnd(description_, 340), 32, {960, 632})->setMaxLineWidth(1400);
  bar_ =
      add(this, ProcessWidget::create(ProcessWidget::PROCESS_STRIP_HORIZONTAL), {960, 432, anchor::center, {960, 40}});
  percent_ = addText(this, "", 32, {960, 352});
  DownLoadApk::getInstance()->startDownload(url_);
  scheduleUpdate();
  return true;
}

void DownLoadApkScene::update(float) {
  DownLoadApk* download = DownLoadApk::getInstance();
  bar_->setPercent(download->getDownloadProgress());
  percent_->setString(sf("%.2f%s", download->getDownloadProgress() * 100, "%"));
  if (!download->isDownloadFinish()) return;  // asked, not heard: it may have ended while the screen was covered
  unscheduleUpdate();
  PopToast(tr("installing_tips"));
  download->setup();
  download->reset();
}
