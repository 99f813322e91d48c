/*
 * Fetches the two files for the video test, first the index and then the stream, and opens the
 * test when both are there. Both go through fetch, which moves one shared bar, takes a file that
 * is already on the disk, and goes on only after success. After a failure the dialog stays open
 * with a toast, and the user leaves it by the button.
 */
#include "lobby/speed/DownLoadVideoTestFileDialog.h"

#include <filesystem>

#include "Android/Toast.h"
#include "core/Global.h"
#include "core/entries/Settings.h"
#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "net/http/HttpFileDown.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/FocusManager.h"
#include "ui/hints/ProcessWidget.h"

static constexpr float indexShare = 0.1f;

// Both the build of the player and the device must agree; the index and the stream ask here alike,
// so that they match.
static bool usesHevc() {
  return Global::IsSupportHevc() && UserProfile::GetDeviceSupportHevc();
}

bool DownLoadVideoTestFileDialog::init() {
  if (!Dialog::init()) return false;
  setDismissOnBackKey(false)->setDismissOnTouchOutside(false);
  Layout* panel = addFrame(this, {1144, 784});
  addTitleBar(panel, tr("fluxer_test_step_1"), {572, 722, anchor::center, {1100, titleBarHeight}});
  addText(panel, tr("fluxer_test_step_1_tips"), 30, {572, 492, anchor::center, {1100, 77}});
  bar_ =
      add(panel, ProcessWidget::create(ProcessWidget::PROCESS_STRIP_HORIZONTAL), {572, 392, anchor::center, {960, 40}});
  FocusManager::ChangeFocus(addButton(panel, plainButton, tr("common_cancel"), {572, 92}, [this] {
    askUser(this, tr("fluxer_test_exit_tips"),
            {{tr("common_cancel")}, {tr("flux_end_test_lab"), [this] { dismiss(); }}});
  }));
  setOnDismissListener([this](Dialog*) {
    // The name is the one under which fetch enters its download.
    lifetime().stop("download");
    return true;
  });
  return true;
}

void DownLoadVideoTestFileDialog::onEnter() {
  Dialog::onEnter();
  // Entering again, as after another screen, must not start a second download.
  if (!std::exchange(started_, true)) DownLoadIdxFile(usesHevc() ? MyUser::getH265Idx() : MyUser::getH264Idx());
}

std::string DownLoadVideoTestFileDialog::getFileName(const std::string& url) {
  const size_t slash = url.rfind('/');
  const std::string name = slash == std::string::npos ? "" : url.substr(slash + 1);
  // Either of these would name a directory instead of a file. A URL that ends in a slash gives an
  // empty name too, and fetch treats that as a failure.
  return name == "." || name == ".." ? "" : name;
}

void DownLoadVideoTestFileDialog::DownLoadIdxFile(const std::string& url) {
  fetch(url, 0, indexShare, [this] { DownLoadStreamFile(usesHevc() ? MyUser::getH265File() : MyUser::getH264File()); });
}

void DownLoadVideoTestFileDialog::DownLoadStreamFile(const std::string& url) {
  fetch(url, indexShare, 1, [this] {
    // The test opens at once, and this dialog goes a moment later.
    scheduleOnce("dismiss", 0.1f, [this](float) { dismiss(); });
    screens::openFluxerTest();
  });
}

void DownLoadVideoTestFileDialog::fetch(const std::string& url, float from, float to, std::function<void()> then) {
  const std::string name = getFileName(url), path = GetTempDirtory() + name;
  LOG(INFO) << "PATH==" << path;
  const auto end = [this, to, then](bool arrived) {
    if (!arrived) return PopToast(tr("checkupdate_checkupdateprogressdialog_dlfailedtip"));
    bar_->setPercent(to);
    then();
  };
  if (name.empty()) return end(false);
  std::error_code missing;
  // On an error file_size returns the largest number, not 0, so the error must be checked as well.
  // An empty file is fetched again.
  if (std::filesystem::file_size(path, missing) > 0 && !missing) return end(true);

  const auto download = HttpFileDown::create(url, path, [end](int code, const std::string&) { end(code == 0); });
  download->setProgressFunc([this, alive = aliveFlag(), from, to](int, int, float fraction) {
    // The bar is touched on the main thread only, and the dialog may be gone by the time the task
    // runs; hence the flag.
    postToMainThread([=, this] {
      if (*alive && fraction > 0) bar_->setPercent(from + fraction * (to - from));
    });
  });
  // Ties the download to the dialog, so that it can't go on and call back into one that is gone.
  lifetime().atEnd([download] { download->stop(); }, "download");
  download->async();
}

int CPUScoreTest() {
  constexpr int noScore = -1;
  LOG(INFO) << "CPUScoreTest Begin";
  LOG(INFO) << "CPUScoreTest End With " << noScore;
  return noScore;
}
