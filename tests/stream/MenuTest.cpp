// The menus and dialogs of a player alone.

#include "SessionTest.h"
#include "core/ChatLists.h"
#include "core/entries/Input.h"
#include "core/entries/Pay.h"
#include "core/events/Pay.h"
#include "core/events/Social.h"
#include "core/events/Stream.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "demo/world/GamePage.h"
#include "ingame/dialogs/GameHackMagicDialog.h"
#include "ingame/dialogs/GameSettingDialog.h"
#include "ingame/menu/GameMenu.h"
#include "ingame/menu/GameMenuItem.h"
#include "ingame/menu/GameTouchMenu.h"
#include "ingame/menu/GameTouchMenuDialog.h"
#include "ingame/overlays/GameBusinessTip.h"
#include "ingame/overlays/GameControlImage.h"
#include "ingame/overlays/GameTrialTip.h"
#include "launch/steps/Steps.h"
#include "social/chat/ChatMessageDialog.h"
#include "support/EarlyPress.h"
#include "ui/Listen.h"
#include "ui/controls/CheckBoxItem.h"
#include "ui/focus/PressRules.h"

using namespace DiriziDara;

namespace {

using MenuTest = SessionTest;
using MenuWalkTest = ByEachInput<SessionTest>;
// Each TEST_P below runs once for each kind of input. `by` names the current one, and `choose`
// taps or moves the focus accordingly, so a test branches on it only where the ways differ.
INSTANTIATE_FOR_EACH_INPUT(MenuWalkTest);

TEST_F(MenuTest, EachKindOfSessionHasItsRows) {
  const auto arcade = [](Game& game) { game.set_category(2); };
  // The rows for switching windows and for renewing the premium mode need all three: the game's
  // share mode, the game's premium level and the user's own level for this game.
  const auto everything = [](Game& game) {
    game.set_share_mode(1);
    game.set_in_fluxer_level(1);
    UserProfile::SetFluxerLevel(gameId, 1);
  };
  const std::tuple<Kind, std::function<void(Game&)>, std::string> cases[] = {
      {room, arcade, "继续游戏 投币 帮助 房间管理 设置 聊天消息 "},
      {room, nullptr, "继续游戏 购买游戏时间 帮助 房间管理 设置 聊天消息 保存视频 打开键盘 "},
      {single, arcade, "继续游戏 投币 操作说明 设置 聊天消息 "},
      {single, nullptr, "继续游戏 购买游戏时间 操作说明 设置 聊天消息 游戏道具 保存视频 打开键盘 "},
      {single, everything,
       "切换窗口（Alt+Tab） 继续游戏 购买游戏时间 续费超清模式 操作说明 设置 聊天消息 游戏道具 保存视频 打开键盘 "},
  };
  // Every case plays anew, since the rows depend on the record that the session was started with.
  // A null `change` leaves the record as it is.
  for (const auto& [kind, change, expected] : cases) {
    ASSERT_TRUE(play(record(kind, change)) && menu());
    std::string titles;
    for (Widget* row : client.find<GMenu>()->getItems()) {
      titles += static_cast<GameMenuItem*>(row)->title()->getString() + " ";
      // The longest list is the critical one: its rows must still end above the lower edge at 0.
      EXPECT_GE(row->getWorldBoundingBox().y, 0);
    }
    // The last two rows are common to all cases and are therefore not repeated in the table.
    EXPECT_EQ(titles, expected + "转移游戏 退出游戏 ");
  }
  ChatLists::takeConversations(ptc::userinfo::from_json_array(R"([{"id":1,"unreadnum":100}])"), {});
  emit(events::update_chat_converstation_list);
  // The menu of the last case is still open, so the event must reach a row that is already shown.
  // A count of 100 is too long for it and becomes dots.
  EXPECT_TRUE(shows("..."));
  ASSERT_TRUE(choose(tr("game_menu_operator")));
  lookAt("longest");
  ASSERT_TRUE(choose(tr("game_menu_touchpad_operator")));
  EXPECT_TRUE(client.find<GameControlImage>());
}

TEST_F(MenuTest, LongNamesEndInTheMenuAndLeaveRoomForPricesAndSeconds) {
  const std::string game(80, 'W'), item = "一行\n" + std::string(80, 'M');
  ASSERT_TRUE(play(record(single, [&](Game& info) {
    info.set_game_name(game);
    // `items` and `price` are copies, while `first` refers into `items`. Each copy must be set
    // back, the inner one first, or the record stays unchanged.
    auto items = info.get_cheat_info();
    auto& first = items.get_menu().front().get_items().front();
    auto price = first.get_cp_info();
    price.set_gold(1234567890), price.set_origin_gold(2147483647);
    first.set_id(4), first.set_name(item), first.set_cp_info(price);
    info.set_cheat_info(items);
  })));
  const auto boxOf = [this](const std::string& text) {
    const Node* node = client.findByText(text);
    // A missing text gives an empty box at 0, which would pass as short enough. The names are
    // therefore awaited before their boxes are compared.
    return node ? node->getWorldBoundingBox() : Rect{};
  };
  ASSERT_TRUE(menu() && shows(game));
  EXPECT_LT(boxOf(game).right(), client.find<GameMenu>()->getContentNode()->getContentSize().width);
  ASSERT_TRUE(choose(tr("game_hack_magic")));
  send<Gs::kGameBusiness>({0, 0, 0, {{1, 1}, {2, 1}}});
  ASSERT_TRUE(waitForText(item));
  // The name has to end before the former price, here the largest number that an int can hold.
  EXPECT_LT(boxOf(item).right(), boxOf("2147483647").x);
  lookAt("long names");
  client.find<GameHackMagicDialog>()->dismiss();
  send<Gs::kPlayerUsedGameBusiness>({.itemId = 4, .text = "", .remainingSeconds = 3000});
  EXPECT_LT(client.find<GameBusinessTip>()->getChildren().front()->getContentSize().width, 500);
}

TEST_F(MenuTest, AShortStartOpensNothingAndASecondBackBringsTheMenuBack) {
  ASSERT_TRUE(play());
  // START opens the menu only when it is held long enough, and 1.4 seconds are still too short.
  // The wait afterwards would reveal a menu that opens late.
  client.padDown(BUTTON_START), client.run(1.4), client.padUp(BUTTON_START), client.run(1);
  EXPECT_FALSE(client.find<GameMenu>());
  client.key(KEY_MENU), client.run(0.5);
  // The second Back comes 0.1 seconds after the first, while the menu is still sliding out. It has
  // to turn the movement round, back to a position of 0, instead of being lost.
  client.key(KEY_BACK), client.run(0.1), client.key(KEY_BACK), client.run(1);
  ASSERT_TRUE(client.find<GameMenu>());
  EXPECT_EQ(client.find<GameMenu>()->getContentNode()->getPosition().x, 0);
  client.pad(BUTTON_B), client.run(1);
  EXPECT_FALSE(client.find<GameMenu>());
  EXPECT_FALSE(session().getGlobalMenuVisible());
  EXPECT_FALSE(UserProfile::isNotShowGameMenuDialog());
}

TEST_F(MenuTest, AThirdKeyMakesAnotherCombinationThanTheMenus) {
  constexpr int lb = BUTTON_LEFT_SHOULDER, select = BUTTON_SELECT, rb = BUTTON_RIGHT_SHOULDER;
  // Each order passes through the menu's pair at another moment: the first holds LB and SELECT
  // before RB joins, the last one is left with just these two when RB is released. Neither may
  // open the menu.
  const std::vector<int> orders[] = {{lb, select, rb}, {select, rb, lb}, {rb, lb, select}};
  ASSERT_TRUE(play());
  for (const auto& order : orders) {
    for (const int key : order) client.padDown(key), client.run(0.2);
    for (const int key : order) client.padUp(key), client.run(0.2);
    EXPECT_TRUE(client.find<ChatMessageDialog>());
    EXPECT_FALSE(client.find<GameMenu>());
    client.find<ChatMessageDialog>()->dismiss();
    client.run(0.3);
  }
  // A key that has no part in either combination spoils the menu's too, even if it is pressed and
  // released while the pair is held.
  client.padDown(lb), client.padDown(select), client.pad(BUTTON_X), client.padUp(select), client.padUp(lb);
  client.run(0.5);
  EXPECT_FALSE(client.find<GameMenu>());
}

TEST_P(MenuWalkTest, TheSecondOfQuickPressesPaysNoCoinAndLeavesTheMenuClosed) {
  ASSERT_TRUE(play(record(single, [](Game& game) { game.set_category(2); })) && menu());
  Node* row = client.findByText(tr("game_menu_insert_coin"));
  const Point place{200, row->getWorldBoundingBox().center().y};  // which the row still covers while it slides out
  ASSERT_TRUE(by == By::touch || moveFocusTo(row));
  // The presses are 0.15 seconds apart, so the second one meets the menu on its way out. It must
  // neither pay again nor turn the menu back.
  for (int i = 0; i < 2; ++i) {
    by == By::touch ? client.tap(place) : hit(Press::enter);
    client.run(0.15);
  }
  client.run(1);
  EXPECT_EQ(count<game::InsertCoin>(), 1u);
  EXPECT_FALSE(client.find<GameMenu>());
}

TEST_F(MenuTest, TwoWhoPressAtOncePayOneCoin) {
  ASSERT_TRUE(play(record(single, [](Game& game) { game.set_category(2); })) && menu());
  by = By::keys;
  ASSERT_TRUE(moveFocusTo(client.findByText(tr("game_menu_insert_coin"))));
  // Both presses begin before either is released. The row gets two complete presses from two
  // devices, of which only one may pay.
  client.keyDown(KEY_ENTER), client.padDown(BUTTON_A), client.keyUp(KEY_ENTER), client.padUp(BUTTON_A);
  client.run(1);
  EXPECT_EQ(count<game::InsertCoin>(), 1u);
}

TEST_F(MenuTest, AQuestionThatARowAsksTakesAQuickAnswer) {
  ASSERT_TRUE(play() && menu());
  client.tap(client.findByText(tr("game_menu_exit")));
  // As short as the pause between the quick presses above. A question that somebody has just asked
  // for by a press may be answered at once, unlike a row that is leaving.
  client.run(0.15);
  client.tap(client.findByText(tr("common_exit")));
  EXPECT_TRUE(hasLeft());
}

TEST_F(MenuTest, APhoneThatIsNotAllowedSpendsNeitherCoinsNorGold) {
  // Tries both ways to pay: the pad's combination for a coin, and the event that asks about a paid
  // item. The question must appear even for a phone that isn't allowed; only its answer has no
  // effect.
  const auto spend = [this] {
    client.padDown(BUTTON_RIGHT_SHOULDER), client.pad(BUTTON_SELECT), client.padUp(BUTTON_RIGHT_SHOULDER);
    emit(events::scene::GAME_STANDARD_USE_GAMEBUSINESS, 4);
    return choose(tr("common_sure"));
  };
  ASSERT_TRUE(play(record(single, [](Game& game) { game.set_category(2); })));
  // The refusal goes first, so that the counts are 0 and then 1, which is what `isAllowed` is as a
  // number.
  for (const bool isAllowed : {false, true}) {
    screens::refusesPress = [=] { return !isAllowed; };
    ASSERT_TRUE(spend());
    EXPECT_EQ(count<game::InsertCoin>(), isAllowed);
    EXPECT_EQ(count<game::UseBusiness>(), isAllowed);
  }
}

TEST_F(MenuTest, WhoMayNotPayWithCoinsIsOfferedTheMembershipThatTheGameAsksFor) {
  // Each entry leads to an offer to buy the game by its own path and returns false if it didn't
  // get there.
  const std::pair<const char*, std::function<bool()>> waysToBuy[] = {
      {"the trial's end",
       [this] {
         if (!play(record(single, [](Game& game) { game.set_expired(1), game.set_left_trial_time(305); })))
           return false;
         lobby.link()->send<Nls::kPush>({6, "{}"});
         return choose(tr("game_menu_ax_continue"));
       }},
      {"a watcher's seat",
       [this] {
         if (!play(record(watchedRoom, [](Game& game) { game.set_expired(1); }))) return false;
         emit(events::GAMESCENE_STANDARD_OBVERSE_TO_PLAYER);
         return true;
       }},
      {"a rematch",
       [this] {
         GameSceneParam fight = record(battle);
         NlsConnectGSInfo arena = fight.getConnectGsInfo();
         arena.battleRoomType = 0;
         fight.setConnectGSInfo(arena);
         // The rematch looks at the game in the fight's record and not at the session's, so the
         // expiry has to be in this answer.
         client.web.answerNext("Fight/fight_game_record",
                               R"({"ret":0,"fight_game_record":{"myrecord":{"game_info":{"expired":1}}}})");
         if (!play(fight)) return false;
         kick(KickedReason::kGameClosed);
         return choose(tr("game_battle_rematch")) && choose(tr("game_trail_buy_buy_buy"));
       }},
      {"a room",
       [this] {
         PrecedeParam room;
         room.session = record(single, [](Game& game) { game.set_expired(1); });
         // Runs the single step that asks for play time instead of a whole launch, as the offer
         // comes before any game is started.
         startGame(room, {GamePrecedeBuyGameItem()});
         return choose(tr("room_no_time_buy"));
       }},
  };
  ASSERT_TRUE(loggedIn());
  UserProfile::setFirestShowBuyGameDialog(false);
  for (const bool needsSvip : {true, false}) {
    // The membership is changed at the service, so it also reaches offers that read the game's
    // record anew.
    client.web.withState([=](demo::State& state) {
      state.part<demo::GamePages>().changeRecord = [=](Game& game) {
        game.set_vip_level(1), game.set_svip_level(needsSvip);
      };
    });
    for (const auto& [name, buy] : waysToBuy) {
      SCOPED_TRACE(name);
      ASSERT_TRUE(buy());
      // With a million coins the refusal can't be about too few of them; what is left is the
      // missing membership.
      MyUser::setCoin(1'000'000);
      client.web.refuseNext("money/purchase", -121, "");
      ASSERT_TRUE(choose(tr("buy_with_coin_lab")) && choose("日卡") && choose(tr("game_menu_move_game_buy_vip")));
      ASSERT_TRUE(waitForText(tr("game_menu_move_game_buy_svip")));
      settle();
      // A game that asks for SVIP must not offer VIP, which would be bought in vain. The wait
      // before this gives a wrong button time to appear.
      EXPECT_EQ(shows(tr("game_menu_buy_vip")), !needsSvip);
      while (Dialog* dialog = client.find<Dialog>()) dialog->dismiss();
    }
  }
}

TEST_F(MenuTest, TheFirstDirectionMovesTheFocusAlsoAfterTouches) {
  ASSERT_TRUE(play());
  // Up from the first row leads round to the last one, which leaves the game. If the first
  // direction merely made the focus visible, Enter would hit another row and no such question
  // would show.
  for (const int key : {KEY_BACK, KEY_UP_ARROW, KEY_ENTER}) client.key(key), client.run(0.5);
  EXPECT_TRUE(shows(tr("common_exit")));
}

TEST_F(MenuTest, ABattleHasOnlyTheQuestionWhetherToLeave) {
  ASSERT_TRUE(play(battle));
  client.key(KEY_BACK);
  EXPECT_FALSE(client.find<GameMenu>());
  ASSERT_TRUE(choose(tr("common_exit")));
  EXPECT_TRUE(hasLeft());
}

TEST_P(MenuWalkTest, SettingsCountOnceTheyAreConfirmed) {
  ASSERT_TRUE(play() && menu({"game_setting"}));
  lookAt("menu");
  ASSERT_TRUE(choose(tr("game_setting_advance")));
  EXPECT_FALSE(client.find<GameMenu>());
  ASSERT_TRUE(choose(tr("advset_gamescene_480_lab")) && choose(tr("game_menu_bitrate_liuchang")));
  ASSERT_TRUE(choose(client.findByName("jyzdjsButton")));
  // For a finger the buttons for the length lie outside the visible part. The two seconds let the
  // list come to rest, or the next tap would miss. Keys need no drag, as the list follows the
  // focus.
  if (by == By::touch) client.drag({960, 480}, {960, 800}), client.run(2);
  ASSERT_TRUE(choose(client.findByName("30sbtn")));
  lookAt("settings");
  // So far the choices live in the dialog alone. Nothing may reach the server or the user's
  // options before the confirmation.
  EXPECT_EQ(count<game::Resolution>(), 0u);
  ASSERT_TRUE(choose(tr("game_menu_yes")));

  EXPECT_EQ(last<game::Resolution>().width, 848);
  EXPECT_EQ(UserProfile::getVideoQuality(), UserProfile::QUALITY_LOW);
  // Choosing a quality by hand also ends the automatic lowering, which could otherwise override
  // the choice.
  EXPECT_FALSE(UserProfile::IsAutoDropRate());
  MyUser::setLevel(4);
  ASSERT_TRUE(menu({"game_save_video"}));
  // The length chosen in the settings is used by a later save from the menu, although the dialog
  // is long gone.
  EXPECT_EQ(last<game::SaveVideo>().length, 30);
}

TEST_F(MenuTest, HighQualityNeedsSvipOrThePremiumModeWhichHasItsOwnSettings) {
  ASSERT_TRUE(play() && menu({"game_setting", "game_setting_advance", "game_menu_bitrate_gaoqing"}));
  EXPECT_TRUE(shows(tr("game_menu_bitrate_gaoqing_forbid")));
  // The refusal replaces the settings dialog instead of lying on top of it.
  EXPECT_FALSE(client.find<GameSettingDialog>());

  UserProfile::SetFluxerLevel(gameId, 1);
  ASSERT_TRUE(play(record(single, [](Game& game) { game.set_in_fluxer_level(1); })));
  // The premium mode already counts for the start of the stream, before any setting is touched.
  EXPECT_EQ(server.starts().back().width, 1600);
  by = By::keys;
  ASSERT_TRUE(menu({"game_setting", "game_setting_advance", "game_menu_bitrate_gaoqing", "30fps", "game_menu_yes"}));
  EXPECT_EQ(last<game::FrameRate>().fps, 30);
  // The premium quality is kept for each game by its id, apart from the quality that holds for all
  // others.
  EXPECT_EQ(UserProfile::GetFluxerVideoQuality(gameId), UserProfile::QUALITY_HIGH);
}

TEST_P(MenuWalkTest, PrivacyIsToldAsChangedOnlyWhenTheServiceHasIt) {
  ASSERT_TRUE(play());
  // The groups are a list of values, and the "x" is one that the client doesn't know. It has to
  // survive every change below.
  UserProfile::setFriendMsgPermission("4,0,x");
  client.web.refuseNext("Friend/set_friend_privacy", 9, "不行");
  ASSERT_TRUE(menu({"game_setting", "game_voice_setting_advance", "my_fans_lab", "game_menu_yes"}));
  ASSERT_TRUE(toasted("不行(9)"));
  EXPECT_THAT(*toasts, testing::Not(testing::Contains(tr("game_menu_setting_success"))));
  // The dialog had the fans ticked already, but after a refusal the user's options must still show
  // what the service has.
  EXPECT_EQ(UserProfile::getFriendMsgPermission(), "4,0,x");

  const int sent = client.web.count("Friend/set_friend_privacy");
  ASSERT_TRUE(menu({"game_setting", "game_voice_setting_advance", "game_voice_receive_message_on_only_outgame"}));
  ASSERT_TRUE(choose(tr("game_menu_yes")) && toasted(tr("game_menu_setting_success")));
  toasts->clear();
  // Only the messages were changed this time. Sending the groups along would overwrite newer ones
  // with what this client remembers.
  EXPECT_EQ(client.web.count("Friend/set_friend_privacy"), sent) << "another device may have changed the groups";

  ASSERT_TRUE(menu({"game_setting", "game_voice_setting_advance", "game_voice_receive_message_off", "my_flow_lab"}));
  lookAt("privacy");
  ASSERT_TRUE(choose(tr("game_menu_yes")) && toasted(tr("game_menu_setting_success")));
  // Ticking one more group adds the 1 to "4,0,x". The known values come out in order, with the
  // unknown one kept at the end.
  EXPECT_EQ(UserProfile::getFriendMsgPermission(), "0,1,4,x");
  EXPECT_EQ(UserProfile::getDefaultReceiveMsgType(), 2);

  const int read = client.web.count("Friend/get_friend_privacy");
  // The service carries out the change, but its answer is lost. The client can't know which state
  // holds and must read it: the 1 is gone again, and "0,4,x" remains.
  client.web.spoilNext("Friend/set_friend_privacy", demo::Fault::LoseAnswer);
  ASSERT_TRUE(menu({"game_setting", "game_voice_setting_advance", "my_flow_lab", "game_menu_yes"}));
  ASSERT_TRUE(waitForRequest("Friend/get_friend_privacy", read + 1));
  EXPECT_TRUE(waitFor([] { return UserProfile::getFriendMsgPermission() == "0,4,x"; })) << "the service has it";
}

TEST_P(MenuWalkTest, APaidItemIsChosenConfirmedAndCountedDown) {
  const QueryGameBusinessResult usable{0, 0, 0, {{1, 1}, {2, 1}}};
  ASSERT_TRUE(play() && menu({"game_hack_magic"}));
  send<Gs::kGameBusiness>({.result = 5});
  ASSERT_TRUE(waitForText(tr("game_business_query_failure")) && choose(tr("common_retry")));
  // A failed query is repeated only when the user asks for it, which makes two.
  EXPECT_EQ(count<game::QueryBusiness>(), 2u);
  send<Gs::kGameBusiness>(usable);
  lookAt("items");
  ASSERT_TRUE(choose("首领战专用") && choose("破甲齐射"));
  // An item that can't be used now remains visible and explains itself when it is pressed, without
  // a question or a request.
  EXPECT_EQ(toasts->back(), tr("game_business_cannot_used"));
  // With keys the focus is among the items of the first category and must go back to the left
  // before another category can be chosen. A finger reaches it directly.
  if (by != By::touch) press(Press::left);
  ASSERT_TRUE(choose("火力") && choose("三连散射") && choose(tr("common_sure")));
  EXPECT_EQ(last<game::UseBusiness>().itemId, 4);
  send<Gs::kPlayerUsedGameBusiness>({.itemId = 4, .text = "", .remainingSeconds = 30});
  client.run(2.5);
  // After 2.5 of 30 seconds 27.5 are left, which the text rounds up to 28.
  EXPECT_TRUE(shows(sf(tr("game_business_display_text"), "三连散射", 28)));

  ASSERT_TRUE(menu());
  // This press comes before the server has said what can be used, so it must not count. The same
  // button after the answer is the second use, which brings the count to two.
  client.pad(BUTTON_Y);
  send<Gs::kGameBusiness>(usable);
  // The service refuses to keep the choice not to be asked. The choice must still hold for this
  // session, also after the game's record has been read anew below.
  client.web.refuseNext("video/check_is_cheat", 9, "");
  ASSERT_TRUE(choose(tr("game_business_no_confim")));
  lookAt("last item");
  client.pad(BUTTON_Y);
  EXPECT_EQ(count<game::UseBusiness>(), 2u);
  send<Gs::kUseGameBusinessResult>({4, 0, 0, ""});
  EXPECT_EQ(toasts->back(), sf(tr("game_business_success_diejia_tips"), "三连散射"));
  EXPECT_TRUE(waitForRequest("video/check_is_cheat"));
  const int asked = client.web.count("GameList/game_info");  // the service doesn't know of the tick
  emit(events::UPDATE_BUYGAMESCENE_INFO);
  ASSERT_TRUE(waitForRequest("GameList/game_info", asked + 1));
  settle();
  EXPECT_TRUE(session().getGameBusinessNoConfim());

  MyUser::setGold(29);
  emit(events::scene::GAME_STANDARD_USE_GAMEBUSINESS, 4);
  // 29 gold don't pay for item 4. The question is already turned off, so the lack of gold has to
  // be noticed before the request is sent.
  EXPECT_EQ(count<game::UseBusiness>(), 2u);
  settle();
}

TEST_F(MenuTest, APressThatBeganBeforeTheLastItemShowedDoesntUseIt) {
  ASSERT_TRUE(play());
  // Using item 4 once makes it the last item, which the dialog then offers at its top.
  emit(events::scene::GAME_STANDARD_USE_GAMEBUSINESS, 4);
  ASSERT_TRUE(choose(tr("common_sure")) && menu({"game_hack_magic"}));
  client.touchDown(client.findByText(tr("game_business_no_last_business"))->getWorldBoundingBox().center());
  // The answer puts the item under a finger that is already down. The release would complete a tap
  // on something the user never saw when pressing.
  send<Gs::kGameBusiness>({0, 0, 0, {{1, 1}, {2, 1}}});
  client.touchUp();
  client.run(0.5);
  EXPECT_TRUE(client.find<GameHackMagicDialog>());
  EXPECT_FALSE(shows(tr("common_sure")));
}

TEST_F(MenuTest, TheLastItemIsUsedByNoPressThatWaitedForIt) {
  ASSERT_TRUE(play());
  session().setGameBusinessLastID(4);
  // Without the question a single tap on the last item pays at once, so there is no second chance
  // to stop a press meant for the text before it.
  session().setGameBusinessNoConfim(true);
  ASSERT_TRUE(menu({"game_hack_magic"}));
  const Point top = client.findByText(tr("game_business_no_last_business"))->getWorldBoundingBox().center();
  send<Gs::kGameBusiness>({0, 0, 0, {{1, 1}, {2, 1}}});
  // The first tap comes 0.1 seconds after the item has appeared, the second 0.6 seconds after the
  // first. Both must count as part of the waiting and pay nothing.
  for (const double pause : {0.1, 0.6}) {
    client.run(pause);
    client.tap(top);
    EXPECT_EQ(count<game::UseBusiness>(), 0u);
  }
}

TEST_F(MenuTest, WhoPressesACategoryOnPaysForNoneOfItsItems) {
  by = By::gamepad;
  ASSERT_TRUE(play());
  session().setGameBusinessNoConfim(true);
  ASSERT_TRUE(menu({"game_hack_magic"}));
  send<Gs::kGameBusiness>({0, 0, 0, {{1, 1}, {2, 1}}});
  client.run(2);
  // The first press chooses the category and moves on to its items. The other fourteen, 0.2
  // seconds apart, go on like those of somebody in a hurry, and with the question turned off each
  // could pay.
  for (int press = 0; press < 15; ++press) {
    client.pad(BUTTON_A);
    client.run(0.2);
  }
  EXPECT_EQ(count<game::UseBusiness>(), 0u);
}

TEST_F(MenuTest, APhoneThatIsNotAllowedTurnsOffNoQuestionAboutPaidItems) {
  ASSERT_TRUE(play() && menu({"game_hack_magic"}));
  screens::refusesPress = [] { return true; };
  // The press arrives at the row, so `choose` succeeds. Both the session's choice and the tick on
  // the screen have to stay as they were, or they would contradict each other.
  ASSERT_TRUE(choose(tr("game_business_no_confim")));
  EXPECT_FALSE(session().getGameBusinessNoConfim()) << "the user's next press would pay";
  EXPECT_FALSE(client.find<CheckBoxItem>()->isCheck());
}

TEST_F(MenuTest, AnItemThatIsAskedAboutCanBeChosenAtOnce) {
  ASSERT_TRUE(play() && menu({"game_hack_magic"}));
  send<Gs::kGameBusiness>({0, 0, 0, {{1, 1}, {2, 1}}});
  // Half a second is enough here, as a question still stands between the tap and the payment.
  client.run(0.5);
  client.tap(client.findByText("能量护甲"));
  EXPECT_TRUE(client.runUntil([this] { return shows(tr("common_sure")); }));
}

TEST_F(MenuTest, OfTwoChoicesWhetherToAskAboutPaidItemsTheServiceKeepsTheSecond) {
  const std::string report = "video/check_is_cheat";
  ASSERT_TRUE(play() && menu({"game_hack_magic"}));
  // The first report hangs, and the second choice is made while it is still under way.
  client.web.spoilNext(report, demo::Fault::Late);
  ASSERT_TRUE(choose(tr("game_business_no_confim")) && waitForRequest(report));
  ASSERT_TRUE(choose(tr("game_business_no_confim")));
  settle();
  // The second report has to wait for the answer to the first. Sent at once, it might arrive
  // earlier, and the service would keep the older choice.
  EXPECT_EQ(client.web.count(report), 1) << "they could overtake each other";
  client.web.endFaults();
  ASSERT_TRUE(client.runUntil([&] { return client.web.count(report) == 2; }, 2)) << "the user may end the client soon";
  // The second press took the tick away again, so the last report must carry 0.
  EXPECT_EQ(lastRequest(report).number("is_check"), 0);
}

TEST_P(MenuWalkTest, OnlySvipMovesTheGame) {
  ASSERT_TRUE(play() && menu({"game_menu_move_game"}));
  lookAt("move");
  // Looks for a button with this title, because a plain text with the same words would be no
  // target for a press.
  const auto moveButton = [&] {
    return client.findIf([](Node* node) {
      const auto* button = dynamic_cast<Button*>(node);
      return button && button->getTitleText() == tr("game_menu_move_game_title");
    });
  };
  ASSERT_TRUE(choose(moveButton()) && shows(tr("game_menu_move_game_nosvip")) && choose(tr("common_cancel")));
  EXPECT_EQ(lobby.requests<lobby::NotifyRunningGame>().size(), 0u);
  MyUser::setSVIPValid(true);
  ASSERT_TRUE(menu({"game_menu_move_game"}) && choose(moveButton()));
  EXPECT_EQ(lobby.requests<lobby::NotifyRunningGame>().size(), 1u);
}

TEST_F(MenuTest, TheTouchMenuShowsForAWhileAndYieldsToKeys) {
  ASSERT_TRUE(play(record(single, [](Game&) { UserProfile::setShowSoftGamePad(false); })));
  EXPECT_FALSE(client.find<GameTouchMenu>());
  // The second tap starts the time anew: the touch menu is still there eight seconds after the
  // first tap, but only four after the second. It has gone 6.5 seconds after the second.
  client.tap(Point{900, 500}), client.run(4), client.tap(Point{900, 500}), client.run(4);
  ASSERT_TRUE(client.find<GameTouchMenu>());
  client.run(2.5);
  EXPECT_FALSE(client.find<GameTouchMenu>());

  client.tap(Point{900, 500});
  client.tap(client.find<GameTouchMenu>());
  lookAt("touch menu");
  client.key(KEY_W);
  EXPECT_FALSE(client.find<GameTouchMenuDialog>() || client.find<GameTouchMenu>());
}

TEST_F(MenuTest, ATrialCountsDownAndOffersTheGameOnceAtATime) {
  // 305 seconds are shown as 5 full minutes. After eleven more, 294 are left, and the tip changes
  // to its second text.
  ASSERT_TRUE(play(record(single, [](Game& game) { game.set_expired(1), game.set_left_trial_time(305); })));
  EXPECT_TRUE(shows(sf(tr("game_trail_tips1"), 5)));
  client.run(11);
  EXPECT_TRUE(shows(tr("game_trail_tips2")));
  // The end is announced twice, but one refusal of the offer below must leave no other dialog
  // behind.
  for (int i = 0; i < 2; ++i) lobby.link()->send<Nls::kPush>({6, "{}"});
  ASSERT_TRUE(waitForText(tr("game_trail_buy_tips")));
  lookAt("trial over");
  client.pad(BUTTON_Y);
  EXPECT_TRUE(shows(tr("game_menu_ax_continue") + tr("game_menu_ax_keys"))) << "to whom takes up a gamepad now";
  ASSERT_TRUE(choose(tr("game_trail_buy_cancel")));
  EXPECT_FALSE(client.find<Dialog>());

  settle();
  client.web.refuseNext("GameList/game_info", 9, "维护中");
  // The tip goes because of the purchase itself and doesn't wait for the record, whose reading is
  // refused here.
  emit(events::GAMESCENE_STARNARD_BUYGAME_SUCCESS);
  ASSERT_TRUE(toasted("维护中"));
  EXPECT_FALSE(client.find<GameTrialTip>());
  EXPECT_EQ(session().game().get_game_id(), gameId) << "a refusal leaves the game's information";
}

TEST_F(MenuTest, OfWhatIsBoughtOnTrialOnlyPlayTimeEndsCountdownAndQuestion) {
  ASSERT_TRUE(play(record(single, [](Game& game) { game.set_expired(1), game.set_left_trial_time(305); })));
  UserProfile::setFirestShowBuyGameDialog(false);
  for (const bool isPremium : {true, false}) {
    const Game& game = session().game();
    screens::GameBuyDialog(isPremium ? game.get_fluxer() : game.get_chargepoints(), false, false, isPremium);
    // The purchase is held back, so that the trial ends while it is under way and the question
    // lies above it when the answer comes.
    client.web.spoilNext("money/purchase", demo::Fault::Late);
    settle();
    // The requests are counted over both rounds: the premium mode makes the first, the play time
    // the second.
    ASSERT_TRUE(choose(isPremium ? "超清日卡" : "周卡") && waitForRequest("money/purchase", isPremium ? 1 : 2));
    client.web.spoilNext("GameList/game_info", demo::Fault::Late);  // or the question would go at once
    lobby.link()->send<Nls::kPush>({6, "{}"});
    ASSERT_TRUE(waitForText(tr("game_trail_buy_tips")));
    client.run(0.5);
    toasts->clear();
    client.web.endFaults();
    if (!isPremium) {
      ASSERT_TRUE(waitUntilGone<GameTrialTip>());  // once the game's record is read
      // The question vanishes by itself and something else takes its place. A press that was on
      // its way to the question must not answer that.
      EXPECT_TRUE(comesTooSoon()) << "a press that was meant for the question";
    }
    ASSERT_TRUE(toasted(tr("buy_success_tips")));
    settle();
    // The premium mode doesn't extend the play time. The trial is still over, so question and
    // countdown have to stay.
    EXPECT_EQ(shows(tr("game_trail_buy_tips")), isPremium);
    EXPECT_EQ(client.find<GameTrialTip>() != nullptr, isPremium);
    if (isPremium) ASSERT_TRUE(choose(tr("game_trail_buy_cancel")));
  }
}

TEST_F(MenuTest, TrialAndPaidItemsRunOutBelowAnotherScreenToo) {
  ASSERT_TRUE(play(record(single, [](Game& game) { game.set_expired(1), game.set_left_trial_time(330); })));
  send<Gs::kPlayerUsedGameBusiness>({.itemId = 4, .text = "", .remainingSeconds = 50});
  Director::getInstance().pushScene(make<NorvaVirtualScene>());
  client.run(60);
  lobby.link()->send<Nls::kPush>({6, "{}"});
  EXPECT_TRUE(waitForText(tr("game_trail_buy_tips"))) << "above that screen";

  Director::getInstance().popScene();
  client.run(1.1);
  // Time went on below the other screen: of 330 seconds fewer than 270 are left, which is below
  // five minutes, and the item's 50 have run out and stop at 0.
  EXPECT_TRUE(shows(tr("game_trail_tips2")));
  EXPECT_TRUE(shows(sf(tr("game_business_display_text"), session().getGameBusinessByID(4)->get_name(), 0)));
}

TEST_F(MenuTest, APaidItemThatRunsOutWhileTheLinkIsDownHasGoneWithTheReconnection) {
  ASSERT_TRUE(play());
  for (const int item : {1, 4})
    send<Gs::kPlayerUsedGameBusiness>({.itemId = item, .text = "", .remainingSeconds = 3 * item});
  kick(KickedReason::kLocalDisconnected);
  ASSERT_TRUE(waitFor([this] { return server.starts().size() == 2; }));
  client.run(4);
  ASSERT_TRUE(goOnline());
  EXPECT_FALSE(client.find<GameBusinessTip>()->HasGameBusiness(1));
  EXPECT_TRUE(client.find<GameBusinessTip>()->HasGameBusiness(4));
}

/// The user's extensions of a game: one, that is bought or on trial.
static std::string extensions(bool bought) {
  // The id 71 links this entry with the trial in `withExtensionOnTrial`. The 600 seconds and the
  // price of 30 gold are what the tests below expect on the screen.
  return sf(R"({"ret":0,"serialssave":[{"chargepoint_id":71,"left_trial_time":600,"is_buy":%d,"name_for_user":"雪山篇",
      "chargepoint":{"gold":30}}]})",
            bought);
}

static GameSceneParam withExtensionOnTrial(GameSceneParam session) {
  // The hand-out is a copy and counts only when it is set again. It names the extension on trial
  // by its id, and the list of saves set afterwards supplies name, price and remaining time for
  // it.
  NlsConnectGSInfo handOut = session.getConnectGsInfo();
  handOut.payment = 0, handOut.trialSerialId = 71;
  session.setConnectGSInfo(handOut);
  ptc::get_my_serial_list::response saves;
  EXPECT_TRUE(saves.from_json(extensions(false)));
  session.setGameSave(saves);
  return session;
}

TEST_F(MenuTest, AnExtensionOnTrialCanBeBought) {
  ASSERT_TRUE(play(withExtensionOnTrial(record(single))));
  // 600 seconds make the 10 minutes in the tip, taken from the extension and not from the game's
  // own trial time.
  EXPECT_TRUE(shows(sf(tr("game_save_trail_tips1"), 10)));
  ASSERT_TRUE(menu());
  EXPECT_FALSE(shows(tr("game_menu_buy")) || shows(tr("game_hack_magic")));
  client.web.refuseNext(std::string(Global::WEB_M_MONEY) + "/purchase", 9, "暂停销售");
  client.web.answerNext("GameSave/my_serial_list", extensions(false));
  ASSERT_TRUE(choose(tr("game_menu_buy_extend")) && choose(tr("game_trail_buy_buy_buy")));
  ASSERT_TRUE(waitForText("暂停销售") && choose(tr("common_sure")));
  // A refused purchase leaves the extension unowned, so that the menu offers it again for the
  // second attempt.
  EXPECT_FALSE(session().WhetherOwnExtend());
  ASSERT_TRUE(menu());
  client.web.spoilNext(std::string(Global::WEB_M_MONEY) + "/purchase", demo::Fault::Late);
  ASSERT_TRUE(choose(tr("game_menu_buy_extend")) && choose(tr("game_trail_buy_buy_buy")));
  client.web.endFaults();
  client.web.answerNext("GameSave/my_serial_list", extensions(true));
  // The message about the success comes by itself, and its button ends the game. A tap that began
  // before it showed must not press that button.
  ASSERT_TRUE(outlastsEarlyTap(client, tr("game_buy_extend_success_dialog_shutdown_game")));
  EXPECT_TRUE(waitFor([this] { return session().WhetherOwnExtend(); })) << "read anew";
  ASSERT_TRUE(choose(tr("game_buy_extend_success_dialog_shutdown_game")));
  EXPECT_TRUE(hasLeft());
}

TEST_F(MenuTest, TheEndOfAnExtensionsTrialNamesThePriceThatIsCharged) {
  GameSceneParam game = withExtensionOnTrial(record(single));
  ptc::get_my_serial_list::response saves;
  ASSERT_TRUE(saves.from_json(extensions(false)));
  ptc::gameserial& extension = saves.get_serialssave().front();
  // `extension` refers into `saves`, but the offer is a copy that has to be set back once the
  // coupon is in it.
  ptc::chargepoint_entity offer = extension.get_chargepoint();
  ptc::CouponEntity coupon;
  coupon.set_user_coupon_id(8), coupon.set_gold(20), coupon.set_title("立减券");
  offer.get_coupon().push_back(coupon);
  offer.set_buy_way("coupon"), offer.set_less_gold(20);
  extension.set_chargepoint(offer);
  game.setGameSave(saves);
  // The service gives the same list as the record has. Reading it anew at the trial's end thus
  // can't take the coupon away.
  client.web.answerNext("GameSave/my_serial_list", saves.to_json());
  ASSERT_TRUE(play(game));
  lobby.link()->send<Nls::kPush>({6, "{}"});
  // The offer costs 30, but the question has to name the coupon and the 20 that go with it.
  ASSERT_TRUE(waitForText(tr("game_save_trail_buy_tips") + "\n" +
                          sf(tr("game_buy_extend_with_coupon_tips"), "雪山篇", "立减券", 20)));
  client.run(0.5);
  client.key(KEY_ENTER);  // like somebody who skips what the game's people say
  lookAt("extension's trial over");
  // Enter at that moment was meant for the game and must not buy anything. The purchase follows
  // only from the button chosen below, and it must pass on the coupon's id.
  EXPECT_EQ(client.web.count("money/purchase"), 0);
  ASSERT_TRUE(choose(tr("game_menu_ax_continue")) && waitForRequest("money/purchase"));
  EXPECT_EQ(lastRequest("money/purchase").number("user_coupon_id"), 8);
}

TEST_F(MenuTest, AnExtensionThatIsNotSoldAnyMoreIsNotOfferedAtItsTrialsEnd) {
  GameSceneParam game = withExtensionOnTrial(record(single));
  // The hand-out still names extension 71, but the empty list has no entry for it, so there is
  // neither a name nor a price to offer.
  game.setGameSave({});
  ASSERT_TRUE(play(game));
  bool told = false;
  // That no dialog shows proves something only once the message has arrived. The listener tells
  // when, and it ends together with the tip whose reaction is tested.
  on<Nls::kPush>(client.find<GameTrialTip>()->lifetime(), [&] { told = true; });
  lobby.link()->send<Nls::kPush>({6, "{}"});
  ASSERT_TRUE(waitFor([&] { return told; }));
  EXPECT_FALSE(client.find<Dialog>());
}

TEST_F(MenuTest, WhatWasBoughtOnThePhoneIsNotOfferedAtTheTrialsEnd) {
  for (const bool isExtension : {false, true}) {
    ASSERT_TRUE(play(isExtension ? withExtensionOnTrial(record(single)) : record(single, [](Game& game) {
      game.set_expired(1), game.set_left_trial_time(305);
    })));
    // The service knows of the purchase while the client's record still says trial. The client has
    // to ask before it offers anything: for the game its ownership, for the extension the list of
    // saves.
    client.web.withState([](demo::State& state) { state.owned[gameId] = std::time(nullptr) + 3600; });
    if (isExtension) client.web.answerNext("GameSave/my_serial_list", extensions(true));
    ASSERT_TRUE(client.find<GameTrialTip>());
    lobby.link()->send<Nls::kPush>({6, "{}"});
    EXPECT_TRUE(waitUntilGone<GameTrialTip>());
    settle();
    EXPECT_FALSE(client.find<Dialog>());
  }
}

TEST_F(MenuTest, AfterALostAnswerWhatWasBoughtIsNotOfferedAgain) {
  ASSERT_TRUE(play(withExtensionOnTrial(record(single))));
  ASSERT_TRUE(menu());
  // The service books the purchase, but the client hears nothing. Offering it again could charge
  // twice, so the client reads the list of saves and finds the extension owned.
  client.web.spoilNext("money/purchase", demo::Fault::LoseAnswer);
  client.web.answerNext("GameSave/my_serial_list", extensions(true));
  ASSERT_TRUE(choose(tr("game_menu_buy_extend")) && choose(tr("game_trail_buy_buy_buy")));
  ASSERT_TRUE(waitForText(tr("spending_answer_lost")));
  EXPECT_TRUE(waitFor([this] { return session().WhetherOwnExtend(); }));
  ASSERT_TRUE(choose(tr("common_sure")));
  ASSERT_TRUE(menu());
  EXPECT_FALSE(shows(tr("game_menu_buy_extend")));
  EXPECT_EQ(client.web.count("money/purchase"), 1);
}

TEST_F(MenuTest, OnlyASaveOf101MebibytesOrMoreBringsAWarning) {
  // 101 mebibytes are 101 * 1048576 = 105906176 bytes. One byte less must bring no warning.
  constexpr int limit = 101 << 20;
  for (const int size : {limit - 1, limit}) {
    GameSceneParam saved = record(single);
    NlsConnectGSInfo handOut = saved.getConnectGsInfo();
    handOut.saveId = 5;
    saved.setConnectGSInfo(handOut);
    ptc::get_my_serial_list::response saves;
    ASSERT_TRUE(
        saves.from_json(sf(R"({"ret":0,"serialssave":[{"gamesaveinfo":[{"id":5,"compressed_size":%d}]}]})", size)));
    saved.setGameSave(saves);
    ASSERT_TRUE(start(saved) && goOnline());
    // The first key only takes the starting picture away; the warning can be looked for after
    // that.
    client.key(KEY_W);
    EXPECT_EQ(shows(sf(tr("game_save_very_large_tips"), 101LL)), size == limit);
    EXPECT_EQ(client.find<Dialog>() != nullptr, size == limit);
  }
}

TEST_F(MenuTest, TheDebugOverlayFollowsItsOption) {
  ASSERT_TRUE(play());
  // 2048 bytes are shown as 2.0 KB/s and 512 as 0.5. The other three numbers appear unchanged.
  send<Gs::kStatistic>({2048, 512, 3, 4, 5});
  const auto figures = [&] {
    return client.findIf([](Node* node) {
      const auto* text = dynamic_cast<Text*>(node);
      return text && text->getString().starts_with("下行 2.0 KB/s  上行 0.5 KB/s\n缓冲 3  解码 4 ms  延迟 5 ms");
    });
  };
  client.run(3);
  EXPECT_FALSE(figures());
  // The option is changed during the game, and the overlay has to notice it without a restart.
  UserProfile::setDebugLogPrint(true);
  client.run(0.1);
  EXPECT_TRUE(figures());
  lookAt("debug");
}

}  // namespace
