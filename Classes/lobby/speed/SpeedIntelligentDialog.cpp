/*
 * Runs SpeedJob::findBest on a copy of the regions and turns its answer into a result dialog.
 * finish sorts the outcomes: a failure message, a success, or, for a game's start, the best region
 * found before a stop. The caller's function waits in completion until the user answers the
 * result, or until countDown clicks the button at a start.
 */
#include "lobby/speed/SpeedIntelligentDialog.h"

#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "lobby/speed/RegionSpeed.h"
#include "lobby/speed/SpeedTestPanels.h"
#include "ui/dialog/DialogMessage.h"

bool SpeedIntelligentDialog::init() {
  const std::string title = tr(scene_ == SPEED_FOR_FLUXER ? "speed_fluxer_test" : "speed_intelligent_test");
  if (!setUp(title, tr("speed_intelligent_test_tips"), 63)) return false;
  setJob(
      [regions = regions_.empty() ? Server::getInstance()->GetRegionArray() : regions_,
       scene = scene_](SpeedJob& job) mutable {
        // Outside the Fluxer scene findBest writes the new figures into this copy before the
        // search reads it, so the entry found carries them. The -1 of a failed test finds no
        // region and gives nullopt.
        const auto best = std::ranges::find(regions, job.findBest(regions, scene), &ptc::Region::get_id);
        return best == regions.end() ? std::nullopt : std::optional(*best);
      },
      [this](const std::optional<ptc::Region>& best) { finish(best); });
  return true;
}

void SpeedIntelligentDialog::finish(const std::optional<ptc::Region>& best) const {
  if (isStopped() && scene_ != SPEED_FOR_START) return;
  const bool isFluxer = scene_ == SPEED_FOR_FLUXER;
  // A failed Fluxer test counts as done too, so the flag is set here, where no completion will
  // run.
  if (!best && isFluxer) {
    UserProfile::SetFluxerIsTest(true);
    return showSpeedFailure(tr("speed_intelligent_test"), tr("fluxer_net_test_fail_tips"));
  }
  if (best && !isFluxer) UserProfile::setSelectServer(best->get_id(), true);
  // Regions passed in by the caller must reach goodSpeed unless the test was stopped: 2000 kbit/s
  // fails for them, but is enough when the list's own regions were tested.
  if (!best || (!isStopped() && !regions_.empty() && speedOf(*best) < goodSpeed))
    return showSpeedFailure(tr("speed_intelligent_test"), tr("speed_intelligent_test_failure"));
  reportRegionChoice(best->get_id(), speedOf(*best));
  isStopped() ? showStopped(*best) : showSuccess(*best);
}

std::function<void()> SpeedIntelligentDialog::completion(const ptc::Region& best) const {
  // Holds copies and not this, so the answer doesn't depend on the test's dialog still being
  // there.
  return [best, onComplete = onComplete_, scene = scene_] {
    if (onComplete) onComplete(best);
    if (scene == SPEED_FOR_FLUXER) UserProfile::SetFluxerIsTest(true);
  };
}

static SpeedTestDialogSuccess* panelWithFigures(const ptc::Region& region) {
  auto* panel = SpeedTestDialogSuccess::create();
  panel->setPing(pingOf(region));
  panel->setBindwidth(speedOf(region));
  return panel;
}

/// Counts 2, 1, 0 on the result's button, then clicks it. Below another dialog, such as a server's offer, it waits.
static void countDown(const Dialog* result, Button* start) {
  const auto titleAt = [](int count) { return sf(tr("speed_intelligent_test_success_and_start_btn_name"), count); };
  start->setTitleText(titleAt(2));
  // The titles run 2, 1, 0, and the third tick clicks; a tick below another dialog returns before
  // the count drops.
  start->schedule(
      "SPEED_START_GAME_START_BTN_NAME_UPDATE",
      [result, start, titleAt, count = 2](float) mutable {
        if (findTopDialog() != result) return;
        --count < 0 ? start->click() : start->setTitleText(titleAt(count));
      },
      1);
}

void SpeedIntelligentDialog::showSuccess(const ptc::Region& best) const {
  const bool starts = scene_ == SPEED_FOR_START, isFluxer = scene_ == SPEED_FOR_FLUXER;
  SpeedTestDialogSuccess* panel = panelWithFigures(best);
  if (starts || isFluxer) panel->GonePingBindWidth();
  Dialog* result = showSpeedResult(panel, tr("speed_intelligent_test"),
                                   starts     ? sf(tr("speed_intelligent_test_success_and_start_game"), best.get_name())
                                   : isFluxer ? tr("speed_fluxer_success_tips")
                                              : sf(tr("speed_intelligent_test_success"), best.get_name()));
  // The button is made without a title, as countDown sets it at once.
  if (starts)
    countDown(result, addAnswer(result, "", {550, 140, anchor::center, {350, 128}}, completion(best), true));
  else
    addAnswer(result, tr("common_sure"), {550, 140}, completion(best), true);
}

void SpeedIntelligentDialog::showStopped(const ptc::Region& best) const {
  Dialog* result = showSpeedResult(panelWithFigures(best), tr("speed_intelligent_test"),
                                   sf(tr("speed_intelligent_test_stoped_and_start_game"), best.get_name()));
  addAnswer(result, tr("speed_intelligent_test_stoped_and_start_btn_name"), {380, 140}, completion(best), true);
  // The new test takes over the caller's function, so a retry ends where the first test would
  // have.
  addAnswer(result, tr("speed_intelligent_test_stoped_and_retry_btn_name"), {720, 140}, [onComplete = onComplete_] {
    SpeedIntelligentDialog* again = create(nullptr, SPEED_FOR_START);
    again->setOnCompleteFunc(onComplete);
    again->show();
  });
}

void showFluxerSpeedTest() {
  auto* test = SpeedIntelligentDialog::create(nullptr, SPEED_FOR_FLUXER);
  // Cancel has no function, so the test runs on. After a stop, finish returns early and leaves the
  // Fluxer flag as it was.
  test->CloseBtnCallback([test] {
    askUser(test, tr("fluxer_test_exit_tips"),
            {{tr("common_cancel")}, {tr("flux_end_test_lab"), [test] { test->stop(); }}});
  });
  test->show();
}
