/*
 * Plays sessions against the demo service within the test process: a lobby login, a game
 * connection and FFmpeg decoders, whose output ends in a screen that reads the lamps out of the
 * picture. Input goes in through the game connection, and its effect is seen in the decoded lamps
 * or in the notices that the two recorders hold. A test fills `description` first, then calls
 * start(), and show() where it needs pictures. Other tests run the controls, the view, the referee
 * and the space by themselves, without a connection.
 */
#include <gmock/gmock.h>

#include <atomic>

#include "Recorder.h"
#include "base/Clock.h"
#include "streaming/demo/DemoService.h"
#include "streaming/demo/game/Session.h"
#include "streaming/ffmpeg/FFMpegDecoders.h"

using namespace DiriziDara;
using namespace std::chrono_literals;
using demo::Control;
using InputDev::kPress;
using InputDev::kRelease;

namespace {

// Returns as soon as the condition holds, so the full 60 s pass only on a failure. The condition
// is asked again every 5 ms and must bear being repeated.
bool eventually(const std::function<bool()>& condition) {
  for (const auto end = std::chrono::steady_clock::now() + 60s; std::chrono::steady_clock::now() < end;) {
    if (condition()) return true;
    std::this_thread::sleep_for(5ms);
  }
  return false;
}

struct Screen : I_VideoRender, I_AudioPlayer {
  void SuspendRenderVideo() override {}
  void ResumeRenderVideo() override {}
  void SuspendPlayAudio() override {}
  void ResumePlayAudio() override {}
  // The lamps are gathered in a local mask and stored at once, so a reader never sees half a
  // picture's lamps. The height follows them: who sees a height above 0 also has the lamps of a
  // real picture, which lights() relies on.
  void RenderVideo(Video_DATA_OUT* picture) override {
    unsigned lit = 0;
    for (int control = 0; control < demo::kControls; ++control)
      lit |= demo::isLampLit(Control(control), picture->data, picture->lineSize / 4, picture->height) << control;
    lamps = lit;
    height = picture->height;
  }
  // The size is in bytes and a sample takes two, so 2048 bytes are 1024 samples. `loudest` is the
  // highest positive sample since the screen was made and never falls.
  void PlayAudio(Audio_DATA_OUT* sound) override {
    const auto* samples = reinterpret_cast<const int16_t*>(sound->data);
    loudest = std::max<int>(loudest, *std::max_element(samples, samples + sound->size / 2));
  }

  std::atomic<unsigned> lamps = 0;
  std::atomic<int> height = 0, loudest = 0;
};

class DemoGameTest : public testing::Test {
 protected:
  // The service must be set before the lobby starts. Both connections use account 11, so that the
  // lobby can tell which server the game connection has taken.
  DemoGameTest() {
    SetService(service);
    NlsConnect::Description user;
    description.accountId = user.accountId = 11;
    EXPECT_EQ(lobby.Start(user, &lobbySaid, 1000), 0);
    description.gameId = 1;
    description.width = 640;
    description.height = 360;
    description.payment = kPaymentPaid;
  }
  // The connection goes first, then the game servers close, and only then is the service taken
  // away. The members follow in reverse order, so the lobby is gone before the recorder it reports
  // to.
  ~DemoGameTest() override {
    game.reset();
    service->gameServers().close();
    SetService(nullptr);
  }

  // A connection from an earlier start is destroyed by emplace() before the new one begins. The
  // assertion leaves only this helper, not the test that called it.
  void start() {
    game.emplace();
    ASSERT_EQ(game->Start(description, &said, 1000).s_Code, 0);
  }
  // Needs a started game, as the decoder must fit the format that the server announces. The screen
  // is both renderer and player, so each call converts it to one interface to pick the overload.
  void show() {
    int code = 0;
    EXPECT_EQ(said.take<I_GsNotify::kVideoFormat>(), description.encodeFormat);
    if (description.encodeFormat == kStreamHevc) {
      game->ResetDevices(std::make_shared<FFMpegHevcDecoder>(2, 0, code));
    } else {
      game->ResetDevices(std::make_shared<FFMpegH264Decoder>(2, 0, code));
    }
    game->ResetDevices(std::make_shared<FFMpegAACDecoder>(0, code));
    game->ResetDevices(std::shared_ptr<I_VideoRender>(screen));
    game->ResetDevices(std::shared_ptr<I_AudioPlayer>(screen));
    game->SwitchAVC(true, true, true);
  }
  // The lamps must match exactly: one lit too many fails like one missing. An empty list waits for
  // a first picture with no lamp lit, since the mask is 0 even before any picture has come.
  bool lights(std::initializer_list<Control> controls) {
    unsigned wanted = 0;
    for (const Control control : controls) wanted |= 1 << control;
    return eventually([&] { return screen->height > 0 && screen->lamps == wanted; });
  }
  // Asks the lobby afresh, so it tells what the service knows and not what the connection
  // believes; -1 means that no game runs.
  int runningServer() {
    lobby.RequestRunningGame();
    return lobbySaid.take<I_NlsNotify::kRunningGames>().runningGame.gsId;
  }

  std::shared_ptr<DemoService> service = std::make_shared<DemoService>(demo::Scenery{}, DemoService::Pace::kStill);
  std::shared_ptr<Screen> screen = std::make_shared<Screen>();
  LobbyRecorder lobbySaid;
  GameRecorder said;
  NlsConnect lobby;
  GsConnect::Description description;
  std::optional<GsConnect> game;
};

TEST_F(DemoGameTest, KeysAndPadsShowInTheDecodedPictureOfEitherFormatAndSize) {
  for (const int format : {kStreamH264, kStreamHevc}) {
    description.encodeFormat = format;
    game.reset();
    // A new screen starts with height and loudness 0, so nothing the first format showed can pass
    // for the second.
    screen = std::make_shared<Screen>();
    start();
    show();
    ASSERT_TRUE(lights({}));
    game->SendKeyEvent('A', kPress);
    game->SendGamePadEvent(1, {.buttons = 0x1000, .leftY = 30000});
    EXPECT_TRUE(lights({demo::kLeft, demo::kUp, demo::kFire}));
    EXPECT_TRUE(eventually([&] { return screen->loudest > 2000; }));

    game->ResetVideoResolution(848, 480);
    EXPECT_EQ(said.take<I_GsNotify::kPictureSize>().height, 480);
    game->SendKeyEvent('A', kRelease);
    game->SendGamePadEvent(1, {});
    // Waiting for the new height first makes sure that the dark lamps are read from a picture of
    // the new size, not from one still under way.
    EXPECT_TRUE(eventually([&] { return screen->height == 480; }));
    EXPECT_TRUE(lights({}));
    EXPECT_TRUE(eventually([&] { return said.take<I_GsNotify::kStatistic>().bytesReceived > 0; }));
  }
}

TEST_F(DemoGameTest, AStopFreesTheSeatAndAStartAfterItTakesTheSameOne) {
  start();
  const int server = runningServer();
  EXPECT_GT(server, 0);
  game->Stop(false);
  // After Stop() the seat is free at once, so this is asked only once. A connection that just
  // vanishes is noticed later, which is why the check after the reset has to wait.
  EXPECT_EQ(runningServer(), -1);
  start();
  EXPECT_EQ(runningServer(), server);
  game.reset();  // without a word
  EXPECT_TRUE(eventually([&] { return runningServer() == -1; }));
  EXPECT_THAT(said.types(), testing::Not(testing::Contains(I_GsNotify::kKicked)));
}

TEST_F(DemoGameTest, TheOwnerOfARoomKicksAGuestAndGivesUpThatRightWithTheFirstSeat) {
  description.gameMode = kModeRoom;
  start();
  ASSERT_TRUE(eventually([&] { return std::ranges::count(said.types(), I_GsNotify::kPlayerChanged) > 0; }));
  const auto guest = said.take<I_GsNotify::kPlayerChanged>();
  EXPECT_EQ(guest.seat, 1);
  game->Kick(guest.accountId);
  EXPECT_EQ(said.take<I_GsNotify::kOwnerKick>().result, 0);
  game->ChangePos(3);
  EXPECT_EQ(said.take<I_GsNotify::kSwapPos>().result, 0);
  // The guest has been put out already, yet the answer names the missing right: in the fourth seat
  // the user no longer owns the room.
  game->Kick(guest.accountId);
  EXPECT_EQ(said.take<I_GsNotify::kOwnerKick>().result, demo::Venue::kNotOwner);
}

TEST_F(DemoGameTest, WhoWatchesAnotherGameHasAMomentToLeaveTheFirst) {
  lobby.RequestRegionDetail(1);  // where others play
  lobby.QueryObservableGameList(-1, -1, -1);
  const auto games = lobbySaid.take<I_NlsNotify::kObservableGames>().games;
  ASSERT_GT(games.size(), 1u);
  const auto watch = [&](const auto& one) {
    lobby.RequestObserveGame(one.gsId, one.gameId);
    EXPECT_EQ(lobbySaid.take<I_NlsNotify::kObserveGameResult>().code, 0);
  };
  watch(games[0]);
  description.gameId = games[0].gameId;
  description.observe = 1;
  start();
  watch(games[1]);
  // The second permission does not end the first game at once: it still answers this query, and
  // only then comes the kick for the connection that stayed.
  game->QueryPlayerStatusList(false, {});
  EXPECT_FALSE(said.take<I_GsNotify::kPlayerStatusList>().players.empty()) << "it runs on";
  EXPECT_EQ(said.take<I_GsNotify::kKicked>().code, KickedReason::kOnlyWatchersLeft) << "who stays is put out";
}

TEST_F(DemoGameTest, AGameIsNotedAsPlayedAndLeavesItsSaveHoweverItEnds) {
  std::atomic<int> played = 0, saves = 0;
  demo::Till till;
  till.notePlayed = [&](int) { ++played; };
  till.keepSave = [&](int, int, int) { ++saves; };
  service->gameServers().setTill(till);
  int games = 0, withSaves = 0;
  for (const Game_Mode mode : {kModeSingle, kModeSingleSaves}) {
    for (const bool byTheLobby : {false, true}) {
      description.gameMode = mode;
      start();
      // The player must be in the game before it ends, or there would be nothing to note or save.
      said.take<I_GsNotify::kPlayerInfo>();
      if (byTheLobby) {
        lobby.AbandonGames(true, false);
        said.take<I_GsNotify::kKicked>();
      }
      game.reset();
      withSaves += mode == kModeSingleSaves;
      // `wanted` is counted up once, when the lambda is made, and not at each poll. Over the four
      // rounds the games go 1, 2, 3, 4 and the saves 0, 0, 1, 2, as only the mode with saves
      // leaves one.
      EXPECT_TRUE(eventually([&, wanted = ++games] { return played == wanted; })) << mode << byTheLobby;
      EXPECT_TRUE(eventually([&] { return saves == withSaves; })) << mode << byTheLobby;
    }
  }
}

TEST(ControlsTest, TheCursorFollowsTheFingerOnTheTouchPad) {
  demo::Controls controls;
  // Positions are absolute, but the cursor is compared with where the first touch left it: from
  // (500, 0) to (480, -40) is a way of (-20, -40), whatever that first place was.
  const auto slideTo = [&](int x, int y) {
    controls.take(game::MousePos{x, y, 0});
    return controls.cursor().value();
  };
  const demo::Vec start = slideTo(500, 0);
  EXPECT_EQ(slideTo(500, -40) - start, demo::Vec(0, -40)) << "straight up";
  EXPECT_EQ(slideTo(480, -40) - start, demo::Vec(-20, -40));
}

TEST(SpaceViewTest, ShowsWhatIsTypedButNoKeysThatFly) {
  // The seed and the time are the same for each picture, so only the keys can make a difference.
  // Each key is released again, so none is still held when the picture is drawn.
  const auto pictureAfter = [](const std::string& keys) {
    demo::Controls controls;
    for (const char key : keys)
      for (const auto action : {kPress, kRelease}) controls.take(game::Key{key, action});
    return demo::SpaceView(640, 360).draw(demo::Space(1), 0, controls, {});
  };
  EXPECT_TRUE(pictureAfter("WASDJKL") == pictureAfter(""));
  EXPECT_FALSE(pictureAfter("WASDE") == pictureAfter(""));
}

TEST(RefereeTest, TheScoreAtTheEndOfTheFightDecidesAndWhoLeavesBeforeItHasLost) {
  using demo::Referee;
  constexpr int user = 11;
  Referee referee;
  for (const auto& [lead, fixed, result] :
       {std::tuple{10, Referee::kUndecided, Referee::kWon}, std::tuple{-10, Referee::kUndecided, Referee::kLost},
        std::tuple{0, Referee::kUndecided, Referee::kDrawn}, std::tuple{10, Referee::kLost, Referee::kLost}}) {
    referee.fixed = fixed;
    // One referee serves all rounds, so begin() has to set the time back as well as the outcome.
    referee.begin(user, 0);
    EXPECT_FALSE(referee.judge(user, 0, nullptr)) << "points count before the fight";
    referee.advance(Referee::kFightAt, {});
    EXPECT_TRUE(referee.judge(user, -lead, nullptr));
    EXPECT_EQ(referee.takeResult(), Referee::kUndecided);
    // The first score judged after the end decides, unless `fixed` does. With a lead of 10 the
    // user is at -10 during the fight, at 10 when it ends and at -10 afterwards, and has won.
    // Leaving then changes nothing, and the result is handed out just once.
    referee.advance(Referee::kResultAt - Referee::kFightAt, {});
    EXPECT_FALSE(referee.judge(user, lead, nullptr));
    EXPECT_FALSE(referee.judge(user, -lead, nullptr));
    referee.abandon(user);
    EXPECT_EQ(referee.takeResult(), result);
    EXPECT_EQ(referee.takeResult(), Referee::kUndecided);
  }
  referee.begin(user, 0);
  referee.abandon(user);
  EXPECT_EQ(referee.takeResult(), Referee::kLost);
}

TEST(SpaceTest, ABeginnerBeatsTheOtherShipOfABattleAndWhoDoesNothingLoses) {
  constexpr int battles = 20;
  constexpr float frame = 1 / 30.f, fight = demo::Referee::kResultAt - demo::Referee::kFightAt;
  // Both kinds of player get the same 20 seeds, so only their play differs. A draw is no victory,
  // and the beginner needs at least 16.
  const auto victories = [](bool plays) {
    int won = 0;
    for (int seed = 0; seed < battles; ++seed) {
      demo::Space space(seed);
      space.easy = true;
      space.setSeats({0, 1});
      while (space.time < fight) {
        demo::Intent intent;
        // Steers one way for 1.2 s and then the other, and holds fire for the first 0.1 s of each
        // half second. At 1.3 s it steers with 1 and does not fire, as 0.3 s of that half second
        // have passed.
        if (plays) intent.steer = {0, std::fmod(space.time, 2.4f) < 1.2f ? -1.f : 1.f};
        intent.held[demo::kFire] = plays && std::fmod(space.time, 0.5f) < 0.1f;
        space.advance(frame, 0, intent);
      }
      won += space.lead(0) > 0;
    }
    return won;
  };
  EXPECT_GT(victories(true), battles * 3 / 4);
  EXPECT_EQ(victories(false), 0);
}

TEST_F(DemoGameTest, AnItemIsGivenEvenBeforeTheFirstFrameAndItsEndIsTold) {
  demo::Till till;
  till.payItem = [](int, int) { return true; };
  service->gameServers().setTill(till);
  start();
  game->UseGameBusiness(1, 0);
  // The item must have been given before the clock moves on, because its time starts then.
  EXPECT_GT(said.take<I_GsNotify::kPlayerUsedGameBusiness>().remainingSeconds, 0);
  engine::Clock::advance(demo::Session::kItemSeconds * 1000);
  const auto end = said.take<I_GsNotify::kPlayerUsedGameBusiness>();
  EXPECT_EQ(end.itemId, 1);
  EXPECT_EQ(end.remainingSeconds, 0);
}

TEST_F(DemoGameTest, ATrialEndsWithAnOfferAndThenTheGameAndWhatIsNotPaidIsNotGiven) {
  demo::Till till;
  // The trial is over at once, but the game goes on for the time to buy. Within it an item is
  // still given or refused, depending on whether payItem agrees.
  till.trialSeconds = [](int, int) { return 0; };
  till.payItem = [](int, int item) { return item == 1; };
  service->gameServers().setTill(till);
  description.payment = kPaymentTrial;
  start();
  game->UseGameBusiness(2, 0);
  EXPECT_NE(said.take<I_GsNotify::kUseGameBusinessResult>().errorNumber, 0);
  game->UseGameBusiness(1, 0);
  EXPECT_EQ(said.take<I_GsNotify::kPlayerUsedGameBusiness>().itemId, 1);

  // The offer has to be out before the clock is moved, since the time to buy that ends in the kick
  // belongs to it.
  EXPECT_EQ(lobbySaid.take<I_NlsNotify::kPush>().subType, 6);
  engine::Clock::advance(demo::Session::kSecondsToBuy * 1000);
  EXPECT_EQ(said.take<I_GsNotify::kKicked>().code, KickedReason::kTrialOver);
}

}  // namespace
