/*
 * Checks what one session record answers, mostly without a game running. Sources for the
 * description compete: a watched game beats a joined room, and a new hand-out replaces what the
 * record had. Copies are taken before the first description is asked for, so that each case starts
 * from its own state. The last test needs no server, only a driver and a listener that counts the
 * changes of the input views.
 */
#include "SessionTest.h"
#include "core/events/Stream.h"
#include "core/user/UserProfile.h"
#include "support/Heard.h"

using namespace DiriziDara;

namespace {

using GameSceneParamTest = SessionTest;

TEST_F(GameSceneParamTest, TheDescriptionIsBuiltOnceFromRoomOrWatchedGameOrHandOut) {
  GameSceneParam session = record(room);
  GameSceneParam handedOut = session;
  NlsConnectGSInfo locked = session.getConnectGsInfo();
  locked.roomPassword = "ABXY";
  handedOut.setConnectGSInfo(locked);
  EXPECT_EQ(handedOut.getDescription()->host, "handed out");
  EXPECT_EQ(handedOut.getRoomID(), serverId);
  EXPECT_EQ(handedOut.GetInviteInfo().get_room_id(), serverId);
  EXPECT_EQ(handedOut.GetInviteInfo().get_roompwd(), "ABXY") << "the lobby may name it after the invitation";

  session.setObserveGameGSInfo({5, "watched", 1, 2});
  EXPECT_EQ(session.getDescription()->host, "watched");
  EXPECT_TRUE(session.WhetherObserveGame());

  GameSceneParam::Room joined;
  joined.roomId = 9;
  NlsJoinRoomResult result;
  result.code = 0, result.gsId = 9, result.gsHost = "joined";
  session.setRoomGame(joined);
  session.setJoinRoomResult(result);
  EXPECT_EQ(session.getDescription()->host, "watched");
  session.ClearGsInfo();
  EXPECT_EQ(session.getDescription()->host, "joined");
  EXPECT_TRUE(session.WhetherRoomGame() && !session.WhetherObserveGame());
}

TEST_F(GameSceneParamTest, TheLobbysAdviceCountsForTheAutomaticSizeOnlyAndHevcFirst) {
  GameSceneParam session = record(single);
  session.setNlsReportQXSpeedTestR({0, "", {1, 1024, 576, 30, 2000}, {1, 1600, 900, 45, 3000}});
  UserProfile::setDisplaySize(UserProfile::DISPLAY_480P);
  // The temporary copy builds its own description, so `session` is still undescribed when the
  // display size changes below.
  EXPECT_EQ(GameSceneParam(session).getDescription()->width, 848);
  UserProfile::setDisplaySize(UserProfile::DISPLAY_OF_GAME);
  EXPECT_EQ(session.getDescription()->encodeFormat, kStreamHevc);
  EXPECT_EQ(session.getBitrate(), 3000);
}

TEST_F(GameSceneParamTest, ACopyLivesOnItsOwnAndAnAssignedRecordWithItsSource) {
  auto source = std::make_unique<GameSceneParam>(record(single));
  GameSceneParam assigned, copy = *source;
  assigned = *source;
  source.reset();
  // The request still goes out, but its callback must stay silent, because assignment ties the
  // record to the source destroyed above.
  assigned.updateGameInfo([] { ADD_FAILURE(); }, 1);
  ASSERT_TRUE(waitForRequest("GameList/game_info", 2));
  copy.updateGameInfo(nullptr, 1);
  EXPECT_TRUE(waitFor([&] { return copy.game().get_game_id() == 1; }));
}

TEST(InputViewTest, TheLastOneShownIsOnTopAndAMenuBelowGoesWithIt) {
  Driver driver;
  Heard changes(events::InputViewStackVisible);
  GameSceneParam session;
  session.setVirtualJoystickVisible(true);
  session.setGlobalMenuVisible(true);
  session.setVirtualKeyboardVisible(true);
  session.setVirtualKeyboardVisible(true);
  session.setGlobalMenuVisible(false);
  EXPECT_TRUE(session.getInputViewVisible(GameSceneParam::VIRTUAL_KEYBOARD));
  // Five calls make only two changes, so a call that alters nothing on top may not be reported.
  EXPECT_EQ(changes.count, 2);
  session.setVirtualKeyboardVisible(false);
  EXPECT_TRUE(session.getInputViewVisible(GameSceneParam::VIRTUAL_JOYSTICK));
  EXPECT_EQ(changes.count, 3);
}

}  // namespace
