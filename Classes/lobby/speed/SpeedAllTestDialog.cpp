/*
 * Runs SpeedJob::testAll over the given regions and turns the outcome into the next screen: the
 * cards of the best regions, the arena's own choice, or a failure message. offerTestOfAllRegions
 * puts a question before it.
 */
#include "lobby/speed/SpeedAllTestDialog.h"

#include "core/entries/Arena.h"
#include "core/text/NorvaLanguage.h"
#include "lobby/speed/SpeedBestRegionSelectDialog.h"
#include "lobby/speed/SpeedTestPanels.h"
#include "ui/dialog/DialogMessage.h"

bool SpeedAllTestDialog::init() {
  if (!setUp(tr("speed_test_all"), tr("speed_test_all_tips1"), 61)) return false;
  setJob([regions = regions_](SpeedJob& job) { return job.testAll(regions); },
         [this](const std::vector<TestedRegion>& tested) { finish(tested); });
  return true;
}

void SpeedAllTestDialog::finish(const std::vector<TestedRegion>& tested) const {
  // Only a game's start goes on after a stop, so past this line isStopped implies that scene and
  // can serve as startsGame below.
  if (scene_ == SPEED_FOR_WATCHING || (isStopped() && scene_ != SPEED_FOR_START)) return;
  const Server::Regions best = regionsToOffer(tested, scene_);
  if (best.empty()) return showSpeedFailure(tr("speed_test_all"), tr("speed_test_all_failure"));
  if (scene_ == SPEED_FOR_REGIONS || scene_ == SPEED_FOR_START || scene_ == SPEED_FOR_EXCLUSIVE)
    SpeedBestRegionSelectDialog::create(best, scene_, onComplete_, isStopped())->show();
  else
    screens::showArenaRegions(game_);
}

void offerTestOfAllRegions(const Server::Regions& regions, SPEED_ALL_TEST_SCENE scene, RegionFunc onComplete) {
  const auto start = [=] {
    SpeedAllTestDialog* test = SpeedAllTestDialog::create(regions, scene);
    test->setOnCompleteFunc(onComplete);
    test->show();
  };
  askUser(aboveAll(), tr("speed_test_all_tips"), {{tr("common_cancel")}, {tr("common_sure"), start, true}});
}
