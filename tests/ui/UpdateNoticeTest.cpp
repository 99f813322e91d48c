/*
 * Checks when the notice of a new version appears over a screen, what its buttons do, and how the
 * kind of screen holds it back or stops the updater. A test offers version 301 to a client of
 * version 300, pushes screens of various kinds and waits for the notice, then looks at the calls
 * that reached the Java side. The updater and the flags of the notice are shared by the whole
 * process, so the fixture and the loops put them back before they go on.
 */
#include "core/update/UpdateNotice.h"

#include "core/Global.h"
#include "core/entries/Settings.h"
#include "core/events/Core.h"
#include "core/text/Texts.h"
#include "core/update/NorvaUpdateTipsDialog.h"
#include "ui/SceneTest.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

namespace {

class UpdateNoticeTest : public SceneTest {
 protected:
  UpdateNoticeTest() {
    Global::setVersionInfo(300, "3.0", "official", "");
    files::createFolder(GetTempDirtory());
    replies["/client.apk"] = "PK\3\4AndroidManifest.xmlPK\5\6";
    stage.has("app/activity/AppActivity", "installLocationApk", "(Ljava/lang/String;)V");
    stage.has("app/activity/AppActivity", "UpdateForMarket", "()V");
    // One updater serves all tests, so what it learned in an earlier one has to go.
    updater->reset();
  }
  ~UpdateNoticeTest() override {
    UpdateNotice::updateTipsShown = UpdateNotice::installWhenDownloaded = false;
    Global::setNetworkState(Global::NETWORK_NONE);
    // A test's callback may refer to its local variables, which are gone by now.
    screens::replaceWithCheckUpdate = nullptr;
  }

  enum Urgency { optional = 1, forced = 2 };
  // A store of 1 makes it an update of the market instead of a package to download. The
  // description is markup on purpose: the notice has to show it as plain text, a "b".
  void offer(Urgency urgency, int store = 0) {
    replies["client_ver"] = R"({"ret":0,"ver":{"store":)" + std::to_string(store) +
                            R"(,"latest":{"ver":301,"desc":"<p>a&nbsp;&ldquo;b&rdquo;</p>","force_update":)" +
                            std::to_string(urgency) + R"(,"url":")" + server.url() + R"(/client.apk"}}})";
  }
  bool isShown() const { return stage.find<NorvaUpdateTipsDialog>(); }
  /// Until it hears what is pressed.
  bool waitForNotice() {
    const bool came = stage.runUntil([this] { return isShown(); });
    // Runs even if no notice came, so the result is kept from before.
    stage.run(0.4);
    return came;
  }

  Updater* const updater = Updater::getInstance();
};

TEST_F(UpdateNoticeTest, AForcedUpdateIsAnnouncedOnceAndInstalledWhenItHasArrived) {
  int checks = 0;
  screens::replaceWithCheckUpdate = [&] { ++checks; };
  offer(forced);
  // A forced update is announced over the welcome screen too, where an optional one would wait.
  push<ScreenOf<ScreenKind::welcome>>();
  ASSERT_TRUE(waitForNotice());
  EXPECT_TRUE(stage.findByText("a \"b\""));
  stage.key(KEY_BACK);
  stage.pad(BUTTON_B);
  stage.tap(Point{5, 5});
  // Neither the back key, the pad's B nor a tap beside it may close a forced notice.
  ASSERT_TRUE(isShown());

  stage.pad(BUTTON_A);
  EXPECT_EQ(checks, 1);
  // The press comes before the package is there. The installer has to follow by itself when the
  // download ends, and just once.
  ASSERT_TRUE(stage.runUntil([this] { return !stage.calls.empty(); }));
  EXPECT_THAT(stage.calls, ElementsAre(StartsWith("installLocationApk")));
  push();
  EXPECT_FALSE(isShown());
}

TEST_F(UpdateNoticeTest, AForcedUpdateThatComesAfterACheckWithoutOneIsAnnounced) {
  push<ScreenOf<ScreenKind::checkUpdate>>();
  ASSERT_TRUE(stage.runUntil([this] { return updater->isChecked(); }));
  offer(forced);
  // Forgets the finished check, so that the next one asks the service again and finds the new
  // offer.
  updater->reset();
  updater->checkAndDownload();
  EXPECT_TRUE(waitForNotice());
}

TEST_F(UpdateNoticeTest, EachPressOpensTheInstallerOnce) {
  screens::replaceWithCheckUpdate = [] {};
  for (const Urgency urgency : {forced, optional}) {
    SCOPED_TRACE(urgency);
    Global::setNetworkState(Global::NETWORK_WIFI);
    stage.calls.clear();
    updater->reset();
    // Both rounds share the updater and this flag. Left set by the first, it would stand for a
    // notice already shown.
    UpdateNotice::updateTipsShown = false;
    offer(urgency);
    push();
    ASSERT_TRUE(stage.runUntil([this] { return updater->isDownloadFinish(); }));
    ASSERT_TRUE(waitForNotice());
    // The download has finished, but its file disappears before the first press, so that press has
    // to fetch the package again.
    for (const std::string& package : files::list(GetTempDirtory())) files::remove(GetTempDirtory() + package);
    for (const size_t presses : {1, 2, 3}) {  // the first has to wait for the package
      stage.tap(stage.findByText("checkupdate_update"));
      ASSERT_TRUE(stage.runUntil([&] { return stage.calls.size() >= presses; }));
      // Time for a second call that would come late. After three presses there are exactly three
      // calls.
      stage.run(1);
      EXPECT_EQ(stage.calls.size(), presses);
    }
    // The notice is still on this screen and would be found by the next round.
    Director::getInstance().popScene();
  }
}

TEST_F(UpdateNoticeTest, WhoeverRefusesAForcedUpdateEndsTheClient) {
  offer(forced);
  push();
  ASSERT_TRUE(waitForNotice());
  stage.tap(stage.findByText("checkupdate_exitapp"));
  EXPECT_TRUE(Director::getInstance().isEnding());
}

TEST_F(UpdateNoticeTest, AnOptionalUpdateWaitsForItsPackageAndTheEndOfTheWelcome) {
  Global::setNetworkState(Global::NETWORK_WIFI);
  offer(optional);
  push<ScreenOf<ScreenKind::welcome>>();
  ASSERT_TRUE(stage.runUntil([this] { return updater->isDownloadFinish(); }));
  // The package has arrived, so it is the welcome screen alone that holds the notice back now.
  EXPECT_FALSE(isShown());
  push();
  ASSERT_TRUE(waitForNotice());

  stage.key(KEY_ENTER);
  EXPECT_THAT(stage.calls, ElementsAre(StartsWith("installLocationApk")));
  // The installer was closed, and the user thinks better of it.
  bool postponed = false;
  // Listens on the running scene, where the refusal of an optional update is announced. Unlike the
  // refusal of a forced one it doesn't end the client.
  on(Director::getInstance().getRunningScene(), events::norvaupdatetips_event_no, [&] { postponed = true; });
  for (const int key : {KEY_LEFT_ARROW, KEY_LEFT_ARROW, KEY_ENTER}) stage.key(key);
  EXPECT_TRUE(postponed);
  EXPECT_FALSE(isShown());
  EXPECT_FALSE(Director::getInstance().isEnding());
}

TEST_F(UpdateNoticeTest, ANoticeThatGoesUnansweredWithItsScreenComesAgain) {
  offer(forced);
  push();
  ASSERT_TRUE(waitForNotice());
  push<ScreenOf<ScreenKind::game>>();  // one that was offered meanwhile
  EXPECT_FALSE(isShown()) << "it waits below";
  // The updater forgets the offer while the notice is covered. The notice must still know that it
  // was forced when it comes back, and offer to exit.
  updater->reset();
  Director::getInstance().popScene();
  stage.run();
  ASSERT_TRUE(isShown());
  EXPECT_TRUE(stage.findByText("checkupdate_exitapp")) << "there is no later";

  // The scene goes together with its unanswered notice, so having been shown once must not keep it
  // from coming on the next one.
  Director::getInstance().replaceScene(make<ScreenOf<ScreenKind::welcome>>());  // the login has expired
  EXPECT_TRUE(waitForNotice());
}

TEST_F(UpdateNoticeTest, AnUpdateOfTheMarketLeadsThereAndAForcedOneAsksWhoComesBackWithoutIt) {
  Global::setNetworkState(Global::NETWORK_WIFI);
  for (const Urgency urgency : {optional, forced}) {
    SCOPED_TRACE(urgency);
    stage.calls.clear();
    updater->reset();
    UpdateNotice::updateTipsShown = false;
    offer(urgency, 1);
    push();
    ASSERT_TRUE(stage.runUntil([this] { return updater->isChecked(); }));
    // An optional update is announced with the next screen after the check, a forced one on the
    // screen that is already there.
    if (urgency == optional) push();
    ASSERT_TRUE(waitForNotice());
    stage.tap(stage.findByText("checkupdate_update"));
    // The forced notice stays for whoever returns from the market without the update, the optional
    // one closes with the press.
    EXPECT_EQ(isShown(), urgency == forced);
    EXPECT_THAT(stage.calls, ElementsAre("UpdateForMarket"));
  }
  // Even over Wi-Fi the package isn't fetched when the market delivers it.
  EXPECT_THAT(queries("/client.apk"), IsEmpty());
}

TEST_F(UpdateNoticeTest, QueuesAndGamesStopWhatIsUnderWay) {
  offer(optional);
  push<ScreenOf<ScreenKind::queue>>();
  EXPECT_FALSE(updater->isBusy());
  push();
  ASSERT_TRUE(stage.runUntil([this] { return updater->isChecked(); }));
  push<ScreenOf<ScreenKind::rooms>>();
  // A screen of rooms leaves the result of the check alone, unlike the game below, which stops the
  // download and drops the result too.
  EXPECT_TRUE(updater->isChecked());

  Director::getInstance().pushScene(make<ScreenOf<ScreenKind::game>>());  // enters before the transfer can report
  updater->startDownload();
  stage.run();
  EXPECT_FALSE(updater->isBusy());
  EXPECT_FALSE(updater->isChecked());
}

}  // namespace
