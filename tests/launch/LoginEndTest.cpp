// What a login has started ends with it, however far a start has come.

#include "LaunchTest.h"
#include "core/NumberedActions.h"
#include "core/entries/Stream.h"
#include "launch/queue/GameQueueScene.h"
#include "launch/start/DialogConnectGS.h"
#include "launch/steps/PrecedeList.h"
#include "protocol/Request.h"
#include "ui/Listen.h"
#include "ui/dialog/DialogMessage.h"

namespace {

// Lets a login expire at each stage of entering a game and checks that nothing begun under it
// survives.
class LoginEndTest : public LaunchTest {
 protected:
  // Runs before the test and again after each round, so that the next login meets a freshly
  // started scripted lobby.
  void SetUp() override {
    scriptLobby();
    server.gsId = server.gameId = server.regionId = 1;
    server.vipWaitSeconds = server.waitSeconds = 600;
    held.code = 0;
    held.runningGame = server;
    // Copied before the times are cleared: `held` keeps its 600 seconds, while `elsewhere` names
    // the same server with none left and a move on offer.
    elsewhere = held;
    DiriziDara::NlsConnectGSInfo& used = elsewhere.runningGame;
    used.svipWaitSeconds = used.vipWaitSeconds = used.waitSeconds = 0;
    elsewhere.moveAllowed = elsewhere.moveOffered = true;
  }
  void join() {
    ASSERT_TRUE(asks<lobby::JoinQueue>([] { NLS::getInstance()->JoinQueue(1, joinOfGame(1)); }));
  }
  // The request stalls until endFaults(), so the login can expire exactly while this step waits.
  // Counting before `act` keeps an earlier request for the same action from passing for the new
  // one.
  void waitForAnswerOf(const std::string& action, const std::function<void()>& act) {
    client.web.spoilNext(action, demo::Fault::Stall);
    const int before = client.web.count(action);
    act();
    ASSERT_TRUE(waitForRequest(action, before + 1));
  }
  void takeOffer() {
    send<I_NlsNotify::kGameServer>(server);
    ASSERT_TRUE(waitFor<DialogConnectGS>() && choose(client.find<DialogConnectGS>()->getButton(0)));
  }
  DiriziDara::NlsConnectGSInfo server;
  DiriziDara::NlsRunningGames held, elsewhere;
};
using LoginEndWalk = ByEachInput<LoginEndTest>;
INSTANTIATE_FOR_EACH_INPUT(LoginEndWalk);

TEST_P(LoginEndWalk, ALoginThatExpiresOnTheWayIntoAGameLeavesOnlyTheLogin) {
  // Ordered by how far the way into the game has come, from the first web request to the checks
  // after the offer was taken.
  const std::pair<const char*, std::function<void()>> steps[] = {
      {"the game's record",
       [this] {
         waitForAnswerOf("GameList/game_info_with_point", [] { NLS::getInstance()->JoinQueue(1, joinOfGame(1)); });
       }},
      {"the lobby's answer", [this] { join(); }},
      {"the queue's screen",
       [this] {
         join();
         ASSERT_TRUE(waitForScreen(ScreenKind::queue));
       }},
      {"the offer",
       [this] {
         send<I_NlsNotify::kGameServer>(server);
         ASSERT_TRUE(waitFor<DialogConnectGS>());
       }},
      {"the saves", [this] { waitForAnswerOf("GameSave/my_serial_list", [this] { takeOffer(); }); }},
      {"the decoder", [this] { waitForAnswerOf("Game/can_use_hevc", [this] { takeOffer(); }); }},
  };
  for (const auto& [name, reach] : steps) {
    SCOPED_TRACE(name);
    ASSERT_NO_FATAL_FAILURE(reach());
    // The login is refused twice, yet a single press on "sure" must leave no dialog behind.
    for (int refusals = 0; refusals < 2; ++refusals) ptc::RequestRelogin("过期");
    ASSERT_TRUE(waitForText("过期"));
    // From here on answers come too late: the stalled request and what the lobby says of the
    // server arrive after the login has ended, and none may start a step.
    client.web.endFaults();
    send<I_NlsNotify::kJoinQueueResult>({0, ""});
    send<I_NlsNotify::kRunningGames>({});
    send<I_NlsNotify::kRunningGames>(held);
    send<I_NlsNotify::kRunningGames>(elsewhere);
    Lifetime listening;
    bool hasArrived = false;  // the next login may be offered what comes after this one
    // Once this last message is heard, the ones sent before it on the same link have had their
    // turn too.
    on<I_NlsNotify::kGameServer>(listening, [&] { hasArrived = true; });
    send<I_NlsNotify::kGameServer>(server);
    ASSERT_TRUE(waitFor([&] { return hasArrived; }));
    client.run(1);
    EXPECT_FALSE(client.find<PrecedeList>()) << "towards the question whether to go on here";
    client.run(10);
    EXPECT_FALSE(client.find<PrecedeList>() || client.find<DialogConnectGS>());
    ASSERT_TRUE(choose(tr("common_sure")));
    ASSERT_TRUE(waitForScreen(ScreenKind::welcome));
    client.run(1);
    EXPECT_FALSE(client.find<Dialog>());
    EXPECT_FALSE(screens::runningSession() || findScreen<GameQueueScene>());
    EXPECT_EQ(Director::getInstance().getSceneStack().size(), 1u);
    ASSERT_TRUE(choose(tr("visitor_login")) && waitForScreen(ScreenKind::home));
    ASSERT_NO_FATAL_FAILURE(SetUp());
  }
  send<I_NlsNotify::kRunningGames>(held);
  EXPECT_TRUE(waitFor<DialogConnectGS>()) << "who is back gets the server that is still held";
}

}  // namespace
