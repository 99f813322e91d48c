/*
 * Drives the region list that the lobby shares through one Server instance. Setting the list also
 * settles which region stays selected in UserProfile, and lookups go through an ordinary and an
 * exclusive list. The later tests load both lists with a canned region_list reply, let that fail,
 * and follow the question whether to try again through to the waiting callbacks.
 */
#include "lobby/Server.h"

#include "LobbyTest.h"
#include "core/entries/Lobby.h"
#include "ui/dialog/DialogMessage.h"

using testing::ElementsAre;

namespace {

ptc::Region region(int id, int kbps = -1, int isSelected = 0) {
  ptc::Region region;
  region.set_id(id);
  region.set_is_selected(isSelected);
  ptc::Region::last_speed_test test;
  test.set_kbps(kbps);
  region.set_last_speed_test(test);
  return region;
}

struct ServerTest : LobbyTest {
  Server& regions = *Server::getInstance();
};

TEST_F(ServerTest, ChoosesARegionThatCanBePlayedIn) {
  // before is the stored choice, after what is left of it. Without a choice the region with
  // is_selected 1 is taken, not the one with 2. A stored region stays at 0 kbps, but goes at -1 or
  // when the list lacks it, and region 2 doesn't step in, as it isn't marked as selected.
  const struct {
    int before;
    Server::Regions regions;
    int after;
  } cases[] = {
      {-1, {region(1, 5000), region(2, 5000, 1), region(3, 5000, 2)}, 2},
      {1, {region(1, 0)}, 1},
      {1, {region(1, -1)}, -1},
      {1, {region(2, 5000)}, -1},
      {-1, {region(1, 5000)}, -1},
  };
  for (const auto& [before, list, after] : cases) {
    UserProfile::setSelectServer(before, false);
    regions.SetRegionArray(list);
    EXPECT_EQ(UserProfile::getSelectServer(), after) << before;
  }
}

TEST_F(ServerTest, FindsExclusiveRegionsAfterTheOthers) {
  regions.SetRegionArray({region(1, 100)});
  regions.SetExclusiveRegionArray({region(1, 200), region(2, 200)});
  // -9 stands for a region that wasn't found, which keeps it apart from the -1 that region() sets
  // by default.
  const auto speed = [](const std::optional<ptc::Region>& region) {
    return region ? region->get_last_speed_test().get_kbps() : -9;
  };
  EXPECT_EQ(speed(regions.GetRegionByID(1)), 100);
  EXPECT_EQ(speed(regions.GetExclusiveRegionByID(1)), 200);
  EXPECT_EQ(speed(regions.GetRegionByID(3)), -9);

  // Region 2 is in the exclusive list alone and still takes the result. Region 3 is in neither, so
  // its result is dropped and no entry appears.
  regions.SetRegionSpeedTest(2, 300, 20);
  regions.SetRegionSpeedTest(3, 300, 20);
  EXPECT_EQ(screens::regionSpeed(2), 300);
  EXPECT_EQ(screens::regionSpeed(3), std::nullopt);

  // Region 2 isn't in the ordinary list yet and is added, region 1 is replaced where it is: one
  // entry becomes two, not three.
  regions.ModifyRegion(region(2, 400));
  regions.ModifyRegion(region(1, 500));
  EXPECT_EQ(regions.GetRegionArray().size(), 2u);
  EXPECT_EQ(speed(regions.GetRegionByID(2)), 400);
  EXPECT_EQ(speed(regions.GetRegionByID(1)), 500);
}

TEST_F(ServerTest, IsLoadedWhenItIsNeeded) {
  int calls = 0;
  const auto done = [&] { ++calls; };
  // Without a token nothing is asked and done isn't called. The two queries counted at the end are
  // the refused one and its repetition.
  UserProfile::setLoginToken("");
  regions.update(done);
  EXPECT_EQ(stage.find<Dialog>(), nullptr);

  UserProfile::setLoginToken("token");
  UserProfile::setSelectServer(1, false);
  replies["region_list"] = R"({"ret":5,"msg":"Closed"})";
  regions.update(done);
  ASSERT_TRUE(stage.runUntil([&] { return stage.find<DialogMessage>(); }));
  EXPECT_EQ(UserProfile::getSelectServer(), -1);

  replies["region_list"] =
      R"({"ret":0,"regions":[{"id":4,"is_selected":1,"last_speed_test":{"kbps":9}}],"engross_region":[{"id":5}]})";
  stage.tap(stage.findByText("common_retry"));
  ASSERT_TRUE(stage.runUntil([&] { return calls == 1; }));
  EXPECT_EQ(UserProfile::getSelectServer(), 4);
  EXPECT_TRUE(regions.GetExclusiveRegionByID(5));

  // The list is there by now, so done is called before update returns and no third query goes out.
  regions.update(done);
  EXPECT_EQ(calls, 2);
  EXPECT_EQ(queries("region_list").size(), 2u);
}

TEST_F(ServerTest, AQuestionWhetherToTryAgainGoesWhenTheyHaveCome) {
  for (const bool isDeclined : {false, true}) {
    // An empty list makes update ask the service again. Without this the second round would find
    // region 4 from the first.
    regions.SetRegionArray({});
    int first = 0, second = 0;
    replies["region_list"] = R"({"ret":5,"msg":"Closed"})";
    regions.update([&] { ++first; });
    ASSERT_TRUE(stage.runUntil([&] { return stage.find<DialogMessage>(); }));
    // Declining gives up the first callback, so it stays at 0. If the question is still open when
    // the second update succeeds, the dialog closes by itself and the first caller is served too.
    if (isDeclined) stage.tap(stage.findByText("common_sure"));
    replies["region_list"] = R"({"ret":0,"regions":[{"id":4}]})";
    regions.update([&] { ++second; });  // as after a change of the network
    ASSERT_TRUE(stage.runUntil([&] { return second == 1; }));
    stage.run(0.1);
    EXPECT_FALSE(stage.find<Dialog>());
    EXPECT_EQ(first, !isDeclined);
  }
}

}  // namespace
