/*
 * Runs one region's test on the job's thread and turns the outcome into a dialog with two answers
 * or a failure notice. The worker returns the region together with its result, and the main thread
 * shows it unless the test was stopped.
 */
#include "lobby/speed/SpeedSingleTestDialog.h"

#include "core/events/Lobby.h"
#include "core/text/NorvaLanguage.h"
#include "lobby/speed/RegionSpeed.h"
#include "lobby/speed/SpeedTestPanels.h"

bool SpeedSingleTestDialog::init() {
  if (!setUp(tr("speed_single_test"), sf(tr("speed_single_testing"), region_.get_name()), 62)) return false;
  setJob(
      [region = region_](SpeedJob& job) {
        TestedRegion tested{region, {}};
        tested.result = job.testOne(tested.region);
        return tested;
      },
      [this](const TestedRegion& tested) {
        if (!isStopped()) showResult(tested);
      });
  return true;
}

void SpeedSingleTestDialog::stop() {
  if (onStop_) onStop_();
  SpeedTestDialog::stop();
}

void SpeedSingleTestDialog::showResult(const TestedRegion& tested) const {
  const auto [ping, kbps] = tested.result;
  // One negative figure is enough for a failure: {35, -1} sends no event and never reaches the two
  // answers.
  if (ping < 0 || kbps < 0) return showSpeedFailure(tr("speed_single_test"), tr("speed_test_failure"));
  emit(events::SPEEDSCENE_SPEEDEVENTNAME, {region_.get_id(), ping, kbps});

  auto* panel = SpeedTestDialogSuccess::create();
  panel->setPing(ping);
  panel->setBindwidth(kbps);
  Dialog* result = showSpeedResult(panel, tr("speed_single_test"),
                                   sf(tr("speed_test_success"), region_.get_name(), GetQualName(kbps)));
  const auto actionOf = [&tested](const Answer& answer) {
    // Copies the result and the function, since a click comes after this method has returned.
    return [tested, function = answer.function] {
      if (function) function(tested.region, tested.result);
    };
  };
  addAnswer(result, left_.title, {380, 140, anchor::center, {375, 128}}, actionOf(left_));
  addAnswer(result, right_.title, {710, 140}, actionOf(right_), true);
}
