// From a game's page into the lobby's queue.

#include <thread>

#include "CatalogTest.h"
#include "catalog/detail/GameDetailButtons.h"
#include "catalog/detail/GameDetailNoGamePadDialog.h"
#include "catalog/detail/GameDetailScene.h"
#include "catalog/detail/SaveUploadFaileDialog.h"
#include "core/Global.h"
#include "core/entries/Launch.h"
#include "core/entries/Lobby.h"
#include "core/entries/Pay.h"
#include "core/entries/Saves.h"
#include "core/events/Pay.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "lobby/NLS.h"
#include "support/EarlyPress.h"
#include "support/JavaCalls.h"
#include "ui/controls/CheckBoxItem.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/dialog/StartGameTipsDialog.h"

namespace {

using namespace DiriziDara;
using Serial = ptc::get_last_save::response::serial;

// Of the demo.
constexpr int owned = 1, onTrial = 2, forMembers = 4, withTips = 7, withoutTime = 9;

// Fixture for starts from a game's page. A test opens the page, presses start or returns to the
// page, then reads what went into the queue from NLS's last join. Getting the last save is
// replaced by a canned answer, so a join with serial 41 and save 42 came from there, and one with
// 51 and 52 from ChosenSave.
class GameStartTest : public CatalogTest {
 protected:
  void SetUp() override {
    lastSave.from_json(R"({"id":41,"save":{"id":42,"serial_id":41,"upload_time":9,"mod_id":0}})");
  }
  // Both settings are static and outlive the test. Left on mobile data, the next test would meet
  // the network warning instead of the queue.
  ~GameStartTest() override {
    Global::setNetworkState(Global::NETWORK_NONE);
    Global::setShowNetTips(true);
  }

  // Hides the base version to pick a server and replace the last-save request first. The
  // replacement reads lastSave when it is called, so a test may change the save before it presses
  // start.
  [[nodiscard]] bool openPage(int game) {
    if (!loggedIn()) return false;
    UserProfile::setSelectServer(1, false);
    replace(screens::getGameLastSave,
            [this](int, int, Node*, const std::function<void(const Serial&)>& take) { take(lastSave); });
    return CatalogTest::openPage(game);
  }
  // The comma lets the page settle after a successful choice; the result tells only whether the
  // button could be chosen, not whether a game started.
  [[nodiscard]] bool pressStart() { return choose(client.find<GameDetailStartGameBtn>()) && (settle(), true); }
  static const NLS::Join& lastJoin() { return NLS::getInstance()->GetLastJoin(); }
  // A join recorded earlier for the same game satisfies this too, so tests that start a game twice
  // compare another field as well.
  bool joins(int game) {
    return waitFor([&] { return lastJoin().gameId == game; });
  }
  /// As the list of saves does it.
  void comeBackWithSave() {
    Director::getInstance().pushScene(make<NorvaScene>());
    client.run();
    // Set while the other scene is on top, because the page takes up the chosen save when it is
    // returned to.
    ChosenSave::SAVEID = 52, ChosenSave::SERIALID = 51;
    comeBack();
  }
  void comeBack() {
    // After comeBackWithSave another scene already covers the page, and a second one would make
    // the pop end there instead of on the page. The run between push and pop lets the new scene
    // take over first.
    if (runningScreenKind() == ScreenKind::gamePage) Director::getInstance().pushScene(make<NorvaScene>());
    client.run();
    Director::getInstance().popScene();
    settle();
  }

  Serial lastSave;
};

using StartByTest = ByEachInput<GameStartTest>;
INSTANTIATE_FOR_EACH_INPUT(StartByTest);

TEST_P(StartByTest, PaidTimeStartsFromTheLastSave) {
  ASSERT_TRUE(openPage(owned));
  ASSERT_TRUE(pressStart());
  ASSERT_EQ(client.find<GameDetailNoGamePadDialog>() != nullptr, by == By::keys) << "a remote alone can't play";
  if (by == By::keys) {
    lookAt("no-gamepad");
    ASSERT_TRUE(choose(tr("nls_start_game")));
  }
  ASSERT_TRUE(joins(owned));
  // The canned save has mod_id 0, yet the join is expected to carry -1.
  EXPECT_EQ(
      std::tuple(lastJoin().gameMode, lastJoin().payment, lastJoin().serialId, lastJoin().saveId, lastJoin().modId),
      std::tuple(kModeSingleSaves, kPaymentPaid, 41, 42, -1));
}

TEST_F(GameStartTest, MobileDataIsWarnedOfOnceAndATrialIsEnough) {
  ASSERT_TRUE(openPage(onTrial));
  Global::setNetworkState(Global::NETWORK_MOBILE);
  client.tap(client.find<GameDetailStartGameBtn>());
  ASSERT_TRUE(outlastsEarlyTap(client, tr("common_cancel")));
  // Back must leave the warning standing; it has to be answered with one of its buttons.
  press(Press::back);
  ASSERT_TRUE(shows(tr("norvascene_4g_tips")));
  ASSERT_TRUE(choose(tr("common_cancel")));
  EXPECT_NE(lastJoin().gameId, onTrial);
  // Still on mobile data, but no warning is answered this time: a second one would keep the game
  // out of the queue and fail the next line.
  ASSERT_TRUE(pressStart());
  ASSERT_TRUE(joins(onTrial));
  EXPECT_EQ(lastJoin().payment, kPaymentTrial);
}

TEST_F(GameStartTest, WithoutTimeItLeadsToThePurchaseAndStartsAfterIt) {
  ASSERT_TRUE(openPage(withoutTime));
  int offered = 0;
  replace(screens::openBuyGame, [&](const GameRecord& game, bool) { offered = game.get_game_id(); });
  ASSERT_TRUE(pressStart());
  lookAt("no-time");
  ASSERT_TRUE(choose(tr("room_no_time_buy")));
  EXPECT_EQ(offered, withoutTime);

  // A record with expired 0 counts as having time, here and in the tests below.
  changeRecords([](GameRecord& game) { game.set_expired(0); });
  // Asks for the start ahead of the return, so the game must join with no further press.
  screens::startGameOnReturn();
  comeBack();
  EXPECT_TRUE(joins(withoutTime));
}

TEST_P(StartByTest, TimeBoughtOnAnotherDeviceIsEnough) {
  ASSERT_TRUE(openPage(withoutTime));
  const Toasts toasts = catchToasts();
  client.web.refuseNext(record, 1, "维护中");
  ASSERT_TRUE(pressStart());
  EXPECT_TRUE(waitFor([&] { return !toasts->empty(); }));
  // With the record refused, the page can't tell whether time is left, so it may report the
  // failure but not claim that time has run out.
  EXPECT_FALSE(shows(tr("gameinfo_time_less_tips"))) << "nobody knows";

  // The time is added on the service's side without telling the page, so the second press has to
  // read the record again to find it.
  client.web.withState([](demo::State& state) { state.owned[withoutTime] = std::time(nullptr) + 3600; });
  ASSERT_TRUE(pressStart());
  if (by == By::keys) ASSERT_TRUE(choose(tr("nls_start_game")));
  EXPECT_TRUE(joins(withoutTime));
}

TEST_F(GameStartTest, AStartThatWasAskedForIsNotLeftToAnotherGame) {
  ASSERT_TRUE(openPage(withoutTime));
  client.web.refuseNext(record, 1, "维护中");
  screens::startGameOnReturn();
  comeBack();
  ASSERT_TRUE(openPage(owned));
  // A request left over from the first game would show here either as the gamepad dialog or as a
  // join.
  EXPECT_FALSE(client.find<GameDetailNoGamePadDialog>());
  EXPECT_NE(lastJoin().gameId, owned);
}

TEST_F(GameStartTest, WithoutItsRecordThePageReadsItBeforeItStarts) {
  ASSERT_TRUE(loggedIn());
  // Opening the page uses up this refusal, so the page stands without a record and the press has
  // to fetch it. Save 42 in the join then shows that the start still went through the last save.
  client.web.refuseNext(record, 1, "维护中");
  client.web.spoilNext(ranks, demo::Fault::HangUp);
  UserProfile::setSelectServer(1, false);
  replace(screens::getGameLastSave,
          [this](int, int, Node*, const std::function<void(const Serial&)>& take) { take(lastSave); });
  ASSERT_TRUE(open(1, R"({"game_id":1})"));
  lookAt("without-record");
  ASSERT_TRUE(pressStart());
  ASSERT_TRUE(joins(owned));
  EXPECT_EQ(lastJoin().saveId, 42);
}

TEST_F(GameStartTest, ALockedGameSaysWhy) {
  changeRecords([](GameRecord& game) { game.set_level(30); });
  ASSERT_TRUE(openPage(onTrial));
  lookAt("locked");
  ASSERT_TRUE(pressStart());
  EXPECT_TRUE(waitForText(sf(tr("gameinfo_level_less_tips"), 30)));
  const auto isLocked = [this] { return client.find<GameDetailStartGameBtn>()->isLock(); };
  EXPECT_TRUE(isLocked());
  // Level 30 is just enough and 29 is not. Ending on 29 leaves the button locked, so the unlocking
  // below can only come from the record that is read on return, not from the user's level.
  for (const int level : {30, 29}) {
    MyUser::BeginSet();
    MyUser::setLevel(level);
    MyUser::EndSet();
    EXPECT_EQ(isLocked(), level < 30);
  }

  changeRecords(nullptr);
  comeBack();
  EXPECT_FALSE(isLocked());
}

TEST_F(GameStartTest, TipsComeLastFirstUntilTheyAreSwitchedOff) {
  changeRecords([](GameRecord& game) { game.set_expired(0); });
  ASSERT_TRUE(openPage(withTips));
  const std::string last = "    按住\"LT\"瞄准，松开射箭。";
  ASSERT_TRUE(pressStart());
  ASSERT_TRUE(shows(last));
  lookAt("tip");
  ASSERT_TRUE(choose(client.find<CheckBoxItem>()));
  ASSERT_TRUE(choose(tr("common_sure")));
  // Confirming one tip leads to the next, not yet into the queue; back then drops the whole start.
  ASSERT_TRUE(client.find<StartGameTipsDialog>());
  press(Press::back);
  EXPECT_NE(lastJoin().gameId, withTips);

  ASSERT_TRUE(pressStart());
  // Only the ticked tip is gone; the remaining one still has to be confirmed before the game
  // joins.
  EXPECT_FALSE(shows(last));
  ASSERT_TRUE(choose(tr("common_sure")));
  EXPECT_TRUE(joins(withTips));
}

TEST_F(GameStartTest, AGamesOwnRegionMustBeFastEnough) {
  changeRecords([](GameRecord& game) { game.set_expired(0); });
  ASSERT_TRUE(openPage(forMembers));
  // The limit lies between the two: 3071 must not start, which the check at the top of the second
  // round proves, and 3072 must.
  for (const int kbps : {3071, 3072}) {
    EXPECT_NE(lastJoin().gameId, forMembers);
    replace(screens::testGameRegions, [kbps](Node*, const auto&, const std::function<void(const ptc::Region&)>& take) {
      ptc::Region region;
      region.from_json(sf(R"({"id":2,"last_speed_test":{"kbps":%d}})", kbps));
      take(region);
    });
    ASSERT_TRUE(pressStart());
  }
  ASSERT_TRUE(joins(forMembers));
  EXPECT_THAT(lastJoin().regionIds, testing::ElementsAre(2));
}

TEST_F(GameStartTest, WithoutGamepadTheStoredRegionMustBeTheGames) {
  by = By::keys;
  changeRecords([](GameRecord& game) { game.set_expired(0); });
  ASSERT_TRUE(openPage(forMembers));
  int tests = 0;
  // Stores the game's first region and leaves the callback uncalled, so the first start ends here.
  // The second finds a region of the game stored and joins without another test, hence one test
  // for two presses.
  replace(screens::testGameRegions, [&](Node*, const auto& regions, const auto&) {
    ++tests;
    UserProfile::setSelectExclusiveServer(regions.front().get_id());
  });
  UserProfile::setSelectExclusiveServer(999);
  for (int i = 0; i < 2; ++i) {
    EXPECT_NE(lastJoin().gameId, forMembers);
    ASSERT_TRUE(pressStart());
    ASSERT_TRUE(choose(tr("nls_start_game")));
  }
  EXPECT_TRUE(joins(forMembers));
  EXPECT_EQ(tests, 1);
}

TEST_F(GameStartTest, OnlyAnSvipNamesARoom) {
  changeRecords([](GameRecord& game) { game.set_expired(0); });
  ASSERT_TRUE(openPage(onTrial));
  // Both texts are handed over, but the join must carry them empty for this user.
  replace(screens::askForNewRoom, [](Node*, const auto& create) { create("name", "1234"); });
  ASSERT_TRUE(choose(tr("gameinfo_mulit_game_lab")));
  ASSERT_TRUE(joins(onTrial));
  EXPECT_EQ(std::tuple(lastJoin().gameMode, lastJoin().text1, lastJoin().text2), std::tuple(kModeRoomSaves, "", ""));
}

// --- Saves

TEST_F(GameStartTest, TheServicesOwnLastSaveGoesIntoTheQueue) {
  // Calls the base version to keep the real last-save request. Its serial comes from the demo
  // service, so the test asks only for a positive one.
  ASSERT_TRUE(CatalogTest::openPage(owned));
  UserProfile::setSelectServer(1, false);
  ASSERT_TRUE(pressStart());
  ASSERT_TRUE(joins(owned));
  EXPECT_GT(lastJoin().serialId, 0);
}

TEST_F(GameStartTest, AChosenSaveWaitsForTimeThatIsBoughtLater) {
  ASSERT_TRUE(openPage(withoutTime));
  comeBackWithSave();
  EXPECT_TRUE(waitForText(tr("gameinfo_unbuy_tips")));
  changeRecords([](GameRecord& game) { game.set_expired(0); });
  comeBack();
  ASSERT_TRUE(joins(withoutTime));
  // The chosen save is used up by the start: SERIALID is back at -1, so a later return can't start
  // it again.
  EXPECT_EQ(std::tuple(lastJoin().serialId, lastJoin().saveId, ChosenSave::SERIALID), std::tuple(51, 52, -1));
}

TEST_F(GameStartTest, StartTakesTheRefusedSaveWhenTheRecordIsLostAfterThePurchase) {
  ASSERT_TRUE(openPage(withoutTime));
  comeBackWithSave();
  ASSERT_TRUE(waitForText(tr("gameinfo_unbuy_tips")));
  changeRecords([](GameRecord& game) { game.set_expired(0); });
  // Must be set before the return, which reads the record. The return then can't start the game,
  // and the press has to take the held save 51 rather than the last save 41.
  client.web.refuseNext(record, 1, "维护中");
  comeBack();
  ASSERT_TRUE(pressStart() && joins(withoutTime));
  EXPECT_EQ(lastJoin().serialId, 51);
}

TEST_F(GameStartTest, ARefusedSaveIsForgottenAtTheNextReturn) {
  ASSERT_TRUE(openPage(withoutTime));
  comeBackWithSave();
  ASSERT_TRUE(waitForText(tr("gameinfo_unbuy_tips")));
  // This return still finds no time and drops the save, so the time that comes afterwards starts
  // nothing.
  comeBack();
  changeRecords([](GameRecord& game) { game.set_expired(0); });
  comeBack();
  EXPECT_NE(lastJoin().gameId, withoutTime);
}

TEST_F(GameStartTest, ARefusedSaveIsForgottenOnceTheUserStartsOtherwise) {
  ASSERT_TRUE(openPage(withoutTime));
  comeBackWithSave();
  ASSERT_TRUE(waitForText(tr("gameinfo_unbuy_tips")));
  changeRecords([](GameRecord& game) { game.set_expired(0); });  // by the phone
  ASSERT_TRUE(pressStart() && joins(withoutTime));
  ASSERT_NE(lastJoin().serialId, 51);
  comeBack();
  // Gives a belated start of the chosen save time to show up.
  client.run(2);
  EXPECT_NE(lastJoin().serialId, 51);
}

TEST_F(GameStartTest, AChosenSaveThatCouldNotStartDoesNotStartLaterUnasked) {
  ASSERT_TRUE(openPage(owned));
  client.web.refuseNext(record, 1, "维护中");
  comeBackWithSave();
  comeBack();
  EXPECT_NE(lastJoin().gameId, owned);
}

TEST_F(GameStartTest, StartTakesTheChosenSaveUntilTheRecordCanBeRead) {
  // The unread round comes first and leaves serial 51 in the last join, so the wait for 41 in the
  // second can't be met by an old join. There the event makes the page read its record, which ends
  // the hold on the chosen save.
  for (const bool isRead : {false, true}) {
    ASSERT_TRUE(openPage(owned));
    client.web.refuseNext(record, 1, "维护中");
    comeBackWithSave();
    if (isRead) emit(events::UPDATE_BUYGAMESCENE_INFO), settle();
    ASSERT_TRUE(pressStart());
    EXPECT_TRUE(waitFor([&] { return lastJoin().serialId == (isRead ? 41 : 51); })) << isRead;
  }
}

TEST_F(GameStartTest, AChosenSaveStartsWithTimeThatWasBoughtOnTheWayToIt) {
  ASSERT_TRUE(openPage(withoutTime));
  // Changed after the page was opened, so its own record is out of date and the return must read a
  // new one before judging the time.
  changeRecords([](GameRecord& game) { game.set_expired(0); });
  comeBackWithSave();
  EXPECT_TRUE(joins(withoutTime));
}

TEST_F(GameStartTest, ACancelledSaveIsForgotten) {
  ASSERT_TRUE(openPage(owned));
  Global::setNetworkState(Global::NETWORK_MOBILE);
  comeBackWithSave();
  ASSERT_TRUE(choose(tr("common_cancel")));
  comeBack();
  EXPECT_NE(lastJoin().gameId, owned);
}

TEST_F(GameStartTest, AChosenSaveStartsWhereItsGameRuns) {
  changeRecords([](GameRecord& game) { game.set_expired(0); });
  static constexpr int ofThisGame = 1, ofAnother = 999, chosenNow = 2;
  for (const int stored : {ofThisGame, ofAnother}) {
    ASSERT_TRUE(openPage(forMembers));
    replace(screens::testGameRegions, [](Node*, const auto&, const std::function<void(const ptc::Region&)>& take) {
      ptc::Region region;
      region.from_json(sf(R"({"id":%d,"last_speed_test":{"kbps":5000}})", chosenNow));
      take(region);
    });
    // Set after openPage, which selects server 1 itself. Server 3 must not turn up in the join: a
    // stored region of the game is used as it is, while 999 leads to a speed test that answers 2.
    UserProfile::setSelectServer(3, false);
    UserProfile::setSelectExclusiveServer(stored);
    comeBackWithSave();
    const int expected = stored == ofThisGame ? ofThisGame : chosenNow;
    EXPECT_TRUE(waitFor([&] { return lastJoin().regionIds == std::vector{expected}; })) << stored;
  }
}

TEST_F(GameStartTest, AChosenSaveOutlivesAnotherGamesPage) {
  ASSERT_TRUE(openPage(owned));
  Global::setNetworkState(Global::NETWORK_MOBILE);
  comeBackWithSave();
  ASSERT_TRUE(shows(tr("norvascene_4g_tips")));
  ASSERT_TRUE(CatalogTest::openPage(onTrial));
  Director::getInstance().popScene();
  settle();
  // The warning and its save must survive the other page on top; accepting it now starts the first
  // game with serial 51.
  ASSERT_TRUE(choose(tr("norvascene_iam_tuhao")) && joins(owned));
  EXPECT_EQ(lastJoin().serialId, 51);
}

TEST_F(GameStartTest, ASaveThatIsStillUploadingHoldsTheStartUp) {
  lastSave.from_json(R"({"id":41,"save":{"id":42,"serial_id":41,"upload_time":0}})");
  ASSERT_TRUE(openPage(owned));
  // Empty until the saves are opened, which tells a list that was not opened from one opened for
  // another serial.
  std::optional<int> managed;
  replace(screens::openSaves, [&](int, std::optional<int> serial) { managed = serial; });
  ASSERT_TRUE(pressStart());
  ASSERT_TRUE(shows(tr("gameinfo_save_uploading_tips")));
  ASSERT_TRUE(choose(client.find<DialogMessage>()->getButton(0)));
  EXPECT_EQ(managed, 41);
  EXPECT_NE(lastJoin().gameId, owned);
}

TEST_F(GameStartTest, AFailedUploadIsRecoveredOrStartedAnew) {
  constexpr char recovery[] = "GameSave/recovery_tmp_to_save";
  constexpr Point backup{1168, 510};
  // Without an upload time, save_type 11 marks the upload as failed; the test above, without that
  // type, gets the still-uploading message instead.
  lastSave.from_json(R"({"id":41,"save":{"id":42,"serial_id":41,"upload_time":0,"save_type":11}})");
  ASSERT_TRUE(openPage(owned));
  ASSERT_TRUE(pressStart());
  lookAt("upload-failed");

  client.web.refuseNext(recovery, 5, "请稍后再试");
  client.tap(backup);
  ASSERT_TRUE(waitForText("请稍后再试"));
  client.run(0.3);  // or the next tap counts as the second of two quick ones
  // Cancelling must bring back the failure dialog, which the second round waits for; restarting
  // then leads into the queue.
  for (const char* answer : {"common_cancel", "restart_lab"}) {
    ASSERT_TRUE(waitFor<SaveUploadFaileDialog>());
    // Serves one request, so each round sets it anew. The answer names save 40 where the request
    // named 42, and the join must carry the 40.
    client.web.tamperNext(recovery, [](const std::string&) {
      std::this_thread::sleep_for(std::chrono::milliseconds(400));  // the next tap is none of two quick ones
      return R"({"ret":102301008,"msg":"","save_info":{"serial_id":41,"save_id":40,"mod_id":0}})";
    });
    client.tap(backup);
    ASSERT_TRUE(outlastsEarlyTap(client, tr("restart_lab")) && choose(tr(answer)));
  }
  ASSERT_TRUE(joins(owned));
  EXPECT_EQ(lastRequest(recovery).number("saveid"), 42);
  EXPECT_EQ(lastJoin().saveId, 40);
}

}  // namespace
