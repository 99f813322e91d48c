/*
 * Checks the lobby side of the demo service with two users, Ada and Ben, who are logged in at the
 * same time: what one does must show in the answers the other gets. A request goes through a
 * user's lobby and its answer is taken from that user's recorder, while the test moves the
 * service's time with advance(). That carries a user from the queue to an offered server, and from
 * there to a running game or back to nothing. One test asks the world behind the service directly,
 * for the order within a queue.
 */
#include "streaming/demo/DemoService.h"

#include <gmock/gmock.h>

#include "Recorder.h"

using namespace DiriziDara;
using testing::Contains;
using testing::Field;
using testing::IsEmpty;
using testing::Not;

namespace {

class DemoServiceTest : public testing::Test {
 protected:
  // The recorder is declared before the lobby that reports to it, so it is still there when the
  // lobby is destroyed.
  struct User {
    User(int id, const std::string& nickname) : id(id) {
      NlsConnect::Description description;
      description.accountId = id;
      description.nickname = nickname;
      EXPECT_EQ(lobby.Start(description, &heard, 1000), 0);
    }

    // Queues for game 4 in regions 2 and 3 at once, which gives two queues to wait in. Returns the
    // answer's code, 0 if the user is now waiting.
    int join(Game_Mode mode, std::string roomName = "", std::string password = "") {
      lobby.JoinQueue({2, 3}, 4, 0, mode, kPaymentTrial, kInputGamepad, -1, -1, false, roomName, password, -1, "", -1,
                      -1, 0);
      return heard.take<I_NlsNotify::kJoinQueueResult>().code;
    }
    NlsRunningGames runningGames() {
      lobby.RequestRunningGame();
      return heard.take<I_NlsNotify::kRunningGames>();
    }
    NLSAccountStatus::AccountStatus status(int account) {
      lobby.QueryAccountStatus({account});
      return heard.take<I_NlsNotify::kAccountStatus>().accounts.at(0);
    }

    const int id;
    LobbyRecorder heard;
    NlsConnect lobby;
  };

  ~DemoServiceTest() override { SetService(nullptr); }

  /// Waits in the queue until a server is handed out.
  NlsConnectGSInfo getServer(User& user) {
    // Moves on second by second, at most 60 times, and stops when no queue is left. The user must
    // have joined one before, or the loop ends at once with no server to take.
    for (int i = 0; i < 60 && !user.runningGames().queueInfo.queues.empty(); ++i) service->advance(1);
    return user.heard.take<I_NlsNotify::kGameServer>();
  }

  // Set within the initialiser because the users below log in while they are constructed, before
  // any constructor body could run. They are also destroyed before it.
  std::shared_ptr<DemoService> service = [] {
    auto service = std::make_shared<DemoService>(demo::Scenery{}, DemoService::Pace::kStill);
    SetService(service);
    return service;
  }();
  User ada{11, "Ada"};
  User ben{12, "Ben"};
};

TEST_F(DemoServiceTest, AQueueMovesUpToAServerAndAllAnswersAgree) {
  ASSERT_EQ(ada.join(kModeSingle), 0);
  const auto waiting = ada.heard.take<I_NlsNotify::kQueueInfo>();
  ASSERT_EQ(waiting.queues.size(), 2u);
  EXPECT_EQ(waiting.gameInfo.gameId, 4);
  EXPECT_GT(waiting.queues[0].position, 0);
  // Ada has just come, so she is the last: the length of the queue is her own place in it.
  EXPECT_EQ(waiting.queues[0].queueLength, waiting.queues[0].position);
  EXPECT_NE(ada.join(kModeSingle), 0) << "waits already";
  ben.lobby.RequestRegionDetail(2);
  EXPECT_THAT(ben.heard.take<I_NlsNotify::kRegionDetail>().first,
              Contains(Field(&NlsOneRegionDetail::QueuedUser::accountId, 11)));
  EXPECT_EQ(ben.status(11).queuing.gameId, 4);

  service->advance(6);  // a member may come meanwhile, and stand before her
  EXPECT_LT(ada.runningGames().queueInfo.queues.at(0).position, waiting.queues[0].position);

  const NlsConnectGSInfo server = getServer(ada);
  EXPECT_GT(server.waitSeconds, 0);
  EXPECT_EQ(ada.runningGames().runningGame.gsId, server.gsId);
  EXPECT_EQ(ben.status(11).queuing.gameId, -1);

  ada.lobby.TellResult(server.regionId, server.gsId, kConnected, 0);
  // Ten minutes are far beyond the time an offer lasts, so the server stays hers only because she
  // reported that she is connected.
  service->advance(600);
  EXPECT_EQ(ada.runningGames().runningGame.waitSeconds, 0);
  EXPECT_EQ(ben.status(11).playing.gsId, server.gsId);
  ben.lobby.QueryObservableGameList(server.regionId, -1, -1);
  EXPECT_THAT(ben.heard.take<I_NlsNotify::kObservableGames>().games,
              Contains(Field(&NlsObservableGameList::ObservableGame::gsId, server.gsId)));
  ben.lobby.RequestObserveGame(server.gsId, 4);
  EXPECT_EQ(ben.heard.take<I_NlsNotify::kObserveGameResult>().gs.gsId, server.gsId);
  EXPECT_EQ(ben.runningGames().watchedGame.nickname, "Ada");

  // Asks to give up both a played and a watched game. Ada watches none, hence the 0 for the
  // second, and Ben's watching ends because the game he watched is gone.
  ada.lobby.AbandonGames(true, true);
  const auto abandoned = ada.heard.take<I_NlsNotify::kAbandonGameResult>();
  EXPECT_GT(abandoned.gameResult, 0);
  EXPECT_EQ(abandoned.observeResult, 0);
  EXPECT_EQ(ada.runningGames().runningGame.gsId, -1);
  EXPECT_EQ(ben.runningGames().watchedGame.gsId, -1);
}

TEST(DemoWorldTest, MembersComeBeforeTheOthersAndStillWaitForACrowdedGame) {
  demo::Scenery scenery;
  scenery.games.front().crowd = 20;
  demo::World world(scenery);
  lobby::JoinQueue request;
  request.regionIds = {1};
  request.gameId = scenery.games.front().id;
  const auto queueOf = [&](int account) { return world.queueInfo(account).queues.at(0); };
  constexpr int ordinary = 11, vip = 12, svip = 13;
  world.describe({.id = vip, .vipLevel = 1});
  world.describe({.id = svip, .svipLevel = 1});
  // They come in the reverse of their rank, so the order checked below cannot be that of arrival.
  // Even the highest has the crowd of 20 before it.
  for (const int user : {ordinary, vip, svip}) {
    world.enter(user, "");
    ASSERT_EQ(world.joinQueue(user, request), 0);
    EXPECT_GE(queueOf(user).position, 20);
  }
  // A rank waits only for its own kind and those above it: the one with svipLevel for its equals
  // alone, the one with vipLevel for both groups, the ordinary user for these and more.
  EXPECT_EQ(queueOf(svip).position, queueOf(svip).svipAhead);
  EXPECT_EQ(queueOf(vip).position, queueOf(vip).svipAhead + queueOf(vip).vipAhead);
  EXPECT_GT(queueOf(ordinary).position, queueOf(vip).position);

  // A new level counts for a place already taken in the queue, without joining again.
  world.describe({.id = ordinary, .svipLevel = 1});  // bought while waiting
  EXPECT_LT(queueOf(ordinary).position, queueOf(vip).position);
}

TEST_F(DemoServiceTest, AServerIsFreeAgainWhenItsUserDoesNotCome) {
  // A reported failure and plain silence must both free the server. That Ada can join again in the
  // next round, and once more after the loop, shows that nothing is left of the last offer.
  for (const bool answers : {true, false}) {
    ASSERT_EQ(ada.join(kModeSingle), 0);
    const NlsConnectGSInfo server = getServer(ada);
    if (answers) {
      ada.lobby.TellResult(server.regionId, server.gsId, kFailed, 1);
    } else {
      service->advance(2 * server.waitSeconds);  // it waits a little longer than it says
    }
    EXPECT_EQ(ada.runningGames().runningGame.gsId, -1) << answers;
  }
  ASSERT_EQ(ada.join(kModeSingle), 0);
  ada.lobby.LeaveQueue({2, 3});
  EXPECT_EQ(ada.heard.take<I_NlsNotify::kLeaveQueueResult>().code, 0);
  EXPECT_THAT(ada.runningGames().queueInfo.queues, IsEmpty());
}

TEST_F(DemoServiceTest, ANoticeComesWhenItsTimeIsUp) {
  // Due after 2 seconds, while the one pushed a second later is due at once. So the second arrives
  // first: the time decides, not the order of the pushes.
  service->push(11, {5, "later"}, 2);
  service->advance(1);
  service->push(11, {3, "now"});
  EXPECT_EQ(ada.heard.take<I_NlsNotify::kPush>().json, "now");
  service->advance(1);
  EXPECT_EQ(ada.heard.take<I_NlsNotify::kPush>().json, "later");
}

TEST_F(DemoServiceTest, ARoomIsJoinedWithItsPassword) {
  ASSERT_EQ(ada.join(kModeRoom, "Ada's room", "AB"), 0);
  // A room is known by the number of the server it runs on, so Ada must have got hers before Ben
  // can ask about it.
  const int room = getServer(ada).gsId;
  ben.lobby.QueryRoomInfo(room);
  const auto info = ben.heard.take<I_NlsNotify::kRoomInfo>();
  EXPECT_EQ(info.room.roomName, "Ada's room");
  EXPECT_TRUE(info.room.hasPassword);
  EXPECT_EQ(info.roomPassword, "") << "only for those inside";

  ben.lobby.ChangeRoomPasswd(room, "");
  EXPECT_NE(ben.heard.take<I_NlsNotify::kChangeRoomPasswdResult>().code, 0) << "not his room";
  // The wrong password fails on a free seat and the right one on Ada's seat 0; only the right one
  // with seat 1 lets Ben in. The refusals come first, as they must not keep him from joining
  // later.
  for (const auto& [seat, password, joins] :
       {std::tuple{1, "BA", false}, std::tuple{0, "AB", false}, std::tuple{1, "AB", true}}) {
    ben.lobby.JoinRoom(room, seat, password);
    const auto result = ben.heard.take<I_NlsNotify::kJoinRoomResult>();
    EXPECT_EQ(result.code == 0 && result.gsId == room, joins) << seat << password;
  }
  // Ben is in the room by now, so his words reach Ada, with his account as the sender.
  ben.lobby.Chat(room, false, "hello");
  EXPECT_EQ(ada.heard.take<I_NlsNotify::kChat>().senderAccountId, 12);
}

}  // namespace
