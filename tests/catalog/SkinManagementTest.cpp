/*
 * Checks how a skin's picture sheet is loaded, replaced and dropped, and how the service is told
 * which skin is used. The tests judge the loaded skin by one frame in the shared SpriteFrameCache
 * and by whether the load's callback ran. SkinManagement is a single shared instance, so a late
 * download could still change what a later skin has set, and two tests hold a download back to
 * provoke that.
 */
#include "ui/player/SkinManagement.h"

#include "CatalogTest.h"
#include "core/screen/NorvaScene.h"
#include "demo/world/Skins.h"
#include "ui/dialog/LoadingDialog.h"

namespace {

class SkinManagementTest : public CatalogTest {
 protected:
  void SetUp() override {
    ASSERT_TRUE(loggedIn());
    skins = client.web.withState([](demo::State& state) { return demo::skins(state); });
  }
  // Tells whether the callback ran before the client settled. The callback writes to a local
  // variable, so the load has to be over by then.
  bool loads(const ptc::skin& skin) {
    bool done = false;
    manager.loadSpriteFrame(skin, [&](const ptc::skin&) { done = true; });
    settle();
    return done;
  }
  // The returned RefPtr keeps the old frame alive, so comparing it with a later one cannot be
  // fooled by a reused address.
  static RefPtr<SpriteFrame> button() { return SpriteFrameCache::getInstance().find("skin_normal.png"); }

  SkinManagement& manager = *SkinManagement::getInstance();
  std::vector<ptc::skin> skins;
};

TEST_F(SkinManagementTest, OnlyAWholeSheetTakesThePlaceOfTheLast) {
  ASSERT_TRUE(loads(skins[0]));
  const auto first = button();
  ASSERT_TRUE(first);

  // One load fails by its picture and the next by its missing plist. Neither may touch the frames
  // of the skin loaded before.
  client.web.spoilNext("/skins/2.png", demo::Fault::Nonsense);
  EXPECT_FALSE(loads(skins[1]));
  ptc::skin lost = skins[0];
  lost.set_plist_url(client.web.url() + "/skins/none.plist");
  EXPECT_FALSE(loads(lost));
  EXPECT_EQ(button(), first);

  EXPECT_TRUE(loads(skins[1])) << "what was damaged is fetched anew";
  EXPECT_TRUE(button() && button() != first);
  EXPECT_TRUE(loads(skins[1]));
  // One request got the damaged picture and one the good one. The repeated load of the same skin
  // needed no third.
  EXPECT_EQ(client.web.count("/skins/2.png"), 2);
  manager.removeSkinSpriteFrameCache();
  EXPECT_FALSE(button());
}

TEST_F(SkinManagementTest, TheDownloadEndsWithItsScreen) {
  Director::getInstance().pushScene(make<NorvaScene>());
  client.run();
  client.web.spoilNext("/skins/1.png", demo::Fault::Stall);
  manager.loadSpriteFrame(skins[0], [](const ptc::skin&) { ADD_FAILURE(); });
  ASSERT_TRUE(waitForRequest("/skins/1.png"));
  EXPECT_TRUE(client.find<LoadingDialog>());
  Director::getInstance().popScene();
  client.run(1);
  EXPECT_FALSE(client.find<LoadingDialog>());
  // Lets the held answer go. The wait after it gives the callback a chance to run, which would
  // fail the test.
  client.web.endFaults();
  client.runUntil([] { return false; }, 0.5);
}

TEST_F(SkinManagementTest, ASlowSkinKeepsNobodyWaitingAndReplacesNoLaterOne) {
  client.web.spoilNext("/skins/1.png", demo::Fault::Stall);
  manager.loadSpriteFrame(skins[0], [](const ptc::skin&) { ADD_FAILURE(); });
  ASSERT_TRUE(waitForRequest("/skins/1.png"));
  // Long enough for the loading dialog to give up while the download still hangs.
  client.run(10.5);
  ASSERT_FALSE(client.find<LoadingDialog>());
  ASSERT_TRUE(loads(skins[1]));
  const auto second = button();
  client.web.endFaults();
  // The first skin's answer may arrive now, but the button must stay the second skin's for the
  // whole wait.
  EXPECT_FALSE(client.runUntil([&] { return button() != second; }, 0.5));
}

TEST_F(SkinManagementTest, TheServiceSaysWhichSkinMayBeUsed) {
  std::string inUse;
  manager.reportUserSkin("2", [] { ADD_FAILURE(); });
  ASSERT_TRUE(waitForText("你还没有这款皮肤"));
  // The skin in use is asked for inside the success callback, so the question cannot overtake the
  // report.
  manager.reportUserSkin("1", [&] {
    manager.getUserSkin(
        [&](const ptc::GetUserSkin::response& reply) { inUse = reply.get_content().get_now_skin_id(); });
  });
  EXPECT_TRUE(waitFor([&] { return inUse == "1"; }));
}

}  // namespace
