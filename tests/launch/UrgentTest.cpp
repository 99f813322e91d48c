// What can't wait lies above whatever the user has open.

#include "LaunchTest.h"
#include "core/entries/Pay.h"
#include "core/entries/Social.h"
#include "core/entries/Stream.h"
#include "core/entries/Video.h"
#include "core/events/Stream.h"
#include "demo/world/Videos.h"
#include "launch/start/DialogConnectGS.h"
#include "lobby/status/TooltipWidget.h"

namespace {

class UrgentTest : public LaunchTest {
 protected:
  // Sends the same server alone and then within the running games, and returns once
  // DialogConnectGS exists. A failed ASSERT_TRUE leaves only this helper, so the caller wraps the
  // call in ASSERT_NO_FATAL_FAILURE to stop the test as well.
  void offerServer() {
    DiriziDara::NlsRunningGames games;
    games.code = 0;
    DiriziDara::NlsConnectGSInfo& server = games.runningGame;
    server.gsId = server.gameId = server.regionId = 1;
    server.vipWaitSeconds = server.waitSeconds = 600;
    send<I_NlsNotify::kGameServer>(server);
    send<I_NlsNotify::kRunningGames>(games);
    ASSERT_TRUE(waitFor([this] { return client.find<DialogConnectGS>() != nullptr; }));
  }
  [[nodiscard]] bool leaveGame() {
    emit(events::GAMESCENE_STANDARD_EXITSCENE, {});
    return waitFor([] { return !screens::runningSession(); });
  }
};
using UrgentWalk = ByEachInput<UrgentTest>;
INSTANTIATE_FOR_EACH_INPUT(UrgentWalk);

TEST_P(UrgentWalk, AnOfferedServerIsTakenAboveWhateverIsOpen) {
  scriptLobby();
  ptc::chargepoint_entity offer;
  offer.set_gold(99999);
  const auto video =
      client.web.withState([](demo::State& state) { return demo::shortVideo(demo::videoId(2, 1), state); });
  // The functions hold offer and video by reference, so both have to outlive the loop below.
  const std::pair<const char*, std::function<void()>> places[] = {
      {"chat", [] { screens::showChat(); }},
      {"recharge", [&] { screens::BlanceLess(plainSaleOf(offer)); }},
      {"video", [&] { screens::playShortVideo(video, 0); }},
  };
  for (const auto& [name, openPlace] : places) {
    SCOPED_TRACE(name);
    openPlace();
    settle();
    // The dialog must appear while the place is still open, since nothing closes the place first.
    ASSERT_NO_FATAL_FAILURE(offerServer());
    ASSERT_TRUE(open(7));  // a screen that comes later
    screens::showChat();   // and a dialog
    settle();
    lookAt(name);
    EXPECT_FALSE(client.find<TooltipWidget>()) << "no game runs yet";
    // Button 0 takes the server. The screen and the chat opened after the offer must not keep it
    // from being chosen.
    ASSERT_TRUE(choose(client.find<DialogConnectGS>()->getButton(0)));
    ASSERT_TRUE(waitFor([] { return screens::runningSession() != nullptr; }));
    settle();
    EXPECT_FALSE(client.find<Dialog>()) << "the game can be seen";
    // Leaves no session and no open place behind, so the next round starts from home as the first
    // did.
    ASSERT_TRUE(leaveGame() && goHome());
  }
}

}  // namespace
