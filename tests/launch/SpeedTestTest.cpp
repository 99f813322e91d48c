/*
 * Runs the speed measurement against local servers with a chosen delay, rate and breaking point,
 * then the rules that turn rates into a choice of region, and last the dialogs in a running
 * client. The first tests call the measurement directly and read its pair of ping and rate, where
 * negative numbers stand for failures. The dialog tests share a base class that can put a server
 * of chosen behaviour behind a region, which has to happen before the dialog begins to measure.
 * What comes of a dialog is read from the stored region speeds, the selected region and the
 * reports sent to the web service.
 */
#include "lobby/speed/SpeedTest.h"

#include <filesystem>
#include <future>

#include "LaunchTest.h"
#include "core/events/Lobby.h"
#include "core/text/Texts.h"
#include "core/user/UserProfile.h"
#include "demo/world/Regions.h"
#include "lobby/speed/DownLoadVideoTestFileDialog.h"
#include "lobby/speed/RegionSpeed.h"
#include "lobby/speed/SpeedAllTestDialog.h"
#include "lobby/speed/SpeedBestRegionSelectDialog.h"
#include "lobby/speed/SpeedIntelligentDialog.h"
#include "lobby/speed/SpeedRegionItem.h"
#include "support/EarlyPress.h"
#include "ui/dialog/DialogMessage.h"

using namespace std::chrono_literals;
using Result = SpeedTest::SpeedTestResult;
using testing::ElementsAre;

namespace {

constexpr int kilo = 1024;

// Each call takes a new SpeedTest, so no state of an earlier run, such as a stop, reaches the next
// one. The call blocks until the result is there, and the progress is thrown away.
Result measure(const demo::SpeedServer& server, SpeedTest::DoType type = SpeedTest::PING_AND_BANDWIDTH,
               const std::string& address = "127.0.0.1", const std::string& backup = "") {
  // The 16 is a rate in megabits: the server is asked for 16 * 1024 * 1024 / 8 = 2097152 bytes per
  // second, and for 256 * 1024 = 262144 bytes in total, as the first test checks.
  return SpeedTest().Do(16, 256 * kilo, address, backup, server.port(), type, [](float) {});
}

TEST(SpeedTestTest, MeasuresTheRateHoweverItIsCutIntoFrames) {
  // In pieces of 4096 bytes the download makes 64 of them, in pieces of 100 it makes 2622. The
  // rate must come out the same.
  for (const int fragment : {4096, 100}) {
    const demo::SpeedServer server({.delay = 20ms, .kbps = 1024, .fragment = fragment});
    Result result;
    // Up to three tries; the loop ends early once the rate lies between 922 and 1126, which is a
    // tenth around 1024. After the third try the last result stands and is judged below.
    for (int i = 0; i < 3 && std::abs(result.kbps - 1024) > 102; ++i)
      result = measure(server);  // the machine may be busy
    EXPECT_NEAR(result.kbps, 1024, 102) << fragment;
    EXPECT_GE(result.ping, 20);
    // Indexes 0 to 2 hold the three pings, so the request for the download is the fourth message.
    // After a repeated try this is still the one of the first run.
    EXPECT_EQ(server.received().at(3), R"({"bytes_per_sec":2097152,"bytes_total":262144})");
  }
}

// The codes tell failures apart: -2 means that the server is down, -1 that it was there but
// answered too late or sent no data. A download that breaks after 64 KB still gives a rate, taken
// from what had arrived.
TEST(SpeedTestTest, TellsWhatHasGoneWrong) {
  EXPECT_EQ(measure(demo::SpeedServer({.isDown = true})), (Result{-2, -2}));
  EXPECT_EQ(measure(demo::SpeedServer({.delay = 1200ms})), (Result{-1, -1}));
  EXPECT_EQ(measure(demo::SpeedServer({.breaksAfter = 0, .closesThen = true})).kbps, -1);
  EXPECT_GT(measure(demo::SpeedServer({.breaksAfter = 64 * kilo, .closesThen = true})).kbps, 0);

  // The first address leads nowhere, so the three pings that the server sees all came by the
  // backup address. With PING_ONLY the rate stays at -1 although nothing failed.
  const demo::SpeedServer server({.fragment = 1});
  const Result byBackup = measure(server, SpeedTest::PING_ONLY, "127.0.0.2", "127.0.0.1");
  EXPECT_GE(byBackup.ping, 0);
  EXPECT_EQ(byBackup.kbps, -1);
  EXPECT_THAT(server.received(), ElementsAre("ping", "ping", "ping"));
}

TEST(SpeedTestTest, ALatePingOrABrokenDownloadStartsOverOnceOnTheBackupAddress) {
  const demo::SpeedServer slow({.delay = 1200ms}), breaking({.breaksAfter = 64 * kilo, .closesThen = true});
  // One late ping is enough to give up an address: the server sees two pings, one for each
  // address, and not two times three.
  EXPECT_EQ(measure(slow, SpeedTest::PING_ONLY, "127.0.0.1", "localhost"), (Result{-1, -1}));
  EXPECT_THAT(slow.received(), ElementsAre("ping", "ping"));
  EXPECT_GT(measure(breaking, SpeedTest::PING_AND_BANDWIDTH, "127.0.0.1", "localhost").kbps, 0);
  EXPECT_THAT(breaking.received(), testing::SizeIs(2 * 4)) << "three pings and the download, twice";
}

// The server accepts the download but sends nothing. One test waits until its time is up while the
// other is stopped halfway, and both run at once to save the wait.
TEST(SpeedTestTest, AStalledDownloadEndsWithItsTimeOrWithAStop) {
  const demo::SpeedServer server({.breaksAfter = 0});
  float reached = 0;
  // These objects and the variable above are declared before the future. It is destroyed first and
  // waits for a task still running in its thread, so the task can't outlive what it refers to.
  SpeedTest patient, stopped;
  auto whole = std::async([&] {
    return patient.Do(16, kilo, "127.0.0.1", "", server.port(), SpeedTest::AFTER_PING,
                      [&](float part) { reached = part; });
  });

  float reachedAtStop = 0;
  // The stop comes from inside the progress callback, at the first progress above zero. The test
  // must therefore bear being stopped by its own caller while it is reporting.
  const Result result = stopped.Do(16, kilo, "127.0.0.1", "", server.port(), SpeedTest::AFTER_PING, [&](float part) {
    reachedAtStop = part;
    if (part > 0) stopped.Stop();
  });
  // With AFTER_PING the ping is kept although the download has failed, so only the rate is -1.
  EXPECT_GE(result.ping, 0);
  EXPECT_EQ(result.kbps, -1);
  EXPECT_LT(reachedAtStop, 0.5);
  // The get() has to come before `reached` is read, since the other thread writes that variable
  // until its task is over.
  EXPECT_EQ(whole.get().kbps, -1);
  EXPECT_THAT(reached, testing::AllOf(testing::Gt(0.5), testing::Lt(1)));
}

TEST(SpeedTestTest, ChoosesTheBestRegions) {
  // Ids count from 1 in the order of the speeds, and -1 means that no region was good enough.
  const auto bestOf = [](SPEED_ALL_TEST_SCENE scene, std::vector<int> speeds) {
    BestRegion best;
    for (int id = 0; const int kbps : speeds) best.consider(++id, kbps, scene);
    return best.id;
  };
  // Of two equal rates the first is kept, hence 2 and not 3. The lines below show the lower
  // bounds: 1024 is too little for the regions, 6000 too little for SPEED_FOR_FLUXER, where 14000
  // will do.
  EXPECT_EQ(bestOf(SPEED_FOR_REGIONS, {900, 4000, 4000, 3000}), 2);
  EXPECT_EQ(bestOf(SPEED_FOR_REGIONS, {1024, -2}), -1);
  EXPECT_EQ(bestOf(SPEED_FOR_FLUXER, {6000, 14000}), 2);
  EXPECT_EQ(bestOf(SPEED_FOR_FLUXER, {6000}), -1);

  // Stores each rate twice, in the region's last test and in the result beside it, as after a real
  // run. The vector with the input is then emptied and used again for the rates that are offered.
  const auto offered = [](SPEED_ALL_TEST_SCENE scene, std::vector<int> speeds) {
    std::vector<TestedRegion> tested;
    for (const int kbps : speeds) {
      ptc::Region::last_speed_test last;
      last.set_kbps(kbps);
      tested.push_back({{}, {1, kbps}});
      tested.back().region.set_last_speed_test(last);
    }
    speeds.clear();
    for (const ptc::Region& region : regionsToOffer(tested, scene)) speeds.push_back(speedOf(region));
    return speeds;
  };
  // The fastest comes first and 800 is dropped. An exclusive start asks for more: 2900 alone
  // leaves nothing to offer.
  EXPECT_THAT(offered(SPEED_FOR_REGIONS, {5000, 800, 12000}), ElementsAre(12000, 5000));
  EXPECT_THAT(offered(SPEED_FOR_EXCLUSIVE, {2900}), ElementsAre());
}

class RegionsTest : public LaunchTest {
 protected:
  // Replaces the server behind a region. A test that should meet the new behaviour has to begin
  // after this call.
  void setLine(int region, const demo::Line& line) {
    client.web.withState([&](demo::State& state) {
      state.part<demo::Measurements>().servers[region] = std::make_shared<demo::SpeedServer>(line);
    });
  }
  // Finds the row by its region's id, not by its place, so the tests don't depend on the order of
  // the list. A row should be looked up again after the list may have been rebuilt.
  Node* rowOf(int region) {
    return client.findIf([region](Node* node) {
      const auto* row = dynamic_cast<SpeedRegionItem*>(node);
      return row && row->getRegionId() == region;
    });
  }
  // Counts all reports since the client began, so a test compares it with a total and not with
  // what its last step has added.
  int speedReports() {
    return static_cast<int>(std::ranges::count_if(
        client.web.queries(), [](const demo::Query& query) { return query.text("type") == "nettest"; }));
  }
};
using RegionsWalk = ByEachInput<RegionsTest>;
INSTANTIATE_FOR_EACH_INPUT(RegionsWalk);

TEST_P(RegionsWalk, ARegionIsTestedAndChosen) {
  ASSERT_TRUE(open(7));
  ASSERT_TRUE(waitFor<SpeedRegionItem>());
  // A greater y is higher on the screen.
  EXPECT_GT(rowOf(5)->getPosition().y, rowOf(1)->getPosition().y) << "the new one first";
  ASSERT_TRUE(choose(rowOf(2)));
  lookAt("popup");
  ASSERT_TRUE(choose(tr("speed_test")));
  ASSERT_TRUE(waitForText(tr("speed_set_to_default")));
  lookAt("result");
  ASSERT_TRUE(choose(tr("speed_set_to_default")));
  EXPECT_EQ(UserProfile::getSelectServer(), 2);
  // The report goes out after the press, so the test waits for it before it reads the last
  // request.
  EXPECT_TRUE(waitFor([&] { return speedReports() == 1; }));
  EXPECT_EQ(lastRequest("Anony/report").number("kbps"), speedOfRegion(2));
}

TEST_F(RegionsTest, ARegionBelowStaysInViewWhenItsTestIsOver) {
  ASSERT_TRUE(open(7));
  Server::Regions regions = Server::getInstance()->GetRegionArray();
  // Ten copies of the first region under new ids make the list long enough to scroll, so that a
  // region can lie below the visible part.
  for (int id = 101; id <= 110; ++id) regions.emplace_back(regions.front()).set_id(id);
  Server::getInstance()->SetRegionArray(regions);
  emit(events::SPEEDSCENE_UPDATE_LIST);
  client.run(0.1);
  client.wheel({900, 500}, 60), client.run(1);
  // The cast relies on the nesting: a row lies in a container, and that lies in the list.
  const auto* list = static_cast<ListView*>(rowOf(1)->getParent()->getParent());
  // Takes the third row from the end, which shows only after scrolling. Its id is kept instead of
  // the row, which is looked up again after the test.
  const int tested = static_cast<SpeedRegionItem*>(list->getItem(list->getItems().size() - 3))->getRegionId();
  ASSERT_TRUE(choose(rowOf(tested)) && choose(tr("speed_test")) && choose(tr("common_complete")));
  EXPECT_TRUE(rowOf(tested)->getWorldBoundingBox().intersects(list->getWorldBoundingBox()));
}

TEST_F(RegionsTest, AllAreTestedAndTheBestOffered) {
  // Regions that are down must not keep the run from ending. They get -2 as their speed and are
  // left out of the offer.
  for (const int region : {3, 4}) setLine(region, {.isDown = true});
  ASSERT_TRUE(open(7));
  ASSERT_TRUE(choose(tr("speed_test_one_key")));
  lookAt("kinds");
  ASSERT_TRUE(choose(tr("speed_test_all")));
  ASSERT_TRUE(choose(tr("common_sure")));
  lookAt("testing");
  ASSERT_TRUE(waitFor<SpeedBestRegionSelectDialog>());
  lookAt("best");
  EXPECT_EQ(speedOfRegion(3), -2);
  ASSERT_TRUE(choose("华东"));
  EXPECT_EQ(UserProfile::getSelectServer(), 2);
  ASSERT_TRUE(choose(rowOf(3)));
  ASSERT_TRUE(choose(tr("speed_test")));
  ASSERT_TRUE(waitForText(tr("speed_test_failure")));
  lookAt("failure");
}

TEST_F(RegionsTest, AStopKeepsWhatWasKnownAndTheClientMayEndInATest) {
  // No download ever delivers anything here, and the pings take 700 ms, so each run is still going
  // when the stop is pressed.
  for (int region = 1; region <= 6; ++region) setLine(region, {.delay = 700ms, .breaksAfter = 0});
  ASSERT_TRUE(open(7));
  const int known = speedOfRegion(1);
  ASSERT_TRUE(choose(tr("speed_test_one_key")));
  ASSERT_TRUE(choose(tr("speed_test_fast")));
  ASSERT_TRUE(choose(tr("speed_stop_testing")));
  ASSERT_TRUE(waitUntilGone<SpeedTestDialog>());

  auto* all = SpeedAllTestDialog::create(Server::getInstance()->GetRegionArray(), SPEED_FOR_REGIONS);
  all->show();
  EXPECT_TRUE(outlastsEarlyTap(client, tr("speed_stop_testing"))) << "an answer may have brought it";
  all->stop();
  ASSERT_TRUE(waitUntilGone<SpeedTestDialog>());
  // Neither of the two stopped runs may overwrite the stored speed, send a report or leave a
  // dialog behind.
  EXPECT_EQ(speedOfRegion(1), known);
  EXPECT_EQ(speedReports(), 0);
  EXPECT_FALSE(client.find<Dialog>());

  // The third run is still measuring when the client ends, which must neither hang nor crash.
  SpeedAllTestDialog::create(Server::getInstance()->GetRegionArray(), SPEED_FOR_REGIONS)->show();
  client.run();
  client.end();
}

TEST_F(RegionsTest, ARefusedListLeavesTheKnownOne) {
  ASSERT_TRUE(loggedIn());
  // The list has to be there before the refusal is queued, or the refusal would hit the first load
  // and there would be no known list to keep.
  ASSERT_TRUE(waitFor([] { return speedOfRegion(1) > 0; }));
  client.web.refuseNext("Client/region_list", 7, "忙");
  ASSERT_TRUE(open(7));
  ASSERT_TRUE(waitForText("忙(7)"));
  EXPECT_GT(speedOfRegion(1), 0);
  EXPECT_EQ(UserProfile::getSelectServer(), -1);
}

TEST_F(RegionsTest, AListThatNeverCameIsAskedForAgain) {
  client.web.refuseNext("Client/region_list", 7, "忙");
  // Waiting for the request makes sure that the login has used up the first refusal. The second
  // one is then met by the opened screen, and the empty list by the first retry.
  ASSERT_TRUE(loggedIn() && waitForRequest("Client/region_list"));
  client.web.refuseNext("Client/region_list", 7, "忙");
  ASSERT_TRUE(open(7) && waitForText("忙(7)"));
  client.web.answerNext("Client/region_list", R"({"ret":0})");
  ASSERT_TRUE(choose(tr("common_retry")) && waitForText(tr("list_empty_tips")) && choose(tr("common_retry")));
  EXPECT_TRUE(waitFor<SpeedRegionItem>());
}

TEST_F(RegionsTest, WithoutARegionAJoinTestsFirstAndGoesOnByItself) {
  for (const int region : {1, 3, 4}) setLine(region, {.isDown = true});
  ASSERT_TRUE(loggedIn());
  ASSERT_TRUE(waitFor([] { return speedOfRegion(1) > 0; }));
  UserProfile::setDisplaySize(UserProfile::DISPLAY_480P);
  // The join gives -1 and enters no queue, because a speed test has to come first. Nothing is
  // pressed after that test begins, so its end alone must lead into the queue, with region 2.
  EXPECT_EQ(NLS::getInstance()->JoinQueue(-1, joinOfGame(1)), -1);
  ASSERT_TRUE(choose(tr("nls_goto_speed_test")));
  ASSERT_TRUE(waitForScreen(ScreenKind::queue));
  EXPECT_THAT(runningGames().queueInfo.gameInfo.regionIds, ElementsAre(2));
}

TEST_F(RegionsTest, AJoinAfterItsTestWaitsBelowWhatCoversIt) {
  ASSERT_TRUE(loggedIn());
  ASSERT_TRUE(waitFor([] { return speedOfRegion(1) > 0; }));
  UserProfile::setDisplaySize(UserProfile::DISPLAY_480P);
  NLS::getInstance()->JoinQueue(-1, joinOfGame(1));
  ASSERT_TRUE(choose(tr("nls_goto_speed_test")));
  const std::string counted = sf(tr("speed_intelligent_test_success_and_start_btn_name"), 2);
  ASSERT_TRUE(waitForText(counted));
  tellUser(aboveAll(), "offer");
  // Five seconds are more than the two on the button. The count must stand still while something
  // covers the dialog, or the start would happen unseen.
  client.run(5);
  EXPECT_TRUE(shows(counted));
  ASSERT_TRUE(choose(tr("common_sure")));
  EXPECT_TRUE(waitForScreen(ScreenKind::queue));
}

TEST_F(RegionsTest, AStopThatComesTooLateStartsNothing) {
  ASSERT_TRUE(loggedIn());
  ASSERT_TRUE(waitFor([] { return speedOfRegion(1) > 0; }));
  auto* test = SpeedIntelligentDialog::create(nullptr, SPEED_FOR_START);
  test->setOnCompleteFunc([](const ptc::Region&) { ADD_FAILURE(); });
  test->show();
  client.run();
  // The place of the button is noted while it is there, as the tap comes after the dialog has gone
  // and must not count as a wish to start.
  const Point stop = client.findByText(tr("speed_stop_testing"))->getWorldBoundingBox().center();
  ASSERT_TRUE(client.runUntil([this] { return !client.find<SpeedTestDialog>(); }, 60));
  client.tap(stop);
  client.run(0.1);
}

TEST_F(RegionsTest, AStoppedTestOfAJoinOffersTheBestSoFarOrAnotherTry) {
  for (int region = 2; region <= 6; ++region) setLine(region, {.breaksAfter = 0});
  ASSERT_TRUE(loggedIn());
  ASSERT_TRUE(waitFor([] { return speedOfRegion(1) > 0; }));
  UserProfile::setDisplaySize(UserProfile::DISPLAY_480P);
  NLS::getInstance()->JoinQueue(-1, joinOfGame(1));
  ASSERT_TRUE(choose(tr("nls_goto_speed_test")));
  // The reports add up over both rounds: the first stop waits for one report and gets the offer to
  // try again, the second waits for two and gets the offer to start with region 1.
  for (int round = 1; const char* answer : {"speed_intelligent_test_stoped_and_retry_btn_name",
                                            "speed_intelligent_test_stoped_and_start_btn_name"}) {
    ASSERT_TRUE(waitFor([&] { return speedReports() == round; }));
    ASSERT_TRUE(choose(tr("speed_stop_testing")) && waitForText(tr(answer)));
    lookAt("stopped");
    ASSERT_TRUE(choose(tr(answer)));
    ++round;
  }
  ASSERT_TRUE(waitForScreen(ScreenKind::queue));
  EXPECT_THAT(runningGames().queueInfo.gameInfo.regionIds, ElementsAre(1));
}

TEST_F(RegionsTest, TheTestFilesAreFetchedButNeverOntoTheFolder) {
  ASSERT_TRUE(loggedIn());
  const std::string index = MyUser::getH264Idx();
  // The address ends in "..", which names a folder when it is used as a file name. The download
  // has to fail and the temporary folder has to stay as it is.
  MyUser::setH264Idx(client.web.url() + "/tests/..");
  auto* refused = DownLoadVideoTestFileDialog::create();
  refused->show();
  ASSERT_TRUE(waitForText(tr("checkupdate_checkupdateprogressdialog_dlfailedtip")));
  lookAt("download");
  EXPECT_TRUE(std::filesystem::is_directory(GetTempDirtory()));
  ASSERT_TRUE(choose(tr("common_cancel")));
  ASSERT_TRUE(choose(tr("flux_end_test_lab")));
  ASSERT_FALSE(client.find<DownLoadVideoTestFileDialog>());

  MyUser::setH264Idx(index);
  DownLoadVideoTestFileDialog::create()->show();
  ASSERT_TRUE(waitUntilGone<DownLoadVideoTestFileDialog>());
  // A missing file fails the test as well, because file_size throws then.
  EXPECT_GT(
      std::filesystem::file_size(GetTempDirtory() + DownLoadVideoTestFileDialog::getFileName(MyUser::getH264File())),
      0);
}

}  // namespace
