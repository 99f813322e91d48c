// Rooms, for those who play in them and those who watch.

#include "SessionTest.h"
#include "app/ClientApplication.h"
#include "core/Screens.h"
#include "core/entries/Input.h"
#include "core/entries/Social.h"
#include "core/events/Core.h"
#include "core/events/Social.h"
#include "core/events/Stream.h"
#include "core/text/Dates.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "ingame/InGame.h"
#include "ingame/dialogs/GameRoomManageDialog.h"
#include "ingame/menu/GameMenu.h"
#include "ingame/menu/ObserveMenu.h"
#include "ingame/overlays/GameBusinessTip.h"
#include "ingame/overlays/GameDanmu.h"
#include "ingame/overlays/GameUserStatus.h"
#include "lobby/Server.h"
#include "stream/GameUserHeaderImage.h"
#include "stream/SessionTexts.h"
#include "support/Heard.h"
#include "ui/Listen.h"
#include "ui/controls/ProgressBar.h"
#include "ui/controls/TextInput.h"
#include "voice/LocalEngine.h"

using namespace DiriziDara;
using Change = BroadcastPlayerChanged;
using testing::ElementsAre;

namespace {

// Adds to the session fixture what rooms need: ready-made news about players, a look at the strip
// that tells of them, and a second game for a watcher to switch to.
class RoomTest : public SessionTest {
 protected:
  // Seats count from 0, so seat 2 reads as 3P in the texts. The account is otherPlayer + 1, which
  // play() seats nowhere, so by default the news is about a stranger; a test that means somebody
  // else overwrites it. A target of -1 stands for none.
  static Change change(Change::Kind kind, int seat, int target = -1) {
    Change change;
    change.kind = kind, change.seat = seat, change.targetSeat = target;
    change.accountId = otherPlayer + 1, change.nickname = "小满", change.otherNickname = "阿岚";
    return change;
  }
  // Null while the overlay has no child, which is how the tests recognize that the strip is
  // hidden. It needs a game on screen, because the overlay itself is not checked.
  Node* strip() {
    const auto& shown = client.find<GameUserStatus>()->getChildren();
    return shown.empty() ? nullptr : shown.front().get();
  }
  /// To one who watches: the only other game, a room.
  bool offerAnother() {
    if (!waitFor([] { return Server::getInstance()->GetRegionByID(1).has_value(); })) return false;
    Server::getInstance()->SetRegionSpeedTest(1, 3072, 10);
    // The watched game is captured by value, so the list keeps naming it after the session has
    // moved on. Both games are listed, which leaves the client to pick the one it isn't watching
    // already. The host "other" is what the server later sees in the second start.
    lobby.setReaction([watched = session().getObserveGame()](LobbyLink& link, const LobbyRequest& request) {
      GameSceneParam::ObservableGame other = watched;
      other.gsId = 99, other.gameId = 2, other.maxWatchers = 4, other.gameMode = kModeRoom;
      if (std::holds_alternative<lobby::ObservableGames>(request))
        link.send<Nls::kObservableGames>({0, "", {watched, other}});
      if (std::holds_alternative<lobby::ObserveGame>(request))
        link.send<Nls::kObserveGameResult>({0, "", {99, "other", 1, 2}});
    });
    return true;
  }
  // Works once per test, after exactly one start, since it waits for the total of starts to be 2.
  bool watchAnother() {
    if (!offerAnother()) return false;
    client.key(KEY_W), client.run(0.5);
    return choose(tr("game_menu_change_one")) && waitFor([&] { return server.starts().size() == 2; }) && goOnline();
  }
};
using RoomWalkTest = ByEachInput<RoomTest>;
INSTANTIATE_FOR_EACH_INPUT(RoomWalkTest);

TEST_F(RoomTest, EachChangeOfThePlayersHasItsWords) {
  ASSERT_TRUE(loggedIn());
  // Takes the change by value and returns the altered copy, so no case affects another.
  const auto with = [](Change change, int Change::*field, int value) { return change.*field = value, change; };
  GameUser before;
  before.mic = 100, before.speaker = 0;
  // For the voice cases the text depends on the difference from before, where mic is 100 and
  // speaker 0. With speaker 100 and mic left at its default both have changed and both are told;
  // with mic 100 nothing differs, so the text is empty. It is empty too for the user's own account
  // and for a watcher who joins.
  const std::pair<Change, const char*> cases[] = {
      {change(Change::kJoined, 2), "小满 加入了游戏（3P）"},
      {with(change(Change::kJoined, 4), &Change::observer, 1), ""},
      {change(Change::kLeft, 0), "房主 小满 离开了房间"},
      {change(Change::kLeft, 1), "2P 小满 离开了房间"},
      {change(Change::kDisconnected, 1), "2P 小满 掉线了"},
      {change(Change::kKicked, 0, 1), "阿岚 被房主请出了房间"},
      {with(change(Change::kSwapped, 4, 1), &Change::observer, 1), "观战的 小满 坐到了 2P"},
      {change(Change::kSwapped, 1, 3), "2P 小满 换到了 4P"},
      {with(change(Change::kSwapped, 0, 1), &Change::master, 1), "房主与 2P 阿岚 交换了位置"},
      {change(Change::kSwapped, 0, 1), "阿岚 成为房主，原房主换到了 2P"},
      {with(change(Change::kVoice, 1), &Change::speaker, 100), "小满关闭了麦克风，打开了扬声器"},
      {with(change(Change::kVoice, 1), &Change::mic, 100), ""},
      {with(change(Change::kVoice, 1), &Change::accountId, MyUser::getAccountID()), ""},
  };
  for (const auto& [message, text] : cases) EXPECT_EQ(playerChangeText(message, before), text);

  // The name has 2 + 1 + 40 = 43 characters. The line break becomes a space and the name is cut
  // after 32 characters, 2 + 1 + 29, before the dots are added, so a name can neither break the
  // line nor push out the words after it.
  Change stranger = change(Change::kJoined, 2);
  stranger.nickname = "小满\n" + std::string(40, '!');
  EXPECT_EQ(playerChangeText(stranger, before), "小满 " + std::string(29, '!') + "... 加入了游戏（3P）");
}

TEST_F(RoomTest, ANewcomerIsToldOfEvenWhenNoProfileComes) {
  ASSERT_TRUE(play(room));
  // Has to come before the news, which sets off the request for the profile. The toast must then
  // make do with the nickname in the message.
  client.web.refuseNext("User/get_users_info", 9, "");
  send<Gs::kPlayerChanged>(change(Change::kJoined, 2));
  ASSERT_TRUE(toasted("小满 加入了游戏（3P）"));
  EXPECT_TRUE(strip());
  // play() has filled seats 0 and 1 and the newcomer took 2, so the first free one is 3.
  EXPECT_EQ(session().getNullIndex(), 3);
  client.run(4);
  EXPECT_FALSE(strip());

  // The account in this message is that of the newcomer in seat 2, yet the player of seat 1 is
  // expected in seat 3: the seats decide who moves.
  send<Gs::kPlayerChanged>(change(Change::kSwapped, 1, 3));
  EXPECT_EQ(session().getUserByIndex(3).accountId, otherPlayer);
  // The target seat names who goes. Seat 2 holds the newcomer, so three users become two.
  send<Gs::kPlayerChanged>(change(Change::kKicked, 0, 2));
  EXPECT_EQ(session().getUserCount(), 2);
}

// The server tells of a move both as the answer to the request and as news for the room. If either
// were applied as a plain exchange, the second one would put the user back.
TEST_F(RoomTest, AMoveThatIsToldTwiceHappensOnce) {
  ASSERT_TRUE(play(room));
  Change news = change(Change::kSwapped, 0, 1);
  news.accountId = MyUser::getAccountID();
  const std::string line = playerChangeText(news, {});
  // Drops the toasts of the start, which would otherwise count towards the two expected below.
  toasts->clear();
  for (int i = 0; i < 2; ++i) {
    send<Gs::kSwapPos>({0, 0, 1, false, 0, ""});
    send<Gs::kPlayerChanged>(news);
  }
  EXPECT_EQ(session().getOwnUser().seat, 1);
  ASSERT_TRUE(toasted(tr("game_switch_postion_game_success")) && toasted(line));
  // The condition never holds, so this just gives a repeated line the time to show up before the
  // toasts are counted.
  client.runUntil([] { return false; }, 0.3);
  EXPECT_EQ(toasts->size(), 2u) << "each has its line once";
  // Now back from seat 1 to 0, with the news ahead of the answer: the result may not depend on
  // which comes first.
  std::swap(news.seat, news.targetSeat);
  send<Gs::kPlayerChanged>(news);
  send<Gs::kSwapPos>({0, 1, 0, false, 0, ""});
  EXPECT_EQ(session().getOwnUser().seat, 0);
}

TEST_F(RoomTest, WhoJoinsAgainIsListedOnce) {
  ASSERT_TRUE(play(room));
  // otherPlayer already sits in seat 1. Joining in seat 3 has to move the entry; a second one
  // would make the count 3 and leave the search by account with two seats to choose from.
  Change again = change(Change::kJoined, 3);
  again.accountId = otherPlayer;
  send<Gs::kPlayerChanged>(again);
  EXPECT_EQ(session().getUserCount(), 2);
  EXPECT_EQ(session().getUserByAccountID(otherPlayer).seat, 3);
}

TEST_F(RoomTest, TheStripGoesAlsoWhenAnotherScreenCameBetween) {
  ASSERT_TRUE(play(room));
  send<Gs::kPlayerChanged>(change(Change::kJoined, 2));
  ASSERT_TRUE(waitFor([&] { return strip() != nullptr; }));
  // The game's scene is covered while the strip is due to go. Its removal must still happen once
  // the scene is back, or the strip would stay for the rest of the game.
  Director::getInstance().pushScene(make<NorvaVirtualScene>());
  client.run(0.1);
  Director::getInstance().popScene();
  client.run(4);
  EXPECT_FALSE(strip());
}

TEST_F(RoomTest, TheStripStaysWithTheMenuAndLeadsToTheRoom) {
  ASSERT_TRUE(play(room) && menu());
  ASSERT_TRUE(waitFor([&] { return strip(); }));
  // Well beyond the run(4) after which the strip is gone in the tests without a menu.
  client.run(10);
  ASSERT_TRUE(choose(strip()));
  EXPECT_TRUE(client.find<GameRoomManageDialog>());
  EXPECT_FALSE(client.find<GameMenu>() || strip());
}

TEST_P(RoomWalkTest, SeatsFollowTheServerAndTheMasterMovesAndKicks) {
  ASSERT_TRUE(play(room) && menu({"game_menu_room_manage"}));
  EXPECT_TRUE(shows("2/4"));
  // Position in the list is the seat, and 0 leaves it free. The third player sits in seat 3 and is
  // therefore called 玩家4, though just three of the four seats are taken.
  seat({MyUser::getAccountID(), otherPlayer, 0, otherPlayer + 1});
  EXPECT_TRUE(shows("3/4") && shows("玩家4")) << "the rows are not a message behind";
  seat({MyUser::getAccountID(), otherPlayer + 1, 0, otherPlayer});
  EXPECT_EQ(session().getUserByIndex(1).accountId, otherPlayer + 1) << "the list corrects the seats";
  // Puts otherPlayer back into seat 1, where the kick further down looks for him.
  seat({MyUser::getAccountID(), otherPlayer, 0, otherPlayer + 1});
  lookAt("seats");
  // The free seat's row reads "--". Seat 2 is the one left free by the list above, so that is the
  // seat to be asked for.
  ASSERT_TRUE(choose("--") && choose(tr("common_sure")));
  EXPECT_EQ(last<game::ChangePos>().seat, 2);

  ASSERT_TRUE(menu({"game_menu_room_manage"}) && choose(session().getUserByIndex(1).nickname));
  ASSERT_TRUE(waitForText(tr("game_menu_room_manage_kick")));
  settle();
  lookAt("player");
  ASSERT_TRUE(choose(tr("game_menu_room_manage_kick")) && choose(tr("common_sure")));
  EXPECT_EQ(last<game::Kick>().accountId, otherPlayer);
  // The request alone changes nothing here; the server's message frees the seat. Seats 1 and 2 are
  // then empty and the lower one is reported.
  send<Gs::kOwnerKick>({otherPlayer, 0});
  EXPECT_EQ(session().getNullIndex(), 1);
}

TEST_F(RoomTest, WhoHasJustLeftIsNoEmptyCardAndNoNamelessToast) {
  ASSERT_TRUE(play(room) && menu({"game_menu_room_manage", "game_menu_room_manage_sub"}));
  // Sorted by x, so that the second entry is the card of seat 1. The search returns false for each
  // node in order to visit the whole tree, and the four entries checked below show that no two
  // cards share a position.
  std::map<float, Node*> heads;  // from the left
  client.findIf([&heads](Node* node) {
    if (dynamic_cast<GameUserHeaderImage*>(node)) heads[node->getPosition().x] = node;
    return false;
  });
  ASSERT_EQ(heads.size(), 4u);
  // The dialog is already open when the player goes, so his card remains and has to cope with an
  // empty seat.
  send<Gs::kPlayerChanged>(change(Change::kKicked, 0, 1));
  ASSERT_TRUE(toasted("阿岚 被房主请出了房间"));
  toasts->clear();
  send<Gs::kOwnerKick>({otherPlayer, 0});
  EXPECT_THAT(*toasts, testing::IsEmpty()) << "the strip has told of it by name";
  // Pressing the card that was left behind gives a message in place of a profile, and no dialog
  // remains.
  ASSERT_TRUE(choose(std::next(heads.begin())->second) && toasted(tr("game_player_is_disconnect")));
  EXPECT_FALSE(client.find<Dialog>());
}

TEST_P(RoomWalkTest, AMemberBlocksAndUnblocksAnotherPlayer) {
  ASSERT_TRUE(play(room));
  // Moves the user from seat 0 to seat 2. He is no longer the master, which is why the card must
  // not offer the kick.
  send<Gs::kPlayerChanged>(change(Change::kSwapped, 0, 2));
  // The row is found by nickname, so the profile has to be there before the menu is opened.
  ASSERT_TRUE(waitFor([&] { return session().getUserByIndex(1).InfoValid(); }));
  ASSERT_TRUE(menu({"game_menu_room_manage"}) && choose(session().getUserByIndex(1).nickname));
  ASSERT_TRUE(waitForText(tr("userprofile_chat"))) << "a friend";
  EXPECT_FALSE(shows(tr("game_menu_room_manage_kick")));
  ASSERT_TRUE(choose(tr("userprofile_more")));
  lookAt("more");
  ASSERT_TRUE(choose(tr("userprofile_put_blacklist")) && choose(tr("userprofile_pull_blacklist")));
  ASSERT_TRUE(choose(tr("userprofile_cancel_blacklist")));
  // Before the block the card offered to chat, as with a friend. Lifting the block doesn't bring
  // that back: the card now offers to follow.
  EXPECT_TRUE(waitForText(tr("userprofile_follow")));
  lookAt("member's card");
}

TEST_F(RoomTest, OnlyAMasterWithSvipChangesTheRoom) {
  ASSERT_TRUE(play(room) && menu({"game_menu_room_manage", "game_menu_room_manage_sub"}));
  // Being the master isn't enough: without SVIP the name can't be edited, and the password leads
  // to a tip.
  EXPECT_FALSE(client.find<TextInput>()->isTouchEnabled());
  ASSERT_TRUE(choose(tr("game_menu_room_manage_room_modify_passwd")));
  ASSERT_TRUE(shows(tr("game_room_modify_passwd_tips")) && choose(tr("common_cancel")));

  MyUser::setSVIPValid(true);
  ASSERT_TRUE(menu({"game_menu_room_manage", "game_menu_room_manage_sub"}));
  NlsRoomInfo info{0, "", serverId, "ABXY", session().getRoomGame()};
  // 3725 seconds are 1 hour, 2 minutes and 5 seconds; the seconds are dropped from the text.
  info.room.hasPassword = true, info.room.playSeconds = 3725;
  lobby.link()->send<Nls::kRoomInfo>(info);
  ASSERT_TRUE(waitForText("1 小时 2 分钟"));
  lookAt("room");
  client.find<TextInput>()->setText("周末局");
  ASSERT_TRUE(choose(tr("common_sure")));
  // The name alone was edited, so no request for the password may go out with it.
  EXPECT_EQ(lobby.requests<lobby::ChangeRoomName>().at(0).name, "周末局");
  EXPECT_EQ(lobby.requests<lobby::ChangeRoomPasswd>().size(), 0u);

  // First a new password, then none at all, which must reach the lobby as an empty one.
  for (const std::string password : {"XY", ""}) {
    ASSERT_TRUE(menu({"game_menu_room_manage", "game_menu_room_manage_sub"}));
    // Another hour each round, 3725 to 7325 to 10925, makes the text differ from the one before,
    // so seeing it proves that the new information has arrived in the reopened dialog.
    info.room.playSeconds += 3600;
    lobby.link()->send<Nls::kRoomInfo>(info);
    ASSERT_TRUE(waitForText(hoursAndMinutesText(info.room.playSeconds)));
    client.find<TextInput>()->setText("  ");  // no name
    // The room has a password already, so the field is cleared before the new symbols are entered.
    ASSERT_TRUE(choose(tr("game_menu_room_manage_room_modify_passwd")) && choose(tr("room_passwd_clear")));
    for (const char symbol : password) ASSERT_TRUE(choose(client.findByName({symbol})));
    ASSERT_TRUE(choose(tr("common_sure")));
    EXPECT_EQ(shows(tr("game_menu_room_manage_room_no_passwd")), password.empty());
    // The first confirmation closes the entry of the password; the request is expected after this
    // second one, which belongs to the room's dialog.
    ASSERT_TRUE(choose(tr("common_sure")));
    ASSERT_FALSE(lobby.requests<lobby::ChangeRoomPasswd>().empty());
    EXPECT_EQ(lobby.requests<lobby::ChangeRoomPasswd>().back().password, password);
  }
  // Still the one from 周末局: the blanks entered in both rounds count as no name and are not sent.
  EXPECT_EQ(lobby.requests<lobby::ChangeRoomName>().size(), 1u) << "only what the user has edited is sent";
}

TEST_P(RoomWalkTest, APhraseIsSentAndAnOwnOneMovesToTheFront) {
  ASSERT_TRUE(play(room));
  UserProfile::setGameRoomChatLocal({"一", "二", "三"});
  ASSERT_TRUE(menu({"game_menu_room_manage", "game_menu_room_chat"}) && waitForText("跟我来"));
  lookAt("phrases");
  // The row of an own phrase carries a label behind the words. It must not be sent along, as the
  // next check shows.
  ASSERT_TRUE(choose("三" + tr("game_keyboard_input_custom_content_preffix")));
  EXPECT_EQ(lobby.requests<lobby::Chat>().at(0).text, "三");
  // 一, 二, 三 becomes 三, 一, 二: the phrase used moves to the front and the others keep their order.
  EXPECT_THAT(UserProfile::getGameRoomChatLocal(), ElementsAre("三", "一", "二"));
}

TEST_F(RoomTest, ChatLinesTakeTheLowestFreeLane) {
  ASSERT_TRUE(play(room));
  // Sends a line, waits until it is on screen and returns the height of its lane.
  const auto say = [&](const std::string& text) {
    lobby.link()->send<Nls::kChat>({0, otherPlayer, false, text});
    EXPECT_TRUE(client.runUntil([&] { return shows(text); }, 60));
    return client.findByText(text)->getParent()->getPosition().y;
  };
  const std::string longLine(120, 'o');
  // The long line takes the lane at 105 and is still there for the two that follow, so the second
  // goes to 210. After a short run the second has made room in its lane while the long one hasn't,
  // so the third goes to 210 as well.
  EXPECT_EQ(say(longLine), 105);
  EXPECT_EQ(say("打得漂亮"), 210);
  client.run(2);
  lookAt("chat lines");
  EXPECT_EQ(say("再来"), 210);
  lobby.link()->send<Nls::kChat>({0, otherPlayer, false, "一行\n两行"});
  EXPECT_TRUE(waitForText("一行 两行"));
  client.run(20);
  EXPECT_THAT(client.find<GameDanmu>()->getChildren(), testing::IsEmpty());
}

TEST_F(RoomTest, NobodysLinesHoldUpTheGame) {
  ASSERT_TRUE(play(room));
  const auto say = [&](const std::string& text) { lobby.link()->send<Nls::kChat>({0, otherPlayer, false, text}); };
  // A million characters must not keep the short lines behind it from appearing, and 200 of those
  // must not all be put on screen together.
  say(std::string(1'000'000, 'o'));
  for (int i = 0; i < 200; ++i) say("快");
  ASSERT_TRUE(waitForText("快"));
  EXPECT_LE(client.find<GameDanmu>()->getChildren().size(), 10u) << "more than the screen holds";
  // Whatever was held back has to be through or dropped by now; nothing may pile up and stay.
  client.run(30);
  EXPECT_THAT(client.find<GameDanmu>()->getChildren(), testing::IsEmpty());
}

TEST_F(RoomTest, TheVoiceChatBeginsOnceVoiceMessagesLetGoOfTheEngine) {
  ASSERT_TRUE(start(record(room)));
  // Must come between the start and going online, which is why the test doesn't use play(). The
  // engine is then taken when the game wants to join the voice room.
  GetVoiceEngine().SetMode(gcloud_voice::kMessages);
  ASSERT_TRUE(goOnline());
  emit(events::CHAT_VOICE_RELEASED);
  EXPECT_TRUE(toasted(tr("game_join_team_callback_success")));
  // Gives a second join time to be told. The release of the engine may lead to one success, not to
  // another on top of it.
  client.run(20);
  EXPECT_EQ(std::ranges::count(*toasts, tr("game_join_team_callback_success")), 1);
}

TEST_F(RoomTest, AChatThatOpensWhileTheVoiceRoomIsBeingJoinedCostsNoVoice) {
  ASSERT_TRUE(start(record(room)));
  auto& voice = gcloud_voice::LocalEngine::getInstance();
  // Holds back the engine's answer to the join, so that the chat opens in between. When the answer
  // comes, the speaker has to stay off, and closing the chat has to turn on both speaker and
  // microphone.
  voice.stall(true);
  ASSERT_TRUE(goOnline());
  emit(events::GAMESCENE_STARNARD_OPEN_CHATMESSAGE_DIALOG);
  ASSERT_TRUE(waitFor<Dialog>());
  voice.stall(false);
  settle();
  EXPECT_FALSE(voice.status().speaker) << "the answer came to the chat";
  press(Press::back);
  ASSERT_TRUE(waitUntilGone<Dialog>() && toasted(tr("game_join_team_callback_success")));
  EXPECT_TRUE(voice.status().speaker && voice.status().mic);
}

TEST_F(RoomTest, NobodyIsHeardBehindTheMessageOfAKick) {
  // A reference, so the checks below read the engine's state at that moment and not a copy from
  // here.
  const auto& voice = gcloud_voice::LocalEngine::getInstance().status();
  ASSERT_TRUE(play(room) && toasted(tr("game_join_team_callback_success")));
  // A lost connection is followed by a second start, and the voice room is kept for it. A kick by
  // the owner is final: microphone and room are given up at once, although its message is still on
  // screen.
  kick(KickedReason::kLocalDisconnected);
  EXPECT_TRUE(voice.mic) << "while it reconnects the others can be told";
  ASSERT_TRUE(waitFor([&] { return server.starts().size() == 2; }) && goOnline());
  kick(KickedReason::kKickedByOwner);
  EXPECT_FALSE(voice.mic);
  EXPECT_EQ(voice.room, "");
}

TEST_F(RoomTest, TheOthersSeeThatWhoeverIsOnAnotherScreenHearsNothing) {
  // Waits until the latest report has this one volume for both microphone and speaker: 100 in the
  // game, 0 while another screen covers it.
  const auto reports = [this](int volume) {
    return waitFor(
        [=, this] { return last<game::VolumeChange>().mic == volume && last<game::VolumeChange>().speaker == volume; });
  };
  ASSERT_TRUE(play(room) && toasted(tr("game_join_team_callback_success")) && reports(100));
  screens::openFriends(0);
  EXPECT_TRUE(reports(0));
  press(Press::back);
  EXPECT_TRUE(reports(100));
}

TEST_F(RoomTest, NobodyIsHeardFromTheBackground) {
  const auto& voice = gcloud_voice::LocalEngine::getInstance().status();
  ASSERT_TRUE(play(room) && toasted(tr("game_join_team_callback_success")));
  client.application->applicationDidEnterBackground();
  // Checked without running the client in between. Frames stop in the background, so work left for
  // the next one would leave the microphone open; the callback itself has to turn it off.
  EXPECT_FALSE(voice.mic || voice.speaker) << "no further frame comes";
  client.application->applicationWillEnterForeground();
  EXPECT_TRUE(hasLeft());
}

TEST_F(RoomTest, WhatConcernsTheRoomAndItsPlayersGoesWithTheGame) {
  // Three ways to a dialog about the room or a player. Each round starts a new game, so the one
  // before must have ended completely.
  for (const auto& open : {std::function([&] {
                             emit(events::GAMESCENE_STANDARD_ROOM_CHAT);
                             return choose(tr("game_keyboard_input_custom_content"));
                           }),
                           std::function([&] {
                             emit(events::GAMESCENE_STANDARD_ROOM_INVITE_CHAT);
                             return true;
                           }),
                           std::function([&] {
                             // The dialog gets a pointer to the session. It may not outlive the
                             // game, since the session goes with it.
                             showPlayerInfo(&session(), otherPlayer, true, "");
                             return choose(tr("chat_send_more_lab")) && choose(tr("userprofile_put_blacklist"));
                           })}) {
    ASSERT_TRUE(play(room) && open() && waitFor<Dialog>());
    kick(KickedReason::kTimeUp);
    ASSERT_TRUE(choose(tr("game_menu_ax_exit")) && hasLeft());
    EXPECT_FALSE(client.find<Dialog>());
  }
}

TEST_P(RoomWalkTest, TheOthersHearWhatBecomesOfSpeakerAndMicrophone) {
  // The microphone comes first, then the speaker, so (100, 0) means that the user can be heard but
  // hears nobody.
  const auto reported = [&] { return std::pair(last<game::VolumeChange>().mic, last<game::VolumeChange>().speaker); };
  ASSERT_TRUE(play(room) && toasted(tr("game_join_team_callback_success")));
  EXPECT_EQ(reported(), std::pair(100, 100));
  ASSERT_TRUE(menu({"game_setting", "game_audio_setting"}));
  const auto* voice = static_cast<ProgressBar*>(client.findByName("voiceVolumeBar"));
  const float full = voice->getPercent();
  // The key is let go while another scene is on top, so the game misses the release. The whole
  // press may cost 25, as checked below; a volume that kept falling during run(1) would end lower.
  emit(events::VOLUME_KEY_DOWN, true);
  Director::getInstance().pushScene(make<NorvaVirtualScene>());  // hears its release
  client.run(0.1);
  emit(events::VOLUME_KEY_DOWN, false);
  Director::getInstance().popScene();
  client.run(1);
  ASSERT_TRUE(choose(tr("game_in_room_voice_close")));
  EXPECT_EQ(voice->getPercent(), 0);
  EXPECT_EQ(reported(), std::pair(100, 0));
  // Turning the voice on again restores the lowered volume and not the full one. Then the
  // microphone goes off, which the others learn as (0, 100).
  ASSERT_TRUE(choose(tr("game_in_room_voice_close")) && choose(tr("game_voice_open_voice_off")));
  lookAt("audio");
  EXPECT_NEAR(voice->getPercent(), full - 25, 0.1);
  EXPECT_EQ(reported(), std::pair(0, 100));
  EXPECT_EQ(session().getOwnUser().mic, 0);
  screens::refusesPress = [] { return true; };  // by a phone that the user hasn't allowed
  ASSERT_TRUE(choose(tr("game_voice_open_voice_on")));
  // The press was refused, so the last report remains the one with the microphone off.
  EXPECT_EQ(reported(), std::pair(0, 100));
}

TEST_P(RoomWalkTest, AQueuedWatcherWhoTakesASeatPlays) {
  ASSERT_TRUE(play(watchedRoom));
  EXPECT_FALSE(last<game::SwitchAVC>().control);
  by == By::touch ? client.tap(Point{1500, 500}) : press(Press::enter);
  client.run(0.5);
  // The press opened the watcher's menu; nothing of it may reach the game that somebody else is
  // playing.
  EXPECT_EQ(count<game::Key>() + count<game::GamePad>(), 0u);
  ASSERT_TRUE(choose(tr("game_menu_bitrate")) && choose(tr("game_menu_bitrate_liuchang")));
  EXPECT_EQ(UserProfile::getVideoQuality(), UserProfile::QUALITY_LOW);
  lookAt("watcher's menu");
  if (by != By::touch) press(Press::left);
  ASSERT_TRUE(choose(tr("game_menu_room_information")) && waitForText(tr("game_menu_join_observe_game")));
  lookAt("watched room");
  EXPECT_FALSE(client.find<ObserveMenu>()->WhetherStarting());

  NlsRunningGames games;
  games.code = 0;
  // Expects the number of requests made so far and waits for the next one before it answers. The
  // caller counts up after the first answer, so the second isn't taken for a reply to the same
  // request.
  const auto answerLobby = [&](size_t asked) {
    ASSERT_TRUE(lobby.waitFor<lobby::RunningGame>(asked + 1));
    lobby.link()->send<Nls::kRunningGames>(games);
  };
  size_t asked = lobby.requests<lobby::RunningGame>().size();
  // The lobby is asked first whether the user waits in a queue. This first answer names none, so
  // the seat is requested: seat 0 is taken, hence 1.
  ASSERT_TRUE(choose(tr("game_menu_join_observe_game")));
  answerLobby(asked++);
  ASSERT_TRUE(waitFor([&] { return count<game::ChangePos>() > 0; }));
  EXPECT_EQ(last<game::ChangePos>().seat, 1);

  // The server grants the move from the watcher's place 4 to seat 1. This time the lobby's answer
  // contains a queue, and the client has to leave it now that the user plays.
  send<Gs::kSwapPos>({0, 4, 1, false, 0, ""});
  games.queueInfo.queues.emplace_back().regionId = 2;
  answerLobby(asked);
  ASSERT_TRUE(waitFor([&] { return !lobby.requests<lobby::LeaveQueue>().empty(); }));
  lobby.link()->send<Nls::kLeaveQueueResult>({0, ""});
  ASSERT_TRUE(toasted(tr("nls_leave_queue_success")));
  EXPECT_TRUE(toasted(tr("game_join_team_callback_success")));
  EXPECT_FALSE(client.find<ObserveMenu>());
  EXPECT_EQ(session().getRoomID(), serverId);
  client.key(KEY_W);
  // The same key that used to open the menu now goes to the game, as one press and one release.
  EXPECT_EQ(count<game::Key>(), 2u);
  ASSERT_TRUE(menu({"game_menu_exit", "common_exit"}));
  EXPECT_TRUE(hasLeft());
}

TEST_F(RoomTest, AQueuedWatcherGivesUpNoPlaceForAFullRoom) {
  // One seat, and otherPlayer has it. Although the lobby reports a queue, the user must be told
  // that there is no seat and not be asked to give up his place in the queue.
  ASSERT_TRUE(play(record(watchedRoom, [](Game& game) { game.set_max_player(1); })));
  client.key(KEY_W), client.run(0.5);
  ASSERT_TRUE(choose(tr("game_menu_room_information")));
  const size_t asked = lobby.requests<lobby::RunningGame>().size();
  ASSERT_TRUE(choose(tr("game_menu_join_observe_game")) && lobby.waitFor<lobby::RunningGame>(asked + 1));
  NlsRunningGames games;
  games.code = 0;
  games.queueInfo.queues.emplace_back().regionId = 2;
  lobby.link()->send<Nls::kRunningGames>(games);
  EXPECT_TRUE(toasted(tr("game_no_pos_tips")));
  EXPECT_FALSE(client.findByText(tr("game_exit_queue_text")));
}

TEST_F(RoomTest, AWatcherWhoWaitsForASeatEndsUpInNoOtherGame) {
  ASSERT_TRUE(play(watchedRoom) && offerAnother());
  // Tries to open the watcher's menu and tells whether it did. A refusal is the expected result
  // while something else is pending.
  const auto unfolds = [this] {
    client.key(KEY_W), client.run(0.5);
    return client.find<ObserveMenu>()->WhetherStarting();
  };
  // Leaves a player without a profile, so the room's dialog has to request it again. That request
  // is held up next, and the menu must stay shut while the dialog is on its way.
  client.web.refuseNext("User/get_users_info", 9, "");
  send<Gs::kPlayerChanged>(change(Change::kJoined, 2));
  ASSERT_TRUE(toasted("小满 加入了游戏（3P）"));
  client.web.spoilNext("User/get_users_info", demo::Fault::Late);
  ASSERT_TRUE(unfolds() && choose(tr("game_menu_room_information")));
  EXPECT_FALSE(unfolds());
  client.web.endFaults();
  ASSERT_TRUE(waitForText(tr("game_menu_join_observe_game")));
  client.run(1);
  press(Press::back);
  ASSERT_FALSE(client.find<Dialog>());

  // Starts the switch to another game and returns while its request for the game is still
  // unanswered, so that a test can act in the middle of it.
  const auto searches = [this] {
    const int before = client.web.count("GameList/game_info");
    client.web.spoilNext("GameList/game_info", demo::Fault::Late);
    emit(events::GAMESCENE_STARNARD_SWITCH_OBVERSE);
    return waitForRequest("GameList/game_info", before + 1);
  };
  ASSERT_TRUE(searches());
  // The seat is asked for while the search is pending. When the search is answered it must not
  // start a second game, and the menu stays shut until the server has replied about the seat.
  emit(events::GAMESCENE_STANDARD_OBVERSE_TO_PLAYER);
  client.web.endFaults();
  client.run(2);
  EXPECT_FALSE(unfolds());
  EXPECT_EQ(server.starts().size(), 1u);
  // Code 4 refuses the seat, so the user is a plain watcher again and gets his menu back.
  send<Gs::kSwapPos>({4, 4, 1, false, 0, "满"});
  client.run(0.5);
  EXPECT_TRUE(unfolds());

  ASSERT_TRUE(searches());
  // The other way round: the seat is granted while the search is still running, and no dialog of
  // the search may appear.
  send<Gs::kSwapPos>({0, 4, 1, false, 0, ""});
  EXPECT_FALSE(client.find<Dialog>()) << "over the game just joined";
}

TEST_F(RoomTest, AWatcherIsOfferedTimeUnlessItWasBoughtOnThePhone) {
  ASSERT_TRUE(play(record(watchedRoom, [](Game& game) { game.set_expired(1); })));
  UserProfile::setFirestShowBuyGameDialog(false);
  emit(events::GAMESCENE_STANDARD_OBVERSE_TO_PLAYER);
  ASSERT_TRUE(waitForText(tr("buy_gametime_lab")));
  client.run(0.3);  // it comes with an answer, and takes no press that was meant for the game
  press(Press::back);
  // The purchase is known to the web side alone; the record of the running game still says that
  // time is missing. Asking a second time must therefore look it up again and go on to request the
  // seat.
  client.web.withState([](demo::State& state) { state.owned[gameId] = std::time(nullptr) + 3600; });
  emit(events::GAMESCENE_STANDARD_OBVERSE_TO_PLAYER);
  ASSERT_TRUE(waitFor([this] { return count<game::ChangePos>() > 0; }));
  EXPECT_FALSE(shows(tr("buy_gametime_lab")));
}

TEST_F(RoomTest, TheFifthPlayerOfALargeRoomManagesItToo) {
  ASSERT_TRUE(play(record(room, [](Game& game) { game.set_max_player(8); })));
  // The user is in seat 4, the place that play() gives to a watcher of a four-seat room. With
  // eight seats it belongs to a player, so a fixed border at 4 would lock him out.
  seat({otherPlayer, 0, 0, 0, MyUser::getAccountID()});
  ASSERT_TRUE(menu({"game_menu_room_manage", "game_menu_room_manage_sub"}));
  EXPECT_TRUE(client.find<GameRoomManageDialog>());
}

TEST_F(RoomTest, AWatcherTakesNoSeatByAPhoneThatCouldListenThere) {
  ASSERT_TRUE(play(watchedRoom));
  for (const bool isAllowed : {false, true}) {
    screens::refusesPress = [=] { return !isAllowed; };
    // A refused press leaves the dialog open, so the second round goes on with the same one.
    if (!client.find<Dialog>()) {
      client.key(KEY_W), client.run(0.5);
      ASSERT_TRUE(choose(tr("game_menu_room_information")));
    }
    const size_t asked = lobby.requests<lobby::RunningGame>().size();
    ASSERT_TRUE(choose(tr("game_menu_join_observe_game")));
    // The flag counts as 0 or 1: no further request when refused, one when allowed.
    EXPECT_EQ(lobby.requests<lobby::RunningGame>().size(), asked + isAllowed);
  }
}

TEST_F(RoomTest, APhoneThatIsNotAllowedSpeaksKicksRecordsAndOpensNothing) {
  ASSERT_TRUE(play(room));
  MyUser::setLevel(4);
  // The refused round comes first, so every count is expected to be 0 after it and 1 after the
  // second.
  for (const bool isAllowed : {false, true}) {
    screens::refusesPress = [=] { return !isAllowed; };
    emit(events::GAMESCENE_STANDARD_ROOM_CHAT);
    ASSERT_TRUE(choose("跟我来"));
    EXPECT_EQ(lobby.requests<lobby::Chat>().size(), isAllowed);
    // The refused phrase leaves the chat open, and it would lie over the next steps.
    if (!isAllowed) press(Press::back);
    showPlayerInfo(&session(), otherPlayer, true, "");
    ASSERT_TRUE(choose(tr("game_menu_room_manage_kick")) && choose(tr("common_sure")));
    EXPECT_EQ(count<game::Kick>(), isAllowed);
    emit(events::GAME_SCENE_STANDARD_SAVE_SHORT_VIDEO);
    EXPECT_EQ(count<game::SaveVideo>(), isAllowed);
    ASSERT_TRUE(menu({"game_setting", "game_voice_setting_advance", "my_fans_lab", "game_menu_yes"}));
  }
  ASSERT_TRUE(toasted(tr("game_menu_setting_success")));
  // Both rounds went through the settings, but just the allowed one may send the change.
  EXPECT_EQ(client.web.count("Friend/set_friend_privacy"), 1);
}

TEST_F(RoomTest, ARoomWhoseGameNamesNoSeatsShowsNoFigures) {
  ASSERT_TRUE(play(record(room, [](Game& game) { game.set_max_player(-1); })));
  ASSERT_TRUE(menu({"game_menu_room_manage"}));
  EXPECT_FALSE(shows("0/-1") || strip());
}

TEST_F(RoomTest, LongNamesOfRoomAndRegionEndInTheWatchersDialog) {
  GameSceneParam game = record(watchedRoom);
  GameSceneParam::ObservableGame watched = game.getObserveGame();
  watched.nickname = std::string(80, 'W');
  watched.c4 = std::string(80, 'M');
  game.setObserveGame(watched);
  ASSERT_TRUE(play(game));
  client.key(KEY_W), client.run(0.5);
  ASSERT_TRUE(choose(tr("game_menu_room_information")));
  // The label holds its full text, by which it is found, while the box it takes on screen has to
  // stay within the limit.
  const std::string name = tr("game_menu_room_manage_room_name") + session().getRoomName();
  ASSERT_TRUE(waitForText(name));
  EXPECT_LE(client.findByText(name)->getWorldBoundingBox().width, 1100);
  EXPECT_LE(client.findByText(watched.c4)->getWorldBoundingBox().width, 700);
}

TEST_F(RoomTest, AWatcherSwitchesToAnotherGameAndLeavesForItsPage) {
  ASSERT_TRUE(play(watchedRoom));
  EXPECT_EQ(session().GetInviteInfo().get_region_id(), 1);
  // Belongs to the first game and would run on for 30, so it shows whether the switch clears what
  // that game left behind.
  send<Gs::kPlayerUsedGameBusiness>({.itemId = 4, .text = "", .remainingSeconds = 30});
  ASSERT_TRUE(watchAnother());
  EXPECT_FALSE(session().getUserByAccountID(otherPlayer).Valid()) << "of the game before";
  EXPECT_FALSE(client.find<GameBusinessTip>()->HasGameBusiness(4));
  EXPECT_EQ(server.starts()[1].host, "other");
  EXPECT_EQ(server.starts()[1].observe, 1);
  EXPECT_EQ(session().game().get_game_id(), 2);

  client.keyDown(KEY_W), client.keyDown(KEY_A), client.keyUp(KEY_W);
  EXPECT_FALSE(client.find<ObserveMenu>()->WhetherStarting()) << "not the last one that was pressed";
  client.keyUp(KEY_A), client.run(0.5);
  ASSERT_TRUE(choose(tr("game_menu_game_detail")) && choose(tr("common_sure")) && hasLeft());
  EXPECT_TRUE(waitFor([] { return runningScreenKind() == ScreenKind::gamePage; }));
  // The game page replaces the game on the stack instead of lying over it.
  EXPECT_EQ(Director::getInstance().getSceneStack().size(), 2u);
  settle();
}

TEST_F(RoomTest, AGameThatIsFoundAfterTheEndDoesntStartBehindItsMessage) {
  ASSERT_TRUE(play(watchedRoom));
  ASSERT_TRUE(waitFor([] { return Server::getInstance()->GetRegionByID(1).has_value(); }));
  Server::getInstance()->SetRegionSpeedTest(1, 3072, 10);
  GameSceneParam::ObservableGame other = session().getObserveGame();
  other.gsId = 99;
  // Answers the list but not the request to watch, so the test can give that answer after the game
  // has ended.
  lobby.setReaction([other](LobbyLink& link, const LobbyRequest& request) {
    if (std::holds_alternative<lobby::ObservableGames>(request)) link.send<Nls::kObservableGames>({0, "", {other}});
  });
  emit(events::GAMESCENE_STARNARD_SWITCH_OBVERSE);
  ASSERT_TRUE(waitFor([&] { return !lobby.requests<lobby::ObserveGame>().empty(); }));
  kick(KickedReason::kGameClosed);
  Heard restart(events::GAME_STANDARD_RESTART);
  bool answered = false;
  Lifetime listener;
  // Shows when the answer has been delivered. Without it the zero restarts below could merely mean
  // that the message was still on its way.
  on<Nls::kObserveGameResult>(listener, [&] { answered = true; });
  lobby.link()->send<Nls::kObserveGameResult>({0, "", {99, "other", 1, 2}});
  ASSERT_TRUE(waitFor([&] { return answered; }));
  EXPECT_EQ(restart.count, 0);
  EXPECT_TRUE(lobby.waitFor<lobby::AbandonGames>()) << "or the next start asks about a game that nobody watches";
}

TEST_F(RoomTest, WordsThatTheServerLeavesOutShowNoEmptyOnes) {
  ASSERT_TRUE(play(room));
  toasts->clear();
  send<Gs::kMessageBox>("");
  // A refusal without words falls back to the client's own text with the code 4 in it, and the
  // empty message box opens no dialog.
  send<Gs::kSwapPos>({4, 0, 1, false, 0, ""});
  EXPECT_TRUE(toasted(sf(tr("game_switch_postion_game_failure"), 4)));
  EXPECT_FALSE(client.find<Dialog>());
}

TEST_F(RoomTest, WhoGoesOnFromASingleGameToARoomSeesItsChatInItsSize) {
  GameSceneParam watched = record(watchedRoom);
  UserProfile::setDisplaySize(UserProfile::DISPLAY_OF_GAME);
  GameSceneParam::ObservableGame single = watched.getObserveGame();
  single.gameMode = kModeSingle;
  watched.setObserveGame(single);
  ASSERT_TRUE(play(watched));
  // The second game comes without a size although the user wants that of the game, so the start
  // has to find a usable width by itself.
  client.web.answerNext("GameList/game_info", R"({"ret":0,"game":{"game_id":2}})");  // names no size
  ASSERT_TRUE(watchAnother());
  EXPECT_GT(server.starts()[1].width, 0);
  // The first game was a single one. The chat line and the room's entry in the menu show that what
  // rooms need is set up on the switch too.
  lobby.link()->send<Nls::kChat>({0, otherPlayer, false, "打得漂亮"});
  EXPECT_TRUE(waitForText("打得漂亮"));
  client.key(KEY_W), client.run(0.5);
  EXPECT_TRUE(shows(tr("game_menu_room_information")));
}

TEST_F(RoomTest, AnInvitationToTheOwnRoomLeadsNowhere) {
  ASSERT_TRUE(play(room));
  Heard elsewhere(events::friend_invite_join_room_in_game);
  ptc::ChatMessageEntity invitation = session().GetInviteInfo();
  EXPECT_THAT(invitation.get_room_name(), testing::EndsWith(tr("room_room_name"))) << "a room without a name";
  // The listener answers through the pointer: for the user's own room it sets the room id to -1
  // and nothing further is emitted. Any other id, here the next one, sends the event on once.
  emit(events::CHECK_CURRENT_ROOM_AND_INVITE_ROOM, &invitation);
  EXPECT_EQ(invitation.get_room_id(), -1);
  EXPECT_EQ(elsewhere.count, 0);
  invitation.set_room_id(serverId + 1);
  emit(events::CHECK_CURRENT_ROOM_AND_INVITE_ROOM, &invitation);
  EXPECT_EQ(elsewhere.count, 1);
}

}  // namespace
