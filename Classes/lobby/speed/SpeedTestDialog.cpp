/*
 * Carries a test that runs on a thread of its own and brings its progress, status and result to
 * the main thread, where the dialog may be touched. A stop only tells the job, whose result then
 * closes the dialog.
 */
#include "lobby/speed/SpeedTestDialog.h"

#include "core/Analytics.h"
#include "core/events/Launch.h"
#include "core/text/NorvaLanguage.h"
#include "lobby/speed/SpeedTestPanels.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/PressRules.h"

SpeedTestDialog::~SpeedTestDialog() {
  // The stop comes first so that join() waits only until the job notices it. A std::thread
  // destroyed while still joinable would end the program.
  job_.stop();
  if (thread_.joinable()) thread_.join();
}

bool SpeedTestDialog::setUp(const std::string& title, const std::string& firstLine, int analyticsAction) {
  if (!Dialog::init()) return false;
  setBackgroundType(BACKGROUND_SHADE)->setDismissOnBackKey(false)->setDismissOnTouchOutside(false);
  auto* content = SpeedTestDialogContent::create();
  content->setTitle(title);
  content->setFirstLine(firstLine);
  content->setSecondLine(tr("speed_test_tips"));
  stopButton_ = addButton(content, plainButton, tr("speed_stop_testing"), {550, 140}, [this] { stop(); });
  setContentNode(content);
  FocusManager::ChangeFocus(stopButton_);
  noteUnaskedOffer();  // on the way into a game an answer brings it, and a stop would end that

  on(this, events::DIALOG_CONNECTGS_START_GAME, [this] { dismiss(); });
  job_.onProgress = [this, content](float fraction) { post([=] { content->setPercent(fraction); }); };
  job_.onStatus = [this, content](const std::string& text) { post([=] { content->setStatus(text); }); };
  NorvaAnalytics(analyticsAction);
  return true;
}

void SpeedTestDialog::CloseBtnCallback(std::function<void()> onClick) {
  stopButton_->addClickEventListener(OnClick(std::move(onClick)));
}

void SpeedTestDialog::post(std::function<void()> function) const {
  // The lambda holds its own share of the flag, so it can still be read when the dialog is gone.
  postToMainThread([alive = alive_, function = std::move(function)] {
    if (*alive) function();
  });
}
