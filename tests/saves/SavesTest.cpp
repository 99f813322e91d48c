/*
 * Runs the whole client against a demo service and checks what its screens show for saves, backups
 * and the market of serials, above all when an answer is lost, late or refused. The fixture opens
 * a screen and finds a save's cell, while a test prepares faults or answers on client.web before
 * the step that sends the request. Those preparations are used up by the next matching request, so
 * their place between the steps matters. Request counts run on through a test, so waiting for
 * number 2 includes the reading that opened the screen. Tests on SavesWalk repeat for each kind of
 * input, and the others may fix one through `by`.
 */
#include <regex>

#include "core/Global.h"
#include "core/entries/Stream.h"
#include "core/events/Stream.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "demo/world/GamePage.h"
#include "demo/world/Saves.h"
#include "demo/world/Shop.h"
#include "launch/start/DialogConnectGS.h"
#include "lobby/NLS.h"
#include "saves/Guides.h"
#include "saves/SaveRequests.h"
#include "saves/manager/SaveItemLayout.h"
#include "saves/manager/SaveRemarkDialog.h"
#include "saves/manager/SaveScene.h"
#include "saves/manager/SerialListScene.h"
#include "saves/manager/TempSaveScene.h"
#include "saves/market/BuySaveDialog.h"
#include "stream/GameSceneParam.h"
#include "streaming/demo/DemoService.h"
#include "support/Finding.h"
#include "support/WholeClientTest.h"
#include "ui/Spending.h"
#include "ui/controls/TextInput.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/dialog/LoadingDialog.h"
#include "ui/focus/FocusManager.h"

using namespace testing;

namespace {

// The vectors are compared whole, so the order of the actions counts as well. The third and fourth
// rows pin the limit for a trial: 300 left still offers tryOut, 299 does not. The last row shows
// that a purchase removes both tryOut and buy, even with 900 left, but keeps give.
TEST(SaveRules, AMarketRowOffersWhatItsStateAllows) {
  using enum SerialAction;
  const struct {
    int sale, bought, isDefault, trial;
    std::vector<SerialAction> actions;
  } cases[] = {{0, 0, 1, 0, {manage}},
               {0, 0, 0, 0, {setDefault, manage}},
               {1, 0, 0, 300, {tryOut, buy, give}},
               {1, 0, 0, 299, {buy, give}},
               {1, 1, 0, 900, {setDefault, manage, give}}};
  for (const auto& one : cases) {
    Serial serial;
    serial.set_is_sale(one.sale);
    serial.set_is_buy(one.bought);
    serial.set_is_default(one.isDefault);
    serial.set_left_trial_time(one.trial);
    // The distance from the start of the array is the row's index, which tells the failing case.
    // It works because the loop takes each row by reference, not as a copy.
    EXPECT_EQ(marketActions(serial), one.actions) << &one - cases;
  }
}

/// Game 1 has the saves 1 to 3 and the backups 4 and 5.
class SavesTest : public WholeClientTest {
 protected:
  // Succeeds once save 1 has a cell, so a prepared list has to contain that id. Login comes first,
  // and the flag is cleared before the screen opens.
  bool openSaves() {
    if (!loggedIn()) return false;
    UserProfile::setFirestEnterSaveDialog(false);
    return open(3, R"({"game_id":1})") && waitFor([this] { return cell(1); });
  }
  // Waits for the label of the buy button, so the list has to hold a serial that is for sale and
  // not yet bought.
  bool openMarket() {
    return open(49, R"({"game_id":1,"chargepoint_id":10013})") && waitForText(tr("gameinfo_buy_lab"));
  }
  // Gives null while no cell shows the save, which the tests use to wait for its coming and going.
  // Look the cell up again after a reading of the list instead of keeping the pointer.
  SaveItemLayout* cell(int save) {
    return findWhere<SaveItemLayout>(client, [&](auto& one) { return one.getData().get_id() == save; });
  }
  // Expects that a game has already been asked for: it waits for the connecting dialog, takes its
  // first button and returns once the game's screen is the running one.
  bool reachTheGame() {
    client.lobby->setPace(DiriziDara::DemoService::Pace::kHurried);
    return waitFor<DialogConnectGS>() && choose(client.find<DialogConnectGS>()->getButton(0)) &&
           waitFor([] { return runningScreenKind() == ScreenKind::game; });
  }
  // The comma runs lookAt between the two choices and drops its result, so the value is that of
  // the second choice. If the first choice fails, neither of the others happens.
  bool buy() { return choose(tr("gameinfo_buy_lab")) && (lookAt("buy"), choose(tr("buy_now_lab"))); }
};
// A single serial for 300 gold, or 200 with coupon 77. A purchase that uses the coupon has to send
// 77 as user_coupon_id, one without it sends -1.
constexpr char withCoupon[] = R"({"ret":0,"serialssave":[{"id":13,"is_sale":1,
    "chargepoint_id":10013,"chargepoint":{"gold":300,"less_gold":200,"buy_way":"coupon","coupon":[
    {"gold":200,"user_coupon_id":77,"title":"8 折券"}]}}]})";
using SavesWalk = ByEachInput<SavesTest>;
INSTANTIATE_FOR_EACH_INPUT(SavesWalk);

// Readings in the background, whether they succeed or fail, must neither take the focus from the
// buy button nor open a dialog.
TEST_F(SavesTest, AMarketThatIsLeftOpenForANightStaysAsItIs) {
  by = By::keys;
  ASSERT_TRUE(openMarket());
  ASSERT_TRUE(moveFocusTo(client.findByText(tr("gameinfo_buy_lab"))));
  const auto buyHasFocus = [this] {
    return client.findByText(tr("gameinfo_buy_lab")) == FocusManager::GetFocusWidget();
  };
  constexpr char read[] = "GameSave/my_serial_list";
  // One reading that succeeds, then two refusals in a row, so that a repeated failure is covered
  // too.
  for (const bool refused : {false, true, true}) {
    if (refused) client.web.refuseNext(read, 7, "no");
    // Counted before the clock moves, so that the wait below is for the reading this round causes
    // and not for an earlier one.
    const int before = client.web.count(read);
    Clock::advance(1'800'000);
    ASSERT_TRUE(waitForRequest(read, before + 1));
    settle();
    EXPECT_TRUE(buyHasFocus());
    EXPECT_FALSE(client.find<Dialog>());
  }
}

// Follows the choice of save 2 through both questions to the running session. The save screen has
// to be gone before the connection is awaited, and the session must carry the chosen id.
TEST_P(SavesWalk, TheGameStartsFromTheChosenSave) {
  ASSERT_TRUE(openSaves());
  lookAt("saves");
  ASSERT_TRUE(choose(cell(2)));
  lookAt("options");
  ASSERT_TRUE(choose(tr("save_usesave_item_title1")));
  lookAt("use");
  ASSERT_TRUE(choose(tr("save_use_save_with_unwrite_lab")));
  ASSERT_TRUE(waitUntilGone<SaveScene>());
  ASSERT_TRUE(reachTheGame());
  EXPECT_EQ(screens::runningSession()->getConnectGsInfo().saveId, 2);
}

// Two readings overlap and the older one is answered last. The newer answer is marked by turning
// save 1 into 99, so a return of cell 1 would show that the older list had replaced it.
TEST_F(SavesTest, TheNewestListStaysWhicheverComesLast) {
  constexpr char list[] = "GameSave/my_serial_list";
  ASSERT_TRUE(openSaves());
  const int asked = client.web.count(list);
  client.web.spoilNext(list, demo::Fault::Late);
  announceSavesChanged();
  ASSERT_TRUE(waitForRequest(list, asked + 1));
  // Set only after the first reading has been counted, so that the change applies to the second
  // one. The comma in the pattern keeps ids such as 11 from matching.
  client.web.tamperNext(
      list, [](const std::string& reply) { return std::regex_replace(reply, std::regex("\"id\":1,"), "\"id\":99,"); });
  announceSavesChanged();
  ASSERT_TRUE(waitFor([this] { return cell(99); }));
  // The faults end only once the newer list is on the screen. The checks then wait for the loading
  // dialog to go, so that they see the state after both readings.
  client.web.endFaults();
  ASSERT_TRUE(waitUntilGone<LoadingDialog>());
  EXPECT_TRUE(cell(99));
  EXPECT_FALSE(cell(1));
}

TEST_F(SavesTest, TheFocusStaysOnItsSaveWhenANewerOneArrives) {
  by = By::keys;
  ASSERT_TRUE(openSaves() && moveFocusTo(cell(2)));
  client.web.tamperNext("GameSave/my_serial_list", [](const std::string& reply) {
    // `$&` puts the matched text back, so save 9 is inserted ahead of the saves already in the
    // array. The focus has to follow save 2 itself and not the place it had.
    return std::regex_replace(reply, std::regex(R"("gamesaveinfo":\[)"), R"($&{"id":9,"upload_time":9},)");
  });
  announceSavesChanged();
  ASSERT_TRUE(waitFor([this] { return cell(9); }));
  EXPECT_TRUE(cell(2)->isFocused());
}

// After save 2 is deleted the focus must be on 3, and after 3 on 1. Whoever keeps confirming
// therefore does not meet save 1 while 3 is still there.
TEST_F(SavesTest, WhoDeletesOldSavesOneByOneKeepsTheNewest) {
  by = By::keys;
  ASSERT_TRUE(openSaves() && choose(cell(2)) && choose(tr("save_usesave_item_title2")) && choose(tr("common_sure")));
  ASSERT_TRUE(waitFor([this] { return !cell(2); }));
  // The cell can be gone before the focus has come to rest, so the check waits for that.
  settle();
  EXPECT_EQ(FocusManager::GetFocusWidget(), cell(3));
  ASSERT_TRUE(choose(cell(3)) && choose(tr("save_usesave_item_title2")) && choose(tr("common_sure")));
  ASSERT_TRUE(waitFor([this] { return !cell(3); }));
  settle();
  EXPECT_EQ(FocusManager::GetFocusWidget(), cell(1));
}

TEST_F(SavesTest, WhoTapsOnAfterADeletionDeletesNoOtherSave) {
  constexpr char deletion[] = "GameSave/save_del";
  client.web.withState([](demo::State& state) {
    // The id is not passed on, the loop just adds five saves. Game 1 already uses the ids 1 to 5,
    // so the new ones become 6 to 10, and cell(9) below relies on that.
    for (int id = 6; id <= 10; ++id) demo::keepSave(1, 11, 3600, state);
  });
  ASSERT_TRUE(openSaves() && choose(cell(9)) && choose(tr("save_usesave_item_title2")));
  ASSERT_TRUE(waitForText(tr("save_del_tips")));
  client.run(1);
  // There lie a save, then what deletes it, and then the question's yes.
  const Point yes = client.findByText(tr("common_sure"))->getWorldBoundingBox().center();
  // Twelve taps 0.8 apart would be enough for several deletions, as three taps make a complete
  // one. The count must stay at the one request that was meant.
  for (int i = 0; i < 12; ++i) client.tap(yes), client.run(0.8);
  EXPECT_EQ(client.web.count(deletion), 1);
  // With 1.5 between them the taps count again: one for a save, one for its deletion and one for
  // the yes, which gives the second request.
  for (int i = 0; i < 3; ++i) client.run(1.5), client.tap(yes);
  EXPECT_TRUE(waitForRequest(deletion, 2)) << "after a pause it is meant";
}

TEST_F(SavesTest, AGameLeavesASaveWhenItEnds) {
  // Game 5 stands before game 1 here. Playing game 1 has to move it to the front, which the last
  // check reads as {1, 5}.
  client.web.withState([](demo::State& state) { state.played = {5, 1}; });
  ASSERT_TRUE(openSaves() && choose(cell(2)) && choose(tr("save_usesave_item_title1")) && choose(tr("normal_mod_lab")));
  ASSERT_TRUE(reachTheGame());
  // The exit is sent only when the game is really playing, and the saves are opened only after the
  // session has ended. The new save gets the next free id, 6.
  ASSERT_TRUE(waitFor([] { return Global::getGameState() == Global::GAME_PLAYING; }));
  emit(events::GAMESCENE_STANDARD_EXITSCENE, {});
  ASSERT_TRUE(waitFor([] { return !screens::runningSession(); }));
  ASSERT_TRUE(openSaves());
  EXPECT_TRUE(waitFor([this] { return cell(6); }));
  lookAt("after the game");
  EXPECT_EQ(client.web.withState([](demo::State& state) { return state.played; }), std::vector({1, 5}));
}

TEST_P(SavesWalk, ASaveIsDeletedOnlyAfterTheQuestion) {
  ASSERT_TRUE(openSaves());
  ASSERT_TRUE(choose(cell(2)));
  for (const char* answer : {"common_cancel", "common_sure"}) {
    // Checked at the start of both rounds: in the second it proves that cancelling sent nothing.
    // The options stay open after the cancel, so the cell is not chosen again.
    EXPECT_EQ(client.web.count("GameSave/save_del"), 0);
    ASSERT_TRUE(choose(tr("save_usesave_item_title2")));
    ASSERT_TRUE(choose(tr(answer)));
  }
  ASSERT_TRUE(waitFor([this] { return cell(1) && !cell(2); }));
  EXPECT_TRUE(cell(3));
}

TEST_P(SavesWalk, WithoutAnAnswerTheListShowsWhetherTheSaveIsDeleted) {
  ASSERT_TRUE(openSaves());
  // With LoseAnswer the service carries out the request but the client does not hear of it. The
  // list therefore has to be read anew to find out that save 2 is gone.
  client.web.spoilNext("GameSave/save_del", demo::Fault::LoseAnswer);
  ASSERT_TRUE(choose(cell(2)));
  ASSERT_TRUE(choose(tr("save_usesave_item_title2")) && choose(tr("common_sure")));
  ASSERT_TRUE(waitForText(tr("common_retry")));
  EXPECT_TRUE(waitFor([this] { return !cell(2); })) << "read anew";
  lookAt("lost");
  ASSERT_TRUE(choose(tr("common_sure")));
  // Once the message is confirmed, the list has to react to choices again.
  EXPECT_TRUE(choose(cell(3)));
}

TEST_P(SavesWalk, ARemarkShowsOnItsSaveAndReachesTheService) {
  ASSERT_TRUE(openSaves());
  ASSERT_TRUE(choose(cell(3)));
  ASSERT_TRUE(choose(tr("save_usesave_item_remark_title")));
  ASSERT_TRUE(waitFor<SaveRemarkDialog>());
  // The ampersand and the Chinese characters arrive intact only if the text is encoded for the
  // request. Opening the screen a second time below shows what the service has kept.
  client.find<TextInput>()->setText("山顶&海");
  lookAt("remark");
  ASSERT_TRUE(choose(tr("common_submit")));
  ASSERT_TRUE(waitUntilGone<SaveRemarkDialog>());
  EXPECT_EQ(cell(3)->getData().get_desc(), "山顶&海");
  press(Press::back);
  ASSERT_TRUE(openSaves());
  EXPECT_EQ(cell(3)->getData().get_desc(), "山顶&海");
}

TEST_F(SavesTest, WithoutAnAnswerTheListShowsWhetherTheRemarkIsKept) {
  by = By::keys;
  ASSERT_TRUE(openSaves() && choose(cell(3)) && choose(tr("save_usesave_item_remark_title")));
  ASSERT_TRUE(waitFor<SaveRemarkDialog>());
  client.web.spoilNext("GameSave/set_save_desc", demo::Fault::LoseAnswer);
  // Only the first remark loses its answer. It still has to show in the list while the dialog
  // stays open, and the second one is then sent from that same dialog and closes it.
  for (const char* remark : {"山顶", "海边"}) {
    ASSERT_TRUE(client.find<SaveRemarkDialog>()) << "it can be sent again";
    client.find<TextInput>()->setText(remark);
    ASSERT_TRUE(choose(tr("common_submit")));
    // The cell can be missing for a moment while the list is read anew, hence the check for null
    // before its data is used.
    EXPECT_TRUE(waitFor([&] { return cell(3) && cell(3)->getData().get_desc() == remark; }));
    settle();
  }
  EXPECT_FALSE(client.find<SaveRemarkDialog>());
}

TEST_F(SavesTest, WhatIsAskedAboutASaveGoesWithIt) {
  ASSERT_TRUE(openSaves());
  int loaded = client.web.count("GameSave/my_serial_list");
  // Renames the save to 99 in the next answer, so that the client finds it missing, and pushes a
  // message that makes it read the list. The service's own state stays as it was, so save 3 is
  // back in the second reading. `\b` keeps id 2 from matching 20.
  const auto deleteElsewhere = [&](int save) {
    client.web.tamperNext("GameSave/my_serial_list", [save](const std::string& reply) {
      return std::regex_replace(reply, std::regex(sf(R"("id":%d\b)", save)), R"("id":99)");
    });
    client.web.withState([](demo::State& state) { state.push(2, "{}"); });
    EXPECT_TRUE(waitForRequest("GameSave/my_serial_list", ++loaded));
    settle();
  };
  ASSERT_TRUE(choose(cell(2)));
  // Losing another save must leave the options of save 2 open, as the next step uses them. Losing
  // save 2 itself must close the question about it.
  deleteElsewhere(3);
  ASSERT_TRUE(choose(tr("save_usesave_item_title2")) && waitForText(tr("save_del_tips")));
  deleteElsewhere(2);
  EXPECT_FALSE(client.find<Dialog>());
}

TEST_P(SavesWalk, ABackupBecomesTheNewestSave) {
  ASSERT_TRUE(openSaves());
  // The button is found by its place on the screen, so a change of the layout can break this step.
  // The same holds for the other uses of buttonAt.
  ASSERT_TRUE(choose(buttonAt(client, {700, 200})));
  ASSERT_TRUE(waitFor([this] { return cell(5); }));
  lookAt("backups");
  ASSERT_TRUE(choose(cell(5)));
  lookAt("backup_options");
  ASSERT_TRUE(choose(tr("save_usetemp_save_item_title1")));
  ASSERT_TRUE(choose(tr("continue_copy")));
  // Backups 4 and 5 hold the highest ids so far, so the copy appears as save 6, while the request
  // names backup 5.
  ASSERT_TRUE(waitFor([this] { return cell(6); }));
  EXPECT_EQ(lastRequest("GameSave/move_tmp_save_to_serial").number("saveid"), 5);
}

TEST_F(SavesTest, ABackupThatCannotBeCopiedMayBeGone) {
  ASSERT_TRUE(openSaves() && choose(buttonAt(client, {700, 200})) && waitFor([this] { return cell(5); }));
  client.web.refuseNext("GameSave/move_tmp_save_to_serial", 1, "存档不存在");
  // Prepared only after the backups have been shown, or else the first reading would use it up. It
  // lists no backups, so cell 5 disappears if the refusal leads to a new reading.
  client.web.answerNext("GameSave/tmp_serial_list", R"({"ret":0,"tmp_serials":{"serial_info":{"id":11}}})");
  ASSERT_TRUE(choose(cell(5)) && choose(tr("save_usetemp_save_item_title1")) && choose(tr("continue_copy")));
  EXPECT_TRUE(waitFor([this] { return !cell(5); }));
  EXPECT_TRUE(choose(tr("common_sure")));
}

TEST_P(SavesWalk, FormattingWaitsForItsCountdown) {
  ASSERT_TRUE(openSaves());
  ASSERT_TRUE(choose(buttonAt(client, {1200, 200})));
  lookAt("format");
  // The title ends in this way while the countdown runs. The pointer is kept because the title is
  // different afterwards and this search would no longer find the button.
  Button* confirm = findWhere<Button>(client, [](Button& one) { return one.getTitleText().ends_with("S)"); });
  // A choice during the countdown must do nothing. The single request counted below proves that
  // only the second choice was sent.
  ASSERT_TRUE(choose(confirm));
  EXPECT_TRUE(confirm->isEnabled());
  client.run(10);
  ASSERT_TRUE(choose(confirm));
  ASSERT_TRUE(waitFor([this] { return !cell(1); }));
  EXPECT_EQ(client.web.count("GameSave/save_del_by_serial"), 1);
  EXPECT_EQ(lastRequest("GameSave/save_del_by_serial").number("serialid"), 11);
}

TEST_F(SavesTest, AFormatThatFailsDuringAGameIsNotOfferedAfterIt) {
  ASSERT_TRUE(openSaves() && choose(buttonAt(client, {1200, 200})));
  client.run(10);
  auto* confirm = dynamic_cast<Button*>(client.findByText(tr("serial_format_dialog_btn_title")));
  client.web.spoilNext("GameSave/save_del_by_serial", demo::Fault::LoseAnswer);
  // Holding the state keeps the answer back until the other scene lies on top, so the failure
  // reaches the dialog while it is covered.
  client.web.withState([&](demo::State&) {  // which the answer waits for
    ASSERT_TRUE(choose(confirm));
    Director::getInstance().pushScene(make<NorvaScene>());
    client.run();
  });
  // The button is enabled again once the request has failed. Only then is the upper scene taken
  // away, to see whether an offer to retry has been left behind.
  ASSERT_TRUE(waitFor([&] { return confirm->isEnabled(); }));
  settle();
  Director::getInstance().popScene();
  settle();
  EXPECT_FALSE(shows(tr("common_retry"))) << "it would delete the game's save, too";
}

TEST_P(SavesWalk, ABoughtSerialTakesACopy) {
  ASSERT_TRUE(openMarket());
  lookAt("market");
  const int gold = MyUser::getGold();
  ASSERT_TRUE(buy());
  ASSERT_TRUE(waitForText(tr("saveserial_setdefault_tips1")));
  ASSERT_TRUE(choose(tr("common_cancel")));
  ASSERT_TRUE(waitFor<FirestBuySaveDialog>());
  lookAt("guide");
  press(Press::enter, 2);
  EXPECT_EQ(MyUser::getGold(), gold - 300);
  lookAt("bought");

  ASSERT_TRUE(openSaves());
  ASSERT_TRUE(choose(cell(2)));
  ASSERT_TRUE(choose(tr("save_usesave_item_title3")));
  ASSERT_TRUE(choose(tr("continue_copy")));
  ASSERT_TRUE(waitFor<SerialListScene>());
  lookAt("copy");
  const Node* emptying = client.findIf([](Node* node) { return node->getTag() == BUTTON_X; });
  // The button that empties a target exists for keys and gamepad, where a target has the focus.
  // With touch it has to be missing.
  EXPECT_EQ(emptying == nullptr, by == By::touch) << "a finger has chosen nothing that it could empty";
  ASSERT_TRUE(choose("全装备开局"));
  ASSERT_TRUE(waitUntilGone<SerialListScene>());
  const demo::Query copy = lastRequest("GameSave/copy_game_save");
  EXPECT_EQ(copy.number("from_saveid"), 2);
  EXPECT_EQ(copy.number("to_serialid"), 13);
}

TEST_F(SavesTest, ASerialThatAnotherDeviceBuysIsNoLongerForSale) {
  ASSERT_TRUE(openMarket() && choose(tr("gameinfo_buy_lab")) && waitFor<BuySaveDialog>());
  client.web.withState([](demo::State& state) {
    // The purchase happens in the service's state alone, and the client learns of it through the
    // push. The open dialog has to close and the offer has to go.
    demo::findGoods(10013, state)->deliver(state);
    state.gold -= 300;
    demo::pushUser(state);
  });
  EXPECT_TRUE(waitUntilGone<BuySaveDialog>() && waitFor([this] { return !shows(tr("gameinfo_buy_lab")); }));
}

TEST_F(SavesTest, ACopyWhoseAnswerWasLostIsNotMadeAgain) {
  ASSERT_TRUE(openMarket());
  UserProfile::setFirestEnterSaveMarketSceneDialog(false);
  ASSERT_TRUE(buy() && choose(tr("common_cancel")) && openSaves());
  ASSERT_TRUE(choose(cell(2)) && choose(tr("save_usesave_item_title3")) && choose(tr("continue_copy")));
  // Loses the answer to one spending, confirms the message and waits until the doubt is over, so
  // that the next spending can be asked for.
  const auto loseAnswer = [this](const std::string& action, demo::Fault fault, auto ask) {
    client.web.spoilNext(action, fault);
    ASSERT_TRUE(ask() && waitForText(tr("spending_answer_lost")) && choose(tr("common_sure")));
    client.run(31);  // a balance that stays the same ends the doubt no earlier
    ASSERT_TRUE(waitFor([] { return !spending::isInDoubt(); }));
  };
  const auto copy = [this] { return choose("全装备开局"); };
  // The first list in the next answer gets an additional save 77, which must not be taken for the
  // finished copy. The literal that is replaced has 16 characters, and the answer must contain it,
  // as replace throws when find fails.
  client.web.tamperNext("GameSave/my_serial_list", [](std::string reply) {  // another device has saved
    return reply.replace(reply.find(R"("gamesaveinfo":[)"), 16, R"("gamesaveinfo":[{"id":77},)");
  });
  // HangUp means that the service did not get the request, so the scene stays and the copy can be
  // asked for again. With LoseAnswer the copy was made, so the scene has to close.
  loseAnswer("GameSave/copy_game_save", demo::Fault::HangUp, copy);
  loseAnswer("GameSave/copy_game_save", demo::Fault::LoseAnswer, copy);
  ASSERT_TRUE(waitUntilGone<SerialListScene>());
  settle();

  // waitFor calls this repeatedly, so it looks for the scene before it taps again.
  const auto openBackups = [this] {  // the lobby may just have the list read anew, which takes the tap
    return client.find<TempSaveScene>() || (choose(buttonAt(client, {700, 200})) && client.find<TempSaveScene>());
  };
  ASSERT_TRUE(waitFor(openBackups) && waitFor([this] { return cell(5); }) && choose(cell(5)));
  loseAnswer("GameSave/move_tmp_save_to_serial", demo::Fault::LoseAnswer,
             [this] { return choose(tr("save_usetemp_save_item_title1")) && choose(tr("continue_copy")); });
  EXPECT_TRUE(waitUntilGone<TempSaveScene>());
}

TEST_F(SavesTest, ALongSummaryCoversNoButton) {
  const std::string summary(400, 'W');
  client.web.answerNext("GameSave/my_serial_list",
                        sf(R"({"ret":0,"serialssave":[{"id":13,"is_sale":1,"chargepoint_id":10013,"short_desc":"%s",
                           "chargepoint":{"gold":300}}]})",
                           summary));
  ASSERT_TRUE(openMarket());
  lookAt("long summary");
  // y grows upwards here: the lower edge of the text has to lie above the upper edge of the
  // button, even with 400 wide letters.
  EXPECT_GT(client.findByText(summary)->getWorldBoundingBox().y,
            client.findByText(tr("gameinfo_buy_lab"))->getWorldBoundingBox().top());
}

TEST_F(SavesTest, WithoutAnAnswerTheMarketShowsWhichSerialIsTheDefault) {
  ASSERT_TRUE(openMarket() && choose("第二周目"));
  client.web.spoilNext("GameSave/serial_def", demo::Fault::LoseAnswer);
  ASSERT_TRUE(choose(tr("setdefault_save_lab")) && waitForText(tr("common_retry")) && choose(tr("common_sure")));
  // The default serial offers no action to make it the default, so the label goes once the list
  // that was read anew shows the change.
  EXPECT_TRUE(waitFor([this] { return !shows(tr("setdefault_save_lab")); }));
}

TEST_F(SavesTest, ARefusalLeavesTheSerialSelected) {
  ASSERT_TRUE(openMarket() && choose("第二周目"));
  client.web.refuseNext("GameSave/serial_def", 9, "稍后再试");
  ASSERT_TRUE(choose(tr("setdefault_save_lab")) && waitForRequest("GameSave/my_serial_list", 2));
  settle();
  // The label belongs to a serial that is not the default. It would be gone if the new reading had
  // moved the selection to the default one.
  EXPECT_TRUE(shows(tr("setdefault_save_lab")));
}

// The purchase was made although its answer was lost. The market has to show it as bought, the
// balance has to fall by 300, and no second request may be sent.
TEST_P(SavesWalk, WhenTheAnswerToAPurchaseIsLostTheMarketShowsWhatWasBought) {
  ASSERT_TRUE(openMarket());
  const int gold = MyUser::getGold();
  client.web.spoilNext("money/purchase", demo::Fault::LoseAnswer);
  ASSERT_TRUE(buy());
  ASSERT_TRUE(waitForText(tr("spending_answer_lost")));
  lookAt("answer-lost");
  ASSERT_TRUE(choose(tr("common_sure")));
  ASSERT_TRUE(waitForText(tr("manager_save_lab")));
  lookAt("read-anew");
  EXPECT_FALSE(shows(tr("gameinfo_buy_lab")));
  EXPECT_TRUE(waitFor([&] { return MyUser::getGold() == gold - 300; }));
  EXPECT_EQ(client.web.count("money/purchase"), 1);
  // On from there.
  ASSERT_TRUE(choose(tr("setdefault_save_lab")));
  ASSERT_TRUE(waitForRequest("GameSave/serial_def"));
  ASSERT_TRUE(choose(tr("manager_save_lab")) && waitFor<SaveScene>());
}

TEST_P(SavesWalk, WhatTheServiceNeverHeardOfCanBeBoughtOnceTheMarketIsReadAnew) {
  ASSERT_TRUE(openMarket());
  client.web.spoilNext("money/purchase", demo::Fault::HangUp);
  // The reading that should tell whether the purchase was made fails as well, so it has to be
  // retried before the message can be confirmed.
  client.web.refuseNext("GameSave/my_serial_list", 5, "稍后再试");
  ASSERT_TRUE(buy());
  ASSERT_TRUE(choose(tr("common_retry")) && choose(tr("common_sure")));
  client.run(31);  // until then the service could still have sold it
  ASSERT_TRUE(waitFor([] { return !spending::isInDoubt(); }));
  ASSERT_TRUE(buy());
  ASSERT_TRUE(waitForText(tr("saveserial_setdefault_tips1")));
  EXPECT_EQ(client.web.count("money/purchase"), 2);
}

TEST_F(SavesTest, AFullTargetIsFormattedFromTheListOfTargets) {
  ASSERT_TRUE(loggedIn());
  std::vector<Serial> serials(2);
  // Gives the ids 12 and 13 with the names 存档0 and 存档1. The focus goes to the second, so the
  // request to empty a target has to name 13.
  for (const int i : {0, 1})
    serials[i].from_json(sf(R"({"id":%d,"is_buy":1,"is_sale":1,"name_for_user":"存档%d"})", 12 + i, i));
  Director::getInstance().pushScene(make<SerialListScene>(1, serials, Save()));
  by = By::gamepad;
  ASSERT_TRUE(waitFor<SerialListScene>() && moveFocusTo(client.findByText("存档1")));
  lookAt("targets");
  client.pad(BUTTON_X);
  // Lets the countdown run out, so that the button has the plain title it is searched by.
  client.run(6);
  client.web.spoilNext("GameSave/save_del_by_serial", demo::Fault::HangUp);
  ASSERT_TRUE(choose(tr("serial_format_dialog_btn_title")) && waitForText(tr("common_retry")));
  // Leaves the offer to retry, so that the second request comes from the button of the dialog,
  // which has to be usable again.
  press(Press::back);
  client.web.answerNext("GameSave/save_del_by_serial", R"({"ret":0})");
  ASSERT_TRUE(choose(tr("serial_format_dialog_btn_title")) && waitForRequest("GameSave/save_del_by_serial", 2));
  EXPECT_EQ(lastRequest("GameSave/save_del_by_serial").number("serialid"), 13);
}

TEST_P(SavesWalk, ASerialIsTried) {
  ASSERT_TRUE(openMarket());
  ASSERT_TRUE(choose(tr("save_try_game_save")));
  ASSERT_TRUE(choose(tr("common_sure")));
  // With a gamepad this step does not come up, so it is left out there.
  if (by != By::gamepad) ASSERT_TRUE(choose(tr("game_select_operator_start_game")));
  ASSERT_TRUE(reachTheGame());
  EXPECT_EQ(screens::runningSession()->getPayment(), DiriziDara::kPaymentTrial);
  emit(events::GAMESCENE_STANDARD_GLOBAL_MENU);
  EXPECT_TRUE(waitForText(tr("game_menu_buy_extend")));
  lookAt("on trial");
}

TEST_F(SavesTest, ATrialIsStartedWhereItsGameRuns) {
  client.web.withState([](demo::State& state) {
    // Region 31 has to be among the game's regions before the market is opened. It is then
    // selected, and joining for the trial has to name exactly this region.
    state.part<demo::GamePages>().changeRecord = [](auto& game) { game.get_region_list().emplace_back().set_id(31); };
  });
  ASSERT_TRUE(openMarket());
  UserProfile::setSelectExclusiveServer(31);
  ASSERT_TRUE(choose(tr("save_try_game_save")) && choose(tr("common_sure")));
  ASSERT_TRUE(choose(tr("game_select_operator_start_game")));
  // The last join can be an earlier one, so its regions are checked only after it names game 1.
  ASSERT_TRUE(waitFor([] { return NLS::getInstance()->GetLastJoin().gameId == 1; }));
  EXPECT_THAT(NLS::getInstance()->GetLastJoin().regionIds, ElementsAre(31));
}

TEST_F(SavesTest, WithTooLittleGoldNothingIsBought) {
  client.web.withState([](demo::State& state) { state.gold = 10; });
  ASSERT_TRUE(openMarket());
  ASSERT_TRUE(buy());
  ASSERT_TRUE(waitFor<DialogMessage>());
  press(Press::back);
  EXPECT_TRUE(shows(tr("gameinfo_buy_lab")));
  EXPECT_FALSE(shows(tr("manager_save_lab")));
}

TEST_F(SavesTest, WhoeverPaysWithACouponIsAskedAboutTheDefaultToo) {
  client.web.answerNext("GameSave/my_serial_list", withCoupon);
  client.web.answerNext("money/purchase", R"({"ret":0})");
  ASSERT_TRUE(openMarket());
  ASSERT_TRUE(choose(tr("gameinfo_buy_lab")));
  lookAt("with-coupon");
  // Choosing the coupon already sends the purchase, without a separate step to buy. The answer to
  // it is prepared above, so the demo state does not have to know the coupon.
  ASSERT_TRUE(choose(buttonAt(client, {1205, 447})) && choose("8 折券"));
  ASSERT_TRUE(waitForText(tr("saveserial_setdefault_tips1")));
  EXPECT_EQ(lastRequest("money/purchase").number("user_coupon_id"), 77);
}

TEST_F(SavesTest, ACouponThatWasSpentElsewhereNoLongerMakesThePrice) {
  client.web.answerNext("GameSave/my_serial_list", withCoupon);
  client.web.refuseNext("money/purchase", 1, "优惠券已使用");
  ASSERT_TRUE(openMarket());
  ASSERT_TRUE(buy());
  // The prepared list with the coupon is used up, so this second reading brings the service's own
  // list. The purchase after it must send -1 instead of 77.
  ASSERT_TRUE(waitForRequest("GameSave/my_serial_list", 2));
  settle();
  lookAt("coupon-gone");
  EXPECT_EQ(lastRequest("money/purchase").number("user_coupon_id"), 77);
  ASSERT_TRUE(buy() && waitForText(tr("saveserial_setdefault_tips1")));
  EXPECT_EQ(lastRequest("money/purchase").number("user_coupon_id"), -1);
}

TEST_F(SavesTest, AfterALostAnswerToAPurchaseWithACouponNothingOffersThePriceOfBefore) {
  client.web.answerNext("GameSave/my_serial_list", withCoupon);
  client.web.spoilNext("money/purchase", demo::Fault::LoseAnswer);
  ASSERT_TRUE(openMarket());
  ASSERT_TRUE(choose(tr("gameinfo_buy_lab")) && choose(buttonAt(client, {1205, 447})) && choose("8 折券"));
  ASSERT_TRUE(waitForText(tr("spending_answer_lost")) && choose(tr("common_sure")));
  settle();
  // The dialog showed the price with the coupon, which may be spent by now, so it must not stay
  // open.
  EXPECT_FALSE(shows(tr("buy_now_lab")));
}

TEST_F(SavesTest, AFailedUploadIsRecoveredAfterTheQuestion) {
  // Neither save has an upload_time. Save 1, with save_type 11, is offered for recovery, while
  // save 2 counts as still on its way. The later answer gives an upload_time to save 2 alone.
  client.web.answerNext("GameSave/my_serial_list", R"({"ret":0,"serialssave":[{"id":11,"game_id":1,"gamesaveinfo":[
      {"id":1,"serial_id":11,"save_type":11}, {"id":2,"serial_id":11}]}]})");
  ASSERT_TRUE(openSaves());
  lookAt("unfinished");
  ASSERT_TRUE(choose(cell(2)));
  ASSERT_TRUE(choose(tr("save_usesave_item_title1")));
  EXPECT_FALSE(shows(tr("normal_mod_lab"))) << "a save that is still on its way can't be used";
  client.web.answerNext("GameSave/my_serial_list", R"({"ret":0,"serialssave":[{"id":11,"game_id":1,"gamesaveinfo":[
      {"id":1,"serial_id":11,"save_type":11}, {"id":2,"serial_id":11,"upload_time":5}]}]})");
  client.web.withState([](demo::State& state) { state.push(2, "{}"); });
  ASSERT_TRUE(waitForRequest("GameSave/my_serial_list", 2));
  settle();
  // The options of save 2 have stayed open through the reading, and the same entry now has to lead
  // on.
  ASSERT_TRUE(choose(tr("save_usesave_item_title1")));
  EXPECT_TRUE(waitForText(tr("normal_mod_lab"))) << "it has arrived meanwhile";
  press(Press::back);
  ASSERT_TRUE(choose(cell(1)));
  client.web.spoilNext("GameSave/recovery_tmp_to_save", demo::Fault::LoseAnswer);
  ASSERT_TRUE(choose(tr("save_upload_faile_item_title1")));
  ASSERT_TRUE(choose(tr("continue_copy")));
  // The first reading opened the screen and the second came from the push, so the third can only
  // follow from the recovery.
  ASSERT_TRUE(waitForRequest("GameSave/my_serial_list", 3)) << "without an answer, too";
  EXPECT_EQ(lastRequest("GameSave/recovery_tmp_to_save").number("saveid"), 1);
}

}  // namespace
