// From the finger to the demo's game, and back into its picture.

#include "InputTest.h"
#include "core/entries/Stream.h"
#include "core/events/Stream.h"
#include "core/user/MyUser.h"
#include "ingame/overlays/GameControlImage.h"
#include "input/keyboard/GameKeyboard.h"
#include "stream/GameSceneParam.h"
#include "streaming/LobbyRequests.h"
#include "streaming/demo/game/SpaceView.h"
#include "support/Heard.h"

namespace space = DiriziDara::demo;

namespace {

// Every test begins inside a running game. SetUp fetches the game's description, opens the game
// with made-up server data, and waits until it is being played and nothing lies over it.
class DemoGameTest : public InputTest {
 protected:
  void SetUp() override {
    ASSERT_TRUE(ready());
    UserProfile::setForceRightJoyTouchModeTip(true);
    GameSceneParam session;
    bool described = false;
    // The answer comes later through the callback, so the wait below has to succeed before the
    // session is used to open the game.
    session.updateGameInfo([&] { described = true; }, 7);
    ASSERT_TRUE(waitFor([&] { return described; }));
    DiriziDara::NlsConnectGSInfo server;
    server.gsId = 4711, server.gameId = 7, server.regionId = 1, server.payment = 4;
    server.gameMode = DiriziDara::kModeRoom;
    session.setConnectGSInfo(server);
    screens::openGame(session);
    ASSERT_TRUE(waitFor([] { return Global::getGameState() == Global::GAME_PLAYING; }));
    // Taps on every round until both the control picture and any dialog are gone. Left open, they
    // would lie between the test's fingers and the game.
    ASSERT_TRUE(waitFor([this] {
      if (client.find<GameControlImage>()) client.tap({960, 700});
      return !client.find<GameControlImage>() && !client.find<Dialog>();
    }));
  }

  /// The game shows what it gets in a row of lamps.
  bool lampBecomes(space::Control control, bool lit) {
    const std::string path = files::writablePath() + "game.png";
    // Takes a new picture on every round. One that is missing or can't be decoded counts as "not
    // yet", whichever state is awaited, so waiting for a dark lamp can't succeed without a
    // picture.
    return client.runUntil(
        [&] {
          const auto picture = client.picture(path) ? Image::decode(files::read(path).value_or("")) : nullptr;
          return picture &&
                 space::isLampLit(control, picture->pixels().data(), picture->width(), picture->height()) == lit;
        },
        60);
  }
};

TEST_F(DemoGameTest, TheControllerAndTheKeyboardReachTheGame) {
  // Both fingers stay down during the check, since the stick and the button have to reach the game
  // together.
  client.touchDown(at("l") + Point{-90, 0}, 0);
  client.touchDown(at("a"), 1);
  EXPECT_TRUE(lampBecomes(space::kLeft, true) && lampBecomes(space::kFire, true));
  lookAt("two fingers");
  client.touchUp(0);
  client.touchUp(1);
  EXPECT_TRUE(lampBecomes(space::kLeft, false) && lampBecomes(space::kFire, false));

  emit(events::GAME_SCENE_STANDARD_KEYBOARD, true);
  GameKeyboard* keyboard = waitFor<GameKeyboard>();
  ASSERT_TRUE(keyboard);
  // The keyboard is moved and the client run before the key's centre is read, because the touch
  // goes to a fixed point on the screen.
  keyboard->MovePosition();
  client.run();
  client.touchDown(client.findByText("k")->getWorldBoundingBox().center());
  EXPECT_TRUE(lampBecomes(space::kShield, true));
  client.touchUp();
  by = By::gamepad;
  ASSERT_TRUE(moveFocusTo(client.findByText("l")));
  client.padDown(BUTTON_A);
  // The pad's A button holds down the focused key. The fire lamp must stay dark, which shows that
  // the button doesn't reach the game directly as well.
  EXPECT_TRUE(lampBecomes(space::kBoost, true) && lampBecomes(space::kShield, false) &&
              lampBecomes(space::kFire, false));
  lookAt("keyboard");
  client.padUp(BUTTON_A);
  EXPECT_TRUE(lampBecomes(space::kBoost, false));
}

TEST_F(DemoGameTest, ATremblingFingerThrowsInOneCoin) {
  GameSceneParam& session = *screens::runningSession();
  ptc::get_gameinfo::response info = session.getGameinfo();
  auto arcade = info.get_game();
  // The description is changed in a copy, so it has to be set on the session again to count.
  arcade.set_category(2);
  info.set_game(arcade);
  session.setGameInfo(info);
  ASSERT_TRUE(waitFor([&] { return session.getOwnUser().Valid(); }));
  Heard coins(events::GAME_STANDARD_INSERT_COIN);
  const Point select = at("select");
  client.touchDown(at("rb"), 0);
  client.touchDown(select, 1);
  // Each small move gets its own run of the client while both fingers are held. The pair must have
  // thrown in one coin, and the trembling must not add another.
  for (const float way : {1, 2, 3}) client.touchMove(select + Point{way, 0}, 1), client.run();
  EXPECT_EQ(coins.count, 1);
}

TEST_F(DemoGameTest, WhatIsBoughtInTheGameCostsTheAccountsGold) {
  const GameSceneParam& session = *screens::runningSession();
  ASSERT_TRUE(waitFor([&] { return session.getOwnUser().Valid(); }));
  // Both numbers are read before the purchase, as the gold changes with it.
  const int gold = MyUser::getGold(), price = session.getGameBusinessByID(4)->get_cp_info().get_gold();
  emit(events::scene::GAME_STANDARD_USE_GAMEBUSINESS, 4);
  ASSERT_TRUE(choose(tr("common_sure")));
  EXPECT_TRUE(waitFor([&] { return MyUser::getGold() == gold - price; }));
  // The purchase has settled by now, so any further drop comes from the coin. Only a drop is
  // checked, not its size.
  emit(events::GAME_STANDARD_INSERT_COIN, {session.getOwnUser().seat, 0});
  EXPECT_TRUE(waitFor([&] { return MyUser::getGold() < gold - price; }));
}

}  // namespace
